#include "locations/home/taxi.h"

#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "engine/content/scenes.h"
#include "engine/time/timed.h"
#include "extensions/characters/character_controller.h"
#include "map/gps_map.h"
#include "save/save_manager.h"
#include "save/sharing.h"

namespace Tillory::Custom::Home {

// ---- Calling it and sending it off

void TYCHomeTaxiCall::OnStarted() {
  button->OnPointerUp.Add(*this, &TYCHomeTaxiCall::HandleClick);
  button->SetCollider(true);
  carcalled ? ShowLight(sprite1) : Blink();
  if (Needs(car, "car")) car->SetWorldPositionX(Calcoffset(carcalled ? stopoffset : startoffset).x);
}

void TYCHomeTaxiCall::CallTaxi(bool onlyCall) {
  if ((carcalled && onlyCall) || !Needs(car, "car") || !Needs(speed > 0, "speed")) return;
  carcalled = !carcalled;
  if (carcalled) {
    switchlights = false;
    StopRoutine(blinking);
    PlayArriveSound();
  } else {
    PlayDepartSound();
    car->CloseDoor();
    Blink();
    StartRoutine(OpenMap(mapDelay));
  }
  if (button) button->SetCollider(false);
  SeatDriver();
  StopRoutine(driving);
  driving = StartRoutine(YMoveCar());
}

// Wherever he is: in a finger, in a bed or in the drawer.
void TYCHomeTaxiCall::SeatDriver() {
  Ref<TYSocket> seat = car->frontSeat.empty() ? nullptr : car->frontSeat.front();
  auto driver = rbellboy.GetTarget<Extensions::TYECharacterController>();
  auto body = driver ? driver->DraggableObject() : nullptr;
  if (!Needs(seat, "the car's frontSeat") || seat->Count() > 0 || !body) return;
  if (!body->ContainsSocketTag(seat->socketTag) || !seat->CanRecieve(*body)) return;
  if (body->IsMoving()) TYCameraManager::Instance()->DropDraggable(*body);
  driver->PullOutFromMenu();
  if (auto old = body->HoldingSocket()) old->Remove(body);
  body->StopFalling();
  seat->Receive(body);
  driver->ResetMarker();
}

Routine TYCHomeTaxiCall::YMoveCar() {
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

Routine TYCHomeTaxiCall::OpenMap(float openMapDelay) {
  auto shownRoom = [] {
    auto* room = TYCameraManager::Instance()->CurrentRoom();
    return room ? room->RoomName : std::string();
  };
  std::string leftRoom = shownRoom();
  co_await Seconds(openMapDelay);
  while (TYGameManager::Instance()->IsLoading()) co_await NextFrame();  // back from a pause
  if (shownRoom() != leftRoom) co_return;                               // the child has gone home meanwhile
  if (auto* street = GPSMap::ArrivalRoom(); street && TYSaveManager::Instance()) {
    TYSaveManager::Instance()->roomInformations = {street->RoomName,
                                                 TYCameraManager::PlaceInRoom(*street, street->navigator)};
  }
  // A new scene knows only what was saved.
  if (TYGameManager::Instance()->enableSharing && Core::TYSharing::Instance().Save()) {
    TYCHomeTaxiRide::Begin();
  } else {
    TYCameraManager::Instance()->GoToRoom(GPSMap::roomName, 0.5f);
  }
}

void TYCHomeTaxiCall::Blink() {
  switchlights = true;
  if (!blinking.IsRunning()) blinking = StartRoutine(YSwitchLights());
}

Routine TYCHomeTaxiCall::YSwitchLights() {
  for (bool isFirst = true; switchlights; isFirst = !isFirst) {
    ShowLight(isFirst ? sprite1 : sprite2);
    co_await Seconds(delay);
  }
}

void TYCHomeTaxiCall::ShowLight(const Ref<Sprite>& sprite) { lightSprite->sprite = sprite; }

void TYCHomeTaxiCall::PlayFromCar(const Ref<AudioClip>& clip) {
  if (car) Core::PlaySound(clip, {.volume = 1, .is3D = true, .target = car->transform});
}

void TYCHomeTaxiButton::CallTaxi() {
  isOn = !isOn;
  button->sprite = isOn ? onButton : offButton;
}

// ---- The car

void TYCHomeTaxiCar::StartCar() {
  StopCar();
  isRunning = true;
  SetSmoke(80);
  if (!wheels.empty()) Timed::Start(YRunwheel(), WheelTag());
}

void TYCHomeTaxiCar::StopCar() {
  isRunning = false;
  Timed::Kill(WheelTag());
}

// One wheel in each frame.
Routine TYCHomeTaxiCar::YRunwheel() {
  auto isSet = [](auto& wheel) { return static_cast<bool>(wheel); };
  for (size_t turn = 0; isRunning && std::ranges::any_of(wheels, isSet); ++turn) {
    auto wheel = wheels[turn % wheels.size()];
    if (!wheel) continue;
    wheel->transform.SetLocalAngle(wheel->transform.LocalAngle() + 30);
    co_await NextFrame();
  }
}

void TYCHomeTaxiCar::CloseDoor() { StartRoutine(YCloseDoor()); }

Routine TYCHomeTaxiCar::YCloseDoor() {
  while (door && door->isPlaying) co_await NextFrame();
  if (door && door->IsOpen()) door->PlayAnimation(false);
}

void TYCHomeTaxiCar::SetSocketElements(TYSocket& socket, bool show) {
  for (auto& toy : std::vector(socket.DraggablesList())) {
    if (toy) toy->SetActive(show);
  }
}

void TYCHomeTaxiCar::SetSmoke(float puffsPerSecond) {
  if (auto smoke = smokePart ? smokePart->ParticleSystem() : nullptr) smoke->emission.rateOverTime = puffsPerSecond;
}

// ---- The ride

void TYCHomeTaxiRide::Begin() {
  isExpected = true;
  Scenes::Load(2);
}

void TYCHomeTaxiRide::OnCreated() {
  isAfterTaxi = std::exchange(isExpected, false);
  if (isAfterTaxi) Scenes::Keep(object);
}

void TYCHomeTaxiRide::OnLateFrame() {
  auto game = TYGameManager::Instance();
  if (!isAfterTaxi || !game || !game->GameStarted() || game->IsLoading()) return;
  TYCameraManager::Instance()->GoToRoom(GPSMap::roomName, 0.5f);
  isAfterTaxi = false;
  Destroy(&object);
}

}
