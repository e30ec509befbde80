#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// Offers a video when four hearts are missing for a gift, and hands out what it earns, heart by heart.
class HeartsRewardedVideoHandler : public Core::TYBehaviour {
 public:
  int32_t heartsReward = 0;
  [[needed]] Ref<SceneObject> heart;  // a copy of it shows for each
  Ref<SceneObject> heartOrigin;       // is in the middle of the view meanwhile

  void HandleOnHeartsChaged(int32_t hearts);
  void GetHeartsReward() { StartRoutine(YGetHearts()); }

 private:
  void OnCreated();
  void OnStarted();
  Routine YGetHearts();

  int32_t previousNumberOfHearts = 0;
};

}
