#pragma once
#include "core/pool/references.h"
#include "engine/machines/state_machine.h"
#include "locations/hospital/arrows.h"

// A scanner: its bed slides into the tube, and a screen shows what the patient dreams of. How the bed goes and what the
// screen shows is the work of the machine of its bed, the power that of its button, whose "isOn" these read.
namespace Tillory::Custom::Hospital {

// Its two arrows: while the power is on, the bed's machine hears "isTrue" or "isFalse" in each frame in which one drives
// it. The motor hums without power, too.
class TYCHospitalMRI : public ArrowDriven {
 public:
  RSceneObject rbed;
  RSceneObject rbutton;
  Ref<AudioClip> sound;  // the motor's

 private:
  void OnStarted();
  void BeginDrive() override { aud.KeepPlaying(); }
  void Drive(int way) override;
  void EndDrive() override { aud.Stop(); }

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
