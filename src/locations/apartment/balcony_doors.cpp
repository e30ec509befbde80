#include "locations/apartment/balcony_doors.h"

#include "core/touch/clickable.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"
#include "save/sharing.h"

namespace Tillory::Custom {

void TYCApartmentBalconyDoors::OnStarted() {
  if (auto clickable = GetComponent<TYClickableObject>(); Needs(clickable, "a clickable"))
    clickable->OnPointerDown.Add(*this, &TYCApartmentBalconyDoors::Clickable_OnPointerDown);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCApartmentBalconyDoors::HandleAfterLoad);
  DoAfterLoad();  // the load that made them is over by now
}

void TYCApartmentBalconyDoors::Clickable_OnPointerDown() {
  CancelCalls("DoAfterLoad");
  isOpen = !isOpen;
  MoveDoors(2);
  (isOpen ? closeContr : openContr).Stop();
  (isOpen ? openContr : closeContr).Play();
}

void TYCApartmentBalconyDoors::HandleAfterLoad() { CallLater("DoAfterLoad", 1); }
void TYCApartmentBalconyDoors::DoAfterLoad() { MoveDoors(0); }

void TYCApartmentBalconyDoors::MoveDoors(float seconds) {
  if (auto balcony = socketBoxCollider.GetTarget<Collider>(); Needs(balcony, "socketBoxCollider"))
    balcony->SetEnabled(isOpen);
  if (!Needs(leftDoor, "leftDoor") || !Needs(rightDoor, "rightDoor")) return;
  constexpr float y = -0.42f;
  for (auto [door, x] : {std::pair{leftDoor, isOpen ? -1.68f : 0.103f}, {rightDoor, isOpen ? 3.79f : 2.01f}}) {
    Tween::Stop(*door);
    if (seconds > 0)
      Tween::MoveTo(*door, {.x = x, .y = y, .time = seconds, .easetype = Ease::easeInOutSine, .islocal = true});
    else
      door->transform.SetLocalPosition({x, y, 0});
  }
}

}
