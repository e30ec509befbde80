#pragma once
#include <optional>

#include "core/behaviour.h"

namespace Tillory {
class RigidBody;
class TargetJoint;
}

namespace Tillory::Extensions {

// The base of what has a tube of links that hang and swing: a breathing mask, a hand shower, a fire hose. It runs from
// one place to another, which a finger or the prop moves, and follows both.
//
//   void TYCHospitalShower::OnStarted() { HangTube(*startLine, shower->transform.Child(0), {.length = 4}); }
//
// No save holds the links: each start hangs them up as they rest between the two. At rest they are switched off.
class TubeHolder : public TYBehaviour {
 protected:
  TubeHolder() = default;

  struct TubeShape {
    float length = 3;  // beyond it the tube doesn't reach its end, but is still drawn there
    int links = 14;
    bool unrolls = false;  // it is longer when its end is farther away, and always sags a little
    // It is drawn no farther than this, as its beginning sees it: no lower than the floor.
    Vector2 least{-INFINITY, -INFINITY}, most{INFINITY, INFINITY};
  };

  // All lines at its beginning and below that show it, each from its own place: a darker one a little lower is its
  // shade. They count from their own places (useWorldSpace=false). A toy that hangs on its end stays in the room.
  void HangTube(Transform& beginning, Transform& end, const TubeShape& shape);

 private:
  void OnLateFrame();
  void Pull(Vector2 tip);
  void SetLength(float length);
  bool HasMoved();
  void Draw();
  bool RefusesRoom() { return true; }

  Ref<Transform> beginning, end;
  TubeShape tube;
  Ref<SceneObject> chain;  // holds the links
  std::vector<Ref<RigidBody>> links;
  std::vector<Vector2> places;  // of the links when last drawn, as the beginning sees them, like all places here
  Ref<TargetJoint> pull;
  std::optional<Vector2> followed;  // the end's place
  double restsAt = 0;
};

}
