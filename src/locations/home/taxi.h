#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/toys/called_car.h"

// The taxi in front of the house, which drives to the town's map.
namespace Tillory::Custom::Home {

// The car. Its door is one of several pictures, from shut to open.
class TYCHomeTaxiCar : public Extensions::CalledCar {
 public:
  Ref<Extensions::TYEClickObjectAnimation> door;

  void CloseDoor() override { StartRoutine(YCloseDoor()); }
  void SetSocketElements(TYSocket& socket, bool show);

 private:
  Routine YCloseDoor();
};

// One tap on its button calls the car, the next one sends it off to the map, where its passengers change into a car that
// drives to other apps.
class TYCHomeTaxiCall : public Extensions::CarCall {
 public:
  float mapDelay = 1;  // seconds from the departing tap to the ride

  void CallTaxi(bool onlyCall);

 protected:
  void HandleClick() override { CallTaxi(false); }
  bool TakesDriverFromFinger() const override { return true; }

 private:
  Routine OpenMap(float openMapDelay);
  std::vector<Ref<TYDraggableObject>> Passengers();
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
  [[needed]] Ref<SpriteRenderer> coach;  // all but its wheels; the driver is alone in it

  static void Portray(const Extensions::CalledCar& taxi);  // with those who sit in it now, for the next ride
  static void Begin();

 private:
  static void ForgetPortrait();
  void OnCreated();
  void OnLateFrame();

  static inline Ref<Sprite> portrait;
  static inline bool isExpected = false;
  bool isAfterTaxi = false;
};

}
