#pragma once
#include "core/pool/constant_spawner.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Custom::Bakery {

// A big wheel of cakes, which hang upright from it while it turns.
class TYCBakeryCupcakeWheel : public Extensions::TapSwitch {
 public:
  std::vector<Ref<SceneObject>> supports;
  Ref<AudioClip> sound;  // while it turns
  [[needed]] Ref<SceneObject> wheel;
  bool isOn = false;

 private:
  bool& IsOn() override { return isOn; }
  void Show() override {}
  OwnSound* SoundWhileOn() override { return &_audio; }
  void OnFrame();

  OwnSound _audio{*this, sound, {.loop = true}};
};

// Beside the spawner of muffins: its first place gets one muffin, and from then on they come at the second one.
class TYCBakeryMuffinSpawnerFix : public TYBehaviour {
 private:
  void OnStarted();
  void HandleDraggableSpawned();

  Ref<TYConstantSpawner> spawner;
};

// Beside a spawner: what it hands out grows. Whoever takes it meanwhile has all of it at once.
class TYCScaleOnSpawn : public TYBehaviour {
 public:
  Vector2 scaleFrom{0, 0}, scaleTo{1, 1};
  float time = 0.3f;

 private:
  void OnStarted();
  void Spawner_OnDraggableSpawned(Sender sender, TYDraggableObject& toy);
};

}
