#include "locations/apartment/folding_bed.h"

#include "core/touch/clickable.h"
#include "extensions/characters/occupant.h"

namespace Tillory::Custom::Apartment {

void TYCApartmentFoldingBed::OnStarted() {
  auto clickable = GetComponent<TYClickableObject>();
  Fill(objAnim);
  FillFromCildren(bedSocket);
  if (!Needs(objAnim, "its frames") || !Needs(bedSocket, "a socket") || !Needs(clickable, "a clickable")) return;
  clickable->OnPointerDown.Add(*this, &TYCApartmentFoldingBed::Clickable_OnPointerDown);
  objAnim->onStartAnimReached.Add(*this, &TYCApartmentFoldingBed::ThrowSleeperOut);
}

void TYCApartmentFoldingBed::Clickable_OnPointerDown() {
  // Frames that run keep their direction, so a tap can't turn them round.
  if (objAnim->isPlaying || (isOut && Extensions::Occupant(bedSocket))) return;
  PlaySound(isOut ? closeSound : openSound, {.is3D = true, .target = transform});
  objAnim->PlayTheAnimation();
  isOut = !isOut;
}

void TYCApartmentFoldingBed::ThrowSleeperOut() {
  if (bedSocket) bedSocket->DiscardAll();
}

}
