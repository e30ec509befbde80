/*
 * Boils a vial over a burner and lets it react. It takes both a known vial in the socket and a lit
 * flame, in either order: OnReceivedObject checks for the flame, and lighting the burner calls it
 * again for a vial that is already there. DoReaction then bubbles for four seconds, hides the
 * bubbles and shows the result. Putting the fire out stops it midway through StopReaction.
 */
#include "locations/school/alchemy_machine.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

// A restart finds it out, with nothing boiling in whole glass.
void TYCSchoolAlchemyMachine::OnStarted() {
  // The handlers use the socket without asking again, so they are hooked up only if it is there.
  if (!Needs(Socket(), "its socket") || !Needs(Flame(), "its flame")) return;
  Socket()->draggableIgnoreInterogations.Add(*this, &TYCSchoolAlchemyMachine::IgnoreInterogation);
  auto button = fire.GetTarget<TYClickableObject>();
  button->OnPointerDown.Add(*this, &TYCSchoolAlchemyMachine::Fire_OnPointerDown);
  if (auto picture = button->GetComponent<SpriteRenderer>()) picture->sprite = fireOff;
  HideBubbling();
  FixGlass();
}

const TYCSchoolAlchemyMachine::VialAndReaction* TYCSchoolAlchemyMachine::FindRow(const TYDraggableObject& toy) const {
  auto identifier = toy.Identifier();
  // Rows without a vial have ID 0 and are passed over.
  auto row = std::ranges::find_if(vials, [&](auto& row) { return row.vial.ID() != 0 && row.vial == identifier; });
  return row == vials.end() ? nullptr : &*row;
}

// ---- The burner

Ref<TYEInstantiateParticleSystem> TYCSchoolAlchemyMachine::Flame() const {
  auto button = fire.GetTarget<TYClickableObject>();
  return button ? button->GetComponentBelow<TYEInstantiateParticleSystem>() : nullptr;
}

// The flame's particles are the only record of whether it burns, so there is no flag to keep in
// step with them.
bool TYCSchoolAlchemyMachine::IsLit() const {
  auto flame = Flame();
  return flame && flame->ParticleSystem() && flame->ParticleSystem()->IsPlaying();
}

void TYCSchoolAlchemyMachine::Fire_OnPointerDown() {
  auto flame = Flame();
  if (!flame) return;
  bool isLit = !IsLit();
  // The flame has to change before OnReceivedObject is called below, which asks IsLit again and
  // would otherwise do nothing.
  PlayOrStop(flame, isLit);
  isLit ? _audioController.Play() : _audioController.Stop();
  if (auto picture = fire.found->GetComponent<SpriteRenderer>()) picture->sprite = isLit ? fireOn : fireOff;
  if (!isLit) return StopReaction();
  if (auto vial = Socket()->FirstToy()) OnReceivedObject(*Socket(), *vial);
}

// ---- The bowl

void TYCSchoolAlchemyMachine::OnReceivedObject(TYSocket&, TYDraggableObject& vial) {
  if (auto* row = FindRow(vial); row && IsLit()) StartRoutine(DoReaction(*row));
}

// Takes the row by value: the routine runs for seconds and keeps its own copy, whatever happens to
// the list.
Routine TYCSchoolAlchemyMachine::DoReaction(VialAndReaction row) {
  constexpr float boilingSeconds = 4, swellingSeconds = 0.4f;
  reactionController.Play();
  // A colour with no alpha marks the rainbow vial, whose bubbles keep their own colours.
  bool isRainbow = row.vialColor.a <= 0;
  if (auto bubbling = (isRainbow ? inBowlReactionRainbow : inBowlReaction).Target()) {
    bubbling->SetActive(true);
    if (!isRainbow) {
      for (auto& picture : bubbling->GetComponentsBelow<SpriteRenderer>(true)) picture->color = row.vialColor;
    }
    co_await Over(bubbling, boilingSeconds, [bubbling](float share) {
      // Rises from 0 to 1 in 0.4 seconds and falls back in the next 0.4: a share of 0.1 gives 1
      // and a scale of 1.2, a share of 0.2 gives 0 and a scale of 1. That makes five swells, and
      // it ends at its normal size.
      float swelling = std::abs(std::remainder(share * boilingSeconds / swellingSeconds, 2.f));  // to and fro
      bubbling->transform.SetLocalScale({1 + 0.2f * swelling, 1 + 0.2f * swelling, 1});
    });
  }
  HideBubbling();

  PlaySound(row.reactionSound, {.is3D = true, .target = transform});
  // A row without particles of its own gets the rainbow animation instead, and never breaks the
  // glass.
  if (!row.part) {
    if (rainbowAnim) rainbowAnim->Play("rainbowVial");
    co_return;
  }
  row.part->Play();
  // Only particles with "violet" in their name crack the glass, which is whole again after four
  // seconds.
  if (row.part->object.name.find("violet") == std::string::npos || !brokenGlass.Target()) co_return;
  brokenGlass.Target()->SetActive(true);
  CallLater("FixGlass", 4);
}

void TYCSchoolAlchemyMachine::StopReaction() {
  // Ends DoReaction wherever it waits, so the result doesn't follow; the bubbles must then be
  // hidden by hand.
  StopAllRoutines();
  reactionController.Stop();
  HideBubbling();
}

void TYCSchoolAlchemyMachine::HideBubbling() {
  for (auto* holder : {&inBowlReaction, &inBowlReactionRainbow}) {
    auto bubbling = holder->Target();
    if (!bubbling) continue;
    bubbling->SetActive(false);
    // A stop in mid-swell leaves them enlarged, so the size is put back for the next time.
    bubbling->transform.SetLocalScale({1, 1, 1});
  }
}

void TYCSchoolAlchemyMachine::FixGlass() {
  if (auto cracks = brokenGlass.Target()) cracks->SetActive(false);
}

}
