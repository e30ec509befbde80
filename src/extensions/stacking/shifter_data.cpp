/*
 * Keeps one list of which toy sits in which module of which shifter at which socket, and places
 * the toys to match. Adding a toy picks a free module by the shifter's ordering style, poses the
 * toy and records it; removing one erases the record and, in a Sequential shifter, moves the
 * others up. The same shifter serves several sockets, so a place is taken only for its own socket.
 * After a save and load the list is emptied once, and toys are entered again with the indices they
 * bring.
 */
#include "extensions/stacking/shifter_data.h"

#include "core/pick.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/wearing.h"
#include "extensions/stacking/draggable_shifter.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

// Before the toys subscribe: it must have forgotten them when they come back.
void TYEShifterDataHolder::HandleAwake() {
  ManagerSingleton::HandleAwake();
  // Drops subscriptions left from an earlier awakening, so that each handler is subscribed once.
  HandleDisable();
  list.clear();  // an earlier scene's
  inited = false;
  TYSharing::Instance().onBeforeSave.Add(*this, &TYEShifterDataHolder::OnBeforeSave);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYEShifterDataHolder::OnAfterLoad);
}

void TYEShifterDataHolder::HandleDisable() {
  TYSharing::Instance().onBeforeSave.Remove(*this, &TYEShifterDataHolder::OnBeforeSave);
  TYSharing::Instance().onAfterLoad.Remove(*this, &TYEShifterDataHolder::OnAfterLoad);
}

// ---- Finding

bool TYEShifterDataHolder::GetIfValidShifterAndNode(int shifter, int module) const {
  // The shifter is tested first because the last test indexes with it.
  return IsValidShifter(shifter) && module >= 0 && module < std::ssize(shifters[static_cast<size_t>(shifter)].modules);
}

const TYEShifterDataHolder::ShifterModule& TYEShifterDataHolder::ModuleAt(int shifter, int module) const {
  // Unchecked: callers pass indices that GetIfValidShifterAndNode has accepted or that come from
  // EmptyNodes.
  return shifters[static_cast<size_t>(shifter)].modules[static_cast<size_t>(module)];
}

int TYEShifterDataHolder::GetIndexByID(int id) const {
  auto found = std::ranges::find(shifters, id, &Shifter::uniqueID);
  return found == shifters.end() ? -1 : static_cast<int>(found - shifters.begin());
}

const TYEShifterDataHolder::Shifter* TYEShifterDataHolder::GetShifterByName(std::string_view name) const {
  auto found = std::ranges::find(shifters, name, &Shifter::name);
  return found == shifters.end() ? nullptr : &*found;
}

bool TYEShifterDataHolder::IsEmptyNode(const TYSocket& socket, int shifter, int module) const {
  // A record whose toy is gone no longer holds its place.
  return std::ranges::none_of(list, [&](auto& each) {
    return each.socket == socket && each.shifter == shifter && each.module == module && each.draggableShifter;
  });
}

std::vector<int> TYEShifterDataHolder::EmptyNodes(const TYSocket& socket, int shifter) const {
  std::vector<int> empty;
  for (int module = 0; GetIfValidShifterAndNode(shifter, module); ++module) {
    if (IsEmptyNode(socket, shifter, module)) empty.push_back(module);
  }
  return empty;
}

bool TYEShifterDataHolder::IsShifterFull(const TYSocket& socket, int shifter) const {
  // EmptyNodes also returns nothing for an unknown shifter or one without modules. The first test
  // keeps those from counting as full.
  return GetIfValidShifterAndNode(shifter, 0) && EmptyNodes(socket, shifter).empty();
}

int TYEShifterDataHolder::GetNearestEmptyNode(const TYSocket& socket, int shifter,
                                              const TYDraggableObject& draggable) const {
  int nearest = -1;
  float best = std::numeric_limits<float>::max();
  for (int module : EmptyNodes(socket, shifter)) {
    float distance = Distance(draggable.WorldPosition(), socket.WorldPosition() + ModuleAt(shifter, module).position);
    // On a tie the later module wins: distances 2, 1 and 1 give module 2. With no empty module the
    // result stays -1.
    if (distance <= best) nearest = module, best = distance;
  }
  return nearest;
}

