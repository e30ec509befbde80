#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Custom::FireStation {

// A music player with speakers that pump and an equalizer that jumps. Its music runs on unheard while it is off.
class TYCFireStationMusicPlayer : public Extensions::TapSwitch {
 public:
  RComponent SwitchButton;  // touched on its left half it plays the next tune, on its right half the one before
  RComponent PlayButton;    // its first child is shown while the player is off, its second one while it is on
  RSceneObject indicators;  // the other way round
  bool isOn = true;
  [[needed]] std::vector<Ref<AudioClip>> musicList;
  std::vector<RComponent> speakers;  // their frames
  std::vector<float> heightList;     // of an equalizer's bar; it rests at the first one
  std::vector<RSceneObject> equalizerSprites;
  Ref<Extensions::TYEInstantiateParticleSystem> particleInstantiate, particleInstantiate2;
  [[not_saved]] int32_t index = 0;  // of the tune

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  void OnStarted() override;

 private:
  void HandleSwitchButtonOnPointerDown(TYClickableObject& button, Vector2 position);
  Routine EqualizerAnimation();
  void SetBar(const RSceneObject& bar, float height);

  OwnSound ac{*this, {.loop = true}};
  RoutineHandle equalizer;
};

}
