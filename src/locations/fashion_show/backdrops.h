#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"

namespace Tillory::Custom {

// A rope: each pull lets the next backdrop down in front of the last one.
class TYCFashionShowChangeBackground : public TYInteractive {
 public:
  RSceneObject rope;
  std::vector<RSceneObject> backgrounds;  // they hang at (0, 0), or wait at (0, 5)
  std::vector<Ref<AudioClip>> sounds;     // one for each
  int32_t index = 0;

  Event<> OnBackgroundChanged;  // it is down

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { HangUp(); }
  void OnBeforeSave();
  Routine PullRope(Ref<SceneObject> rope);
  Routine MoveRopeBackgrounds();
  void HangUp();
  Ref<SceneObject> Backdrop() const;

  RoutineHandle change;
  OwnSound audioContr{*this};
};

}
