#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory {
class Animator;
}
namespace Tillory::Core {
class TYClickSpawner;
}
namespace Tillory::Extensions {
class TYECup;
}

namespace Tillory::Custom::Cinema {

// A drinks dispenser: a tap fills the cup below it with its drink, or pours for a second when there is none. It has
// enough for some cups, and is full again a while after the last one.
class TYCCinemaWaterFiller : public TYInteractive {
 public:
  Delegate OnIsFull;  // the cup is full, or it pours no more into it
  Delegate OnFilling;

  Ref<Animator> anim;  // its states "on" and "off"
  Color32 liquidColor;
  Ref<SceneObject> liquidLevel;                                       // a gauge
  Ref<AudioClip> sound, soundWithNoGlass;                             // into a cup, and past it
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> partInst;  // the stream
  int32_t refills = 10;
  float refillInterval = 30;  // seconds
  bool isOn = false;
  bool refillWhenEmpty = true;
  [[needed]] Ref<TYSocket> _socket;
  // Cups that are left; below 0 it has never been used.
  [[property(CurrentLevel, CurrentLevel, SetCurrentLevel)]] int32_t CurrentLevel() const { return _currentLevel; }
  void SetCurrentLevel(int32_t value);

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave() { StopPouring(); }
  bool IgnoreInteractionWithDraggable(TYDraggableObject& toy, Vector2 position);
  void Socket_OnReceivedObject(Sender sender, TYDraggableObject& toy);
  void Socket_OnRemovedObject(Sender sender, TYDraggableObject& toy);
  void Controller_OnIsFull();
  void Pour(const Ref<Extensions::TYECup>& cup);
  void StopPouring();
  void Refill();
  void RefillLater();
  Ref<Extensions::TYECup> Cup() const;

  int32_t _currentLevel = -1;
  OwnSound intoCup{*this, sound, {.loop = true}}, pastIt{*this, soundWithNoGlass, {.loop = true}};
};

}

namespace Tillory::Extensions {

// Beside a spawner of straws: as many of them can be seen as it has left.
class TYCCinemaStrawHolder : public TYInteractive {
 public:
  std::vector<RComponent> strawSprites;
  int16_t strawToDisable = 5;  // the next one to go, or -1

 private:
  void OnStarted();
  void HandleDraggableSpawned() { ShowStraws(); }
  void HandleDraggableAdded() { CallLater("ShowStraws", 0); }  // it is on its way into the pool
  void ShowStraws();

  Ref<TYClickSpawner> strawSpawner;
};

}
