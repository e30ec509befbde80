/*
 * Decides what a toilet takes in by switching the colliders of its three sockets. Each change of
 * the lid, the seat or the brush ends in one method, which works all three out afresh from the lid
 * and the counts, so no handler has to know what held before. Shutting the lid empties the
 * sockets, and a person who leaves the seat is made to stand.
 */
#include "locations/grandparents/bathroom.h"

#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

void TYCGrandparentsToilet::OnStarted() {
  if (!Needs(FillFromCildren(toiletLidAnimation), "a lid") ||
      !Needs(rSittingSocket.GetTarget(sittingSocket), "a seat") ||
      !Needs(rTrashSocket.GetTarget(trashSocket), "a place for rubbish") ||
      !Needs(rBrushSocket.GetTarget(brushSocket), "a place for the brush"))
    return;
  toiletLidAnimation->onEndAnimReached.Add(*this, &TYCGrandparentsToilet::HandleOpenedToilet);
  toiletLidAnimation->onStartAnimReached.Add(*this, &TYCGrandparentsToilet::HandleClosedToilet);
  sittingSocket->OnReceivedObject.Add(*this, &TYCGrandparentsToilet::LetThingsIn);
  sittingSocket->OnRemovedObject.Add(*this, &TYCGrandparentsToilet::HandleOnRemovedSitting);
  brushSocket->OnReceivedObject.Add(*this, &TYCGrandparentsToilet::HandleOnReceivedBrush);
  brushSocket->OnRemovedObject.Add(*this, &TYCGrandparentsToilet::LetThingsIn);
  // Until something happens the colliders would stay as they were set up, so they are matched to
  // the lid here.
  LetThingsIn();
}

void TYCGrandparentsToilet::HandleClosedToilet() {
  for (auto& socket : {brushSocket, trashSocket, sittingSocket}) socket->DiscardAll();
  LetThingsIn();
}

void TYCGrandparentsToilet::HandleOnRemovedSitting(Sender, TYDraggableObject& sitter) {
  if (auto person = sitter.GetComponent<Extensions::TYECharacterController>()) person->ChangeToStanding();
  LetThingsIn();
}

void TYCGrandparentsToilet::HandleOnReceivedBrush(TYSocket& holder, TYDraggableObject&) {
  auto animator = holder.GetComponent<Animator>();
  // One that was there before a restart has scrubbed already.
  if (Needs(animator, "an animator") && holder.IsPlayingSoundThisReceive()) animator->Play(brushAnimation, 0);
  LetThingsIn();
}

void TYCGrandparentsToilet::LetThingsIn() {
  bool isOpen = toiletLidAnimation->IsOpen();
  bool hasSitter = sittingSocket->Count() > 0, hasBrush = brushSocket->Count() > 0;
  auto let = [](TYSocket& socket, bool in) { SwitchOnOrOff(socket.Collider(), in); };
  // A socket isn't barred by what it holds itself, only by the others: with a brush in, the
  // brush's stays on while seat and rubbish go off. Rubbish bars nobody, which is why its socket
  // has no handlers.
  let(*sittingSocket, isOpen && !hasBrush);
  let(*brushSocket, isOpen && !hasSitter);
  let(*trashSocket, isOpen && !hasSitter && !hasBrush);
}

}
