/*
 * Switches the siren, the loudspeaker and a flickering picture. The first two hear the alarm
 * buttons and can also be set directly, both ways ending in Switch; the picture has a routine of
 * its own.
 */
#include "locations/fire_station/speaker.h"

#include "extensions/behaviours/pictures/object_animation.h"
#include "locations/fire_station/station_alarm.h"

namespace Tillory::Custom {

void TYCFireStationAlarmSound::OnStarted() {
  HearAlarmButtons(*this, &TYCFireStationAlarmSound::Switch);
  TapSwitch::OnStarted();
}

void TYCFireStationAlarmSound::SetSound(bool on) {
  // Switch only toggles, so asking for the present state must not reach it.
  if (isOn != on) Switch();
}

void TYCFireStationSpeakerSound::OnStarted() {
  HearAlarmButtons(*this, &TYCFireStationSpeakerSound::Switch);
  TapSwitch::OnStarted();
}

void TYCFireStationSpeakerSound::SetSpeaker(bool on) {
  if (isOn != on) Switch();
}

void TYCFireStationSpeakerSound::Show() {
  if (RAnim.IsAssigned()) anim = RAnim.GetTarget<Extensions::TYEObjectAnimation>();
  // An animation already in the right state is not started or rewound again.
  if (anim && anim->isPlaying != isOn) PlayOrRewind(anim, isOn);
}

void TYCFireStationSpeakers::StartFlickering() {
  // Two routines at once would both swap the picture and spoil the rhythm.
  StopAllRoutines();
  StartRoutine(BeginFlicker());
}

void TYCFireStationSpeakers::StopFlickering() {
  StopAllRoutines();
  // The routine may have been stopped while Sprite2 was showing.
  if (auto picture = GetComponentBelow<SpriteRenderer>()) picture->sprite = Sprite1;
}

Routine TYCFireStationSpeakers::BeginFlicker() {
  auto picture = GetComponentBelow<SpriteRenderer>();
  if (!Needs(picture, "a picture")) co_return;
  while (true) {
    co_await Seconds(0.1f);
    picture->sprite = picture->sprite == Sprite1 ? Sprite2 : Sprite1;
  }
}

}
