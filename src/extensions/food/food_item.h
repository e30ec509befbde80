#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// Something to eat or drink: held to a mouth, it goes bite by bite.
class TYEFoodItem : public TYInteractive {
 public:
  using DelegateCurrentState = Event<float>;

  float consumeDelay = 1.5f;             // seconds for each bite
  std::vector<Ref<Sprite>> foodSprites;  // from whole to nearly gone; or else the one that it shows
  int32_t currentState = 0;              // counts down to 0; -1 is eaten up, and at the beginning whole
  bool respawnFull = true;
  bool destroyAfterLastState = false;  // or else the last picture stays
  Ref<AudioClip> customConsumeSound;
  bool destroyForever = false;  // thrown away, it doesn't come back
  Color eatParticleColor{1, 1, 1, 1};

  Delegate OnConsumed;                  // the last bite
  DelegateCurrentState OnStateChanged;  // every other one, with the share that is eaten

  void ConsumeFood(bool silent);
  void Reset(int bitesTaken);
  void UpdateSprite();

 protected:
  void OnCreated() override;
  void OnOverHoverHold(TYDraggableObject& sender, TYHovering& hovering) override;

 private:
  int StateCount() const { return static_cast<int>(foodSprites.size()); }
  Ref<SpriteRenderer> Picture();
  void HandleDestroy() { Reset(respawnFull ? 0 : StateCount() - 1); }
};

}
