#pragma once
#include "core/pool/references.h"
#include "engine/objects/routine.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

// The lights of the old house, and the wire in its fuse box that breaks now and then. Who mends it meets a ghost.
namespace Tillory::Custom::Grandparents {

// The light of one room, with its switch on the wall. That is dead while the power is cut.
class TYCGrandparentsLightSwitch : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<SceneObject> lightObject;  // all that shines in the room
  bool isOn = false;
  bool externalFactor = false;          // the power is cut
  std::vector<Ref<SceneObject>> walls;  // and floors: they have their own colours in the light
  Color dusk{0.72f, 0.7f, 0.8f};        // and this one without it

  void SwitchLitght(bool state);

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  bool SwitchesOnRelease() const override { return true; }
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  Routine Fade(float seconds);

  std::vector<RoutineHandle> fading;
  bool hasShown = false;
};

// The main switch: out with all lights if one is on, or else on with all of them.
class TYCGrandparentsLightSwitchManager : public Extensions::TapSwitch {
 public:
  [[needed]] std::vector<Ref<SceneObject>> states;  // how it looks: on, off
  [[needed]] std::vector<Ref<TYCGrandparentsLightSwitch>> lights;
  bool isOn = false;  // how it looks, and no more
  [[property(ExternalFactor, ExternalFactor, SetExternalFactor)]] bool ExternalFactor() const { return externalFactor; }
  void SetExternalFactor(bool isPowerCut);

  Event<> OnPowerCut;

  bool GetState() const;  // a light is on
  void SwitchAllLights(bool state);

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override { SwitchAllLights(!externalFactor && !GetState()); }
  bool SwitchesOnRelease() const override { return true; }
  void OnStarted() override;

 private:
  void HandleOnPowerCut() { SwitchAllLights(false); }

  bool externalFactor = false;
};

class TYCGrandparentsGhostClicked;

// Breaks after a while, and with it goes the light of the whole house. A tap mends it.
class TYCGrandparentsBreakingWire : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> ghost;  // with a TYCGrandparentsGhostClicked
  [[needed]] Ref<Transform> wire;   // what is tapped
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> sparksParticle;
  [[needed]] Ref<SceneObject> powerOn, powerOff;  // the whole wire, and the broken one
  [[needed]] RSceneObject lightsManager;
  bool isBroken = false;
  Ref<AudioClip> powerBlockConnections, electroZapSound, ghostHowl;
  float minTimeBreak = 60, maxTimeBreak = 180;  // seconds; the first time it is the shorter one

 private:
  void OnStarted();
  void SetWires(bool areBroken);
  void SetExternalFactor(bool isPowerCut);

  void BreakTheWire();
  void ElectroZapParticleSound();

  void HandleOnPointerUp();
  Routine SpookingAround();

  Ref<TYCGrandparentsGhostClicked> whoHaunts;
};

// The ghost that floats beside a wire after that was mended. It flies away when it is touched, or when it has had
// enough.
class TYCGrandparentsGhostClicked : public TYInteractive {
 public:
  [[needed]] Ref<TYCGrandparentsBreakingWire> wire;
  [[needed]] std::string animName;
  [[needed]] Ref<Transform> ghostAnim;  // how it flies away
  float timeAfterDisabled = 0;          // seconds of that
  Ref<AudioClip> ghostLaugh;

  void SettingMotion();
  void Hide();  // at home, and no trace of it

 protected:
  void OnPointerDown(Sender, Vector2) override { SettingMotion(); }

 private:
  void DisableGhost();
};

}
