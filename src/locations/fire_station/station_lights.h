#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

// The lights of a room. All buttons on its object and below it switch them.
class TYCFireStationLights : public Extensions::TapSwitch {
 public:
  std::vector<Ref<SceneObject>> lights;
  std::vector<Ref<TYClickableObject>> switches;  // it finds them at the start
  Ref<SpriteRenderer> onSprite, offSprite;       // how the switch looks
  Ref<AudioClip> sound;
  bool isOn = false;

 protected:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override { PlaySound(sound); }
};

// A row of coloured lamps. They begin dark, also after a restart.
class TYCFireStationLightsColor : public TYBehaviour {
 public:
  std::vector<Ref<SpriteRenderer>> lightsList;
  int32_t animationType = 0;     // they chase, take turns, fill and empty, or are dark
  bool playJustOneType = false;  // LightsController switches typeToPlay on and off, in place of stepping through all
  int32_t typeToPlay = 0;

  void LightsController();
  void ResetAnimation();  // all are dark
  bool isPlaying() const { return areOn; }

 private:
  void OnStarted() { ResetAnimation(); }
  void Play(int32_t type);

  bool areOn = false;
};

}
