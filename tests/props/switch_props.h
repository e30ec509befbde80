/*
 * A switch whose hooks write into story, so that the order in which they are called can be read
 * from one text.
 */
#pragma once
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Test {

class DeskFan : public Extensions::TapSwitch {
 public:
  Ref<AudioClip> loop;
  bool isOn = false;
  bool actsOnRelease = false;
  std::string story;  // what it was told

  bool Hums() const { return hum.IsPlaying(); }
  void HandleButton() { Switch(); }

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override { story += isOn ? "turns " : "rests "; }
  void Switched() override { story += "click "; }
  OwnSound* SoundWhileOn() override { return &hum; }
  bool SwitchesOnRelease() const override { return actsOnRelease; }

 private:
  // Stands after loop, which its initializer uses, since members are built in the order of
  // declaration.
  OwnSound hum{*this, loop, {.loop = true}};
};

}
