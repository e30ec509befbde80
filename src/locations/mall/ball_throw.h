#pragma once
#include "core/pool/references.h"
#include "core/touch/clickable.h"
#include "engine/time/tween.h"

namespace Tillory::Custom {

// Balls that are swiped: each goes as far as the finger says, and the hoop takes it from there.
class TYCMallBallThrow : public TYBehaviour {
 public:
  float throwDuration = 1;  // seconds for each unit upwards
  Ease throwType = Ease::linear;
  float forceX = 1, forceY = 1;
  Vector2 limitX, limitY;  // the least and the most that a ball's edges may reach, in the world
  RComponent basketHoop;
  std::vector<RComponent> items;  // the balls' clickables

  void OnMoveToComplete(Transform& ball);

 private:
  struct Swipe {
    Ref<Transform> ball;
    Vector2 place;
  };

  void OnStarted();
  void Listen();
  void Press(TYClickableObject& ball, Vector2 position);
  void Release(TYClickableObject& ball, Vector2 position);
  bool IsUnderWay(const Transform& ball) const;
  void OnBeforeSave();

  std::vector<Swipe> startPoints, goals;
};

}
