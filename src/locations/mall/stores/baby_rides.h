#pragma once
#include "core/pool/references.h"
#include "engine/animation/animator.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Custom {

// The knob of a swing: one tap sets its parent swinging about 0 0, the next one lets it come to rest.
class TYCStoresBabySwing : public Extensions::TapSwitch {
 public:
  bool isOn = false;

  Event<> OnSwingStart;  // by a tap

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override;
  void OnStarted() override;

 private:
  void OnDestroyed();
  Routine MoveSwing();

  Ref<SceneObject> parentObj;
};

// Gallops at a tap while somebody sits on it, until the next tap or until they get off.
class TYCStoresUnicornRide : public TYInteractive {
 public:
  RSceneObject on, off;  // its two looks
  Ref<TYSocket> socket;
  [[needed]] Ref<Animator> anim;  // plays "Start", and leaves it when "status" is false
  bool isOn = false;
  Ref<AudioClip> loop;

  void TurnOnOff(bool status);

 protected:
  void OnPointerDown(Sender, Vector2) override;

 private:
  void OnStarted();
  void TurnOff() { TurnOnOff(false); }

  OwnSound gallop{*this, loop, {.loop = true}};
};

}
