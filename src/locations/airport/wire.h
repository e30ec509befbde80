#pragma once
#include "core/interactive.h"
#include "core/start/general_game_manager.h"
#include "engine/physics/collider.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEFire;
class TYEInstantiateParticleSystem;
}
namespace Tillory::Custom::Airport {

// A wire in the cockpit that breaks now and then, also while nobody looks, or after five taps. It sparks, and who
// doesn't mend it with a tap within ten seconds has a fire to put out.
class TYCAirportShortcircuit : public TYBehaviour {
 public:
  using RoomInformations = TYGeneralGameManager::RoomInformations;

  [[needed]] Ref<SceneObject> wireFull, wireCut;
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> inst;

 private:
  void OnStarted();
  void Clicked();
  void FireStarted() { isFireBurning = true; }
  void FireExtinguished();
  void ChangedRoom(RoomInformations& room);
  Routine Waits();
  void BreakInAMinute();
  void MaybeLightFire();
  void Break();
  Routine Shortcircuited();
  void ShowWhole(bool isWhole);

  Ref<TYClickableObject> clickable;
  Ref<Extensions::TYEFire> fireScript;
  RoutineHandle breaking;
  int timesClicked = 0;
  bool isFireBurning = false;
};

// A button that goes down, and a light that swells while it is on.
class TYCAirportFireButton : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> button, flashingLight;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Show();

  bool bul = false;
  Vector3 raised;
};

}
