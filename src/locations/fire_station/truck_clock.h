#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom::FireStation {

// A clock in the shape of a fire truck. A tap makes its lights blink and its siren sound; the next one silences it.
class TYCFireStationFireTruckClock : public TYInteractive {
 public:
  float rotatingtime = 3600;  // seconds for a turn of the hour hand; the others are 60 times as fast each
  Ref<Transform> clockhour, clockminute, clocksecond;
  Ref<SpriteRenderer> light1, light2;
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine NormalRotatingClockHands(float delay, Ref<Transform> clockhand);
  Routine Firetruckanimation();
  void ShowLights(bool areOn);

  OwnSound ac{*this, sound};
  RoutineHandle tempCor;
};

}
