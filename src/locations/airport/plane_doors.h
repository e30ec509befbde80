#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"

namespace Tillory {
class BoxCollider;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}
namespace Tillory::Custom::Airport {

// All effects on its object and below it: the wind at an open door.
class TYCAirportStartAllParticles : public TYBehaviour {
 public:
  void PlayAllParticles();
  void StopAllParticles();

 private:
  void OnStarted();

  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> insts;
};

// A tap turns the lever, which is the door's first child, and then slides the door aside. In the air wind comes in.
// When the plane moves the door shuts, and takes no taps. It is shut in every save.
class [[not_saved]] PlaneDoor : public TYInteractive {
 public:
  float movePos = 0;  // its own x when it is open, beside what it hangs on
  float time = 1;     // seconds to slide
  Ref<TYCAirportStartAllParticles> particles;
  std::vector<Ref<SceneObject>> thingsToDeactivateWhileOpen, thingsToActivateWhileOpen;
  Ref<AudioClip> rotateLever, openCloseDoor, openedInAirSound;
  float volume = 1;  // of the wind

  void BlockDoor(float time);

 protected:
  PlaneDoor() = default;
  virtual bool IsInAir() = 0;
  virtual bool FadesWind() const { return false; }
  void OnPointerDown(Sender, Vector2) override { ClickedDoor(); }

 private:
  void OnStarted();
  void ClickedDoor();
  Routine Open();
  Routine Close();
  Routine BlockDoorC(float time);
  void ShowOpen(bool isOpen);

  bool opened = false;
  float moveBackPos = 0, leverAngle = 0;
  Ref<SceneObject> lever;
  Ref<BoxCollider> doorColl;
  RoutineHandle motion;
  OwnSound wind{*this, openedInAirSound, {.loop = true}};
};

// The emergency exit, at the back of the cockpit.
class TYCAirportEmergencyDoor : public PlaneDoor {
 public:
  RComponent rSpeedLever;

 private:
  bool IsInAir() override;
  bool FadesWind() const override { return true; }
};

// The door of the cabin.
class TYCAirplaneDoor : public PlaneDoor {
 private:
  bool IsInAir() override;
};

}
