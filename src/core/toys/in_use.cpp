/*
 * Tells whether a toy is in use, and finds toys by that, by their numbers or by their place.
 * FindOldestUnused leaves out whatever IsInUse says yes to, which in turn joins movement, a person
 * or pet above, contents and packing. Nothing is remembered between calls.
 */
#include "core/toys/in_use.h"

#include "core/pool/identifier.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"

namespace Tillory::Core {

// What it always brings along counts for nothing.
static bool HoldsSomething(const TYDraggableObject& toy) {
  for (auto& socket : toy.GetComponentsBelow<TYSocket>(true)) {
    auto identifier = socket->GetComponent<TYIdentifier>();
    for (auto& content : socket->Toys()) {
      // Content whose startSocket equals this socket's ID is passed over. In a socket without an
      // identifier there is nothing to compare with, so whatever lies there counts.
      if (!identifier || content->startSocket != identifier->ID) return true;
    }
  }
  return false;
}

// In a present, say. What lies in shut furniture doesn't count.
static bool IsPacked(const TYDraggableObject& toy) {
  const Transform* holder = toy.transform.ParentPointer();
  // The search starts at the parent, so the toy can't be found as its own wrapping.
  return toy.Active() && !toy.object.IsActive() && holder && holder->GetComponentAbove<TYDraggableObject>();
}

bool IsInUse(const TYDraggableObject& toy) {
  return toy.IsMoving() || toy.GetComponentAbove<IPerson>() || toy.GetComponentAbove<IPet>() || HoldsSomething(toy) ||
         IsPacked(toy);
}

Ref<TYDraggableObject> FindOldestUnused(const std::vector<Ref<TYDraggableObject>>& toys) {
  // The first pass takes only toys outside a socket, the second only those in one. Of A in a
  // socket, then B and C lying free, all unused, B is returned. Age is not looked up: the order of
  // the list stands for it.
  for (bool isPacked : {false, true}) {
    auto isIt = [&](auto& toy) {
      if (!toy || IsInUse(*toy)) return false;
      return isPacked == static_cast<bool>(toy->HoldingSocket());
    };
    if (auto found = std::ranges::find_if(toys, isIt); found != toys.end()) return *found;
  }
  return {};
}

std::vector<Ref<TYDraggableObject>> FindInPlay(const std::vector<int32_t>& numbers) {
  auto toys = Scene::Current().FindAll<TYDraggableObject>(true);
  std::erase_if(toys, [&](auto& toy) {
    auto identifier = toy->template GetComponent<TYIdentifier>();
    return !toy->Active() || !identifier || !std::ranges::count(numbers, identifier->ID);
  });
  return toys;
}

int CountToysOn(const Transform& place) {
  int count = 0;
  for (Transform* child : place.Children()) count += static_cast<bool>(child->GetComponent<TYDraggableObject>());
  return count;
}

}
