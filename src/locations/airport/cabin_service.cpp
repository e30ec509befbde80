/*
 * Works the cabin's fittings: call and answer buttons, fold-down screens, the toilet's lock signs,
 * window blinds and light switches. Each keeps a small state such as isOn or locked, changes it
 * first and then redraws or slides to match it. The buttons point at each other: a call lights the
 * answer button, and answering puts out its calls.
 */
#include "locations/airport/cabin_service.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "locations/airport/lights.h"

namespace Tillory::Custom::Airport {

// ---- Calling and answering

void TYCAirportStuwardessCallBtn::OnPointerDown(Sender, Vector2) {
  // A second tap doesn't take the call back; that is left to the answer button.
  if (isOn) return;
  isOn = true;
  btn->TurnOn();
  Show();
}

void TYCAirportStuwardessCallBtn::TurnOff() {
  isOn = false;
  Show();
}

void TYCAirportStuwardessCallBtn::Show() {
  ShowThing(turnedOffSprite, !isOn);
  ShowThing(turnedOnSprite, isOn);
}

void TYCAirportStuwardessAnswerBtn::TurnOn() {
  // Further calls leave the animation running instead of starting it again.
  if (std::exchange(isOn, true)) return;
  Show();
}

void TYCAirportStuwardessAnswerBtn::OnPointerDown(Sender, Vector2) {
  if (!std::exchange(isOn, false)) return;
  // One answer serves all the calls in the list, and TurnOff does no harm to those that weren't
  // lit.
  for (auto& call : btns) call->TurnOff();
  Show();
}

void TYCAirportStuwardessAnswerBtn::Show() {
  auto pictures = GetComponent<Extensions::TYEObjectAnimation>();
  if (Needs(pictures, "pictures")) PlayOrRewind(pictures, isOn);
}

// ---- Screens

void TYCAirportTV::TurnOn() {
  isOn = true;
  Show();
}

void TYCAirportTV::TurnOff() {
  isOn = false;
  Show();
}

void TYCAirportTV::Show() {
  isOn ? anim->PlayAnimation() : anim->StopAnimation();
  if (auto screen = GetComponent<SpriteRenderer>()) screen->SetEnabled(isOn);
  if (greenButton) greenButton->object.SetActive(isOn);
}

void TYCAirportTVDoor::OnStarted() {
  if (auto screen = anim->GetComponent<TYClickableObject>(); Needs(screen, "a clickable on its screen"))
    screen->OnPointerDown.Add(*this, &TYCAirportTVDoor::CloseDoor);
  // A restored door takes its place without sliding, and its screen is switched to match.
  Stand();
}

void TYCAirportTVDoor::Stand() {
  SetLocalPositionX(isOn ? doorLeftPos : doorRightPos);
  SetScale({isOn ? 0.5f : 1, Scale().y});
  TV->SetLocalPosition({TV->LocalPosition().x, isOn ? tvBotPos : tvTopPos, TV->LocalPosition().z});
  isOn ? anim->TurnOn() : anim->TurnOff();
  if (isOn) SwitchOff(*GetComponent<Collider>());
}

void TYCAirportTVDoor::OnPointerDown(Sender, Vector2) {
  if (std::exchange(isOn, true)) return;
  // A slide may still be under way. The new one starts from wherever the parts are, and reads
  // isOn, which is why that is changed first.
  StopAllRoutines();
  StartRoutine(Slide());
}

void TYCAirportTVDoor::CloseDoor() {
  anim->TurnOff();  // on its way the tap has switched it on
  if (!std::exchange(isOn, false)) return;
  StopAllRoutines();
  StartRoutine(Slide());
}

Routine TYCAirportTVDoor::Slide() {
  auto collider = GetComponent<Collider>();
  SwitchOff(*collider);
  auto slideScreen = [&] { return MoveLocalTo(TV, {TV->LocalPosition().x, isOn ? tvBotPos : tvTopPos}, 0.5f); };
  // The order depends on the direction: the screen has to be up before the lid shuts, and the lid
  // has to be open before the screen comes down.
  if (!isOn) co_await slideScreen();
  StartRoutine(ScaleTo(*this, {isOn ? 0.5f : 1, Scale().y}, 0.5f));
  co_await MoveLocalTo(*this, {isOn ? doorLeftPos : doorRightPos, LocalPositionY()}, 0.5f);
  if (isOn) {
    co_await slideScreen();
    // The picture comes on only when the screen is all the way down.
    anim->TurnOn();
  } else {
    SwitchOn(*collider);
  }
}

// ---- TYCAirportToiletOccupied

void TYCAirportToiletOccupied::OnStarted() {
  if (auto door = doorClickable.GetTarget<TYClickableObject>(); Needs(door, "doorClickable"))
    door->OnPointerDown.Add(*this, &TYCAirportToiletOccupied::SetIcons);
  Show();
}

Routine TYCAirportToiletOccupied::SetIcons() {
  co_await NextFrame();  // the door has heard of the tap, too
  auto door = doorClickable.GetTarget<TYClickableObject>();
  auto pictures = door ? door->GetComponent<Extensions::TYEClickObjectAnimation>() : nullptr;
  // Without an animation to ask, each tap is taken to change the door from open to shut or back.
  isOpen = pictures ? pictures->IsOpen() : !isOpen;
  auto isTaken = [](const Ref<TYSocket>& seat) { return seat && seat->FirstToy(); };
  // A shut door locks by itself if either seat is taken; an open one is always unlocked.
  Lock(!isOpen && (isTaken(toiletSeatOpen) || isTaken(toiletSeatClosed)));
}

void TYCAirportToiletOccupied::OnPointerDown(Sender, Vector2) {
  if (!isOpen) Lock(!locked);
}

void TYCAirportToiletOccupied::Lock(bool isLocked) {
  // Nothing changes here, so there is no sound either, for instance when an empty toilet's door is
  // shut.
  if (locked == isLocked) return;
  locked = isLocked;
  Core::PlaySound(lockUnlockSound, {.is3D = true, .target = transform});
  Show();
}

void TYCAirportToiletOccupied::Show() {
  constexpr Color white{1, 1, 1, 1}, red{0.93f, 0.35f, 0.27f, 1}, green{0.47f, 0.7f, 0.35f, 1};
  // Only one icon is tinted at a time: red for occupied when locked, green for free when not.
  for (auto& [icon, color] : {std::pair{&occupiedIcon, locked ? red : white}, {&freeIcon, locked ? white : green}}) {
    auto object = icon->Target();
    if (auto picture = object ? object->GetComponent<SpriteRenderer>() : nullptr) picture->color = color;
  }
}

// ---- TYCAirportJalousieBtn

bool TYCAirportJalousieBtn::CanMove() {
  auto blind = jalousie.Target();
  if (!Needs(blind, "jalousie")) return false;
  float height = blind->transform.LocalPosition().y;
  // Each button works until the blind reaches its own end, so at botPos only the other direction
  // still moves.
  return direction == JalousieBtnType::down ? height > botPos : height < topPos;
}

void TYCAirportJalousieBtn::OnPointerDown(Sender, Vector2) {
  if (CanMove()) ac.Play();
}

void TYCAirportJalousieBtn::OnPointerHold(Sender, Vector2) {
  // The sound ends as soon as the blind arrives, even if the finger stays down.
  if (!CanMove()) return ac.Stop();
  // CanMove has just made sure that there is a target.
  Transform& blind = jalousie.Target()->transform;
  Vector3 place = blind.LocalPosition();
  float speed = static_cast<float>(direction) / ((topPos - botPos) * time);
  // The clamp lands exactly on the end, which makes CanMove false in the next frame.
  place.y = Clamp(place.y + Clock::FrameSeconds() * speed, botPos, topPos);
  blind.SetLocalPosition(place);
}

void TYCAirportJalousieBtn::OnPointerUp(Sender, Vector2) { ac.Stop(); }

void TYCAirportIndividualSwitch::OnPointerDown(Sender, Vector2) { mainSwitch->Switch(); }

}
