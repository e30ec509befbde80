#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"
#include "extensions/household/door_machine.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::Grandparents {

// A slice that is put into its slot sinks, and comes up as toast. The slot is the first socket on it or below it.
class TYCGrandparentsToaster : public TYBehaviour {
 public:
  RSceneObject lever;  // goes down and up with the slice
  Ref<AudioClip> startSound, endSound;

 private:
  void OnStarted();
  void HandleOnReceivedObject(TYSocket& slot, TYDraggableObject& slice);
  void HandleOnRemovedObject();
  Routine Toast();
  void MoveLever(float way, float seconds);
  void EnableDraggable(bool state);
  void ChangeSprite(Sender slice, Vector2 position);

  Ref<TYSocket> socket;
  Ref<TYDraggableObject> breadSlice;
  float leverUp = 0;  // its height at rest
};

// On the switch of a burner, whose picture it mirrors. While the burner is lit it cooks the food there, also in pans,
// and a teapot whistles.
class TYCGrandparentsStove : public Extensions::TapSwitch {
 public:
  float cookDelay = 0;  // seconds
  [[needed]] Ref<TYSocket> stoveSocket;
  Ref<AudioClip> turnOnStoveSound, teapotWhistle;
  [[needed]] Ref<SceneObject> onSprite;  // the flames
  bool isOn = false;

 protected:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override;

 private:
  void HandleOnReceivedObject(Sender burner, TYDraggableObject& toy);
  void HandleOnRemovedObject(Sender burner, TYDraggableObject& toy);
  void HandleOnDraggableSocketReceivedObject() { StartCooking(isOn); }
  void StartCooking(bool state);
  void BoilTea(const Ref<TYDraggableObject>& toy, bool state);
  Routine YCook();

  OwnSound teapotAC{*this, teapotWhistle, {.loop = true}};
};

// Shutting its door bakes the food in it. Who opens it too early finds the food raw.
class TYCGrandparentsOven : public Extensions::DoorMachine {
 public:
  RSceneObject RDoor;  // its frames lead from shut to open
  Ref<AudioClip> loopSound, doneSound;
  [[needed]] Ref<SpriteRenderer> indicator;
  [[needed]] Ref<SceneObject> heatPipes;
  Ref<Sprite> onSprite, offSprite;  // of the indicator
  [[needed]] Ref<TYSocket> socket;
  float cookingSpeed = 6;  // seconds
  bool open = false;

 protected:
  Ref<TYSocket> Shelf() const override { return socket; }
  Ref<SceneObject> Door() const override { return RDoor.Target(); }
  bool IsOpen() const override { return open; }
  bool IsLoaded() const override;
  bool LocksDoor() const override { return false; }
  OwnSound* Hum() override { return &ac; }
  void Show(int step) override;
  Routine Work() override;
  void Finish() override;
  void OnStarted() override;

 private:
  void HandleDoor();

  OwnSound ac{*this, loopSound, {.loop = true}};
  Ref<Extensions::TYEClickObjectAnimation> doorFrames;
};

// A hanging pot: a press pushes it away from the finger, and it swings on its hinge.
class TYCGrandparentsMovingPots : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
