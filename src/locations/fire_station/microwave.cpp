#include "locations/fire_station/microwave.h"

#include "core/reports/logging.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/food/food_item.h"

namespace Tillory::Custom::FireStation {

void TYCFireStationMicrowave::OnStarted() {
  if (!Needs(Shelf(), "a socket beside socketCollider") || !Needs(Frames(), "doorClickable")) return;
  Frames()->onStartAnimReached.Add(*this, &TYCFireStationMicrowave::HandleClosed);
  Frames()->onEndAnimReached.Add(*this, &TYCFireStationMicrowave::End);
  onOffButton->OnPointerDown.Add(*this, &TYCFireStationMicrowave::ClickedButton);
  DoorMachine::OnStarted();
}

Ref<TYSocket> TYCFireStationMicrowave::Shelf() const { return socketCollider->GetComponent<TYSocket>(); }

Ref<SceneObject> TYCFireStationMicrowave::Door() const {
  auto door = doorClickable.Target();
  return door ? Ref(door->object) : nullptr;
}

Ref<Extensions::TYEClickObjectAnimation> TYCFireStationMicrowave::Frames() const {
  return Door() ? Door()->GetComponent<Extensions::TYEClickObjectAnimation>() : nullptr;
}

bool TYCFireStationMicrowave::IsOpen() const { return Frames()->IsOpen(); }

void TYCFireStationMicrowave::ClickedButton() {
  if (!isDone) Begin();
}

void TYCFireStationMicrowave::Show(int step) {
  if (auto light = onLight.Target()) light->SetActive(step != idle);
  auto turning = workingAnim.GetTarget<Extensions::TYEObjectAnimation>();
  if (!turning) return;
  if (step != idle) return turning->PlayTheAnimation();
  turning->StopAnimation();
  turning->ResetAnimation();
}

Routine TYCFireStationMicrowave::Work() { co_await Seconds(cookTime); }

void TYCFireStationMicrowave::Finish() {
  isDone = true;
  finishSoundAC.KeepPlaying();
  auto item = Shelf()->FirstToy();
  if (auto food = item ? item->GetComponent<Extensions::TYEFoodItem>() : nullptr) food->CookFood(false);
}

// ---- The knob

void TYCFireStationMicrowaveIntensity::OnStarted() {
  auto knob = GetComponent<TYClickableObject>();
  if (!Needs(knob, "a clickable")) return;
  knob->OnPointerUp.Add(*this, &TYCFireStationMicrowaveIntensity::HandleOnPointerUp);
  Show();
}

void TYCFireStationMicrowaveIntensity::HandleOnPointerUp() {
  TYCDebugLogDisplayer::OwnPrinter(counter);
  counter = counter >= 2 ? 0 : counter + 1;
  Show();
}

void TYCFireStationMicrowaveIntensity::Show() { SetLocalRotation(-60 * static_cast<float>(counter)); }

}
