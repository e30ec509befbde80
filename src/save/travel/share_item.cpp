#include "save/travel/share_item.h"

#include <unordered_map>

#include "core/drawer/bottom_menu.h"
#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/utilities.h"
#include "save/doubles.h"
#include "save/sharing.h"

namespace Tillory::Core {

bool TYShareItem::ShareInformation::operator==(const ShareInformation& other) const {
  if (staticObjectID || other.staticObjectID) return staticObjectID == other.staticObjectID;
  return objectID == other.objectID && originGame == other.originGame;
}

// ---- Which ones there are

// Also before it has ever been active.
bool TYShareItem::Register() {
  Ref<TYIdentifier> identifier;
  if (!TYUtilities::GetIdentifier(*this, identifier)) {
    LogError(object, "  have shareitem but not a identifier");
    return false;
  }
  auto game = TYGameManager::Instance();
  for (auto* name : {&shareInformations.originGame, &shareInformations.currentGame}) {
    if (game && *name == "none") *name = game->GameName;
  }
  if (shareInformations.objectID == -1) shareInformations.objectID = identifier->ID;
  // Content asks so for one that no other thing in the family has: the number of its place there.
  if (shareInformations.staticObjectID == -1) shareInformations.staticObjectID = identifier->ID;
  return true;
}

std::vector<Ref<TYShareItem>> TYShareItem::All() {
  auto items = Scene::Current().FindAll<TYShareItem>(true);
  std::erase_if(items, [](auto& item) { return item->imDone || !item->Register(); });
  return items;
}

Ref<TYShareItem> TYShareItem::Find(const ShareInformation& information) {
  for (auto& item : All()) {
    if (item->shareInformations == information) return item;
  }
  return nullptr;
}

bool TYShareItem::IsFromThisGame() const {
  auto game = TYGameManager::Instance();
  return game && shareInformations.originGame == game->GameName;
}
bool TYShareItem::BelongToThisGame() const {
  auto game = TYGameManager::Instance();
  return game && shareInformations.currentGame == game->GameName;
}
bool TYShareItem::IsCharacter() const { return Core::IsCharacter(object); }

// ---- Being touched

Routine TYShareItem::OnStarted() {
  while (TYSharing::Instance().IsLoading()) co_await NextFrame();
  co_await EndOfFrame();
  co_await EndOfFrame();
  if (auto toy = GetComponent<TYDraggableObject>()) {
    toy->OnPointerDown.Add(*this, &TYShareItem::UpdateCurrentGame);
    toy->OnRemovedFromSocket.Add(*this, &TYShareItem::HandleSocketEvent);
    toy->OnOverSocketRecieve.Add(*this, &TYShareItem::HandleReceived);
    restoredIn = toy->CurrentSocketParent();
    if (toy->IsMoving()) UpdateCurrentGame();  // a finger was faster
  }
  // A visitor that is given something stays, or the gift would leave with it.
  for (auto& socket : GetComponentsBelow<TYSocket>(true))
    socket->OnBeforeReceivedObject.Add(*this, &TYShareItem::HandleGift);
}

void TYShareItem::HandleReceived(Sender sender, TYSocket& socket) {
  if (std::exchange(restoredIn, nullptr) != socket) HandleSocketEvent(sender, socket);
}

void TYShareItem::HandleSocketEvent(Sender, TYSocket& socket) {
  if (TYSharing::Instance().IsLoading()) return;
  // All the way up: a baby's hat is also part of whoever carries the baby. But who waits in the drawer, and lives in
  // another app, stays there when a child fetches only the baby.
  for (Transform* above = &socket.transform; above; above = above->ParentPointer()) {
    auto owner = above->GetComponent<TYShareItem>();
    bool isVisitor = owner && !owner->BelongToThisGame() && BottomMenu::ContainsObjectSlowCheck(owner->object);
    if (owner && !(isVisitor && IsCharacter())) owner->UpdateCurrentGame();
  }
  UpdateCurrentGame();
}

void TYShareItem::HandleGift() {
  if (!TYSharing::Instance().IsLoading()) UpdateCurrentGame();
}

void TYShareItem::UpdateCurrentGame() {
  auto game = TYGameManager::Instance();
  if (!game) return;
  bool hasArrived = !BelongToThisGame();
  for (auto& item : GetComponentsBelow<TYShareItem>(true)) {
    item->shareInformations.currentGame = game->GameName;
    item->wasTouched = true;
  }
  if (hasArrived) Luggage::Exchange(*this);
}

// ---- Going

void TYShareItem::ProperDestroy() {
  if (!std::exchange(imDone, true)) RemoveForGood(*this);
}

// ---- References

void RShareItem::SetTarget(const Ref<TYShareItem>& item) {
  found = item;
  if (item) ShareItemId = item->shareInformations.EffectiveId();
}

void RShareItem::AssignAll() {
  std::unordered_map<int32_t, Ref<TYShareItem>> items;
  for (auto& item : TYShareItem::All()) items[item->shareInformations.EffectiveId()] = item;
  for (RShareItem* each : RShareItem::All()) {
    if (each->ShareItemId == -1) each->SetTarget(each->found);  // content named it before it had its number
    if (auto item = items.find(each->ShareItemId); item != items.end()) each->found = item->second;
  }
}

}
