/*
 * Keeps the station's alarm state and all that follows from it. A button press, StartAlarm or
 * StopAlarm goes through Switch, which sets isOn, then brings eyes, pictures, lamp animations and
 * the two routines in line with it; SetSirens comes after it for the sound. OnStarted hears the
 * buttons at once but fills beds only after a wait, so ChangeEyes reaches no sleeper before then.
 * Later the sockets report who comes and goes.
 */
#include "locations/fire_station/station_alarm.h"

#include "core/optional_parts.h"
#include "core/sockets/coming_and_going.h"
#include "core/sound/audio_controller.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "locations/fire_station/speaker.h"

namespace Tillory::Custom {

using Extensions::TYECharacterController;
using Extensions::TYEClickObjectAnimation;

Routine TYCFireStationAllAlarmButton::OnStarted() {
  // The buttons already work during the wait below, so isOn may have changed by the time it is
  // read after the loop.
  HearAlarmButtons(*this, &TYCFireStationAllAlarmButton::AlarmButton_OnPointerDown);
  co_await Seconds(0.7f);
  // Only now: who gets up lets others lock their eyes first.
  for (auto& reference : Beds) {
    auto bed = reference.GetTarget<TYSocket>();
    if (!Needs(bed, "a socket for each of Beds")) continue;
    // It has to be in the list before HandleRecieve runs below, as ChangeEyes finds sleepers only
    // through beds.
    beds.push_back(bed);
    HearComingAndGoing(*bed, *this, &TYCFireStationAllAlarmButton::HandleRecieve,
                       &TYCFireStationAllAlarmButton::HandleRemove);
    if (auto sleeper = bed->FirstChild()) HandleRecieve(*bed, *sleeper);  // perhaps parked
  }
  if (isOn) {
    // A press or StartAlarm during the wait has left blinking running; a second StartAlarm would
    // only repeat the opening sound. When isOn was true from the beginning, nothing runs yet.
    if (!blinking.IsRunning()) StartAlarm();
  } else {
    Switch(false);
    SetSirens(false, true);
    auto first = alarmButton1.Target();
    if (auto sound = first ? first->GetComponent<TYCFireStationAlarmButtonSound>() : nullptr) sound->PlayClose();
  }
}

void TYCFireStationAllAlarmButton::StartAlarm() {
  if (auto sound = GetComponent<TYCFireStationAlarmButtonSound>()) sound->PlayOpen();
  Switch(true);
  SetSirens(true, true);
}

void TYCFireStationAllAlarmButton::StopAlarm() {
  if (auto sound = GetComponent<TYCFireStationAlarmButtonSound>()) sound->PlayClose();
  Switch(false);
  SetSirens(false, true);
}

void TYCFireStationAllAlarmButton::AlarmButton_OnPointerDown(Sender sender, Vector2) {
  auto button = sender.As<TYClickableObject>();
  // isOn is still the state before the press: true means that this press ends the alarm, so the
  // closing sound is due. SetSirens below reads it after Switch has turned it round.
  if (auto sound = button ? button->GetComponent<TYCFireStationAlarmButtonSound>() : nullptr)
    isOn ? sound->PlayClose() : sound->PlayOpen();
  Switch(!isOn);
  SetSirens(isOn, false);
}

void TYCFireStationAllAlarmButton::Switch(bool on) {
  // This comes first, since ChangeEyes goes by isOn.
  isOn = on;
  ChangeEyes();
  auto show = [](std::vector<RSceneObject>& pictures, bool areShown) {
    for (auto& picture : pictures) {
      ShowThing(picture, areShown);
    }
  };
  show(switchOn, on);
  show(switchOff, !on);
  for (auto& reference : alarmAnims) {
    if (auto lamp = reference.GetTarget<TYEClickObjectAnimation>(); Needs(lamp, "an animation for each of alarmAnims"))
      on ? lamp->PlayAnimation() : lamp->StopAnimation();
  }
  // Both end even when the alarm is switched on while it is on. Otherwise two pairs of routines
  // would work on the same lights and button.
  StopRoutine(blinking);
  StopRoutine(pulsing);
  if (on) {
    blinking = StartRoutine(YTurnLights());
    pulsing = StartRoutine(ScaleGoButton());
  } else {
    // The routines may have been stopped with the lights lit or the button swollen, so both are
    // put back by hand.
    show(lightsOn, false);
    if (letGoToMssionButton.IsAssigned()) letGoToMssionButton.Target()->transform.SetLocalScale({1, 1, 1});
  }
}

// Those with buttons of their own have heard the press.
void TYCFireStationAllAlarmButton::SetSirens(bool on, bool all) {
  for (auto& reference : alarmAnims) {
    auto lamp = reference.Target();
    auto siren = lamp ? lamp->GetComponent<TYCFireStationAlarmSound>() : nullptr;
    // StartAlarm and StopAlarm pass true for all, because no press has told the sirens with
    // buttons of their own.
    if (siren && (all || !siren->alarmButton1.IsAssigned())) siren->SetSound(on);
  }
}

Routine TYCFireStationAllAlarmButton::YTurnLights() {
  // Begins lit and flips each half second, so a blink takes one second. It has no end of its own:
  // Switch stops it.
  for (bool areOn = true;; areOn = !areOn) {
    for (auto& light : lightsOn) {
      ShowThing(light, areOn);
    }
    co_await Seconds(0.5f);
  }
}

Routine TYCFireStationAllAlarmButton::ScaleGoButton() {
  while (letGoToMssionButton.IsAssigned()) {
    // The absolute cosine lies between 0 and 1, so the scale goes from 1 to 1.25 and back without
    // ever falling below the button's normal size.
    float scale = 1 + 0.25f * static_cast<float>(std::abs(std::cos(4 * Clock::Now())));
    letGoToMssionButton.Target()->transform.SetLocalScale({scale, scale, scale});
    co_await NextFrame();
  }
}

// ---- Those in bed

void TYCFireStationAllAlarmButton::HandleRecieve(TYSocket&, TYDraggableObject& toy) {
  // Who comes back from the drawer has their eyes open.
  if (auto sleeper = toy.GetComponent<TYECharacterController>())
    sleeper->OnBecameVisible.Add(*this, &TYCFireStationAllAlarmButton::ChangeEyes);
  ChangeEyes();
}

void TYCFireStationAllAlarmButton::HandleRemove(TYSocket&, TYDraggableObject& toy) {
  auto sleeper = toy.GetComponent<TYECharacterController>();
  if (!sleeper) return;
  // Undoes what HandleRecieve added. The eyes then open whatever isOn says, as nobody sleeps
  // outside a bed.
  sleeper->OnBecameVisible.Remove(*this, &TYCFireStationAllAlarmButton::ChangeEyes);
  sleeper->OpenCharacterEyes(false);
}

void TYCFireStationAllAlarmButton::ChangeEyes() {
  for (auto& bed : beds) {
    // Only the first toy of a bed counts; empty beds and toys without a character controller are
    // passed over.
    auto toy = bed ? bed->FirstToy() : nullptr;
    auto sleeper = toy ? toy->GetComponent<TYECharacterController>() : nullptr;
    if (!sleeper) continue;
    if (!isOn) {
      sleeper->visualData.CloseEyes();
      continue;
    }
    sleeper->visualData.OpenEyes();
    sleeper->OpenCharacterEyes(true);
    if (auto snoring = sleeper->SleepAudioController()) snoring->Stop();
  }
}

}
