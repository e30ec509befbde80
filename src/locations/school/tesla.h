#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// A coil. While a finger holds it, it crackles, and the hair of all in the room who wear no hat stands on end. Its
// animator shows its first two children in the state "teslaHighVoltage".
class TYCSchoolTesla : public TYInteractive {
 public:
  RSceneObject roomParent;              // the room
  std::vector<Ref<SceneObject>> hairs;  // white pictures, switched off, one for each head
  Ref<AudioClip> loop;
  [[needed]] Ref<Transform> hairsParent;  // where those wait

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { Reset(); }

 private:
  void OnStarted();
  void OnBeforeSave() { Reset(); }
  void Reset();
  static void StandOnEnd(SceneObject& hair, const Extensions::TYECharacterController& who);

  OwnSound _audioController{*this, loop, {.loop = true}};
  bool isOn = false;
};

}
