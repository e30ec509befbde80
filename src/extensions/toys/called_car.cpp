/*
 * Drives a car to a stop and away again in turn as its button is tapped. CallOrSend turns
 * carcalled over before it starts YMoveCar, which takes both ends of the trip from that flag. The
 * button's collider is off from the tap until the drive ends. The blinking light and the turning
 * wheels are routines of their own beside the drive.
 */
#include "extensions/toys/called_car.h"

#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/time/timed.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

// ---- Its button

void CarCall::OnStarted() {
  button->OnPointerUp.Add(*this, &CarCall::HandleClick);
  button->SetCollider(true);
  carcalled ? ShowLight(sprite1) : Blink();
  if (Needs(car, "car")) car->SetWorldPositionX(Calcoffset(carcalled ? stopoffset : startoffset).x);
}

bool CarCall::CallOrSend() {
  // Checked before carcalled changes, so a refusal leaves the state alone. At speed 0 the loop in
  // YMoveCar would never end.
  if (!Needs(car, "car") || !Needs(speed > 0, "speed")) return false;
  carcalled = !carcalled;
  if (carcalled) {
    switchlights = false;
    // Clearing the flag alone would let the routine sleep out its delay first. The light keeps its
    // last picture until the car has arrived.
    StopRoutine(blinking);
    PlayArriveSound();
  } else {
    PlayDepartSound();
    car->CloseDoor();
    Blink();
  }
  if (button) button->SetCollider(false);
  SeatDriver();
  StopRoutine(driving);
  driving = StartRoutine(YMoveCar());
  return true;
}

// Wherever he is: in a bed, in the drawer or, for some, in a finger.
void CarCall::SeatDriver() {
  Ref<TYSocket> seat = car->frontSeat.empty() ? nullptr : car->frontSeat.front();
  auto driver = rbellboy.GetTarget<TYECharacterController>();
  auto body = driver ? driver->DraggableObject() : nullptr;
  if (!Needs(seat, "the car's frontSeat") || seat->Count() > 0 || !body) return;
  // Asked before he is moved, so a seat that refuses him leaves him where he is.
  if (!body->ContainsSocketTag(seat->socketTag) || !seat->CanRecieve(*body)) return;
  if (body->IsMoving()) {
    if (!TakesDriverFromFinger()) return;
    TYCameraManager::Instance()->DropDraggable(*body);
  }
  driver->PullOutFromMenu();
  if (auto old = body->HoldingSocket()) old->Remove(body);
  body->StopFalling();
  seat->Receive(body);
  driver->ResetMarker();
}

Routine CarCall::YMoveCar() {
  // With the button at 10 and offsets of -20, 5 and 30, a call drives from -10 to 15. A send-off
  // drives from 15 to 40, and then the car is put back at -10.
  float from = Calcoffset(carcalled ? startoffset : stopoffset).x;
  float to = Calcoffset(carcalled ? stopoffset : startoffset2).x;
  carcalled ? car->ResetParticle() : car->StartCar();
  float extraSpeed = !carcalled && Random::Range(0, 2) == 1 ? 0.15f : 0;
  for (float progress = 0; progress < 1;) {
    progress = Clamp01(progress + Clock::FrameSeconds() * (speed + extraSpeed));
    car->SetWorldPositionX(Lerp(from, to, progress));
    co_await NextFrame();
  }
  car->StopCar();
  if (carcalled) {
    ShowLight(sprite1);
  } else {
    car->SetWorldPositionX(Calcoffset(startoffset).x);
    Blink();
  }
  if (button) button->SetCollider(true);
}

void CarCall::Blink() {
  switchlights = true;
  // A routine that still runs sees the flag set again and goes on, so two never blink against each
  // other.
  if (!blinking.IsRunning()) blinking = StartRoutine(YSwitchLights());
}

Routine CarCall::YSwitchLights() {
  for (bool isFirst = true; switchlights; isFirst = !isFirst) {
    ShowLight(isFirst ? sprite1 : sprite2);
    co_await Seconds(delay);
  }
}

void CarCall::ShowLight(const Ref<Sprite>& sprite) { lightSprite->sprite = sprite; }

void CarCall::PlayFromCar(const Ref<AudioClip>& clip) {
  if (car) Core::PlaySound(clip, {.volume = 1, .is3D = true, .target = car->transform});
}

// ---- The car

void CalledCar::StartCar() {
  // Ends an earlier wheel routine, or two would turn the wheels at once.
  StopCar();
  isRunning = true;
  SetSmoke(80);
  if (!wheels.empty()) Timed::Start(YRunwheel(), WheelTag());
}

void CalledCar::StopCar() {
  isRunning = false;
  Timed::Kill(WheelTag());
}

// One wheel in each frame.
Routine CalledCar::YRunwheel() {
  auto isSet = [](auto& wheel) { return static_cast<bool>(wheel); };
  // Unset wheels are skipped without a pause, so any_of must end the loop when none is set. With
  // four wheels, each turns 30 degrees in every fourth frame.
  for (size_t turn = 0; isRunning && std::ranges::any_of(wheels, isSet); ++turn) {
    auto wheel = wheels[turn % wheels.size()];
    if (!wheel) continue;
    wheel->transform.SetLocalAngle(wheel->transform.LocalAngle() + 30);
    co_await NextFrame();
  }
}

void CalledCar::SetSmoke(float puffsPerSecond) {
  if (auto smoke = smokePart ? smokePart->ParticleSystem() : nullptr) smoke->emission.rateOverTime = puffsPerSecond;
}

}
