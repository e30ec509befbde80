#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/motion/sliding_parts.h"
#include "extensions/household/door_machine.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// On the knob of an oven. A press shuts the door and lights the fire. What stands there then is baked five seconds
// later, and the fire goes out; in an empty oven it burns until the next press.
class TYCFarmHouseOvenButton : public Extensions::DoorMachine {
 public:
  bool isOn = false;
  bool hasCooked = false;  // hot cookies wait for the door to be opened
  [[needed]] Ref<TYSocket> stoveSocket;
  RComponent rdoorClickable;
  Ref<Extensions::TYEInstantiateParticleSystem> heatParticle;

  void TurnOn();
  void TurnOff();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() override;
  void DoorClickablePointerDown();

  Ref<TYSocket> Shelf() const override { return stoveSocket; }
  Ref<SceneObject> Door() const override;
  bool IsOpen() const override;
  bool IsLoaded() const override { return true; }
  void Show(int step) override;
  Routine Work() override;
  void Finish() override;

  Ref<SpriteRenderer> fireSpriteRenderer, buttonSpriteRenderer;
  Ref<TYDraggableObject> stoveChildDraggable;  // is being baked
  Ref<Extensions::TYEClickObjectAnimation> doorClickObjectAnimation;
};

namespace FarmHouse {

// A board with magnets: each follows the finger between two corners.
class TYCFarmHouseMagnets : public TYBehaviour {
 public:
  std::vector<Ref<TYClickableObject>> magnets;
  [[needed]] Ref<Transform> lowerLeftLimit, upperRightLimit;

 private:
  void OnStarted();
  void Clickable_OnPointerHold(Sender sender, Vector2 position);
};

// A drawer that slides open and shut at a tap. What lies in it can be reached only while it is open.
class TYCFarmHouseDrawer : public TYInteractive {
 public:
  Vector2 from, to;  // its local places when it is open and shut
  bool isClosed = false;
  Ref<AudioClip> openSound, closeSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  Extensions::SlidingParts drawer;
  OwnSound audOpen{*this, openSound, {.is3D = false}}, audClose{*this, closeSound, {.is3D = false}};
};

// It snows in it while a finger holds it.
class TYCSnowGlobePS : public TYDraggableObject {
 public:
  Ref<Extensions::TYEInstantiateParticleSystem> psInst;

 private:
  void OnStarted() override;
  void onPointerDown();
  void onPointerUp();
};

}
}
