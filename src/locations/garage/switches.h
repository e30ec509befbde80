#pragma once
#include "extensions/behaviours/taps/breaking_lamp.h"
#include "extensions/behaviours/taps/tap_switch.h"

// What a tap switches on in the garage's office and in front of it. After a restart each is as it was left.
namespace Tillory::Custom {

// An air conditioner: it hums and blows from one tap to the next.
class TYCGarageAC : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> ps;  // its isPlaying tells saves that it is on
  Ref<AudioClip> Sound;

 protected:
  bool& IsOn() override { return ps->isPlaying; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &SoundCtrl; }

 private:
  OwnSound SoundCtrl{*this, Sound, {.loop = true}};
};

// A radio with a little lamp.
class TYCGarageRadio : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> ps;  // as above
  Ref<AudioClip> loop;
  Ref<SceneObject> LED;

 protected:
  bool& IsOn() override { return ps->isPlaying; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &loopContr; }

 private:
  OwnSound loopContr{*this, loop, {.loop = true}};
};

// Shows something, or hides it: a sign that shines.
class TYCGarageClickableSceneObjectOnOff : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<SceneObject> GO;

 protected:
  void OnStarted() override;
  bool& IsOn() override { return on; }
  void Show() override { GO->SetActive(on); }

 private:
  bool on = false;
};

// Steams for two seconds after a tap.
class TYCGarageCoffeeMachineParticle : public TYInteractive {
 public:
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> ps;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine PartSys();
};

// A screen: each tap brings its next picture. It sounds while any but the first one shows.
class TYCGarageScreenCtrl : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<SceneObject>> images;
  Ref<AudioClip> glassSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Show();

  int count = 0;
  OwnSound glassSoundCtrl{*this, glassSound, {.loop = true}};
};

// A street lamp that is mended a minute after it broke.
class TYCGarageStreetLamps : public Extensions::BreakingLamp {
 protected:
  void OnStarted() override;
  void Broke() override;

 private:
  void OnDestroyed();
};

// Beside a button that takes no other tap for a while.
class TYCClickCooldown : public TYInteractive {
 public:
  float time = 0;  // seconds; 0 is half a one

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
