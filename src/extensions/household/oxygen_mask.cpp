/*
 * Moves a mask between its hanging place, the hand and a patient's face. HangUp connects the
 * pointer and bed events; HandleUp then chooses between PutOn and GoBack, which both set isEquiped
 * and the bag and end in Glide. isEquiped is what the rest goes by: the end of a glide, a patient
 * leaving the bed, the tank and the return of the game. The two classes at the end differ in their
 * start: one hangs the mask up, the other leaves a worn one on its patient.
 */
#include "extensions/household/oxygen_mask.h"

#include "core/listen_once.h"
#include "core/lower_case.h"
#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/sound/audio_controller.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/animation/animator.h"
#include "engine/effects/line_renderer.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Custom {

static constexpr float glideSeconds = 0.5f;

// ---- Beginning

void OxygenMask::HangUp(bool isTubeInBox) {
  auto mask = Toy();
  // SetTank does nothing without an animator, so here the air stays on for good.
  if (!animator.IsAssigned()) hasAir = true;
  if (auto line = GetComponentBelow<LineRenderer>()) {
    if (mat) line->sharedMaterials = {mat};
    line->SetWidths(width, width);
  }
  Vector2 middle = transform.ToLocal(StartPos()) + Vector2{offsetX, offsetY}, half = Vector2{lengthX, lengthY} / 2;
  // The way to the middle of the box plus half its diagonal is never shorter than the way to a
  // corner. With the middle at (0, -1) and a box of 3 by 3 that is 1 + 2.12 = 3.12, while the
  // farthest corner is 2.92 away.
  TubeShape shape{.length = middle.Length() + half.Length()};  // it reaches into every corner
  if (isTubeInBox) shape.least = middle - half, shape.most = middle + half;
  HangTube(transform, *FindTubeEnd(), shape);

  mask->OnPointerDown.Add(*this, &OxygenMask::HandleDown);
  mask->OnPointerHold.Add(*this, &OxygenMask::HandleHold);
  mask->OnPointerUp.Add(*this, &OxygenMask::HandleUp);
  if (auto socket = bed.GetTarget<TYSocket>())
    HearComingAndGoing(*socket, *this, &OxygenMask::HandleRecieve, &OxygenMask::HandleRemove);
}

Ref<Transform> OxygenMask::FindTubeEnd() const {
  auto mask = Toy();
  if (auto pictures = mask->Sprites()) {
    for (Transform* child : pictures->transform.Children()) {
      if (HasWord(child->object.name, "end")) return child;
    }
  }
  return mask->transform;
}

Vector2 OxygenMask::StartPos() const {
  return startPos.IsAssigned() ? startPos.Target()->transform.Position() : transform.Position();
}

Vector2 OxygenMask::IntoBox(Vector2 place) const {
  Vector2 middle = StartPos() + Vector2{offsetX, offsetY};
  return {Clamp(place.x, middle.x - lengthX / 2, middle.x + lengthX / 2),
          Clamp(place.y, middle.y - lengthY / 2, middle.y + lengthY / 2)};
}

Ref<TYDraggableObject> OxygenMask::Patient() const {
  auto socket = bed.GetTarget<TYSocket>();
  auto first = socket ? socket->FirstToy() : nullptr;
  return first && first->GetComponent<Extensions::TYECharacterController>() ? first : nullptr;
}

// ---- In the hand

void OxygenMask::HandleDown() {
  // From here on a patient who leaves the bed doesn't pull the mask out of the hand, since
  // HandleRemove stops at this flag.
  isEquiped = false;
  // A glide that is still under way would pull against the finger.
  StopRoutine(std::exchange(gliding, {}));
}

void OxygenMask::HandleHold(Sender, Vector2 position) { Toy()->SetWorldPosition(IntoBox(position)); }

void OxygenMask::HandleUp(Sender, Vector2 position) {
  auto holder = Masksocket.GetTarget<TYSocket>();
  // Carries the holder's tag alone, with none of the other settings that a TYSocketTag can have,
  // such as a clip.
  const TYSocketTag plain{.socketTag = holder->socketTag};
  holder->Receive(Toy(), {.tagData = &plain});
  constexpr float reach = 0.5f;
  // The finger's place is measured, not the mask's, which IntoBox may have held back at the edge
  // of the box.
  bool isAtFace = bedPos.IsAssigned() && Distance(Vector2(bedPos.Target()->transform.Position()), position) < reach;
  auto patient = isAtFace ? Patient() : nullptr;
  if (patient) return PutOn(*patient);
  StopSound();
  GoBack();
}

