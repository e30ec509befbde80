#pragma once
#include "core/pool/click_spawner.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// A machine fills it step by step, and switches on the box collider of one of its spawners; each press there takes a
// piece out.
class TYEPopcornBox : public TYBehaviour {
 public:
  enum class whatPopCornIsSelected : int32_t { blue, red, yellow };

  [[needed]] Ref<SpriteRenderer> popcorn;  // rises with the level
  int32_t currLevel = 0;
  Ref<TYClickSpawner> popcornSpawnerBlue, popcornSpawnerYellow, popcornSpawnerRed;
  whatPopCornIsSelected selectedPopcorn = whatPopCornIsSelected::blue;  // for the machines

  void popcornState(int32_t level);  // up to 5; more is ignored

 private:
  void OnStarted();
  void HandleDraggableSpawned(TYClickSpawner& spawner, TYDraggableObject&);
  void HandleBoxDestroy();
  static void Close(const Ref<TYClickSpawner>& spawner);
};

}
