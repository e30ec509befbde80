#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEFoodItem;
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::FireStation {

// A barbecue. The button on it or below lights it and puts it out; lit, it cooks what is put on it.
class TYCFireStationBBQ : public TYInteractive {
 public:
  float cookingSpeed = 6;  // seconds
  bool isOn = false;
  RComponent rSocket [[needed]];
  std::vector<Ref<SpriteRenderer>> coals;  // they glow one after the other
  Ref<AudioClip> loopSound;
  Ref<Extensions::TYEInstantiateParticleSystem> smoke;  // the first one on it or below

 private:
  void OnStarted();
  void HandleClick();
  void TurnOnTheHeat(bool state);
  void CookFood(Sender sender, TYDraggableObject& toy);
  bool IgnoreFood(TYDraggableObject& toy, Vector2 position);
  Routine CookingDelay(Ref<TYDraggableObject> toy);
  Routine StartAnimation(float speed);
  static Routine FadeImage(Ref<SpriteRenderer> coal, float speed, bool fadeAway);

  OwnSound ac{*this, loopSound, {.loop = true}};
  Ref<TYSocket> socket;
};

}
