#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// Examines whoever its scanner is held over: both screens show what they have and what helps, and a sheet of it is
// printed. The first one counts down before that, the second one shows adverts in between.
class TYCPreschoolHealthMachine : public TYBehaviour {
 public:
  std::vector<Ref<Sprite>> countDownFrames;
  std::vector<Ref<Sprite>> adverts;
  Ref<SpriteRenderer> screen1;
  [[needed]] std::vector<Ref<Sprite>> conditions1;  // as many as there are conditions; the first one is health
  Ref<SpriteRenderer> screen2;
  std::vector<Ref<Sprite>> conditions2;  // the same for the second screen
  Ref<AudioClip> sound;
  RComponent rPrinter;

  void StartMachine(int32_t id);  // examines the character with that identifier
  void StopMachine();
  bool IsExamining() const { return examCo.IsRunning(); }
  void StopExamination() { StopRoutine(examCo); }
  void StartAds();
  void StopAds() { StopRoutine(advCo); }
  void PlayAudio() { ac.Play(); }
  void StopAudio() { ac.Stop(); }

 private:
  void OnStarted();
  Routine Examine(int32_t id);
  int32_t FindCondition(int32_t id) const;
  Routine ComputerScreen();
  void ShowFirstScreen(bool isOn);

  RoutineHandle examCo, advCo;
  OwnSound ac{*this, sound, {.is3D = false}};
};

// It follows the finger, and glides back to its place when it is let go.
class TYCPreschoolHealthMachineScanner : public TYInteractive {
 public:
  Vector3 origin;  // its place, within what it lies below
  Ref<TYCPreschoolHealthMachine> healthMachine;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { PutBack(); }
  void OnBeforeSave() { PutBack(); }
  void PutBack();
  void BeHeld(bool isHeld);
  Ref<Extensions::TYECharacterController> FindCharacter() const;
  void BeginCheck(const Extensions::TYECharacterController& character);
  Routine CountDown(int32_t id);
  void StopMachine();

  bool alreadyCalled = false;  // for the character that it is over
  RoutineHandle counterCo, glide;
};

}
