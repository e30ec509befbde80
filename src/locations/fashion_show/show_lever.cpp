/*
 * Keeps the lever's position in the scene alone: the active child of leverStates is the state, and
 * no field copies it. A tap reads it with Where, activates the next child, plays that position's
 * sound and lets Run set lamps, disk and sparks. Run is also called at the start, so it must give
 * the right result whatever went before. Sounds and screens change only with a tap.
 */
#include "locations/fashion_show/show_lever.h"

#include "core/optional_parts.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

// Up is never looked for: it is the answer when neither other child is active, and also when
// leverStates or its children are missing.
TYCFashionShowLever::Position TYCFashionShowLever::Where() const {
  for (auto position : {Middle, Down}) {
    if (leverStates.found && leverStates.found->transform.ChildCount() > position &&
        leverStates.found->transform.Child(position).object.IsActiveSelf())
      return position;
  }
  return Up;
}

void TYCFashionShowLever::OnPointerDown(Sender, Vector2) {
  if (!Needs(leverStates.found, "leverStates")) return;
  // Down is 2, so the next tap gives 3 % 3 = 0, which is Up.
  auto position = static_cast<Position>((Where() + 1) % 3);
  for (int state = 0; state < std::min(leverStates.found->transform.ChildCount(), 3); ++state)
    leverStates.found->transform.Child(state).object.SetActive(state == position);
  // Indexed by Position, so the order must match the enum: contrLever for Up, contrOff for Middle,
  // contrOn for Down.
  OwnSound* sounds[]{&contrLever, &contrOff, &contrOn};
  for (auto& sound : sounds) sound->Stop();
  sounds[position]->Play();
  if (position == Down) PlaySound(on, {.is3D = true, .target = transform});  // twice as loud
  // Middle leaves the screens alone; Down lights them and Up darkens them.
  if (position != Middle) ShowScreens(position == Down);
  Run(position);
}

// What goes on at a position, also after a restart.
void TYCFashionShowLever::Run(Position position) {
  // Blink has no end of its own. It may be stopped while the camera light is lit, so the light is
  // put out afterwards.
  StopRoutine(blinking);
  ShowThing(cameraLight, false);
  ShowThing(redLight, position == Middle);
  ShowThing(greenLight, position == Down);
  ShowThing(TV, position == Down);
  if (position == Down) blinking = StartRoutine(Blink());
  if (!disk.found) return;
  if (auto turning = disk.found->GetComponent<Animator>()) turning->SetEnabled(position == Middle);
  auto sparks = disk.found->GetComponentBelow<Extensions::TYEInstantiateParticleSystem>(true);
  if (!sparks) return;
  sparks->Stop();
  if (position != Down) return;
  float angle = disk.found->transform.LocalAngle();
  // 200 becomes 160 and 350 becomes 10, while 90 stays 90.
  if (angle > 160) angle = 360 - angle;
  // Set before Play, so that the first sparks have it. It is in radians: 90 degrees become about
  // 1.57.
  if (auto effect = sparks->ParticleSystem()) effect->main.startRotation = angle / radiansToDegrees;
  sparks->Play();
}

void TYCFashionShowLever::ShowScreens(bool areOn) {
  for (auto& screen : screens) {
    int pictures = screen.found ? screen.found->transform.ChildCount() : 0;
    if (pictures == 0) continue;
    for (auto& picture : screen.found->GetComponentsBelow<SpriteRenderer>(true)) picture->object.SetActive(false);
    // The dark picture is the last child. A screen with a single child shows that one, lit or not.
    int shown = areOn && pictures > 1 ? Random::Range(0, pictures - 1) : pictures - 1;
    screen.found->transform.Child(shown).object.SetActive(true);
  }
}

Routine TYCFashionShowLever::Blink() {
  for (bool isLit = true;; isLit = !isLit) {
    ShowThing(cameraLight, isLit);
    co_await Seconds(0.5f);
  }
}

}
