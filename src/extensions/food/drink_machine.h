#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

class TYECup;

// The base of machines that fill the cup below them at a tap. Without one they pour for a moment, and a cup that comes
// by then costs nothing. They have enough for some cups, and are full again a while after the last one.
class DrinkMachine : public TYInteractive {
 public:
  Delegate OnIsFull;   // also when it stops for another reason while a cup is there, and when that is taken away
  Delegate OnFilling;  // a cup

  Ref<SceneObject> liquidLevel;                           // a gauge, pivoted at its foot
  Ref<AudioClip> sound, soundWithNoGlass;                 // into a cup, and past it
  [[needed]] Ref<TYEInstantiateParticleSystem> partInst;  // the stream
  int32_t refills = 10;
  float refillInterval = 30;  // seconds
  bool isOn = false;
  bool refillWhenEmpty = true;
  [[needed]] Ref<TYSocket> _socket;
  // Cups that are left; below 0 it has never been used.
  [[property(CurrentLevel, CurrentLevel, SetCurrentLevel)]] int32_t CurrentLevel() const { return _currentLevel; }
  void SetCurrentLevel(int32_t value);

 protected:
  DrinkMachine() = default;
  virtual Color Drink() const = 0;
  virtual float SecondsOfPouring(bool intoCup) const = 0;  // 0: until the cup is full
  virtual void ShowPouring(bool pours) = 0;

  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  bool IgnoreInteractionWithDraggable(TYDraggableObject& toy, Vector2 position);
  void Socket_OnReceivedObject();
  void Socket_OnRemovedObject(Sender sender, TYDraggableObject& toy);
  void Controller_OnIsFull();
  void Pour(const Ref<TYECup>& cup);
  void Stop();
  void StopPouring();
  void Refill() { SetCurrentLevel(refills); }
  void RefillLater();
  Ref<TYECup> Cup() const;

  int32_t _currentLevel = -1;
  OwnSound intoCup{*this, sound, {.loop = true}}, pastIt{*this, soundWithNoGlass, {.loop = true}};
};

}
