#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/routine.h"

namespace Tillory::Core {
class TYClickableObject;
class TYClickSpawner;
}

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::Street {

// Cooks for the plate that stands in it. The plate's name says what kind of dish it takes, two arrows choose one, and
// lamps count down until it is served. Each spawner hands out what the picture at its place in the list shows.
class TYCStreetFoodieFood : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> leftArrow, rightArrow, spawnButton;
  [[needed]] Ref<TYClickableObject> door;    // with an animation that opens and shuts it
  [[needed]] Ref<Transform> doorCloseState;  // its children are the lamps, a second each
  [[needed]] Ref<SpriteRenderer> dimsumPreview, ramenPreview, otherPreview;
  [[needed]] Ref<SceneObject> particle;       // shown while it cooks; its first child has the effect
  [[needed]] Ref<SceneObject> doorOpenState;  // shown while the door is open
  RComponent rSocket;                         // of the plate
  Ref<AudioClip> makingFoodSound, foodReadySound;
  [[needed]] std::vector<Ref<Sprite>> dimsums, ramens, others;
  [[needed]] std::vector<RComponent> dimsumSpawners, ramenSpawners, otherSpawners;

 private:
  Routine OnStarted();
  void AfterLoad() { SetControls(true); }
  void SetControls(bool enabled);
  void SetLamps(bool lit);

  void HandleReceive(Sender sender, TYDraggableObject& plate);
  void PressedLeft() { SelectItem(-1); }
  void PressedRight() { SelectItem(1); }
  void SelectItem(int direction);
  void HandleClickOnDoor();
  Routine CheckDoorAndStuff(Ref<Extensions::TYEClickObjectAnimation> animation);

  void PressedSpawn();
  Routine SpawnItem(Ref<TYDraggableObject> plate);
  void Serve(TYDraggableObject& plate, TYClickSpawner& spawner);
  Routine StopParticle();

  void TakeKindOf(const TYDraggableObject& plate);
  void HidePreviews();
  void ShowPreview();
  const std::vector<Ref<Sprite>>& Dishes() const;
  Ref<TYDraggableObject> EmptyPlate() const;  // when it is alone and of a known kind, or else none

  Ref<TYSocket> socket;
  int selectedType = -1;  // 0 dim sum, 1 ramen, 2 another dish, -1 none
  size_t selected = 0;
  bool isCooking = false;
  OwnSound making{*this, makingFoodSound, {.loop = true}};
};

}
