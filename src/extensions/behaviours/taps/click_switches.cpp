/*
 * Three toys that change between two states by touch: one with an animator and sounds, one through
 * AnimatedOpening, and one by tilting a picture. TYEClick flips isOn as the finger lifts, and Show
 * then brings sound and animator in line with it, as it does at the start.
 */
#include "extensions/behaviours/taps/click_switches.h"

namespace Tillory::Extensions {

// Put away in a box or a cupboard, its animator has forgotten its state and its loop has ended.
void TYEClick::OnEnabled() {
  // Until OnStarted has filled anim there is nothing to restore; Show sets the first state.
  if (!anim || !isOn) return;
  anim->Play("click");
  if (isLoop) loop.KeepPlaying();
}

void TYEClick::OnStarted() {
  Fill(anim);
  Show();
}

void TYEClick::OnPointerUp(Sender, Vector2) {
  isOn = !isOn;
  Show();
}

void TYEClick::Show() {
  isOn ? PlayOnSound() : PlayOffSound();
  if (Needs(anim, "an Animator")) anim->Play(isOn ? "click" : "Default");
}

void TYEClick::PlayOnSound() {
  OwnSound& sound = isLoop ? loop : once;
  sound.SetVolume(onSoundVolume);
  sound.Play();
}

void TYEClick::PlayOffSound() {
  loop.Stop();
  once.Stop();
  PlaySound(offSound, {.volume = offSoundVolume, .is3D = true, .target = transform});
}

void TYEToggleAnimation::OnStarted() {
  if (!Anim) Fill(Anim);
  if (!Needs(Anim, "Anim")) return;
  opening.Use(Anim, AnimationName1, AnimationName2);
  opening.Stand(!closed);
}

void TYEToggleAnimation::OnPointerDown(Sender, Vector2) {
  constexpr float sameTouch = 0.15f;  // two fingers at once are one touch
  if (opening.IsMoving()) return;
  // Chosen before closed flips: a shut one plays sound1 as it opens.
  PlaySound(closed ? sound1 : sound2);
  closed = !closed;
  opening.Move(!closed, sameTouch);
}

void TYEActionBoard::OnPointerDown(Sender, Vector2) {
  constexpr float openDegrees = -10.5f;
  isOpen = !isOpen;
  // The angle is set outright and not added, so presses can't pile up a tilt.
  topSprite->transform.SetLocalEulerAngles({0, 0, isOpen ? openDegrees : 0});
  if (isOpen) PlaySound(sound);
}

}
