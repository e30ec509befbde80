#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::Bakery {

class TYCCreatePizzaHandler;

// The timer on the oven: its hand goes round once, ticking, and rings.
class TYCCookingClock : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> clockHand;
  Ref<AudioClip> tickSound, ringSound;

  void StartTimer(float seconds);
  void StopTimer();  // the hand is back at the top
  void StopSounds();

 private:
  void OnStarted();
  Routine Turn(float seconds);
  void playTickSound();
  void TweenComplete();

  RoutineHandle turning;
  OwnSound _tickAC{*this, tickSound}, _ringAC{*this, ringSound};
};

// The pizza oven. It bakes behind its shut door, and whoever forgets the pizza sees it smoke, and hears the alarm.
class TYCOvenDoorSocketHandler : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;
  [[needed]] Ref<Extensions::TYEClickObjectAnimation> objectAnimation;  // its door
  RComponent rSmokePS, rFirePS;
  RSceneObject rSmokeDetector;  // its machine rains in the state "OnTrigger"
  RComponent rClock, rBurnedPizzaFirePS;

 private:
  void OnStarted();
  void ToggleSocket(bool enable);
  void ObjectAnimation_onEndAnimReached() { ToggleSocket(true); }
  void ObjectAnimation_onStartAnimReached();
  void OnRoomChanged();
  Ref<TYCCreatePizzaHandler> Pizza() const;
  void StartCooking();
  void CookDoneHandler();
  void BurnPizza();
  void StartSprinklers();
  void StopSmokePS();
  void FireSocket_OnRemovedObject();

  Ref<Extensions::TYEInstantiateParticleSystem> smokePS, firePS, _burnedPizzaFirePS;
  Ref<TYCCookingClock> clock;
};

}
