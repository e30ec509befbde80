#include "extensions/behaviours/sockets/packing_rules.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/toys/physics_link.h"
#include "extensions/behaviours/sockets/bag.h"
#include "extensions/stacking/gift_box.h"
#include "extensions/stacking/scanned_suitcase.h"
#include "extensions/stacking/stackable.h"

namespace Tillory::Extensions {

template <class... Kinds>
static bool CarriesAnyOf(const TYDraggableObject& toy) {
  return (... || toy.GetComponentBelow<Kinds>(true));
}

bool CanBePacked(const TYDraggableObject& toy) {
  for (std::string_view word : {"BigCake", "bag"}) {
    if (toy.object.tag.find(word) != std::string::npos) return false;
  }
  auto pile = toy.GetComponent<TYEStackable>();
  if (pile && !pile->stack.empty()) return false;
  return !CarriesAnyOf<IPerson, IPet, TYEBag, TYEScannedSuitcase, TYEMallGiftBox>(toy);
}

bool CanAllBeDestroyed(const TYSocket& socket) {
  return std::ranges::all_of(socket.Toys(), [](auto& toy) { return toy->canBeDestroyed; });
}

void DestroyContents(TYSocket& socket) {
  for (auto& toy : socket.Toys()) {
    // Out of a shut container first: what is switched off there is found only then.
    if (!socket.Remove(toy)) continue;
    for (auto& each : toy->GetComponentsBelow<TYDraggableObject>()) {
      if (each) each->DestroyMe();
    }
  }
}

void DropInFront(TYDraggableObject& toy, TYDraggableObject& container) {
  if (!container.HoldingSocket() && !container.IsMoving())
    toy.IgnoreHeightInterval(toy.Physics()->Bottom(), container.Physics()->Bottom(), container);
  toy.BeginDrop();
}

}
