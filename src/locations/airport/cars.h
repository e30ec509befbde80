#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/characters/carried.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

// Two cars drive between a room of the terminal and the runway, through a gate in each. With somebody at the wheel, a
// tap on a gate or on the car's door sends them off.
namespace Tillory::Custom::Airport {

// The base of both. All that sits and stands on the car comes along, and so does the view if it still shows the room
// that is left. A save ends the drive: the car is parked in the room where it is just then, and that tells its side.
class CarWithGates : public TYBehaviour {
 protected:
  using Frames = Extensions::TYEClickObjectAnimation;

  // A room of the two. Its places count from what holds the gate; there the car is, too, while it is in that room.
  struct Side {
    Ref<Frames> gate;
    Vector2 parking, edge;
    Ref<TYClickableObject> wayOut;          // to the other room
    std::vector<Ref<Component>> otherWays;  // can't be touched while the car leaves
  };
  struct Pace {
    float out, in;  // seconds to the edge, and from the other edge to its place; with 0 it is there at once
    float wheels;
  };

  explicit CarWithGates(Pace pace) : pace(pace) {}
  bool FindRunway();  // by the name of its gate; false when there is none
  bool IsOutside() const;
  const Side& Here() const { return IsOutside() ? outside : inside; }
  void SetOff();  // if somebody sits in it, and it isn't on its way already
  virtual void HasMoved() {}

  Side inside, outside;
  Ref<Frames> door;
  Ref<TYSocket> seat;
  const std::vector<Ref<SceneObject>>* turning = nullptr;  // its wheels
  OwnSound* motor = nullptr;

 private:
  Routine Drive();
  void ChangeRooms(const Side& from, const Side& to);
  void Lock(const Ref<Component>& thing);
  void Park();
  void OnBeforeSave();

  Pace pace;
  bool isDriving = false, isChangingRooms = false;
  std::vector<Ref<Collider>> locked;
  Extensions::CarryingFloor floor;
};

// The small one, between the waiting room and the runway. Whichever way its gate goes, it leaves.
class TYCAirportCar : public CarWithGates {
 public:
  RComponent rGateInsideAnim;             // in place of the next one
  Ref<Frames> gateInsideAnim;             // the gate has five pictures at least, of a tenth of a second at most
  [[needed]] Ref<Frames> doorInsideAnim;  // of the car
  Ref<Frames> doorOutsideAnim;            // only stored
  std::vector<Ref<SceneObject>> wheels;
  [[needed]] Ref<TYSocket> driverSeat;
  Vector3 goOutsidePos, outsidePos;  // the edge inside, and its place on the runway
  Vector3 goInsidePos, insidePos;    // the same on the way back
  Ref<TYClickableObject> goToOutsideClickable, goToInsideClickable;
  RComponent rArrowToDisable1, rArrowToDisable2, rArrowToDisable3;  // colliders of the other ways out of the room

  TYCAirportCar() : CarWithGates({.out = 3, .in = 0, .wheels = 3}) {}

 private:
  Routine OnStarted();
  Routine ClickedGate();
  Routine ClickedCarDoor();
};

// The one for luggage, between security and the runway. Its gates move together, and it leaves when they are open and
// its door is shut. There is only one.
class TYCAirportLuggageCar : public CarWithGates {
 public:
  static inline Ref<TYCAirportLuggageCar> Instance;

  RComponent rGateDoorClick, rGateDoorAnim;  // of the gate inside
  Ref<AudioClip> driveSound;
  [[needed]] Ref<TYClickableObject> carDoorClick;
  [[needed]] Ref<Frames> carDoorAnim;
  [[needed]] Ref<TYSocket> carSeat;
  std::vector<Ref<SceneObject>> wheels;
  Vector3 securityAPos, securityBPos;  // its place there, and the edge
  Vector3 runwayAPos, runwayBPos;      // the edge, and its place
  Ref<TYClickableObject> goToOutsideClickable, goToInsideClickable;
  RSceneObject rArrowToDisable1;  // only stored
  RSceneObject rArrowToDisable2, rArrowToDisable3;
  bool isOutside = false;

  TYCAirportLuggageCar() : CarWithGates({.out = 1.5f, .in = 1.5f, .wheels = 3.2f}) {}

 private:
  Routine OnStarted();
  Routine CheckInsideGate() { return CheckGate(inside.gate, outside.gate); }
  Routine CheckOutsideGate() { return CheckGate(outside.gate, inside.gate); }
  Routine CheckGate(Ref<Frames> tapped, Ref<Frames> other);
  Routine CheckCarDoor();
  void SetOffIfReady(const Ref<Frames>& gate);
  void HasMoved() override { isOutside = IsOutside(); }

  OwnSound driveAC{*this, driveSound, {.loop = true}};
};

}
