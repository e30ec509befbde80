/*
 * A tap starts the bed's frames and flips isOut at once, before they have run. Both the return to
 * the first frame and a save empty the socket.
 */
#include "locations/apartment/folding_bed.h"

#include "extensions/characters/occupant.h"

namespace Tillory::Custom::Apartment {

void TYCApartmentFoldingBed::OnStarted() {
  Fill(objAnim);
  FillFromCildren(bedSocket);
  if (!Needs(objAnim, "its frames") || !Needs(bedSocket, "a socket")) return;
  objAnim->onStartAnimReached.Add(*this, &TYCApartmentFoldingBed::ThrowSleeperOut);
}

void TYCApartmentFoldingBed::OnPointerDown(Sender, Vector2) {
  // Frames that run keep their direction, so a tap can't turn them round.
  if (!objAnim || objAnim->isPlaying || (isOut && Extensions::Occupant(bedSocket))) return;
  // Sound and direction depend on the state before the tap, so isOut changes last.
  PlaySound(isOut ? closeSound : openSound, {.is3D = true, .target = transform});
  objAnim->PlayTheAnimation();
  isOut = !isOut;
}

void TYCApartmentFoldingBed::ThrowSleeperOut() {
  if (bedSocket) bedSocket->DiscardAll();
}

}
