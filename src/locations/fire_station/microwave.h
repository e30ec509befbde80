#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/household/door_machine.h"

namespace Tillory {
class BoxCollider;
}
namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::FireStation {

// A microwave: its button cooks the food behind the shut door. After that it wants to be opened first.
class TYCFireStationMicrowave : public Extensions::DoorMachine {
 public:
  float cookTime = 0;
  RSceneObject onLight;
  [[needed]] Ref<BoxCollider> socketCollider;
  RComponent doorClickable [[needed]];  // with the door's frames beside it
  [[needed]] Ref<TYClickableObject> onOffButton;
  RComponent workingAnim;
  Ref<AudioClip> finishSound, workingSound;

 protected:
  Ref<TYSocket> Shelf() const override;
  Ref<SceneObject> Door() const override;
  bool IsOpen() const override;
  OwnSound* Hum() override { return &workingSoundAC; }
  void Show(int step) override;
  Routine Work() override;
  void Finish() override;
  void OnStarted() override;

 private:
  void ClickedButton();
  void HandleClosed() { isDone = false; }
  Ref<Extensions::TYEClickObjectAnimation> Frames() const;

  OwnSound workingSoundAC{*this, workingSound, {.loop = true}}, finishSoundAC{*this, finishSound};
  bool isDone = false;
};

// Its knob, of three positions. The food doesn't mind.
class TYCFireStationMicrowaveIntensity : public TYBehaviour {
 public:
  int32_t counter = 0;

 private:
  void OnStarted();
  void HandleOnPointerUp();
  void Show();
};

}
