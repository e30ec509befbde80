/*
 * Answers taps on small things in the daycare: each handler flips a state, and where something
 * moves, a routine carries it on. Flags such as isTurning and animationOn hold what a second tap
 * meets while the first one's motion still runs.
 */
#include "locations/daycare/tap_props.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/pick.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

// ---- The curtain

static constexpr float raisedHeight = 7.77f, loweredHeight = 5.29f;

void TYCDaycareCurtain::OnStarted() {
  Vector3 place = curtain->transform.Position();
  // The middle is 6.53: a curtain found at 6 counts as lowered and is put at 5.29.
  curtainDown = place.y < (raisedHeight + loweredHeight) / 2;
  curtain->transform.SetPosition({place.x, curtainDown ? loweredHeight : raisedHeight, place.z});  // all of the way
  Fit();
}

void TYCDaycareCurtain::Fit() {
  down->SetSize(curtainDown ? Vector2{3.713959f, 2.933025f} : Vector2{3.713959f, 0.6851187f});
  down->SetOffset(curtainDown ? Vector2{13.31181f, 5.332375f} : Vector2{13.31181f, 6.45f});
}

void TYCDaycareCurtain::OnPointerDown(Sender, Vector2) {
  curtainDown = !curtainDown;
  (curtainDown ? downSound : upSound).Play();
  // The touch area takes its new shape at once, ahead of the picture. A pull still under way is
  // stopped, so that quick taps don't leave two motions with different goals.
  Fit();
  StopRoutine(pulling);
  Vector2 goal{curtain->transform.Position().x, curtainDown ? loweredHeight : raisedHeight};
  pulling = StartRoutine(MoveTo(curtain, goal, 0.1f));
}

// ---- The fan

void TYCDaycareFann::Show() {
  // Switched off and on again within one quarter turn, the fan still has its old loop, which
  // simply goes on.
  if (isOn && !isTurning) StartRoutine(Rotate());
}

Routine TYCDaycareFann::Rotate() {
  isTurning = true;
  while (isOn && co_await TurnBy(go, 90, 0.3f)) {
  }
  isTurning = false;
}

void TYCDaycareFannParticleSystem::OnPointerDown(Sender, Vector2) {
  if (sys) sys->isPlaying = true;
}

// ---- The clock

void TYCCloackAnumation::OnStarted() {
  if (!Needs(Fill(objAnim), "its pictures")) return;
  // The flag follows the pictures, so that the first tap on a clock already running stops it.
  animationOn = objAnim->isPlaying;
  if (animationOn) ticking.Play();
}

void TYCCloackAnumation::OnPointerDown(Sender, Vector2) {
  if (!objAnim) return;
  if (animationOn) return Stop();
  // Set before the winding, so that a tap during those two seconds stops the clock.
  animationOn = true;
  StartRoutine(WindUp());
}

void TYCCloackAnumation::Stop() {
  animationOn = false;
  // This also ends a winding that still waits, which would otherwise start the pictures and the
  // ticking after the stop.
  StopAllRoutines();
  ticking.Stop();
  Rewind(objAnim);
}

Routine TYCCloackAnumation::WindUp() {
  constexpr float mostTurns[] = {1, 3};
  windingSound.Play();
  // The first needle makes up to one turn and the second up to three; further needles stay still.
  for (size_t i = 0; i < std::min(needles.size(), std::size(mostTurns)); ++i)
    StartRoutine(TurnBy(needles[i], -360 * Random::Range(0.f, mostTurns[i]), 2));
  // As long as the needles turn, so the ticking starts when they stand.
  co_await Seconds(2);
  objAnim->PlayTheAnimation();
  ticking.Play();
}

// ---- Water and paint

void TYCDaycareWatherDispenser::OnPointerDown(Sender, Vector2) { ShowThing(water, !water->IsActiveSelf()); }

void TYCDaycareHandColor::OnPointerDown(Sender, Vector2) {
  static const Color paints[] = {Color32(0xEE, 0x5A, 0x45), Color32(0xF9, 0xC4, 0x41), Color32(0x78, 0xB2, 0x59),
                                 Color32(0x74, 0xB6, 0xDD), Color32(0x9A, 0x72, 0xB0)};
  auto hand = GetComponent<SpriteRenderer>();
  if (!Needs(hand, "its picture")) return;
  // Drawn again until it differs, so each tap shows a change. The paints differ from one another,
  // so there is always another to find.
  Color before = hand->color;
  while (hand->color == before) hand->color = Pick(paints);
}

}
