#pragma once
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Core {
class TYClickSpawner;
}
namespace Tillory::Extensions {
class TYEObjectAnimation;
}

namespace Tillory::Custom {

// Beside a spawner: what that hands out rolls into the tray at the road, and nothing more comes until it is touched.
class TYCGarageVendingMachine : public TYBehaviour {
 public:
  Ref<SceneObject> block;                    // lies in front of the buttons meanwhile
  Ref<Extensions::TYEObjectAnimation> anim;  // the hatch, which is open meanwhile
  Ref<AudioClip> Sound;

 private:
  Routine OnStarted();
  void OnBeforeSave();
  void Spawner_OnDraggableSpawned(Sender sender, TYDraggableObject& draggable);
  Routine Move(Ref<TYDraggableObject> draggable);
  void Arrive();
  void WaitFor(TYDraggableObject& can);
  void Draggable_OnPointerDown();
  void SetWaiting(bool isWaiting);

  Ref<TYDraggableObject> item;  // the last one, until it is touched
  bool isRolling = false;
  OwnSound SoundCtrl{*this, Sound};
};

// Beside the spawner of a machine: a picture of its goods, which is gone while there are none.
class TYCGarageWndingItems : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> pool;  // of the spawner
  [[needed]] Ref<SceneObject> placeholder;

 protected:
  void OnPointerUp(Sender, Vector2) override { ShowStock(); }

 private:
  void OnStarted();
  void ShowStock();
};

// A till, beside the spawner of its money: that comes with the press, and the drawer with the release. The next tap
// only shuts it.
class TYCGarageCashRegister : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<SceneObject> box;  // the open drawer

 protected:
  void OnStarted() override;
  bool& IsOn() override { return open; }
  void Show() override;
  bool SwitchesOnRelease() const override { return true; }

 private:
  bool open = false;
  Ref<TYClickSpawner> spawner;
};

}
