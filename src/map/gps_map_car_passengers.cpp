// Who sits in a car of the map: how they look there, and how they get through saves and loads.
#include "core/pool/references.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/emotions.h"
#include "extensions/toys/instruments.h"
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
    auto toy = character->DraggableObject();
    if (toy->IsMoving()) continue;  // a finger was faster
    MoveUntouched(*character, [&] {
      character->ForceAddToMenu(false, true, false);  // out of wherever they are
      if (auto drawer = BottomMenu::Instance()) drawer->RemoveIfInMenu({}, character->object);
      if (!(*seat)->Receive(toy, {.playSound = false, .disableAnimation = true}))
        character->ForceAddToMenu(false, true, false);
      character->ResetMarker();
    });
    if (haveArrived) character->GetComponent<TYShareItem>()->UpdateCurrentGame();
  }
}

}
