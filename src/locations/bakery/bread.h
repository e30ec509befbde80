#pragma once
#include "core/interactive.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Custom::Bakery {

// A wooden baker: at a tap his roller comes down three times, the dough flaps, and his hat hops.
class TYCBakeryBreadAnimation : public TYInteractive {
 public:
  [[needed]] Ref<Transform> breadLeft, breadRight;  // the halves of the dough
  [[needed]] Ref<Transform> hat, roller;
  float upperLeftLimit = 0, lowerLeftLimit = 0;  // degrees
  float upperRightLimit = 0, lowerRightLimit = 0;
  float upperHatPos = 0, lowerRollerPos = 0;  // their local heights at the other end

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine RotateAnimation(Ref<Transform> bread, float upper, float rest, float lower);
  Routine UpDownAnimation(Ref<Transform> part, float target, float rest);

  float defaultLeftRotation = 0, defaultRightRotation = 0;
  float defaultHatPos = 0, defaultRollerPos = 0;
  RoutineHandle flapping;
};

}

namespace Tillory::Custom {

// Its socket doesn't notice what has this in its name, in any case.
class TYCBakeryComponentAccepter : public Extensions::TYESocketVeto {
 public:
  std::string namee;

 private:
  void OnCreated();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

}
