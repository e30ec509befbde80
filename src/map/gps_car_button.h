#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

class GPSMapCar;

// In the list of cars: calls its car, for which the others make way, or sends it away.
class GPSCarButton : public Behaviour {
 public:
  Event<bool> onPressed;  // whether the car is called

  Ref<GPSMapCar> MapCar() const { return mapCar; }
  void SetMapCar(const Ref<GPSMapCar>& car) { mapCar = car; }
  void SetCar(GPSMapCar& car);  // and shows its picture
  void HideCar();

 private:
  void OnStarted();
  void ButtonPressed();

  Ref<GPSMapCar> mapCar;
};

}
