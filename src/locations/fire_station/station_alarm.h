#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/touch/clickable.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// The alarm of the whole station: four buttons switch it on and off. While it sounds, whoever lies in bed is awake.
class TYCFireStationAllAlarmButton : public TYBehaviour {
 public:
  static inline Ref<TYCFireStationAllAlarmButton> Instance;

  RComponent alarmButton1, alarmButton2, alarmButton3, alarmButton4;
  std::vector<RComponent> Beds;                   // sockets
  std::vector<RComponent> alarmAnims;             // each beside its siren
  std::vector<RSceneObject> switchOn, switchOff;  // how the buttons look
  std::vector<RSceneObject> lightsOn;             // blink
  RSceneObject letGoToMssionButton;               // swells and shrinks
  bool isOn = false;

  // Both say it with the sound of the alarm itself, a press with that of the button.
  void StartAlarm();
  void StopAlarm();
  void AlarmButton_OnPointerDown(Sender sender, Vector2 position);

 private:
  void OnCreated() { Instance = *this; }
  Routine OnStarted();
  void Switch(bool on);
  void SetSirens(bool on, bool all);
  Routine YTurnLights();
  Routine ScaleGoButton();

  void HandleRecieve(TYSocket& bed, TYDraggableObject& toy);
  void HandleRemove(TYSocket& bed, TYDraggableObject& toy);
  void ChangeEyes();

  std::vector<Ref<TYSocket>> beds;
  RoutineHandle blinking, pulsing;
};

// What an alarm button says as it switches the alarm on and off.
class TYCFireStationAlarmButtonSound : public TYBehaviour {
 public:
  Ref<AudioClip> openingSound, closingSound;
  bool isOn = false;  // only stored

  void PlayOpen() { acOpen.Play(); }
  void PlayClose() { acClose.Play(); }

 private:
  OwnSound acOpen{*this, openingSound}, acClose{*this, closingSound};
};

// For whoever has the four buttons as members, and listens to those that there are.
template <class Prop, class Method>
void HearAlarmButtons(Prop& prop, Method method) {
  for (auto* button : {&prop.alarmButton1, &prop.alarmButton2, &prop.alarmButton3, &prop.alarmButton4}) {
    if (auto pressed = button->template GetTarget<TYClickableObject>()) pressed->OnPointerDown.Add(prop, method);
  }
}

}
