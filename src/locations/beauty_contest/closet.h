#pragma once
#include "core/behaviour.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::BeautyContest {

// The curtains of a closet. Open, they hang gathered at both sides; a tap on either one draws their pieces across, and
// a tap on those draws them back.
class TYCBeautyContestClosetCurtains : public TYBehaviour {
 public:
  float moveDuration = 0;                                                                           // seconds
  std::vector<Ref<SceneObject>> movingCurtainsLeft, movingCurtainsRight;                            // the pieces
  std::vector<Ref<Transform>> movingCurtainTargetPositionsLeft, movingCurtainTargetPositionsRight;  // when it is shut
  [[needed]] Ref<SceneObject> staticCurtainLeft, staticCurtainRight;                                // gathered
  [[needed]] Ref<SceneObject> openCurtainsCollider;  // before the shut curtain, for the finger

 private:
  void OnStarted();
  void HandleCurtainsClose() { Move(true); }
  void HandleCurtainsOpen() { Move(false); }
  void Move(bool shuts);
  Routine Slide();
  void Rest();
  void OnBeforeSave();
  template <class Action>
  void ForPieces(Action action);

  bool isShut = false;  // or about to be
  RoutineHandle sliding;
};

}
