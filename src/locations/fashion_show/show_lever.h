#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"

namespace Tillory::Custom {

// The big lever of the catwalk. The first tap lights its red lamp and turns a disk; the next one the green lamp,
// television and screens, and the disk stops and throws sparks; the third one puts all out.
class TYCFashionShowLever : public TYInteractive {
 public:
  RSceneObject TV;
  RSceneObject disk;  // with an Animator, and an effect on or below it
  RSceneObject redLight, greenLight;
  RSceneObject leverStates;  // its first three children: up, in the middle, down. They say where it stands
  RSceneObject cameraLight;
  Ref<AudioClip> on, off, lever;
  std::vector<RSceneObject> screens;  // the last child of each is its dark picture

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  enum Position { Up, Middle, Down };

  void OnStarted() { Run(Where()); }
  Position Where() const;
  void Run(Position position);
  void ShowScreens(bool areOn);
  Routine Blink();

  RoutineHandle blinking;
  OwnSound contrOn{*this, on}, contrOff{*this, off}, contrLever{*this, lever};
};

}
