#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/routine.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
class TYEFoodItem;
}

namespace Tillory::Custom {

class TYCPreschoolDishButton;

// A machine that serves dishes on a tray. Its lamps tell how far it is: blue blinks while it waits, red while it
// prepares, green until the tray is taken out.
class TYCPreschoolFoodMachineState : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> blueLight, redLight, greenLight;  // each with a picture of its own
  [[needed]] Ref<TYSocket> dishSocket;                        // where the tray stands
  Ref<AudioClip> doneSound;                                   // as it begins to prepare
  Ref<TYClickableObject> door;                                // shuts by itself when a tray is brought

  void StartReady();
  void StartSpawn(TYCPreschoolDishButton& dish, TYSocket& foodSocket);  // nothing while it prepares another one
  void StartDone();

 private:
  void OnStarted();
  void HandleTray();
  void HandleNoTray() { emptySince = Clock::Now(); }
  Routine ShutDoor();
  Routine Ready();
  Routine Spawn(Ref<TYCPreschoolDishButton> dish, Ref<TYSocket> foodSocket);
  Routine Done();
  Routine Blink(Ref<Transform> lamp);
  void ShowOnly(const Ref<Transform>& lamp);

  RoutineHandle state;
  bool spawning = false;
  double emptySince = 0;
};

// A button of that machine: its dish goes from the pool to the tray, and what lay there goes back.
class TYCPreschoolDishButton : public TYInteractive {
 public:
  RComponent rFoodStateMachine;    // the machine
  [[needed]] Ref<Transform> pool;  // where the dish waits: its first socket, or it never comes back
  RComponent rDishSocket;          // where the tray stands
  Ref<Extensions::TYEClickObjectAnimation> machineDoor;  // must be shut
  bool winterDish = false;                               // only stored
  [[needed]] Ref<Sprite> onSprite, offSprite;            // while its dish is prepared, and otherwise
  RComponent rPart;                                      // an effect for the moment in which it is served

  void SpawnFood(TYSocket& foodSocket);
  void ShowPreparing(bool isPreparing);

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  bool TakeBack(TYDraggableObject& dish);

  std::vector<Ref<Extensions::TYEFoodItem>> dishes;  // found by the last press
};

}