int TYEShifterDataHolder::GetSequentialEmptyNode(TYSocket& socket, int shifter) {
  // Closing the gaps first makes the front empty place the one behind the last toy: toys in 0 and
  // 2 move to 0 and 1, and 2 is returned.
  SequentialReorder(socket, shifter);
  auto empty = EmptyNodes(socket, shifter);
  return empty.empty() ? -1 : empty.front();
}

int TYEShifterDataHolder::GetRandomEmptyNode(const TYSocket& socket, int shifter) const {
  auto empty = EmptyNodes(socket, shifter);
  return empty.empty() ? -1 : Pick(empty);
}

// ---- Placing

void TYEShifterDataHolder::ShifterModule::Apply(TYEDraggableShifter& item, const Shifter& shifter,
                                                const Ref<TYSocket>& socket) const {
  if (!socket || shifter.keepInSocket) return Update(item, socket);
  TYDraggableObject& toy = *item.draggable;
  // Must come before Update, which takes a toy without a socket parent for one that sits beside
  // its socket.
  if (toy.HaveASocketParent()) socket->Remove(toy);
  Update(item, socket);
  // Hair extensions move the slot behind the head, and clips don't follow.
  auto wearer = Wearer(*socket).character;
  bool isInHair = wearer && wearer->socketData.wig == socket;
  toy.UpdateSorting(isInHair ? CharacterSocketData::beforeHair : socket->SortingOrder(), socket->SortingLayerID());
  // The socket no longer holds the toy, so gravity must not pull it from its place.
  toy.Physics()->SetKinematic(true);
}

void TYEShifterDataHolder::ShifterModule::Update(TYEDraggableShifter& item, const Ref<TYSocket>& socket) const {
  TYDraggableObject& toy = *item.draggable;
  // One that sits beside its socket is measured from there all the same.
  bool isBeside = socket && !toy.HaveASocketParent();
  if (isBeside) toy.transform.SetParent(socket->transform.Parent());
  if (socket && (socket->GoToAnchorX || socket->GoToAnchorY)) {
    TYUtilities::SocketTagTransform(socket, toy, false);
    // The offset turns with the socket but ignores its scale. For a socket at (1, 2) turned by 90
    // degrees, position (1, 0) becomes the offset (0, 1), and the toy goes to (1, 3).
    toy.SetWorldPosition(socket->WorldPosition() + Vector2(socket->transform.Rotation() * Vector3(position)));
  } else if (isBeside) {
    // The toy is now a sibling of the socket, so a local position would be measured from their
    // common parent instead.
    toy.SetWorldPosition(socket->transform.ToWorld(position));
  } else {
    toy.SetLocalPosition(position);
  }
  if (auto pictures = toy.Sprites()) {
    // Rotation, scale and mirroring go to the pictures; the toy's own transform gets only the
    // place.
    pictures->SetLocalRotation(rotation);
    pictures->SetScale({scale, scale});
    pictures->SetMirror(flip);
  }
}

std::optional<TYEShifterDataHolder::ShifterReference> TYEShifterDataHolder::AddDraggableShifterToList(
    TYEDraggableShifter& item, TYSocket& socket, int shifter) {
  if (!item.draggable || !IsValidShifter(shifter)) return {};
  const Shifter& layout = shifters[static_cast<size_t>(shifter)];
  using enum Shifter::OrderingStyle;
  int module = -1;
  if (layout.orderingStyle == Nearest) module = GetNearestEmptyNode(socket, shifter, *item.draggable);
  if (layout.orderingStyle == Sequential) module = GetSequentialEmptyNode(socket, shifter);
  if (layout.orderingStyle == Random) module = GetRandomEmptyNode(socket, shifter);
  // Nothing is recorded when the shifter is full, so the caller must expect an empty result.
  if (module < 0) return {};
  ModuleAt(shifter, module).Apply(item, layout, socket);
  ShifterReference reference{module, shifter, item, socket};
  list.push_back(reference);
  item.OnAddedToShifter();
  return reference;
}

