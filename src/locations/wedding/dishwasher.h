#pragma once
#include "extensions/household/dial_machine.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
class TYEObjectAnimation;
}

namespace Tillory::Custom {

// Washes the dishes on its rack when its door is shut, and opens by itself. Every save does all that at once.
class TYCDishWasher : public Extensions::DialMachine {
 public:
  [[needed]] Ref<TYSocket> socket;
  [[needed]] Ref<SceneObject> onLight, offLight;
  Ref<Extensions::TYEInstantiateParticleSystem> bubbleParticles, sparkleParticles;
  [[needed]] Ref<SpriteRenderer> timerSR;
  [[needed]] std::vector<Ref<Sprite>> timerSprites;  // three: at rest, the second half, the first half
  float timeToWash = 0;                              // seconds
  [[needed]] std::vector<std::string> allowedNames;  // parts of the names of dishes, in small letters
  float plateMoveAmount = 0.39f;                     // only stored
  Ref<AudioClip> beepSound, workingSound;
  bool isOpen = false;

 protected:
  Ref<TYSocket> Shelf() const override { return socket; }
  bool IsOpen() const override;
  OwnSound* Hum() override { return &acWorking; }
  float WorkSeconds() const override { return timeToWash; }
  void Show(int step) override;
  Routine Work() override;
  void Finish() override;
  void OnStarted() override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void HandleOpened() { isOpen = true; }
  void HandleClosed();
  void HandleBeforeReceive(TYSocket& rack, TYDraggableObject& dish);
  void HandleRemoved(TYSocket& rack, TYDraggableObject& dish);
  void CleanDishes();
  void OnBeforeSave();

  Ref<Extensions::TYEObjectAnimation> doorAnimation;
  bool isRunning = false;
  OwnSound acWorking{*this, workingSound, {.loop = true}};
};

}
