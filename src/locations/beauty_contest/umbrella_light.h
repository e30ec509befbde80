#pragma once
#include "core/touch/clickable.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom::BeautyContest {

// A photographer's lamp with an umbrella: one switch opens and shuts that, the other one lights it while it is open.
class TYCBeautyContestUmbrellaLight : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> lightClickable, closeClickable;
  [[needed]] Ref<SceneObject> umbrellaLightOn, umbrellaLightOff, umbrellaClosed;
  Ref<AudioClip> openSound, closeSound, onSound, offSound;

 private:
  void OnStarted();
  void HandleLightClickable();
  void HandleCloseClickable();
  void Show();

  bool isOn = false, isOpen = false;
};

}
