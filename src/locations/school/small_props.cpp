/*
 * Runs four props that have nothing to do with each other: an alarm with three buttons, a singing
 * bird, a bin with a swinging lid and a drawer. Each one keeps its own state, and what they share
 * is the care for being interrupted: by a save, by another push, or by having been left halfway.
 */
#include "locations/school/small_props.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// ---- The alarm

void TYCSchoolAlarmSound::OnStarted() {
  for (auto* button : {&alarmButton1, &alarmButton2, &alarmButton3}) {
    if (auto pressed = button->GetTarget<TYClickableObject>(); Needs(pressed, "three buttons"))
      pressed->OnPointerDown.Add(*this, &TYCSchoolAlarmSound::Switch);
  }
  // Cleared before TapSwitch starts, so that it begins with the alarm off, whatever the field
  // held.
  isOn = false;
  TapSwitch::OnStarted();
}

void TYCSchoolAlarmSound::SetSound(bool seton) {
  // Switch turns the state over, so it may only be called when the wanted state differs.
  if (isOn != seton) Switch();
}

void TYCSchoolAlarmSound::Show() {
  if (auto animator = GetComponent<Animator>()) animator->Play(isOn ? "ring" : "Default");
}

// ---- The bird

void TYCSchoolBirdSing::OnStarted() { TYSharing::Instance().onBeforeSave.Add(*this, &TYCSchoolBirdSing::StopAnim); }

void TYCSchoolBirdSing::OnPointerDown(Sender, Vector2) {
  auto pictures = GetComponent<Extensions::TYEObjectAnimation>();
  if (!Needs(pictures, "its pictures")) return;
  // Further taps are shut out until StopAnim, which comes when the song is over.
  if (auto collider = Clickable()->EventCollider()) SwitchOff(*collider);
  particle->Play();
  pictures->PlayTheAnimation();
  audContr.Play();
  CallLater("StopAnim", audContr.Length());
}

void TYCSchoolBirdSing::StopAnim() {
  // A save can call this in the middle of the song, and then the call still waiting must not come
  // as well.
  CancelCalls();
  if (auto collider = Clickable()->EventCollider()) SwitchOn(*collider);
  Rewind(GetComponent<Extensions::TYEObjectAnimation>());
  audContr.Stop();
  particle->Stop();
}

// ---- The bin

void TYCSchoolCafeteriaTrash::OnStarted() {
  if (!Needs(lid.IsAssigned(), "its lid")) return;
  RestsHere(lid.Target()->transform);
  if (auto pushed = lid.Target()->GetComponent<TYClickableObject>())
    pushed->OnPointerDown.Add(*this, &TYCSchoolCafeteriaTrash::Push);
}

void TYCSchoolCafeteriaTrash::OnBeforeReceivedObject(TYSocket&, TYDraggableObject&) { Push(); }

void TYCSchoolCafeteriaTrash::Push() {
  // Two swings at once would both set the lid's angle; the new one goes on from wherever the old
  // one left it.
  StopRoutine(swinging);
  swinging = StartRoutine(Swing());
}

Routine TYCSchoolCafeteriaTrash::Swing() {
  constexpr float wideOpen = 74.88f;
  if (!lid.IsAssigned()) co_return;
  Transform& flap = lid.Target()->transform;
  float from = flap.LocalEulerAngles().x;
  auto tilt = [this](float degrees) {
    // The lid is looked up at each step, because it may be gone before the swing is over.
    if (lid.IsAssigned()) lid.Target()->transform.SetLocalEulerAngles({degrees, 0, 0});
  };
  // From 0 the lid is at 37.44 halfway. Pushed again there, it opens the rest of the way in
  // another 0.4 seconds, then takes 0.8 to close.
  co_await Over(0.4f, [=](float share) { tilt(from + (wideOpen - from) * share); });
  co_await Over(0.8f, [=](float share) { tilt(wideOpen * (1 - share)); });
}

// ---- The drawer

void TYCSchoolDrawer::OnStarted() {
  auto socket = socketCollider->GetComponent<TYSocket>();
  if (!Needs(socket, "a socket beside socketCollider")) return;
  socket->OnReceivedObject.Add(*this, &TYCSchoolDrawer::DrawerSocket_OnReceivedObject);
  // It is what it looks like, also when it was left on its way.
  isOpen = std::abs(LocalPositionX() - limits.y) < std::abs(LocalPositionX() - limits.x);
  // The x of limits is the closed place, the y the open one. With limits of 0 and 3, a drawer left
  // at 2 is 1 from open and 2 from closed, so it counts as open; exactly in the middle it counts
  // as closed.
  drawer.Add(object, {limits.x, LocalPositionY()}, {limits.y, LocalPositionY()});
  drawer.AddContents(socket->object);
  drawer.Stand(isOpen);
}

void TYCSchoolDrawer::OnPointerDown(Sender, Vector2) {
  // The sound is chosen after the pull, by what isOpen says then.
  if (drawer.Pull(isOpen)) PlaySound(isOpen ? open : close);
}

void TYCSchoolDrawer::DrawerSocket_OnReceivedObject(Sender, TYDraggableObject& toy) {
  auto collider = toy.Physics() ? toy.Physics()->DraggableCollider() : nullptr;
  if (!collider) return;
  float above = collider->Bounds().Max().y - upperLimit;
  // A toy whose top is at 2.5 under a limit of 2 is lowered by 0.5; one that fits is not moved.
  if (above > 0) toy.SetLocalPositionY(toy.LocalPositionY() - above);
}

}
