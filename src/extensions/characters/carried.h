#pragma once
#include <optional>

#include "core/behaviour.h"

namespace Tillory::Extensions {

class TYERider;

// Somebody on the way into another room, by a ladder, a pole or a lift: they aren't parked when they are out of sight.
// It lasts as long as this does, best within the routine that moves them:
//
//   Carried ride(*who, foot->Position());
//   if (!co_await MoveTo(who, hatch->Position(), 1)) co_return;  // somebody took them off
//   who->SetWorldPosition(attic->Position());
//   ride.SetGround(attic->Position());
//   TYCameraManager::Instance()->TakeAlong(here, room, 0);
//
// A save ends the way: it sets them down on the ground, which lies in the room where they are just then. Without a
// ground they stay in their seat, which the prop itself brings to rest, and ride on afterwards.
class Carried {
 public:
  explicit Carried(TYDraggableObject& who, std::optional<Vector2> ground = {});
  Carried(Carried&& other) : rider(std::exchange(other.rider, nullptr)) {}
  Carried& operator=(Carried&& other);
  ~Carried();

  void SetGround(Vector2 place);

 private:
  friend class CarryingFloor;
  Carried() = default;
  Ref<TYERider> rider;
};

// The floor of a lift or a trolley, which takes along all that stands on it. A private member of the prop:
//
//   floor.Carry(*cabin);                      // nothing can be put on it, and what is there stays there
//   cabin->transform.SetParent(otherRoom);    // and comes along
//   floor.Open();
//
// Nobody on it is parked on the way. Every save finds it open: the prop only sees to it that it lies in one of its
// rooms.
class CarryingFloor {
 public:
  ~CarryingFloor() { Open(); }

  // That of a cabin which goes from one lift to another.
  static CarryingFloor& Of(SceneObject& cabin);

  void Carry(SceneObject& cabin);
  // The same for one that waits behind its doors. Whoever is in it can be parked, and what falls as they shut lands
  // before them.
  void Close(SceneObject& cabin);
  void Open();
  bool IsClosed() const { return isClosed; }

 private:
  void Shut(SceneObject& cabin, bool takesFalling);
  void HoldStill(TYDraggableObject& toy);

  bool isClosed = false;
  std::vector<Ref<Collider>> lines;  // the solid placements below the cabin that aren't a toy's
  std::vector<Carried> held, people;
};

// What these two leave on whoever is carried.
class [[not_saved]] TYERider : public Behaviour {
 private:
  friend class Carried;
  friend class CarryingFloor;

  static Ref<TYERider> GetOn(TYDraggableObject& toy);
  void KeepInRoom();
  void HoldStill();
  void GetOff();
  void RestForSave();
  void GoOn();
  void LetBeParked(bool canBe);
  bool IsTaken() const;
  bool IsParked() const;

  std::optional<Vector2> ground;
  Ref<TYDraggableObject> toy;
  int handovers = 0;  // as it got on
  bool isOn = false;
  bool isKeptInRoom = false, couldBeParked = false;
  bool isStill = false, wasKinematic = false, wasFalling = false;
};

// What CarryingFloor::Of leaves on the cabin.
class [[not_saved]] TYESharedFloor : public Behaviour {
 private:
  friend class CarryingFloor;
  CarryingFloor floor;
};

}
