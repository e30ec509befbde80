/*
 * Makes bells, lamps and frame animations answer to taps, a lever and things held above them. The
 * lever is the hub of the alarm: reaching either end of its animation calls Switch, which stores
 * the state and passes it on to bells, doors and lamps, while the first-floor bell reads the
 * stored state to decide whether a tap may silence it. The other classes work by themselves, each
 * steering its own animation.
 */
#include "locations/police/signals.h"

#include "core/optional_parts.h"
#include "core/rooms/room_navigator.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "engine/services/preferences.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Police {

// ---- TYCPoliceAlarmFirstFloor

static constexpr char stateKey[] = "False";  // what the game remembers the lever by

static bool IsAlarmOn() { return Preferences::GetInt(stateKey) == 1; }

void TYCPoliceAlarmFirstFloor::OnPointerDown(Sender, Vector2) {
  // While the alarm is on, a tap falls through to the lines below and both sounds go on.
  if (ac.IsPlaying() && !IsAlarmOn()) return Stop();
  ac.KeepPlaying();
  ac2.KeepPlaying();
}

void TYCPoliceAlarmFirstFloor::Stop() {
  ac.Stop();
  ac2.Stop();
}

// ---- TYCPoliceAlarm

void TYCPoliceAlarm::OnStarted() {
  leverAnim = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (!Needs(leverAnim, "its frames")) return;
  leverAnim->onEndAnimReached.Add(*this, &TYCPoliceAlarm::Lever_onEndAnimReached);
  leverAnim->onStartAnimReached.Add(*this, &TYCPoliceAlarm::Lever_onStartAnimReached);
  if (leverAnim->isPlaying) return;  // it was left on its way, and tells when it is there
  bool wasOn = IsAlarmOn();
  // When the frames disagree with the stored state, the lever is set moving and its handlers do
  // the switching. Stored as on but not open, it plays to its end, and Lever_onEndAnimReached
  // calls Switch(true).
  leverAnim->IsOpen() == wasOn ? Switch(wasOn) : leverAnim->PlayAnimation();
}

void TYCPoliceAlarm::OnPointerDown(Sender, Vector2) {
  for (auto& box : GetComponents<BoxCollider>()) SwitchOffFor(*box, 0.6f);
}

void TYCPoliceAlarm::Switch(bool isOn) {
  // Stored first, because the bell that is tapped below asks IsAlarmOn: with the old value, a bell
  // that rings already would stop.
  Preferences::SetInt(stateKey, isOn);
  if (isOn) {
    auto bell = alarmFirstFloor ? alarmFirstFloor->Clickable() : nullptr;
    if (bell) bell->SimulatePointerDown(alarmFirstFloor->LocalPosition());
    ac.KeepPlaying();
  } else {
    if (alarmFirstFloor) alarmFirstFloor->Stop();
    ac.Stop();
  }
  for (auto& door : roomNavigator) {
    if (door) door->SetActive(!isOn);
  }
  ShowThing(leverOn, isOn);
  ShowThing(leverOff, !isOn);
  constexpr int lamps = 5;
  for (int i = 0; i < std::ssize(alarms); ++i) {
    if (!alarms[i]) continue;
    // Indexes 0 to 4 play when the alarm goes on and rewind when it goes off. Later ones play if
    // their state differs, so one at index 5 that is open already is left alone when the alarm
    // goes on.
    if (i < lamps && !isOn)
      Rewind(alarms[i]);
    else if (i < lamps || alarms[i]->IsOpen() != isOn)
      alarms[i]->PlayTheAnimation();
  }
}

// ---- PoliceSignal

void PoliceSignal::OnStarted() {
  if (Needs(anim = GetComponent<Extensions::TYEObjectAnimation>(), "its frames")) Rest();
}

void PoliceSignal::OnPointerDown(Sender, Vector2) {
  if (!anim) return;
  if (anim->isPlaying) return Rest();
  Rewind(anim);
  anim->PlayTheAnimation();
  Sound().Play();
}

void PoliceSignal::Rest() {
  Rewind(anim);
  Sound().Stop();
}

// ---- TYCPoliceBoardLight

void TYCPoliceBoardLight::OnStarted() {
  if (!Needs(anim = GetComponent<Extensions::TYEClickObjectAnimation>(), "its frames")) return;
  for (auto& place : {GetComponentBelow<TYSocket>(), socketBoard.GetTarget<TYSocket>()}) {
    if (Needs(place, "a place")) place->OnDraggableEnterOverMe.Add(*this, &TYCPoliceBoardLight::DraggableEnter);
  }
  Rewind(anim);
}

void TYCPoliceBoardLight::DraggableEnter() {
  // Hovering again while the light is on changes nothing, so the 4 seconds count from the first
  // time.
  if (anim->index != 0) return;
  anim->PlayAnimation();
  CallLater("StopAnimation", 4);
}

void TYCPoliceBoardLight::StopAnimation() {
  if (anim->index == 1) anim->PlayAnimation();
}

// ---- TYCPoliceSatellite

void TYCPoliceSatellite::OnStarted() {
  anim = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (!Needs(anim, "its frames")) return;
  anim->onStartAnimReached.Add(*this, &TYCPoliceSatellite::AnimReached);
  anim->onEndAnimReached.Add(*this, &TYCPoliceSatellite::AnimReached);
}

void TYCPoliceSatellite::OnPointerDown(Sender, Vector2) {
  if (!anim) return;
  anim->loop = true;
  auto& sound = Clickable()->pointerDownSound;
  // Without a sound this is the present moment, so the next end that is reached stops the looping.
  soundEnd = Clock::Now() + (sound ? sound->Length() : 0);
}

void TYCPoliceSatellite::AnimReached() {
  // Asked at the ends of the animation, so a swing is finished first: with ends at 2 and 3 seconds
  // and a sound of 2.5, the loop is dropped at 3.
  if (Clock::Now() >= soundEnd) anim->loop = false;
}

}
