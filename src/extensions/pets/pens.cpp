/*
 * Decides which pets a pen takes, and keeps the signs of pens up to date. The signs follow the
 * pens' receive events, which are subscribed to at the start and again after each load;
 * RestoreStates sets them from a stored list instead.
 */
#include "extensions/pets/pens.h"

#include "core/listen_once.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/pets/pet_controller.h"
#include "save/sharing.h"

namespace Tillory::Custom {

bool TYCMallPetFilter::IgnoreThis(TYDraggableObject& toy, Vector2) {
  auto pet = toy.GetComponent<Extensions::TYEPetController>();
  // True turns the toy away: anything that is no pet, and with no bodies listed every pet as well.
  return !pet || !std::ranges::count(bodies, pet->bodyType);
}

void TYCMallPetLogo::OnStarted() {
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCMallPetLogo::ListenToPens);
  ListenToPens();
}

// A load may have made them anew.
void TYCMallPetLogo::ListenToPens() {
  for (auto& item : items) {
    if (auto pen = item.socket.GetTarget<TYSocket>())
      ListenOnce(pen->OnReceivedObject, *this, &TYCMallPetLogo::Socket_OnReceivedObject);
  }
}

void TYCMallPetLogo::Socket_OnReceivedObject(Sender sender, TYDraggableObject& toy) {
  auto pet = toy.GetComponent<Extensions::TYEPetController>();
  auto kind = pet ? std::ranges::find(pets, pet->bodyType, &PetLogo::pet) : pets.end();
  auto pen = std::ranges::find_if(items, [&](Item& item) { return item.socket.Target() == sender.As<Component>(); });
  // A pet of a kind not listed leaves the sign as it was.
  if (kind == pets.end() || pen == items.end() || !pen->logo) return;
  pen->logo->sprite = kind->newLogo;
  pen->logo->sortingOrder = kind->sortingOrder;
}

void TYCMallPetLogo::RestoreStates() {
  // Stops at the shorter list: three states for five signs change the first three. An empty state
  // clears its sign's picture.
  for (size_t i = 0; i < std::min(lastStates.size(), items.size()); ++i) {
    TYCDebugLogDisplayer::OwnPrinter(lastStates[i] ? lastStates[i]->name : "null");
    if (items[i].logo) items[i].logo->sprite = lastStates[i];
  }
  lastStates.clear();
}

}
