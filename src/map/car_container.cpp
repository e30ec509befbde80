#include "map/car_container.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "save/travel/share_item.h"

namespace Tillory::GPS {

using Extensions::TYECharacterController;

static std::optional<int32_t> TravellerNumberOf(const Component& part) {
  auto item = part.GetComponent<Core::TYShareItem>();
  return item ? std::optional(item->shareInformations.EffectiveId()) : std::nullopt;
}

void CarContainer::OnCreated() {
  car = object;
  carSockets = GetComponentsBelow<Core::TYSocket>();
  // The hands and heads of those who sit in it already are no seats.
  std::erase_if(carSockets,
                [](auto& socket) { return !!socket->template GetComponentAbove<TYECharacterController>(); });
  for (auto& seat : carSockets) {
    seat->OnReceivedObject.Add(*this, &CarContainer::HandleCarSocketReceive);
    seat->OnRemovedObject.Add(*this, &CarContainer::HandleCarSocketRemove);
  }
  doors = GetComponentsBelow<Extensions::TYEClickObjectAnimation>(true);
  ps = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
}

void CarContainer::HandleCarSocketReceive(Core::TYSocket& seat, Core::TYDraggableObject& toy) {
  auto id = TravellerNumberOf(toy);
  if (!id) return;
  if (std::ranges::count(charactersIDs, *id) == 0) charactersIDs.push_back(*id);
  if (std::ranges::count(socketNames, seat.object.name) == 0) socketNames.push_back(seat.object.name);
  TYCDebugLogDisplayer::OwnPrinter("characters socket ADD: ", charactersIDs.size());
}

void CarContainer::HandleCarSocketRemove(Core::TYSocket& seat, Core::TYDraggableObject& toy) {
  auto id = TravellerNumberOf(toy);
  if (!id) return;
  std::erase(charactersIDs, *id);
  std::erase(socketNames, seat.object.name);
  TYCDebugLogDisplayer::OwnPrinter("characters socket REMOVE: ", charactersIDs.size());
}

void CarContainer::HandleDoors() {
  for (auto& door : doors) {
    if (door) door->ResetAnimation(false);
  }
}

void CarContainer::MoveCharactersOut() {
  // Those who are off screen wait in the drawer, and their seats still list them.
  for (auto& person : std::vector(TYECharacterController::characters)) {
    auto toy = person ? person->DraggableObject() : nullptr;
    auto seat = toy ? toy->CurrentSocketParent() : nullptr;
    if (seat && seat->transform.IsBelow(transform)) person->PullOutFromMenu();
  }
  for (auto& person : GetComponentsBelow<TYECharacterController>(true)) {
    if (auto toy = person->DraggableObject(); toy && toy->HoldingSocket()) toy->HoldingSocket()->Discard(toy);
    person->ChangeToStanding();
    person->HideCharacter();
  }
  TYCDebugLogDisplayer::OwnPrinter("moved characters out of the car");
}

void CarContainer::MoveCharactersIn() {
  auto ids = charactersIDs;
  auto names = socketNames;
  for (size_t i = 0; i < std::min(ids.size(), names.size()); ++i) {
    auto person = GetCharacter(ids[i]);
    if (!person) continue;
    person->ShowCharacter();
    if (auto seat = GetSocket(names[i])) seat->Receive(person->DraggableObject());
  }
  TYCDebugLogDisplayer::OwnPrinter("moved characters in the car");
}

Ref<TYECharacterController> CarContainer::GetCharacter(int32_t id) {
  for (auto& person : TYECharacterController::characters) {
    if (person && TravellerNumberOf(*person) == id) return person;
  }
  return nullptr;
}

Ref<Core::TYSocket> CarContainer::GetSocket(std::string_view name) const {
  for (auto& seat : carSockets) {
    if (seat && seat->object.name == name) return seat;
  }
  return nullptr;
}

}