// The patient must come from Patient(), which has made sure of the character controller used
// below.
void OxygenMask::PutOn(TYDraggableObject& patient) {
  isEquiped = true;
  ShowBreathing(true);
  // The sound waits for the glide, so it comes as the mask arrives at 0.5 seconds; the breath
  // follows at 0.6.
  Core::PlaySound(putSound, {.volume = 1, .delay = glideSeconds, .is3D = true, .target = transform});
  if (hasAir) PlaySound(0.6f);
  auto mouth = patient.GetComponent<Extensions::TYECharacterController>()->socketData.mouth;
  Glide(mouth ? mouth->WorldPosition() : patient.WorldPosition(), maskRotate);
}

void OxygenMask::GoBack() {
  auto mask = Toy();
  if (!mask) return;
  isEquiped = false;
  ShowBreathing(false);
  mask->StopFalling();
  mask->SetScale({1, 1});
  mask->Physics()->SetKinematic(true);
  Glide(StartPos(), 0);
}

void OxygenMask::BeAtHome() {
  isEquiped = false;
  ShowBreathing(false);
  StopSound();
  Toy()->SetWorldPosition(StartPos());
  Toy()->SetLocalRotation(0);
}

void OxygenMask::Glide(Vector2 place, float degrees) {
  // Two glides at once would both set the mask's place, so the earlier one goes first.
  StopRoutine(std::exchange(gliding, {}));
  gliding = StartRoutine(MoveMask(place, degrees));
}

Routine OxygenMask::MoveMask(Vector2 place, float degrees) {
  StartRoutine(TurnTo(Toy(), degrees, glideSeconds, Ease::easeOutExpo));
  if (!co_await MoveTo(Toy(), place, glideSeconds, Ease::easeOutExpo)) co_return;
  if (!isEquiped) Toy()->SetWorldPosition(StartPos());  // which may have driven on
}

// ---- In the bed

void OxygenMask::HandleRecieve() {
  if (auto patient = Patient()) {
    auto snoring = patient->GetComponent<Extensions::TYECharacterController>()->SleepAudioController();
    if (snoring) snoring->Stop();
  }
}

void OxygenMask::HandleRemove() {
  ShowBreathing(false);
  // In the hand or at home the mask stays where it is, and only the bag stops moving.
  if (!isEquiped) return;
  GoBack();
  StopSound();
}

// ---- The air

void OxygenMask::ShowBreathing(bool isBreathing) {
  if (auto bag = animator.GetTarget<Animator>()) bag->SetBool("move2", isBreathing);
}

void OxygenMask::SetTank(bool on) {
  if (!animator.IsAssigned()) return;
  // Air that comes on while the mask isn't worn is only remembered here; PutOn asks for it later.
  hasAir = on;
  if (!on)
    StopSound();
  else if (isEquiped)
    PlaySound(0);
}

void OxygenMask::PlaySound(float delay) {
  TYCDebugLogDisplayer::OwnPrinter("playsound");
  if (breath.IsPlaying()) return;
  breath.Play(delay);
  // SetMute stores the wish even while there is no Source to carry it out, so it is applied again
  // once the sound has been started.
  SetMute(mute);
}

void OxygenMask::SetMute(bool isMute) {
  mute = isMute;
  auto sound = breath.Controller();
  if (sound && sound->Source()) sound->Source()->mute = mute;
}

// ---- The two

void TYCHospitalMask::OnStarted() {
  if (!Needs(Toy(), "draggable") || !Needs(Masksocket.GetTarget<TYSocket>(), "Masksocket")) return;
  if (auto line = GetComponentBelow<LineRenderer>(); line && color.a > 0) line->SetColors(color, color);
  HangUp(true);
  BeAtHome();
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCHospitalMask::HandleLoad);
}

// The game was away, and this room wasn't loaded anew.
void TYCHospitalMask::HandleLoad() {
  // PlaySound leaves a breath that is still playing alone, so this starts it only if it has
  // stopped.
  if (isEquiped && Patient()) return PlaySound(0);
  StopSound();
  if (isEquiped) GoBack();
}

Routine TYCFireStationOxygenTank::OnStarted() {
  if (!Needs(Toy(), "draggable") || !Needs(Masksocket.GetTarget<TYSocket>(), "Masksocket")) co_return;
  HangUp(false);
  co_await EndOfStart();  // the bed has its patient back
  // Asked before the wait, Patient() could still find nobody, and a worn mask would be sent home.
  if (!isEquiped || !Patient()) {
    BeAtHome();
  } else {
    TYCDebugLogDisplayer::OwnPrinter(object.name, " maskrotate = ", maskRotate);
    Toy()->SetLocalRotation(maskRotate);
    if (hasAir) PlaySound(0);
  }
}

}
