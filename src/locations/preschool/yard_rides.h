#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/sockets/slide_ride.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Custom {

// A small car that follows the finger between two places, and takes the camera along. It is drawn facing left.
// A button below it that covers the driver's legs steers it, too.
class TYCPreschoolPinkCar : public TYInteractive {
 public:
  [[needed]] Ref<Transform> leftP, rightP;
  Ref<AudioClip> sound;  // while it is held and somebody sits in it

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void FollowWithCamera() const;

  OwnSound ac{*this, sound, {.loop = true, .is3D = false}};
};

}

namespace Tillory::Custom::Preschool {

// Who is set on its top waits for a second, slides down, and stands at its foot.
class TYCPreschoolSlideDown : public Extensions::SlideRide {
 public:
  [[needed]] Ref<TYSocket> socket;  // beside it
  [[needed]] Ref<Transform> endPos;
  Ref<AudioClip> sound;  // as they set off

 private:
  void OnStarted() { TakeRiders(); }
  std::optional<Way> WayOf(TYDraggableObject& rider) override;
  void HasSetOff(TYDraggableObject&) override { isHeard = false; }
  void IsOnTheWay(TYDraggableObject& rider, float second) override;
  void HasArrived(TYDraggableObject& rider, bool isSeen) override;

  bool isHeard = false;
};

// A chair for babies and dolls alone. Dolls are known by their names: "Rag_doll".
class TYCPreschoolKidsChair : public Extensions::TYESocketVeto {
 private:
  void OnStarted();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

}
