#pragma once
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEObjectAnimation;
}

namespace Tillory::Custom {

// A fire bell: a tap starts and stops it.
class TYCHotelAlarmSound : public Extensions::TapSwitch {
 public:
  Ref<AudioClip> onLoop;
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &_audio; }

 private:
  OwnSound _audio{*this, onLoop, {.loop = true}};
};

}

namespace Tillory::Custom::Hotel {

// On a wall: shows a light somewhere else.
class TYCLightSwitch : public Extensions::TapSwitch {
 public:
  RSceneObject lightGO;
  bool isOn = false;

  bool TurnLight();  // no without a light

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override { TurnLight(); }
  bool SwitchesOnRelease() const override { return true; }
};

// A string of lamps. Each tap gives it the next of so many ways to shine: dark, lit, every other one, one by one.
class TYCHotelLights : public TYInteractive {
 public:
  std::vector<Ref<SpriteRenderer>> sprites;
  int32_t effectNum = 0;
  int32_t curNum = 0;

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { YLightAnimation(curNum); }
  void YLightAnimation(int cur);
};

// Moves as its animator's state "ring" says.
class TYCAlarm : public TYInteractive {
 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;
};

// The same with "bell".
class TYCBell : public TYInteractive {
 public:
  Ref<AudioClip> bellSound;  // only stored: its button sounds

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;
};

}
