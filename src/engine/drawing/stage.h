#pragma once
#include <vector>

#include "engine/drawing/camera.h"
#include "engine/drawing/renderer.h"
#include "engine/drawing/sorting_group.h"

namespace Tillory {

// All renderers and cameras that are enabled: finds out what a camera sees, and in which order.
class Stage {
 public:
  static Stage& Get();

  void Enter(Renderer& renderer);
  void Leave(Renderer& renderer);
  void Enter(Camera& camera) { cameras.push_back(camera); }
  void Leave(Camera& camera) { std::erase(cameras, camera); }
  // The one that draws first comes first.
  std::vector<Ref<Camera>> Cameras() const;

  // Takes over what has moved or changed.
  void Update();
  // One picture of a camera. A regular one counts for what is visible.
  void Show(Camera& camera, bool isRegular, bool isDrawn);
  void TellWhatChanged();

 private:
  // The few numbers of each renderer that tell whether it is in view.
  struct Seat {
    float left, low, right, high, z;
    uint32_t layerBit;
    Renderer* renderer;
    bool isSeen;
  };
  // Something to sort: a renderer, or a group with all that is in it.
  struct Item {
    int64_t rank;  // layer and order
    float z;
    HierarchyPlace* place;
    const Transform* transform;
    Renderer* renderer;
    int members;
  };
  using Items = std::vector<Item>;

  void UpdateSeat(Seat& seat);
  void Sort(const std::vector<Renderer*>& seen, std::vector<Renderer*>& sorted);
  int MembersOf(SortingGroup* group);
  void Append(int members, std::vector<Renderer*>& sorted);

  std::vector<Seat> seats;
  std::vector<Ref<Camera>> cameras;
  std::vector<Ref<Renderer>> left;  // were visible when they were switched off
  std::vector<Ref<Transform>> moved;
  std::vector<Renderer*> seen, sorted;
  std::vector<Items> lists;  // the first one for what is in no group
  std::vector<SortingGroup*> groups;
};

}
