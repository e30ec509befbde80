#pragma once
#include <vector>

#include "engine/drawing/camera.h"
#include "engine/drawing/renderer.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/tilted_view.h"

namespace Tillory {

class SpriteMask;

// All renderers and cameras that are enabled: finds out what a camera sees, and in which order.
class Stage {
 public:
  static Stage& Get();

  void Enter(Renderer& renderer);
  void Leave(Renderer& renderer);
  void Enter(Camera& camera) { cameras.push_back(camera); }
  void Leave(Camera& camera) { std::erase(cameras, camera); }
  void NoteGroups() { ++groupsChanged; }
  // The one that draws first comes first.
  std::vector<Ref<Camera>> Cameras() const;

  // Takes over what has moved or changed.
  void Update();
  // One picture of a camera. A regular one counts for what is visible.
  void Show(Camera& camera, bool isRegular, bool isDrawn, const SceneObject* only = nullptr);
  void TellWhatChanged();

 private:
  // All that is asked of every renderer in every frame, close together: most are out of view and aren't touched.
  struct Seat {
    float left = 0, low = 0, right = 0, high = 0, z = 0;
    uint32_t layerBit = 0;
    int64_t rank = 0;  // sorting layer and order
    Renderer* renderer;
    const Transform* parent = nullptr;
    SortingGroup* group = nullptr;  // the nearest one
    uint32_t groupsKnown = 0;       // the state of the groups in which that was found out
    int32_t sibling = 0;            // where it was last among them
    bool isSeen = false, wasSeen = false;
    bool isFresh = false;
  };
  // Something to sort: a renderer, or a group with all that is in it.
  struct Item {
    int64_t rank;
    float z;
    int members;         // of a group
    Renderer* renderer;  // or none
    const Transform *transform, *parent;
    int32_t* sibling;
    HierarchyPlace* place;
  };

  void UpdateSeat(Seat& seat);
  bool HidesAll(const Renderer& renderer, const Rect& view) const;
  void Sort();
  int MembersOf(SortingGroup* group);
  void SortByHierarchy(Item* begin, Item* end);
  void Append(int members);

  std::vector<Seat> seats;
  std::vector<Ref<Camera>> cameras;
  std::vector<Ref<Renderer>> left;  // were visible when they were switched off
  std::vector<Ref<Transform>> moved;
  uint32_t groupsChanged = 1;  // masks too
  int64_t picture = 0;         // how many were made

  // While a picture is made: what is in it, the items by group, the first list for those in none, and the result.
  std::optional<TiltedView> tilt;
  std::vector<Seat*> seen;
  std::vector<std::vector<Item>> lists;
  std::vector<SortingGroup*> groups;
  std::vector<Renderer*> sorted;
  std::vector<SpriteMask*> masks;  // of each, or none
};

}
