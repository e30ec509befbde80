#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/touch/tap_block.h"

namespace Tillory::Custom {

// The jury's panel. Its first tap shows a tick, and soon the podium rises; the second one a cross, and it sinks back;
// the third one nothing. An effect on the raised object plays as it rises.
class TYCDanceSchoolStageAnim : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> socket;  // goes up and down with whoever stands on it
  RSceneObject buttonOff, buttonOn, goodMark, xMark;
  RComponent stageAnim;  // a TYEObjectAnimation: what carries it
  int32_t index = 0;     // 1 shows the tick, 2 the cross

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void HandleAfterLoad();
  void ShowStep();
  void MovePodium();
  void OnBeforeSave();
  bool IsRaised() const;

  TapBlock moving;
};

}
