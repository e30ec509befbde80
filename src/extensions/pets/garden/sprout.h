#pragma once
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/pets/garden/planting.h"

namespace Tillory::Extensions {

// A plant from a seed box: watered, it grows and bears crops, or becomes a bush that can be cut. While it bears
// nothing, or has withered, a tap takes it away.
class TYESprout : public TYBehaviour, public ITrimmable {
 public:
  [[needed]] Ref<Transform> growThis;  // the stem
  Ref<Transform> flowers;              // the heads lie below it
  Ref<Transform> state;                // the living look and the withered one, which is off, lie below it
  Ref<Transform> cutState;             // its children are the looks of a cut bush
  Vector3 growSpeed{0.005f, 0.01f, 0};
  int32_t spriteSwitchLimit = 60;
  float dyingTime = 0;
  bool allGrown = false;
  bool isDead = false;
  Ref<AudioClip> grownSound;
  bool isBush = false;
  bool hasBeenCut = false;
  Ref<SceneObject> draggable;            // the crop
  std::vector<Ref<Sprite>> growSprites;  // without any it grows by its scale
  int32_t currentGrowthSprite = -1;
  int32_t _generatedDraggables = 0;
  [[not_saved]] int32_t growSpriteSpeed = 1;

  void SetFlowerSprites(const Ref<Sprite>& sprite);
  void SetFlowerScaleToOne();
  void SetFlowerMaterial(const Ref<Material>& material);

  void Grow();  // one step: who waters it calls this each frame
  void tweenComplete();
  bool WaitsForScissors() const override { return allGrown && !hasBeenCut; }
  void Trim() override;
  void Cut();
  void Dying();
  void Destroy();

 private:
  void OnStarted();
  std::vector<Ref<SpriteRenderer>> Heads() const;
  void GrowByPicture();
  void GrowByScale();
  void instantiateDraggable(SpriteRenderer& head);
  void HandlePointerDownCrop(TYDraggableObject& crop, Vector2 position);
  bool CanBeRemoved() const;
  void OfferRemoval();
  void DestroyClick_OnPointerDown();
  void OnBeforeSave();

  int32_t currentGrowValue = 0;
  bool _tweenStarted = false;
  Ref<TYClickableObject> destroyClickable;
  Jolts jolts, cropJolts;
};

}
