#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
class TYConstantSpawner;
}
namespace Tillory::Extensions {
class TYECup;
class TYEInstantiateParticleSystem;
class TYEPlate;
class TYEWaterFiller;
}

// Small things around the kitchen.
namespace Tillory::Custom {

// A press runs water once.
class TYCFirestationTap : public TYInteractive {
 public:
  RComponent tapanim;  // its frames

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

namespace FireStation {

// A plate that is always served: one spawner hands out the plate, another one what lies on it.
class TYCSpawnInPlate : public TYBehaviour {
 public:
  RComponent Plate;        // the plate's hollow
  bool isSpawned = false;  // the plate is in play
  [[needed]] Ref<TYConstantSpawner> spawnerFood, spawnerPlate;

 private:
  Routine OnStarted();
  void HandleSpawnPlate();
  void HandleSpawnFood(Sender, TYDraggableObject& food);
  void HandleOnDestroy() { isSpawned = false; }
  void Serve(const Ref<TYDraggableObject>& food);
  static Routine YSetActive(Ref<TYDraggableObject> food);

  Ref<Extensions::TYEPlate> plate;
};

// The button of a water dispenser: it fills the glass below for a while.
class TYCFireStationFridgeCreateWater : public TYInteractive {
 public:
  Ref<Extensions::TYEInstantiateParticleSystem> ps;
  bool isOn = false;
  [[needed]] Ref<TYSocket> socket;
  Ref<AudioClip> sound1;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave() { StopWater(); }
  void StopWater();

  Ref<Extensions::TYECup> glass;
  OwnSound ac{*this, sound1, {.loop = true}};
};

// Beside a filler: its animator also shows whether it runs when a press has only stopped it.
class TYCWaterfillerFix : public TYBehaviour {
 private:
  void OnStarted();
  void HandleClick();
  void PlayAnim(bool isOn);

  Ref<Extensions::TYEWaterFiller> water;
};

}
}
