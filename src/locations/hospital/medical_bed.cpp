/*
 * Tilts a hospital bed together with its patient by following a frame animation. A tap on one of
 * two buttons, or the patient's leaving, leads to Move, which starts the animation and a routine
 * that turns the visible frame into a share from 0 to 1 for Pose. While an occupied bed moves, its
 * colliders are off; the animation's start and end events switch them on again and set the final
 * pose.
 */
#include "locations/hospital/medical_bed.h"

#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/placement.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

Routine TYCHospitalMedicalBed::OnStarted() {
  if (!Needs(bed, "bed")) co_return;
  anim = bed.Target()->GetComponent<Extensions::TYEClickObjectAnimation>();
  auto buttons = bed.Target()->GetComponentsBelow<TYClickableObject>(true);
  if (!Needs(anim, "frames") || buttons.size() < 2) {
    ComplainOnce("its bed has fewer than two buttons");
    co_return;
  }
  co_await EndOfStart();
  HearComingAndGoing(*bedSocket, *this, &TYCHospitalMedicalBed::HandleAdd, &TYCHospitalMedicalBed::HandleRemove);
  buttons[0]->OnPointerDown.Add(*this, &TYCHospitalMedicalBed::HandleClickClosed);
  buttons[1]->OnPointerDown.Add(*this, &TYCHospitalMedicalBed::HandleClickOpen);
  anim->onStartAnimReached.Add(*this, &TYCHospitalMedicalBed::HandleStart);
  anim->onEndAnimReached.Add(*this, &TYCHospitalMedicalBed::HandleEnd);
  SetBlanket(IsOccupied());
  bool isLeft = anim->IsOpen() && !IsOccupied();  // its patient has gone to another app
  // An animation already running also goes through Move, which does not restart it but starts the
  // routine that follows it.
  if (anim->isPlaying || isLeft)
    Move();
  else
    anim->IsOpen() ? Rotate() : RotateZero();
}

// Also by somebody who is off screen.
bool TYCHospitalMedicalBed::IsOccupied() const { return bedSocket->Count() > 0; }

// ---- At a tap

void TYCHospitalMedicalBed::HandleClickClosed() {
  // An empty flat bed stays flat, while the other button needs no patient, so an empty tilted bed
  // can still be lowered.
  if (IsOccupied() && !anim->isPlaying) Move();
}

void TYCHospitalMedicalBed::HandleClickOpen() {
  if (!anim->isPlaying) Move();
}

void TYCHospitalMedicalBed::HandleRemove() {
  SetBlanket(false);
  isOn = false;
  // If the animation is running, nothing is started here: FollowFrames sends the empty bed back
  // once the frames stop.
  if (anim->index != 0 && !anim->isPlaying) Move();
}

void TYCHospitalMedicalBed::Move() {
  if (IsOccupied()) Freeze();  // who gets up at a mere tap lies down again
  PlaySound(sound, {.volume = 1, .is3D = true, .target = transform});
  if (!anim->isPlaying) anim->PlayAnimation();
  StopAllRoutines();
  StartRoutine(FollowFrames());
}

// Nobody lies down or gets up on the way.
void TYCHospitalMedicalBed::Freeze() {
  // Without this, colliders still off from an earlier Move would fail the IsEnabled test below,
  // drop out of the list and stay off.
  Unfreeze();
  if (auto place = bedSocket->Collider()) frozen.push_back(place);
  if (auto patient = bedSocket->FirstToy()) {
    for (auto& collider : patient->GetComponents<Collider>()) {
      // Only enabled colliders are noted, so Unfreeze does not switch on one that was off before.
      if (collider->IsEnabled()) frozen.push_back(collider);
    }
  }
  for (auto& collider : frozen) SwitchOff(*collider);
}

void TYCHospitalMedicalBed::Unfreeze() {
  for (auto& collider : std::exchange(frozen, {})) {
    if (collider) SwitchOn(*collider);
  }
}

void TYCHospitalMedicalBed::HandleStart() {
  isOn = false;
  Unfreeze();
  RotateZero();
}

void TYCHospitalMedicalBed::HandleEnd() {
  Unfreeze();
  Rotate();
}

// ---- The pose

Routine TYCHospitalMedicalBed::FollowFrames() {
  while (anim && anim->isPlaying) {
    auto& frames = anim->objects;
    auto shown = std::ranges::find_if(frames, [](auto& frame) { return frame && frame->IsActiveSelf(); });
    // The first active frame gives the share: the third of five is 2 / 4 = 0.5. A single frame is
    // left out, as it would divide by zero.
    if (shown != frames.end() && frames.size() > 1)
      Pose(static_cast<float>(shown - frames.begin()) / static_cast<float>(frames.size() - 1));
    co_await NextFrame();
  }
  if (anim && anim->IsOpen() && !IsOccupied()) Move();  // they have left on the way
}

void TYCHospitalMedicalBed::Pose(float share) {
  constexpr float patientTilt = -22, blanketTilt = -15.5f, sinking = -0.24f;
  // At share 0.5 the socket turns to -11 and sinks to -0.12, and the blanket turns to -7.75.
  bedSocket->SetLocalRotation(patientTilt * share);
  bedSocket->SetLocalPositionY(sinking * share);
  if (auto patient = bedSocket->FirstToy()) patient->SetLocalRotation(rotateRight ? 270 : 90);
  for (auto* cover : {&blanket, &blanket_folded}) {
    if (cover->IsAssigned() && cover->Target()->transform.ChildCount() > 0)
      cover->Target()->transform.Child(0).SetLocalEulerAngles({0, 0, blanketTilt * share});
  }
}

void TYCHospitalMedicalBed::Rotate() {
  // An empty bed gets the flat pose even at the last frame, and its surfaces go off.
  if (!IsOccupied()) return RotateZero();
  ColliderEnable(true);
  Pose(1);
}

void TYCHospitalMedicalBed::RotateZero() {
  ColliderEnable(false);
  Pose(0);
}

void TYCHospitalMedicalBed::ColliderEnable(bool isThere) {
  if (!colliders) return;
  for (auto& surface : colliders->GetComponentsBelow<TYPlacementCollider>())
    isThere ? surface->EnableCollider() : surface->DisableCollider();
}

void TYCHospitalMedicalBed::SetBlanket(bool isOccupied) {
  if (auto cover = blanket.Target()) cover->SetActive(isOccupied);
  if (auto folded = blanket_folded.Target()) folded->SetActive(!isOccupied);
}

}
