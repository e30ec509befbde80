/*
 * The shelf turns to the page of a gift that arrives and lifts whatever its sockets receive in
 * front of the rest. The last gift is handled beside the stage's lever: when it arrives while the
 * yellow room is active, the lever switches the set at once and the gift and its celebration are
 * put in place.
 */
#include "locations/cinema/gifts.h"

#include "core/rewards/gifts.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/machines/state_machine.h"
#include "extensions/behaviours/taps/paged_list.h"
#include "locations/cinema/stage_sets.h"

namespace Tillory::Custom::Cinema {

// ---- The shelf

Routine TYCCinemaGiftsManager::OnStarted() {
  for (auto& socket : sockets) {
    if (Needs(socket, "a socket")) socket->OnReceivedObject.Add(*this, &TYCCinemaGiftsManager::OnReceivedObject);
  }
  co_await EndOfFrame();
  // This search runs once, so a gift that is made later isn't listened to.
  for (auto& gift : TYUtilities::FindAllComponentsOfType<TYGiftItem>())
    gift->onGiftAllocated.Add(*this, &TYCCinemaGiftsManager::HandleGiftAllocated);
}

void TYCCinemaGiftsManager::OnReceivedObject(Sender, TYDraggableObject& gift) { StartRoutine(FixSorting(gift)); }

// In front of all else there. The socket sorts it before the frame ends.
Routine TYCCinemaGiftsManager::FixSorting(Ref<TYDraggableObject> gift) {
  co_await EndOfFrame();
  // Added to the order from the socket, so that gifts keep their order among themselves: 3 and 5
  // become 1003 and 1005.
  if (auto group = gift ? gift->GetComponent<SortingGroup>() : nullptr) group->sortingOrder += 1000;
}

void TYCCinemaGiftsManager::HandleGiftAllocated(Sender gift) {
  auto pages = GetComponent<TYEScrollableObjectList>();
  if (!Needs(pages, "its pages")) return;
  auto thing = gift.As<SceneObject>();
  auto machine = thing ? thing->GetComponent<StateMachine>() : nullptr;
  if (machine && machine->Find(VariableKind::Int, "socket")) {
    // The page should be there at once, so the slides are off just for this turn.
    pages->slideIn = pages->slideOut = enumSlideType::None;
    int place = machine->GetInt("socket");
    // Two gifts to a page: 1 / 2 gives page 0, and 3 / 2 gives page 1. Other numbers turn no page.
    if (place >= 0 && place < 4) pages->ShowPage(place / 2);
  }
  pages->slideIn = pages->slideOut = enumSlideType::HorizontalLerp;
}

// ---- The last one of the week

void TYCCinemaDay7Gift::OnStarted() {
  auto gift = day7gift.GetTarget<TYDayGiftItem>();
  if (gift) gift->onGiftAllocated.Add(*this, &TYCCinemaDay7Gift::HandleGiftAllocated);
}

void TYCCinemaDay7Gift::HandleGiftAllocated(Sender effect) {
  constexpr Vector3 onPlinth{285.837f, 3.567f, 0};
  // The sender here is the celebration, so the gift itself has to come from the reference.
  auto gift = day7gift.GetTarget<TYDayGiftItem>();
  auto lever = GetComponent<TYCCinemaChangeScene>();
  // Without the yellow room there is nothing to switch, and the gift stays where it is.
  if (!gift || !Needs(lever, "the stage's lever") || !lever->yellowRoomActive) return;
  lever->ShowAtOnce(false);
  gift->transform.SetPosition(onPlinth);
  if (auto celebration = effect.As<SceneObject>()) celebration->transform.SetPosition(onPlinth);  // it came far away
  if (auto toy = gift->GetComponentBelow<TYDraggableObject>(true)) toy->SetActive(true);
}

}
