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

// The base of microwaves: the button cooks the food behind the shut door.
class Microwave : public DoorMachine {
 public:
  float cookTime = 0;
  RSceneObject onLight;
  [[needed]] Ref<BoxCollider> socketCollider;
  RComponent doorClickable [[needed]];  // with the door's frames beside it
  [[needed]] Ref<TYClickableObject> onOffButton;
  RComponent workingAnim;
  Ref<AudioClip> finishSound, workingSound;

 protected:
  Microwave() = default;
  virtual void Ready() = 0;                 // the food is cooked
  virtual bool CanBegin() { return true; }  // asked when the button is pressed

  Ref<TYSocket> Shelf() const override;
  Ref<SceneObject> Door() const override;
  bool IsOpen() const override;
  OwnSound* Hum() override { return &workingSoundAC; }
  void Show(int step) override;
  Routine Work() override;
  void Finish() override;
  void OnStarted() override;  // whoever overrides it calls this one last
  Ref<TYEClickObjectAnimation> Frames() const;

 private:
  void ClickedButton();

  OwnSound workingSoundAC{*this, workingSound, {.loop = true}}, finishSoundAC{*this, finishSound};
};

}
