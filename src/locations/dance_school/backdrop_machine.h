#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

// Two arrows page through the backdrops on its screen, and the third button lets the one that shows there hang down on
// the stage. After a restart that one hangs there anyway.
class TYCDanceSchoolBgMachine : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<Sprite>> machineBGs;
  RComponent machineBg;                      // the screen, a SpriteRenderer
  std::vector<RSceneObject> stageBackdrops;  // one for each picture
  [[needed]] Ref<TYClickableObject> leftArrow, rightArrow, applyArrow;
  RSceneObject leftPressed, rightPressed, applyPressed;  // how the buttons look for a moment
  int32_t index = 0;

 private:
  void OnStarted();
  void LeftArrow_OnPointerDown() { Page(-1, leftPressed); }
  void RightArrow_OnPointerDown() { Page(1, rightPressed); }
  void ApplyArrow_OnPointerDown();
  void Page(int step, const RSceneObject& pressed);
  void ShowPage();
  void ShowBackdrop();
  void Press(const RSceneObject& pressed);
  void SetButtonsBack();
};

}
