#include "map/gps_car_button.h"

#include "engine/interface/control.h"
#include "engine/interface/image.h"
#include "map/gps_map_car.h"

namespace Tillory::Custom {

void GPSCarButton::OnStarted() {
  if (auto button = GetComponent<Button>()) button->OnClicked.Add(*this, &GPSCarButton::ButtonPressed);
}

void GPSCarButton::SetCar(GPSMapCar& car) {
  mapCar = car;
  if (auto image = GetComponent<Image>()) image->sprite = car.uiSprite;
}

void GPSCarButton::ButtonPressed() {
  if (!mapCar) return;
  if (mapCar->IsVisible()) return HideCar();
  onPressed(true);
  mapCar->ShowCar(mapCar->HideOthers());
}

void GPSCarButton::HideCar() {
  if (!mapCar || !mapCar->IsVisible()) return;
  onPressed(false);
  mapCar->HideCar();
}

}
