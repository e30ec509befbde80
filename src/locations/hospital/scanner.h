#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/touch/clickable.h"
#include "engine/machines/state_machine.h"

// A scanner: its bed slides into the tube, and a screen shows what the patient dreams of. How the bed goes and what the
// screen shows is the work of the machine of its bed, the power that of its button, whose "isOn" these read.
namespace Tillory::Custom::Hospital {

// Its two arrows: while the power is on, the bed's machine hears "isTrue" or "isFalse" in each frame in which one is
// held. The motor hums without power, too.
class TYCHospitalMRI : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> leftBut, rightBut;
  RSceneObject rbed;
  RSceneObject rbutton;
  Ref<AudioClip> sound;  // the motor's

 private:
  void OnStarted();
  void HandleDown() { aud.KeepPlaying(); }
  void HandleLeft() { Drive("isFalse"); }
  void HandleRight() { Drive("isTrue"); }
  void HandleUp() { aud.Stop(); }
  void Drive(std::string_view event);

  OwnSound aud{*this, sound, {.loop = true}};
  Ref<StateMachine> fsm, fsm2;  // of the bed and of the button
};

// Beside the bed's socket: the screen goes dark when the patient leaves.
class TYCHospitalMRITest : public Behaviour {
 public:
  RSceneObject image;  // with a child for each dream
  RSceneObject imageOn, imageOff;

  // Without a dream, which the machine chooses.
  void SetImage(bool enable);

 private:
  void OnStarted();
  void HandleRemove() { SetImage(false); }
};

// Beside the bed's socket: nobody can be taken out of it while the scanner is on.
class TYCMRIBedUnlock : public TYBehaviour {
 public:
  RSceneObject fsm;  // has the machine of the power

 private:
  void OnStarted();
  void OnFrame();

  Ref<StateMachine> _fsm;
  Ref<TYSocket> socket;
  bool isLocked = false;
};

}
