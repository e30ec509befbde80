#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom::Hospital {

// A television: a tap shows a film about an ambulance. It ends by itself, at the next tap, and before each save. The
// film, "HospitalAmbulance/video", has its place in the world.
class TYCHospitalTVAmbulanceVideo : public TYInteractive {
 public:
  Ref<AudioClip> ambulanceSound, tvOn, tvOff, tvStatic;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine PlaySounds();
  void HandleBeforeSave();
  void OnBeforeSave() { HandleBeforeSave(); }

  bool isOn = false;
  Ref<SceneObject> animationVideo;
  OwnSound audContr{*this};
};

}
