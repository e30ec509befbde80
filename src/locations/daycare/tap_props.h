#pragma once
#include "core/interactive.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory {
class SpriteRenderer;
}
namespace Tillory::Extensions {
class TYEObjectAnimation;
}

// What a tap sets going around the daycare.
namespace Tillory::Custom {

// A curtain that a tap pulls up, and the next one lets down. It is touched where it hangs; the heights are the world's.
class TYCDaycareCurtain : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> curtain;
  [[needed]] Ref<BoxCollider> down;
  Ref<BoxCollider> up;  // only stored
  Ref<AudioClip> curtainSoundUp, curtainSoundDown;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Fit();

  bool curtainDown = true;
  RoutineHandle pulling;
  OwnSound upSound{*this, curtainSoundUp}, downSound{*this, curtainSoundDown};
};

// A fan. Switched off, it finishes its quarter turn.
class TYCDaycareFann : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<SceneObject> go;  // its blades

 private:
  bool& IsOn() override { return isOn; }
  void Show() override;
  Routine Rotate();

  bool isOn = false, isTurning = false;
};

// Beside a fan: its effect counts as playing from the first tap on.
class TYCDaycareFannParticleSystem : public TYInteractive {
 public:
  Ref<Extensions::TYEInstantiateParticleSystem> sys;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// A clock that a tap winds up: its hands spin to another time, and then it ticks until the next tap.
class TYCCloackAnumation : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<SceneObject>> needles;  // two
  float delay = 0;                                   // only stored
  Ref<AudioClip> winding, loop;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Stop();
  Routine WindUp();

  bool animationOn = false;
  Ref<Extensions::TYEObjectAnimation> objAnim;
  OwnSound windingSound{*this, winding}, ticking{*this, loop, {.loop = true}};
};

// Water that runs from one tap to the next.
class TYCDaycareWatherDispenser : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> water;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// The base of what only sounds.
class SoundButton : public TYInteractive {
 protected:
  SoundButton() = default;
  virtual const Ref<AudioClip>& Sound() const = 0;
  void OnPointerDown(Sender, Vector2) override { voice.Play(Sound()); }

 private:
  OwnSound voice{*this};
};

class TYCDaycareEntranceHandSound : public SoundButton {
 public:
  Ref<AudioClip> sound;

 private:
  const Ref<AudioClip>& Sound() const override { return sound; }
};

class TYCDaycareGlassSound : public SoundButton {
 public:
  Ref<AudioClip> glassSound;

 private:
  const Ref<AudioClip>& Sound() const override { return glassSound; }
};

class TYCDaycareToiletSound : public SoundButton {
 public:
  Ref<AudioClip> sound;

 private:
  const Ref<AudioClip>& Sound() const override { return sound; }
};

// A painted hand, which a tap paints anew.
class TYCDaycareHandColor : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
