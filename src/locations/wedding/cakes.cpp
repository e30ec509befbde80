/*
 * Clears returned cakes of the toys on them, and sends a cake from the counter to the party. For
 * the trip, a tap locks the counter's socket and slides it aside; BackToOrigPos then puts it back
 * and hands the cake over. A save during the slide takes that same last step at once.
 */
#include "locations/wedding/cakes.h"

#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"

namespace Tillory::Custom {

void TYCCakeSpawnNext::OnStarted() {
  if (auto spawner = GetComponent<TYClickSpawner>(); Needs(spawner, "a spawner"))
    spawner->OnDraggableAdded.Add(*this, &TYCCakeSpawnNext::Clear);
}

void TYCCakeSpawnNext::Clear(Sender, TYBehaviour& cake) {
  auto sprites = cake.GetComponentBelow<TYSprites>(true);
  if (!sprites) return;
  // The pool that it has come back to is off, and so are the slices that wait in it.
  for (auto& toy : sprites->GetComponentsBelow<TYDraggableObject>(true)) {
    // Inactive toys are left alone; just the ones still showing are sent away.
    if (!toy || !toy->object.IsActiveSelf()) continue;
    TYCDebugLogDisplayer::OwnPrinter(toy->object.name);
    toy->DestroyMe();
  }
}

// ---- To the party

void TYCWeddingCakeTransport::OnStarted() {
  // Kept because the slide moves the socket itself, not the cake alone.
  socketOrigPos = storeSocket->LocalPosition();
  Light(false);
}

void TYCWeddingCakeTransport::Light(bool isOn) {
  if (!buttonOn.found || !buttonOff.found) return;
  buttonOn.found->SetActive(isOn);
  buttonOff.found->SetActive(!isOn);
}

void TYCWeddingCakeTransport::OnPointerDown(Sender, Vector2) {
  // A second tap during the slide is ignored, as is one on an empty counter.
  if (sending.IsRunning() || !storeSocket || !storeSocket->FirstToy()) return;
  cake = storeSocket->FirstToy();
  clickContr.Play();
  Light(true);
  // Nobody can take the cake or add another while the counter slides; BackToOrigPos undoes this.
  SetWithinReach(storeSocket->object, false);
  sending = StartRoutine(Send());
}

Routine TYCWeddingCakeTransport::Send() {
  co_await MoveLocalTo(storeSocket, {tweenLimit, socketOrigPos.y}, 0.5f);
  BackToOrigPos();
}

void TYCWeddingCakeTransport::BackToOrigPos() {
  auto party = partySocket.found ? partySocket.found->GetComponent<TYSocket>() : nullptr;
  // The counter is restored before the checks below, so it is usable again even when no cake can
  // be delivered.
  storeSocket->SetLocalPosition(socketOrigPos);
  SetWithinReach(storeSocket->object, true);
  Light(false);
  // The cake may have gone or changed sockets since the tap, and then it is not pulled to the
  // party.
  if (!Needs(party, "partySocket") || !cake || cake->HoldingSocket() != storeSocket) return;
  telepContr.Play();
  storeSocket->Remove(cake);
  // Cakes from earlier trips go first, which leaves the place free for the new one.
  for (auto& old : party->Toys()) {
    if (old) old->DestroyMe();
  }
  party->Receive(cake, {.disableAnimation = true});
  cake->SetLocalPosition({});
}

void TYCWeddingCakeTransport::OnBeforeSave() {
  if (!sending.IsRunning()) return;
  // The routine must end first, or it would call BackToOrigPos a second time.
  StopAllRoutines();
  BackToOrigPos();
}

}
