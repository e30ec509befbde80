/*
 * A press swaps the armchair and the bed if nobody is in the places of the present form, and Show
 * brings the animator and the places in line with isOut. A second class clears the sleeping places
 * once they are off.
 */
#include "locations/hotel/fold_out_bed.h"

#include "core/rooms/camera_manager.h"
#include "engine/animation/animator.h"
#include "extensions/characters/occupant.h"

namespace Tillory::Custom {

void TYCHotelFoldableBed::OnStarted() {
  if (!Needs(anim.GetTarget<Animator>(), "its animator")) return;
  hasStarted = true;
  Show(1);
}

// An animator that was switched off has forgotten its state.
void TYCHotelFoldableBed::OnEnabled() {
  if (hasStarted) Show(1);
}

void TYCHotelFoldableBed::OnPointerDown(Sender, Vector2) {
  if (TYCameraManager::Instance()->GetNumberOfInputs() > 1) return;  // another finger may be bringing somebody
  auto places = isOut ? std::vector{sleepSocket1, sleepSocket2, sitSocketUnfolded} : std::vector{sitSocketFolded};
  if (std::ranges::any_of(places, [](auto& place) { return !!Extensions::Occupant(place); })) return;
  isOut = !isOut;
  PlaySound(isOut ? open : close, {.is3D = true, .target = transform});
  Show(0);
}

// A start of 0 plays the whole movement, 1 jumps to its end, for a bed that should simply stand
// there as it was.
void TYCHotelFoldableBed::Show(float start) {
  if (auto animator = anim.GetTarget<Animator>()) animator->Play(isOut ? openBed : closeBed, start);
  sleepGo->SetActive(isOut);
  sitSocketUnfolded->SetActive(isOut);
  sitSocketFolded->SetActive(!isOut);
}

void TYCHotelFixFoldingSleepSocket::DiscardLeft() {
  // While either place is on, the bed counts as out, and its sleepers stay.
  if (sleep1->Active() || sleep2->Active()) return;
  sleep1->DiscardAll();
  sleep2->DiscardAll();
}

}
