#pragma once
#include <optional>

#include "core/behaviour.h"
#include "engine/time/tween.h"

namespace Tillory::Extensions {

// The base of slides: who is set on its socket goes down to its foot, round its bends, and stays in the socket. Whoever
// was there before a restart is down already, and so is everybody in a save.
//
//   void TYCBakerySlide::OnStarted() { TakeRiders(); }
class SlideRide : public TYBehaviour {
 protected:
  SlideRide() = default;

  struct Bend {
    float seconds = 0;  // from the top on
    Vector2 place;
  };
  struct Way {
    Vector2 foot;  // in the world, as its bends
    float seconds = 1;
    Ease ease = Ease::linear;
    bool canBeCaught = false;  // by a finger, before they are down
    std::vector<Bend> bends;

    Vector2 At(Vector2 top, float second) const;
  };
  void TakeRiders(const Ref<TYSocket>& socket);
  void TakeRiders();                                               // of the socket beside it
  virtual std::optional<Way> WayOf(TYDraggableObject& rider) = 0;  // none for what stays on top
  virtual void HasSetOff(TYDraggableObject&) {}
  virtual void IsOnTheWay(TYDraggableObject&, float /*second*/) {}  // each frame, when it is there
  virtual void HasArrived(TYDraggableObject&, bool /*isSeen*/) {}

 private:
  struct Ride {
    Ref<TYDraggableObject> rider;
    Way way;
    std::vector<Ref<Collider>> switchedOff;
    RoutineHandle motion;
  };

  void NotePlace(Sender, TYDraggableObject& rider);
  void SetOff(TYSocket& socket, TYDraggableObject& rider);
  Routine Slide(Ref<TYDraggableObject> rider, Way way);
  void Arrive(TYDraggableObject& rider, Way way, bool isSeen);
  void EndRide(Sender, TYDraggableObject& rider);
  void OnBeforeSave();
  bool IsHere(const TYDraggableObject& rider) const;  // and not parked in the drawer

  Ref<TYSocket> start;
  std::vector<Ride> rides;
  Vector2 cameFrom;  // where the latest one was before the socket took them
};

}
