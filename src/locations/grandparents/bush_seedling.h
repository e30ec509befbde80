#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/pets/garden/planting.h"

namespace Tillory::Extensions {
class TYESeedHole;
}

namespace Tillory::Custom::Grandparents {

// A seedling beside a hole that takes no seeds. Once that is dug, a tap plants it there; watered, it becomes a bush,
// which scissors trim once. It is back in its place as soon as the hole is empty.
class TYCGrandparentsBushSeedling : public TYInteractive, public Extensions::ITrimmable {
 public:
  [[needed]] Ref<Extensions::TYESeedHole> seedHole;
  [[needed]] Ref<TYSocket> scissorHoverSocket;  // over the bush; scissors find it only when there is something to trim
  Ref<AudioClip> plantingSound;
  [[needed]] std::vector<Ref<Sprite>> growSprites;
  [[needed]] std::vector<Ref<Sprite>> cutSprites;  // shapes for the bush; chance takes one
  bool wasTrimmed = false;
  [[property(WasTrimmed, WasTrimmed, SetWasTrimmed)]] bool WasTrimmed() const { return wasTrimmed; }

  Event<> OnTrimmed;

  void SetWasTrimmed(bool value);  // true trims it
  bool WaitsForScissors() const override;
  void Trim() override { SetWasTrimmed(true); }

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnLateFrame();
  bool IgnoreSeedBag(TYDraggableObject& draggable, Vector2);
  void PlantSeedling();
  void EnableSeedling(bool state);
  void TrimmBush();
};

}