void TYEShifterDataHolder::UpdateDraggableShifter(TYEDraggableShifter& item) {
  if (item.draggable && GetIfValidShifterAndNode(item.inShifter, item.inModule)) {
    ModuleAt(item.inShifter, item.inModule).Update(item, item.selectedSocket);
  }
}

void TYEShifterDataHolder::SequentialReorder(TYSocket& socket, int shifter) {
  // Sorts the records of all sockets together, which does no harm to lookups because they go by
  // value and not by position. Those of this socket and shifter are then numbered from 0: modules
  // 0, 2 and 3 become 0, 1 and 2.
  std::ranges::stable_sort(list, {}, &ShifterReference::module);
  int next = 0;
  for (auto& each : list) {
    if (each.socket != socket || each.shifter != shifter || !each.draggableShifter) continue;
    int module = next++;
    if (each.module == module || !GetIfValidShifterAndNode(shifter, module)) continue;
    // The record and the toy must agree, and the toy's inModule must be set before the update,
    // which reads the place from there.
    each.module = each.draggableShifter->inModule = module;
    UpdateDraggableShifter(*each.draggableShifter);
  }
}

void TYEShifterDataHolder::RemoveDraggableShifterFromEntireList(TYEDraggableShifter& item) {
  auto found = std::ranges::find_if(list, [&](auto& each) { return each.draggableShifter == item; });
  if (found == list.end()) return;
  // Copied because erasing invalidates found, while the socket and shifter are still needed to
  // close the gap.
  ShifterReference reference = *found;
  list.erase(found);
  item.OnRemovedFromShifter();
  if (item.draggable) {
    item.draggable->SetLocalRotation(0);
    item.draggable->SetScale({1, 1});
  }
  bool closesUp = shifters[static_cast<size_t>(reference.shifter)].orderingStyle == Shifter::OrderingStyle::Sequential;
  if (closesUp && reference.socket) SequentialReorder(*reference.socket, reference.shifter);
}

// ---- Saves

void TYEShifterDataHolder::RemoveDraggableShifterBeforeSave(TYEDraggableShifter& item) {
  if (!item.selectedSocket || !item.draggable) return;
  std::erase(item.selectedSocket->DraggablesList(), item.draggable);
  item.transform.SetParent(item.selectedSocket->transform.Parent());
}

void TYEShifterDataHolder::OnAfterLoad() {
  // Only the first load after a save or an awakening gets past this; a repeated one would wipe out
  // the toys entered since.
  if (std::exchange(inited, true)) return;
  for (auto& each : std::exchange(list, {})) {
    if (each.draggableShifter) RemoveDraggableShifterBeforeSave(*each.draggableShifter);
  }
}

void TYEShifterDataHolder::AddDraggableShifterToListAfterLoad(TYEDraggableShifter& item, const Ref<TYSocket>& socket,
                                                              int shifter, int module) {
  if (!socket || !item.draggable || !GetIfValidShifterAndNode(shifter, module)) return;
  // A toy has one record at most, so an older one gives way.
  std::erase_if(list, [&](auto& each) { return each.draggableShifter == item; });
  list.push_back({module, shifter, item, socket});
  const Shifter& layout = shifters[static_cast<size_t>(shifter)];
  // Undoes RemoveDraggableShifterBeforeSave. The socket parent must be back before Apply, or
  // Update would place the toy beside the socket.
  if (layout.keepInSocket) {
    auto& toys = socket->DraggablesList();
    if (!std::ranges::count(toys, item.draggable)) toys.push_back(item.draggable);
    item.draggable->SetCurrentSocketParent(socket);
    item.transform.SetParent(&socket->transform);
  }
  ModuleAt(shifter, module).Apply(item, layout, socket);
}

}
