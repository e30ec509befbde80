#pragma once
#include <cstdint>
#include <vector>

namespace Tillory {

class SceneObject;
class Transform;

// Where an object comes among all that is drawn, for those who must know what the child sees in front. What shows
// nothing itself counts as the first picture below it.
class DrawnPlace {
 public:
  explicit DrawnPlace(const SceneObject& object);

  // Above 0 when this is drawn in front of the other, below 0 when behind it, 0 when neither is so.
  int Compare(const DrawnPlace& other) const;

 private:
  struct Level {
    const Transform* transform;
    int64_t rank;
    bool isDrawn;
  };
  std::vector<Level> levels;  // its sorting groups from the outside in, and its picture
};

}
