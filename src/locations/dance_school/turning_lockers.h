#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

// Wheels that turn what stands in a locker.
namespace Tillory::Custom {

// The base of both: one side is in view, the others wait far above. With each third of a turn the next one comes. A
// door that is open closes meanwhile. Every save finds the turn done.
class TurningLocker : public TYBehaviour {
 protected:
  struct Parts {
    Ref<SceneObject> wheel;
    Ref<Extensions::TYEClickObjectAnimation> door;
    std::vector<Ref<TYClickableObject>> buttons;
    std::vector<std::vector<Ref<Transform>>> sides;  // what comes and goes together
    int32_t& index;                                  // of the side in view
  };

  TurningLocker() = default;
  virtual Parts Settings() = 0;
  virtual void OnStarted();  // whoever overrides it calls this one last
  void TurnBack() { Turn(-1); }
  void TurnOn() { Turn(1); }

 private:
  void OnBeforeSave();
  void Turn(int step);
  Routine DoThings();
  void ShowSide();
  void RotateWheel(float angle);
  void LetPress(bool canPress);

  RoutineHandle turning;
  bool isTurning = false, opensAgain = false;
};

// A wardrobe with three cabinets of clothes. Two arrows turn its wheel, and a tap on the wheel does, too.
class TYCDanceSchoolClosetChanger : public TurningLocker {
 public:
  [[needed]] Ref<TYClickableObject> leftArrow, rightArrow, wheelClick;
  std::vector<RSceneObject> cabinets;
  std::vector<Ref<Transform>> sockets;  // of each cabinet
  RSceneObject wheel;
  RComponent lockerDoor;
  int32_t index = 0;

 protected:
  Parts Settings() override;
  void OnStarted() override;
};

// Mannequins, of which each tap on the wheel shows the next ones.
class TYCDanceSchoolMannequinsWheel : public TurningLocker {
 public:
  [[needed]] Ref<TYClickableObject> wheelClick;
  RSceneObject wheel;
  [[needed]] std::vector<Ref<Transform>> scrollableLists;
  RComponent lockerDoor;
  int32_t index = 0;

 protected:
  Parts Settings() override;
  void OnStarted() override;
};

}
