// Who sits in a car of the map: how they look there, and how they get through saves and loads.
#include "core/pool/references.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/emotions.h"
#include "extensions/toys/instruments.h"
#include "map/gps_map.h"
#include "map/gps_map_car.h"
#include "save/sharing.h"
#include "save/travel/visitors.h"

namespace Tillory::Custom {

using Extensions::TYECharacterController;

constexpr float putAwayHeight = 9999;

void GPSMapCar::WatchSeats() {
  sockets = GetComponentsBelow<TYSocket>(true);
  for (auto& seat : sockets) {
    seat->OnReceivedObject.Add(*this, &GPSMapCar::SocketReceivedObject);
    seat->OnRemovedObject.Add(*this, &GPSMapCar::SocketRemovedObject);
    seat->draggableIgnoreInterogations.Add(*this, &GPSMapCar::ShouldIgnoreDraggable);
  }
  TYSharing& sharing = TYSharing::Instance();
  sharing.onBeforeSave.Add(*this, &GPSMapCar::BeforeSave);
  sharing.onAfterSave.Add(*this, &GPSMapCar::AfterSave);
  sharing.onBeforeLoad.Add(*this, &GPSMapCar::LetPassengersOut);  // or they would go with this car
  sharing.onAfterLoad.Add(*this, &GPSMapCar::OnAfterLoad);
}

// ---- Getting in and out

// Out of wherever they are. Whom the seat refuses waits in the drawer.
static bool Seat(TYECharacterController& character, TYSocket& seat) {
  character.ForceAddToMenu(false, true, false);
  if (auto drawer = BottomMenu::Instance()) drawer->RemoveIfInMenu({}, character.object);
  bool isSeated = seat.Receive(character.DraggableObject(), {.playSound = false, .disableAnimation = true});
  if (!isSeated) character.ForceAddToMenu(false, true, false);
  character.ResetMarker();
  return isSeated;
}

bool GPSMapCar::ShouldIgnoreDraggable(TYDraggableObject& toy, Vector2) {
  return !toy.GetComponent<TYECharacterController>();
}

void GPSMapCar::SocketReceivedObject(TYSocket&, TYDraggableObject& toy) {
  auto character = toy.GetComponent<TYECharacterController>();
  if (!character) return;
  SetupCharacterInCar(*character);
  character->OnBecameInvisible.Add(*this, &GPSMapCar::CharacterEnterMenu);
  character->OnBecameVisible.Add(*this, &GPSMapCar::CharacterExitMenu);
}

void GPSMapCar::SocketRemovedObject(TYSocket&, TYDraggableObject& toy) {
  auto character = toy.GetComponent<TYECharacterController>();
  if (!character) return;
  SetupCharacterOutOfCar(*character);
  character->OnBecameInvisible.Remove(*this, &GPSMapCar::CharacterEnterMenu);
  character->OnBecameVisible.Remove(*this, &GPSMapCar::CharacterExitMenu);
}

void GPSMapCar::CharacterEnterMenu(TYECharacterController& character) { SetupCharacterOutOfCar(character); }

void GPSMapCar::CharacterExitMenu(TYECharacterController& character) {
  // Not who comes out of the drawer in a hand.
  if (character.transform.IsBelow(transform)) SetupCharacterInCar(character);
}

// A baby on the arm is parked by itself, and would come back to where it was then.
static void FetchParkedInto(TYSocket& hand) {
  for (auto& item : std::vector(hand.DraggablesList())) {
    auto baby = item ? item->GetComponent<TYECharacterController>() : nullptr;
    if (!baby || !baby->StandIn() || item->IsMoving()) continue;
    baby->PullOutFromMenu();
    baby->ResetMarker();
  }
}

void GPSMapCar::SetupCharacterInCar(TYECharacterController& character) {
  auto [entry, isNew] = characterMaterials.try_emplace(character.InstanceId());
  if (!isNew) return;
  CharacterSaveData& changed = entry->second;
  for (auto& hand : character.socketData.Hands()) {
    FetchParkedInto(*hand);
    for (auto& item : hand->Toys()) {
      changed.held.push_back({hand, item, item->LocalPosition()});
      item->SetLocalPosition({0, putAwayHeight});
    }
  }
  for (auto& picture : character.GetComponentsBelow<SpriteRenderer>(true)) {
    if (maskedMaterial && !picture->GetComponentAbove<Extensions::TYEEmotions>())
      changed.materials.emplace_back(picture, std::exchange(picture->sharedMaterial, maskedMaterial));
  }
  changed.sockets = character.GetComponentsBelow<TYSocket>(true);
  for (auto& slot : changed.sockets) slot->OnRemovedObject.Add(*this, &GPSMapCar::SocketRemoveItem);
  StartRoutine(LateExecute(character));
}

// An instrument may only be about to hear that its player is back.
Routine GPSMapCar::LateExecute(Ref<TYECharacterController> character) {
  co_await EndOfFrame();
  auto entry = character ? characterMaterials.find(character->InstanceId()) : characterMaterials.end();
  if (entry == characterMaterials.end()) co_return;
  for (auto& instrument : character->GetComponentsBelow<Extensions::TYEInstrument>()) {
    if (!instrument->isPlaying) continue;
    instrument->StopEffects();
    entry->second.instruments.push_back(instrument);
  }
}

void GPSMapCar::SetupCharacterOutOfCar(TYECharacterController& character) {
  auto entry = characterMaterials.extract(character.InstanceId());
  if (!entry) return;
  const CharacterSaveData& changed = entry.mapped();
  for (auto& [hand, item, place] : changed.held) {
    if (hand) FetchParkedInto(*hand);
    if (hand && item && item->transform.IsBelow(hand->transform)) item->SetLocalPosition(place);
  }
  for (auto& [picture, material] : changed.materials) {
    if (picture) picture->sharedMaterial = material;
  }
  for (auto& instrument : changed.instruments) {
    if (instrument && instrument->GetComponentAbove<TYECharacterController>()) instrument->PlayEffects();
  }
  for (auto& slot : changed.sockets) {
    if (slot) slot->OnRemovedObject.Remove(*this, &GPSMapCar::SocketRemoveItem);
  }
}

// What a passenger loses must not keep the look of the car, nor fall from where it was put away.
void GPSMapCar::SocketRemoveItem(TYSocket& slot, TYDraggableObject& item) {
  if (item.WorldPositionY() > putAwayHeight / 10) item.SetWorldPosition(slot.WorldPosition());
  for (auto& seat : sockets) {
    for (auto& toy : seat->Toys()) {
      auto passenger = toy->GetComponent<TYECharacterController>();
      if (!passenger || !slot.transform.IsBelow(passenger->transform)) continue;
      SetupCharacterOutOfCar(*passenger);
      SetupCharacterInCar(*passenger);
    }
  }
}

// ---- From a vehicle that stays here

int GPSMapCar::FreeSeats() const {
  int free = 0;
  for (auto& seat : sockets) free += std::max(seat->maxAcceptedItems - seat->Count(), 0);
  return free;
}

bool GPSMapCar::IsEmpty() const {
  return std::ranges::all_of(sockets, [](auto& seat) { return seat->Count() == 0; });
}

static void GiveIntoFreeHand(TYDraggableObject& pet, const std::vector<Ref<TYECharacterController>>& people) {
  for (auto& person : people) {
    for (auto& hand : person->socketData.Hands()) {
      if (hand->Count() > 0 || !pet.ContainsSocketTag(hand->socketTag) || !hand->CanRecieve(pet)) continue;
      if (auto seat = pet.HoldingSocket()) seat->Remove(pet);
      hand->Receive(pet, {.playSound = false, .disableAnimation = true});
      return;
    }
  }
}

void GPSMapCar::TakeOver(const std::vector<Ref<TYDraggableObject>>& riders) {
  std::vector<Ref<TYECharacterController>> people;
  for (auto& rider : riders) {
    if (auto person = rider->GetComponent<TYECharacterController>()) people.push_back(person);
  }
  auto cars = GPSMap::instance ? GPSMap::instance->GetComponentsBelow<GPSMapCar>() : Cars();
  auto suits = [&](auto& car) {
    return std::tuple(std::min(car->FreeSeats(), static_cast<int>(people.size())), car->IsEmpty(), car->IsVisible());
  };
  auto best = std::ranges::max_element(cars, {}, suits);
  if (people.empty() || best == cars.end() || (*best)->FreeSeats() == 0) return;
  people.resize(std::min(people.size(), static_cast<size_t>((*best)->FreeSeats())));
  for (auto& rider : riders) {
    if (!rider->GetComponent<TYECharacterController>()) GiveIntoFreeHand(*rider, people);
  }
  (*best)->ShowInstantly();
  auto seats = (*best)->sockets;
  std::ranges::reverse(seats);  // somebody has to drive
  for (auto& person : people) {
    for (auto& seat : seats) {
      if (seat->Count() < seat->maxAcceptedItems && Seat(*person, *seat)) break;
    }
  }
}

// ---- Saves and loads

void GPSMapCar::BeforeSave() {
  LetPassengersOut();
  CallLater("AfterSave", 0);  // a save that fails tells nobody
}

void GPSMapCar::AfterSave() {
  CancelCalls("AfterSave");
  if (!seating.IsRunning()) SeatPassengers(false);
}

void GPSMapCar::OnAfterLoad() {
  FixMaterials();
  AfterLoad();
}

void GPSMapCar::AfterLoad() {
  StopRoutine(seating);
  seating = StartRoutine(WaitFrameAfterLoad());
}

// By then all who were loaded have started, and hold their things again.
Routine GPSMapCar::WaitFrameAfterLoad() {
  co_await NextFrame();
  co_await NextFrame();
  SeatPassengers(true);
}

// No child has touched who is moved here. If it looked so, this app would keep them after they have moved to another.
template <class Move>
static void MoveUntouched(TYECharacterController& character, Move move) {
  auto untouched = character.GetComponentsBelow<TYShareItem>(true);
  std::erase_if(untouched, [](auto& item) { return item->wasTouched; });
  move();
  for (auto& item : untouched) {
    if (item) item->wasTouched = false;
  }
}

// Into the drawer, from where the save takes them along.
void GPSMapCar::LetPassengersOut() {
  // Those of the last save may still be waiting for their seats.
  if (!std::exchange(arePassengersOut, true)) socketData.clear();
  for (auto& seat : sockets) {
    seat->RemoveNulls();
    for (auto& toy : std::vector(seat->DraggablesList())) {
      auto character = toy->GetComponent<TYECharacterController>();
      if (!character) continue;
      if (auto share = toy->GetComponent<TYShareItem>())
        socketData.push_back({seat->IdentifierID(), share->shareInformations.EffectiveId()});
      MoveUntouched(*character, [&] {
        seat->Remove(toy);
        character->ForceAddToMenu(false, true, false);
      });
    }
  }
}

static Ref<TYECharacterController> FindPassenger(int32_t number) {
  Core::AwaitedVisitor::Bring(number);
  for (auto& character : TYECharacterController::characters) {
    auto share = character ? character->GetComponent<TYShareItem>() : nullptr;
    if (share && !share->ImDone() && share->shareInformations.EffectiveId() == number) return character;
  }
  return nullptr;
}

void GPSMapCar::SeatPassengers(bool haveArrived) {
  if (!std::exchange(arePassengersOut, false)) return;
  for (SocketData place : socketData) {
    auto character = FindPassenger(place.character);
    auto seat = std::ranges::find(sockets, place.socket, [](auto& each) { return each->IdentifierID(); });
    if (!character || seat == sockets.end()) continue;
    if (character->DraggableObject()->IsMoving()) continue;  // a finger was faster
    MoveUntouched(*character, [&] { Seat(*character, **seat); });
    if (haveArrived) character->GetComponent<TYShareItem>()->UpdateCurrentGame();
  }
}

}
