#pragma once
#include "core/interactive.h"
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/motion/carried_trampoline.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory::Custom {

// Two leaves that a tap parts. They shut by themselves, and every save has them shut. A way into another room below
// this object can be reached while they are open.
class TYCDanceSchoolDoors : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> leftDoor, rightDoor;
  Ref<AudioClip> sound;
  float myOpenedXPos = 0;  // how far each of them slides

 private:
  void OnStarted();
  Routine OpenDoors();
  void Slide(bool opens);
  void TakeTaps(bool areTaken);

  Extensions::SlidingParts leaves;
};

// Takes another colour at each tap, and at each start. Any will do.
class TYCDanceSchoolColorChanger : public TYInteractive {
 public:
  Ref<SpriteRenderer> toBeColored;  // or else the first picture
  float coloringDuration = 1;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void ColorFlower();

  RoutineHandle fading;
};

// A drawer that comes out towards the child, with all that lies in it. Shut, that is far above the room.
class TYCDanceSchoolDrawer : public TYInteractive {
 public:
  [[needed]] Ref<Transform> socket;
  Ref<AudioClip> open, close;
  Vector2 openLimits, closedLimits;  // its own local places
  float socketPosOpen = 0;           // the socket's local height
  bool isOpen = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave() { drawer.Stand(isOpen); }

  Extensions::SlidingParts drawer;
};

// Tells the machine of a phone when it lies in the charger, and when it is taken out.
class TYCDanceSchoolPhoneCharger : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket&, TYDraggableObject& phone) override { Tell(phone, "Open"); }
  void OnRemovedObject(TYSocket&, TYDraggableObject& phone) override { Tell(phone, "True"); }

 private:
  static void Tell(TYDraggableObject& phone, std::string_view event);
};

// Whoever bounces on it falls off as soon as it is touched.
class TYCDanceSchoolTrampoline : public Extensions::CarriedTrampoline {
 protected:
  void OnPointerDown(Sender, Vector2) override { LeaveThemHere(); }
  void OnPointerDrag(Sender, Vector2) override { LeaveThemHere(); }

 private:
  void LeaveThemHere();
};

}
