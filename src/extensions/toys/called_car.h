#pragma once
#include "core/pool/references.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

// What taxis and limousines have in common.
namespace Tillory::Extensions {

// The base of cars that a button calls.
class CalledCar : public TYBehaviour {
 public:
  std::vector<Ref<TYSocket>> frontSeat;  // the first one is the driver's
  std::vector<Ref<TYSocket>> backSeat;
  std::vector<Ref<SpriteRenderer>> wheels;  // they turn to the left, unless they are mirrored
  Ref<TYEInstantiateParticleSystem> smokePart;
  [[not_saved]] bool isRunning = false;

  void StartCar();
  void StopCar();
  void ResetParticle() { SetSmoke(30); }
  virtual void CloseDoor() = 0;  // if it is open

 protected:
  CalledCar() = default;

 private:
  Routine YRunwheel();
  void SetSmoke(float puffsPerSecond);
  std::string WheelTag() const { return Text("hotelcar", InstanceId()); }
};

// The base of such buttons: one tap calls the car, the next one sends it off. It waits where nobody sees it.
class CarCall : public TYBehaviour {
 public:
  [[needed]] Ref<SpriteRenderer> lightSprite;  // blinks while no car is called
  Ref<AudioClip> arriveSound, departSound;
  Ref<Sprite> sprite1, sprite2;  // the first one stays while the car is here
  Color glow1, glow2;            // only stored
  float delay = 1;               // seconds for each of the two
  [[needed]] Ref<TYClickableObject> button;
  float startoffset = 0, stopoffset = 0, startoffset2 = 0;  // from here to where the car enters, stops and leaves
  float speed = 0;                                          // trips a second
  Ref<CalledCar> car;
  RComponent rbellboy;     // the driver's TYECharacterController
  bool carcalled = false;  // it stands at the stop, or drives there
  [[not_saved]] bool switchlights = true;

  void PlayArriveSound() { PlayFromCar(arriveSound); }
  void PlayDepartSound() { PlayFromCar(departSound); }
  Vector2 Calcoffset(float offset) const { return {WorldPositionX() + offset, WorldPositionY()}; }

 protected:
  CarCall() = default;
  virtual void HandleClick() { CallOrSend(); }
  bool CallOrSend();  // no when something is missing
  virtual bool TakesDriverFromFinger() const { return false; }

 private:
  void OnStarted();
  void SeatDriver();
  Routine YMoveCar();
  void Blink();
  Routine YSwitchLights();
  void ShowLight(const Ref<Sprite>& sprite);
  void PlayFromCar(const Ref<AudioClip>& clip);

  RoutineHandle driving, blinking;
};

}
