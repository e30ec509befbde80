#pragma once
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEFire;
class TYEObjectAnimation;
}

namespace Tillory::Custom::Grandparents {

// A stove: a log or a tap lights the fire in it, and a tap on the burning one lets it die down.
class TYCGrandparentsFirePlace : public TYBehaviour {
 private:
  void OnStarted();
  void HandleOnFireEnd();
  void HandleOnPointerUp();
  void HandleOnReceivedObject(TYSocket& socket, TYDraggableObject&);
  void FireUp();

  Ref<Extensions::TYEFire> fire;
};

// A fan. It goes on after a restart.
class TYCGrandparentsVentilator : public Extensions::TapSwitch {
 public:
  [[needed]] std::vector<Ref<SceneObject>> states;  // two: shown while it is on, and while it is off
  Ref<AudioClip> loopSound;
  bool isOn = false;

  void StartVentilator(bool state);

 private:
  bool& IsOn() override { return isOn; }
  void Show() override { StartVentilator(isOn); }
  OwnSound* SoundWhileOn() override { return &ac; }
  bool SwitchesOnRelease() const override { return true; }

  OwnSound ac{*this, loopSound, {.loop = true}};
};

}
