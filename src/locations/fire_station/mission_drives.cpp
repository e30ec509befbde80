#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/pick.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/utilities.h"
#include "engine/drawing/camera.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/pet_controller.h"
#include "locations/fire_station/garage_doors.h"
#include "locations/fire_station/mission_button.h"
#include "locations/fire_station/mission_fire.h"
#include "locations/fire_station/mission_lamps.h"
#include "locations/fire_station/truck.h"
#include "locations/fire_station/truck_ladder.h"
#include "locations/fire_station/water_cannon.h"
#include "save/travel/share_item.h"

// The way out and back, and what the crew finds there.
namespace Tillory::Custom::FireStation {

using Extensions::TYECharacterController;
using Extensions::TYEPetController;

void TYCFireStationMissionButton::HandleStart() {
  if (isanim) return;
  SetLights(true);
  if (auto lamps = Lamps.GetTarget<TYCMissionLamps>()) lamps->SetLamps();
  drive = StartRoutine(YStartMission());
}

void TYCFireStationMissionButton::HandleBack() {
  if (isanim) return;
  EndAlarm();
  drive = StartRoutine(YBackMission());
}

// Where the pet waits in the tree, the whole tree is in view.
static float ArrivalPlace(int mission) {
  auto camera = Camera::Main();
  const bool isNarrow = camera && camera->Aspect() < 1.6f;
  if (mission != 2) return 0.85f;
  return isNarrow ? 0.57f : 0.65f;
}

Routine TYCFireStationMissionButton::YStartMission() {
  const int mission = missionNum();
  auto vehicle = MissionVehicle();
  inMission = false;
  BeginDrive();
  HideMud();
  const bool isMuddy = ShowMud();
  PrepareSpots(mission);
  co_await Seconds(0.5f);

  if (auto door = lever()) door->Open();
  if (mission != 3) {
    for (auto& piece : equipment) {
      ShowThing(piece, false);
    }
    LowerLadder();
  }
  OpenEyes();
  PrepareHouse(mission);
  if (mission == 0) PreparePatient();
  co_await Seconds(1.9f);
  while (lever() && lever()->IsMoving()) co_await NextFrame();

  PlaySound(goSound, vehicle->object);
  co_await MoveTo(vehicle, vehicle->WorldPosition() + Vector2{20, 0}, 1);
  if (isMuddy) vehicle->ShowMud();
  co_await Seconds(0.6f);

  // Whoever looks elsewhere by now has called it off.
  if (!TYCameraManager::Instance()->TakeAlong(garageRoom, missionRoom, ArrivalPlace(mission))) {
    CallOff();
    EndDrive(*vehicle);
    co_return;
  }
  ResetMissionCar();
  vehicle->SetLocalPosition({});
  ShowMask(false);
  if (mission == 2) GetRandomPet();
  co_await Seconds(0.5f);
  PlaySound(arriveSound, vehicle->object);
  co_await MoveTo(vehicle, vehicle->WorldPosition() + Vector2{28, 0}, 1);
  EndDrive(*vehicle);
}

Routine TYCFireStationMissionButton::YBackMission() {
  auto vehicle = MissionVehicle();
  BeginDrive();
  if (auto door = lever()) door->Open();
  if (missionNum() == 1 || missionNum() == 2) LowerLadder();
  if (IsMud()) vehicle->ShowMud();
  if (inMission) {
    PlaySound(goSound, vehicle->object);
    co_await MoveTo(vehicle, missionStartPos.Target()->transform.Position(), 1);
  }

  ChangeCar();
  vehicle->SetLocalPosition({20, 0});
  TYCameraManager::Instance()->TakeAlong(missionRoom, garageRoom, 1);
  while (lever() && lever()->IsMoving()) co_await NextFrame();
  PlaySound(arriveSound, vehicle->object);
  co_await MoveTo(vehicle, garageParking.Target()->transform.Position(), 1);
  HideMud();
  EndDrive(*vehicle);
}

void TYCFireStationMissionButton::BeginDrive() {
  isanim = true;
  UpdateButtons();
  SetButton(false);
  for (auto& vehicle : {ambulanceTruck(), fireTruck()}) {
    vehicle->CloseDoors();
    vehicle->DropLine();
    if (auto cannon = vehicle->GetComponentBelow<TYCFireStationWaterCannonLever>(true)) cannon->StopWater();
  }
}

void TYCFireStationMissionButton::EndDrive(TYCFireStationFireAmbulanceTruck& vehicle) {
  isanim = false;
  UpdateButtons();
  SetButton(true);
  vehicle.CloseDoors();
  vehicle.ResetLine();
  ambulanceTruck()->Unlock();
  fireTruck()->Unlock();
  // Perhaps nobody looks at it any more.
  if (auto* room = TYCameraManager::Instance()->CurrentRoom()) HandleRoom(*room);
}

void TYCFireStationMissionButton::CallOff() {
  ChangeCar();
  EndAlarm();
}

void TYCFireStationMissionButton::LowerLadder() {
  auto ladder = fireTruck()->GetComponentBelow<TYCFireStationFireTruckLadder>(true);
  if (!ladder || !ladder->isOpen) return;
  ladder->isPlaying = false;
  ladder->StopAllRoutines();
  ladder->OnPointerDown();
}

// ---- What they find

void TYCFireStationMissionButton::PrepareHouse(int mission) {
  const bool burns = mission == 1;
  housePos = burns ? 1 : Random::Range(0, std::max(static_cast<int>(houses.size()), 1));
  ShowHouse();
  for (auto& each : fires) {
    auto fire = each.GetTarget<TYCMissionFire>();
    if (!fire) continue;
    if (fire->NumOfChilds() > 0) fire->transform.Child(0).SetLocalPosition({0, burns ? 0.f : 100.f, 0});
    fire->SetFireSize(burns ? 1 : 0);
    burns ? fire->EnableCollider() : fire->DisableCollider();
    fire->SetSound(burns);
  }
}

void TYCFireStationMissionButton::PrepareSpots(int mission) {
  if (mission > 2) return;
  SetCharacterPos(mission != 0);
  SetPetPos(mission != 2);
}

// Whoever lies there is let down first.
void TYCFireStationMissionButton::SetCharacterPos(bool hide) {
  if (hide && charSocket) charSocket->DiscardAll();
  auto put = [&](const RSceneObject& thing, float height) {
    if (!thing.IsAssigned()) return;
    Transform& place = thing.Target()->transform;
    place.SetLocalPosition({place.LocalPosition().x, hide ? 13 : height, 0});
  };
  put(characterPosition, 1.089f);
  put(blanket, 1.234f);
}

void TYCFireStationMissionButton::SetPetPos(bool hide) {
  if (petPositions.empty() || !petPositions[0].IsAssigned()) return;
  Transform* branches = petPositions[0].Target()->transform.ParentPointer();
  if (!branches) return;
  auto boards = branches->GetComponentsBelow<TYPlacementCollider>(true);
  if (hide) {
    for (auto& board : boards) board->DisableCollider();  // what sits there falls
  }
  branches->SetLocalPosition({branches->LocalPosition().x, hide ? 6.f : 0.f, 0});
  for (auto& board : boards) board->EnableCollider();
}

void TYCFireStationMissionButton::PreparePatient() {
  if (!charSocket || charSocket->Count() > 0) return;
  if (auto patient = GetRandomCharacter()) {
    auto toy = patient->DraggableObject();
    patient->PullOutFromMenu();
    if (auto place = toy->CurrentSocketParent()) place->Remove(toy);
    charSocket->Receive(toy, {.playSound = false, .disableAnimation = true});
    patient->ResetMarker();
  }
  if (equipment.empty()) return;
  auto piece = Pick(equipment);
  ShowThing(piece, true);
}

// Guests from other apps wait in the drawer, and would belong here once they lay on the stretcher.
static bool IsFree(const Component& somebody, const Ref<TYDraggableObject>& toy) {
  auto share = somebody.GetComponent<TYShareItem>();
  return toy && !toy->IsMoving() && (!share || share->BelongToThisGame());
}

Ref<TYECharacterController> TYCFireStationMissionButton::GetRandomCharacter() const {
  if (teston && testChar) return testChar;
  if (!charSocket || charSocket->Count() > 0) return {};
  std::vector<Ref<TYECharacterController>> free;
  for (auto& person : TYECharacterController::characters) {
    if (!person || person->bodyType == CharacterBodyType::Baby || person->forcedHidden) continue;
    auto toy = person->DraggableObject();
    if (!IsFree(*person, toy)) continue;
    auto seat = toy->CurrentSocketParent();  // also of who is parked
    auto isOf = [&](const Ref<TYCFireStationFireAmbulanceTruck>& vehicle) {
      return vehicle && std::ranges::count(vehicle->charSockets, seat) > 0;
    };
    if (!seat || (!isOf(ambulanceTruck()) && !isOf(fireTruck()))) free.push_back(person);
  }
  if (free.empty()) return {};
  return Pick(free);
}

Ref<TYEPetController> TYCFireStationMissionButton::GetRandomPet() {
  CleanAllPets();
  for (auto& branch : petPositions) {
    tempPet = branch.IsAssigned() ? branch.Target()->GetComponentBelow<TYEPetController>() : nullptr;
    if (tempPet) return {};
  }
  std::vector<Ref<TYEPetController>> free;
  for (auto& pet : Scene::Current().FindAll<TYEPetController>()) {
    if (pet->bodyType != PetBodyType::Bird && IsFree(*pet, pet->DraggableObject())) free.push_back(pet);
  }
  if (free.empty() || petPositions.empty()) return {};
  tempPet = Pick(free);
  auto branch = Pick(petPositions);
  if (!branch.IsAssigned()) return {};

  auto toy = tempPet->DraggableObject();
  if (auto place = toy->CurrentSocketParent()) place->Remove(toy);
  toy->StopFalling();
  toy->CountHandover();
  toy->Physics()->SetKinematic(true);
  toy->transform.SetParent(&branch.Target()->transform);
  toy->SetLocalPosition({});
  if (auto board = branch.Target()->GetComponent<TYPlacementCollider>()) {
    toy->SetCurrentPlacementParent(board);
    board->UpdateOrdering();
  }
  return tempPet;
}

}
