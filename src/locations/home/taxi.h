#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/click_object_animation.h"

// The taxi in front of the house, which drives to the town's map.
namespace Tillory::Custom::Home {

// The car, with its seats, its door, its wheels and its smoke.
class TYCHomeTaxiCar : public TYBehaviour {
 public:
  std::vector<Ref<TYSocket>> frontSeat;  // the first one is the driver's
  std::vector<Ref<TYSocket>> backSeat;
  Ref<Extensions::TYEClickObjectAnimation> door;  // from shut to open
  std::vector<Ref<SpriteRenderer>> wheels;        // they turn to the left, unless they are mirrored
  Ref<Extensions::TYEInstantiateParticleSystem> smokePart;
  [[not_saved]] bool isRunning = false;

  void StartCar();
  void StopCar();
  void ResetParticle() { SetSmoke(30); }
  void CloseDoor();
  void SetSocketElements(TYSocket& socket, bool show);

 private:
  Routine YRunwheel();
  Routine YCloseDoor();
  void SetSmoke(float puffsPerSecond);
  std::string WheelTag() const { return Text("hotelcar", InstanceId()); }
};

// One tap on its button calls the car, the next one sends it off to the map.
class TYCHomeTaxiCall : public TYBehaviour {
 public:
  [[needed]] Ref<SpriteRenderer> lightSprite;  // blinks while no car is called
  Ref<AudioClip> arriveSound, departSound;
  Ref<Sprite> sprite1, sprite2;  // the first one stays while the car is here
  Color glow1, glow2;            // only stored
  float delay = 1;               // seconds for each of the two
  [[needed]] Ref<TYClickableObject> button;
  float startoffset = 0, stopoffset = 0, startoffset2 = 0;  // from here to where the car enters, stops and leaves
  float speed = 0;                                          // trips a second
  Ref<TYCHomeTaxiCar> car;
  RComponent rbellboy;     // the driver's TYECharacterController
  float mapDelay = 1;      // seconds from the departing tap to the ride
  bool carcalled = false;  // it stands at the stop, or drives there
  [[not_saved]] bool switchlights = true;

  void CallTaxi(bool onlyCall);
  void PlayArriveSound() { PlayFromCar(arriveSound); }
  void PlayDepartSound() { PlayFromCar(departSound); }
  Vector2 Calcoffset(float offset) const { return {WorldPositionX() + offset, WorldPositionY()}; }

 private:
  void OnStarted();
  void HandleClick() { CallTaxi(false); }
  void SeatDriver();
  Routine YMoveCar();
  Routine OpenMap(float openMapDelay);
  void Blink();
  Routine YSwitchLights();
  void ShowLight(const Ref<Sprite>& sprite);
  void PlayFromCar(const Ref<AudioClip>& clip);

  RoutineHandle driving, blinking;
};

// A button that looks pressed after every other press. It calls nothing.
class TYCHomeTaxiButton : public TYInteractive {
 public:
  [[needed]] Ref<SpriteRenderer> button;
  Ref<Sprite> onButton, offButton;
  [[not_saved]] bool isOn = false;

  void CallTaxi();

 protected:
  void OnPointerDown(Sender, Vector2) override { CallTaxi(); }

 private:
  void OnStarted() { isOn = button && onButton && button->sprite == onButton; }
};

// The picture of the ride, a root with a camera of its own in the app's third scene. After a taxi it stays in front
// until the new main scene has its rooms back, and then gives way to the map.
class [[not_saved]] TYCHomeTaxiRide : public Behaviour {
 public:
  static void Begin();

 private:
  void OnCreated();
  void OnLateFrame();

  static inline bool isExpected = false;
  bool isAfterTaxi = false;
};

}
