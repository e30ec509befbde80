/*
 * Turns taps on the helicopter's panel into rotor, door, paint, light and flight actions, and
 * keeps the buttons' colours and colliders in step with them. The two rotor flags, doorIsOpen and
 * isFlying are the shared state, and UpdateButtons derives from them what can be pressed, so it
 * has to run after each change. Take-off hands control to the helicopter, whose OnFinished brings
 * it back and stops both rotors. Below the panel come the parts it drives, the tail rotor and the
 * paint, and a separate switch for a rotor's sound.
 */
#include "locations/fire_station/helipad_panel.h"

#include "core/motions.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "locations/fire_station/helicopter.h"
#include "locations/fire_station/station_lights.h"

namespace Tillory::Custom {

using Panel = TYCFireStationHeliPadController;

Ref<TYClickableObject> Panel::clickBottomBlades() const { return ClickBottomBlades.GetTarget<TYClickableObject>(); }
Ref<TYClickableObject> Panel::clickTopBlades() const { return ClickTopBlades.GetTarget<TYClickableObject>(); }
Ref<TYClickableObject> Panel::clickChangeColor() const { return ClickChangeColor.GetTarget<TYClickableObject>(); }
Ref<TYClickableObject> Panel::clickDoor() const { return ClickDoor.GetTarget<TYClickableObject>(); }
Ref<TYClickableObject> Panel::clickFlyingButton() const { return ClickFlyingButton.GetTarget<TYClickableObject>(); }
Ref<TYClickableObject> Panel::clickLightsController() const {
  return ClickLightsController.GetTarget<TYClickableObject>();
}
Ref<TYCFireStationLightsColor> Panel::lightsController() const {
  return LightsController.GetTarget<TYCFireStationLightsColor>();
}

static void Tint(const Ref<TYClickableObject>& button, const Color& color) {
  if (auto picture = button ? button->GetComponentBelow<SpriteRenderer>(true) : nullptr) picture->color = color;
}

// Checks every button first, so that a missing one leaves the panel without any handler rather
// than with a few. Then it waits, listens, and puts everything to rest.
Routine Panel::OnStarted() {
  for (auto& button : {clickBottomBlades(), clickTopBlades(), clickChangeColor(), clickDoor(), clickFlyingButton(),
                       clickLightsController()})
    if (!Needs(button, "a button")) co_return;
  if (!Needs(lightsController(), "LightsController")) co_return;
  co_await EndOfStart();  // the door has its frames as they were saved
  clickDoor()->OnPointerDown.Add(*this, &Panel::ClickDoor_OnPointerDown);
  clickTopBlades()->OnPointerDown.Add(*this, &Panel::ClickTopBlades_OnPointerDown);
  clickBottomBlades()->OnPointerDown.Add(*this, &Panel::ClickBottomBlades_OnPointerDown);
  clickChangeColor()->OnPointerDown.Add(*this, &Panel::ClickChangeColor_OnPointerDown);
  clickLightsController()->OnPointerDown.Add(*this, &Panel::ClickLightsController_OnPointerDown);
  clickFlyingButton()->OnPointerDown.Add(*this, &Panel::ClickFlyingButton_OnPointerDown);
  // Despite its name, this handler answers the landing and not a tap.
  clickHeliButton->OnFinished.Add(*this, &Panel::ClickHeliButton_OnPointerDown);

  Tint(clickLightsController(), lightsController()->isPlaying() ? pressedColor : defaultColor);
  Tint(clickFlyingButton(), defaultColor);
  Tint(clickChangeColor(), defaultColor);
  Tint(clickDoor(), pressedColor);
  doorIsOpen = false;
  Rewind(doorAnimation);
  // Comes after doorIsOpen is cleared, because both calls run UpdateButtons, which reads it.
  TurnBottomBlades(false);
  TurnTopBlades(false);
}

// What can't be pressed now lets fingers through.
void Panel::UpdateButtons() {
  auto let = [](const Ref<TYClickableObject>& button, bool canBePressed) {
    SwitchOnOrOff(button ? button->EventCollider() : nullptr, canBePressed);
  };
  let(clickChangeColor(), !isFlying && !bottomBladesAreOn && !topBladesAreOn);
  // Resting rotors don't lock this button: the tap arrives, and its handler refuses it. The button
  // for the lights is never locked here, not even in flight.
  let(clickFlyingButton(), !isFlying && !doorIsOpen);
  for (auto& button : {clickBottomBlades(), clickTopBlades(), clickDoor()}) let(button, !isFlying);
}

void Panel::ClickBottomBlades_OnPointerDown() { TurnBottomBlades(!bottomBladesAreOn); }
void Panel::ClickTopBlades_OnPointerDown() { TurnTopBlades(!topBladesAreOn); }

void Panel::TurnBottomBlades(bool on) {
  bottomBladesAreOn = on;
  on ? bottomBladeAnimation->StartRotating() : bottomBladeAnimation->StopRotating();
  Tint(clickBottomBlades(), on ? pressedColor : defaultColor);
  UpdateButtons();
}

void Panel::TurnTopBlades(bool on) {
  topBladesAreOn = on;
  on ? aud.Play() : aud.Stop();
  // Only one of the two rotors is seen: the turning object while on, the still picture while off.
  topBlades->SetActive(on);
  on ? topBladeAnimation->PlayTheAnimation() : topBladeAnimation->StopAnimation();
  topBladeStop->SetEnabled(!on);
  Tint(clickTopBlades(), on ? pressedColor : defaultColor);
  UpdateButtons();
}

void Panel::ClickDoor_OnPointerDown() {
  // A tap in the middle of the animation is dropped, or doorIsOpen would no longer match the
  // frames.
  if (doorAnimation->isPlaying || isFlying) return;
  doorIsOpen = !doorIsOpen;
  doorAnimation->PlayTheAnimation();
  PlaySound(doorIsOpen ? openSound : closeSound, {.is3D = true, .target = doorAnimation->transform});
  // The other way round than for the rotors: this button looks pressed while the door is shut.
  Tint(clickDoor(), doorIsOpen ? defaultColor : pressedColor);
  UpdateButtons();
  // Comes after UpdateButtons, which switches the same collider on.
  if (auto area = clickDoor()->EventCollider()) SwitchOffFor(*area, 0.3f);
}

void Panel::ClickFlyingButton_OnPointerDown() {
  // Checks all conditions again, since the collider alone doesn't tell whether the rotors turn.
  if (isFlying || doorIsOpen || !topBladesAreOn || !bottomBladesAreOn) return;
  // Set before UpdateButtons, which then locks the rotors, the door, the paint and this button
  // until the landing.
  isFlying = true;
  UpdateButtons();
  Tint(clickFlyingButton(), pressedColor);
  clickHeliButton->StartFlying();
}

// It has landed.
void Panel::ClickHeliButton_OnPointerDown() {
  // Must be cleared before the rotors stop: they call UpdateButtons, which would otherwise keep
  // the buttons locked.
  isFlying = false;
  Tint(clickFlyingButton(), upRisingColor);
  TurnBottomBlades(false);
  TurnTopBlades(false);
}

void Panel::ClickLightsController_OnPointerDown() {
  lightsController()->LightsController();
  // Asks after the call, so that the colour shows the state the call has left.
  Tint(clickLightsController(), lightsController()->isPlaying() ? pressedColor : defaultColor);
  if (auto area = clickLightsController()->EventCollider()) SwitchOffFor(*area, 0.3f);
}

// Goes one colour on. The button looks pressed for 0.3 seconds, as long as its collider is paused.
Routine Panel::HeliColor() {
  changeColorAnimation->ChangeParts(1);
  if (auto area = clickChangeColor()->EventCollider()) SwitchOffFor(*area, 0.3f);
  Tint(clickChangeColor(), pressedColor);
  co_await Seconds(0.3f);
  Tint(clickChangeColor(), defaultColor);
}

// ---- Its parts

void TYCFireStationBottomBlade::StartRotating() {
  // A second start replaces the turning routine instead of adding another.
  StopAllRoutines();
  StartRoutine(RotatingWind());
  ac.Play();
}

void TYCFireStationBottomBlade::StopRotating() {
  StopAllRoutines();
  ac.Stop();
}

Routine TYCFireStationBottomBlade::RotatingWind() {
  // Each pass turns by 359 degrees, so the next begins one degree off the last. It goes on until
  // TurnBy reports false or StopRotating ends the routine.
  while (co_await TurnBy(rotatingblade, -359, rotatingwind)) {
  }
}

// Whatever falls outside the list becomes 0. With three colours, index 2 and offset 1 give 3 and
// so 0, and index 0 with offset -1 gives 0 too, not the last one. Offset 0, used at the start,
// keeps a valid index and paints it again. The list needs at least one colour, because SetColors
// reads the entry at index.
void TYCFireStationHelicopterColor::ChangeParts(int32_t offset) {
  int32_t next = index + offset;
  index = index < 0 || next < 0 || next >= std::ssize(colors) ? 0 : next;
  SetColors();
}

void TYCFireStationHelicopterColor::SetColors() {
  for (auto& part : parts) {
    if (part) part->color = colors[static_cast<size_t>(index)];
  }
}

void TYCFireStationHeliTopRotorSound::OnStarted() {
  // Listens to a further place to tap. If click is the switch's own Clickable, no second handler
  // is added.
  if (click && click != Clickable()) click->OnPointerDown.Add(*this, &TYCFireStationHeliTopRotorSound::Switch);
  TapSwitch::OnStarted();
}

}
