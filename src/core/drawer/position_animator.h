#pragma once
#include <optional>

#include "core/behaviour.h"

namespace Tillory::Core {

// Moves its object to a place in a straight line, and is gone when it has arrived: a present that flies to its shelf.
class TYAnimate : public TYBehaviour {
 public:
  Vector2 targetPositon2D;      // in the world
  float positionMoveSpeed = 0;  // units a frame

  // Tells when it has arrived: PositionAnimate(place, 0.2f, {{*this, &TYGift::Land}}). A new way drops the old one
  // without a word.
  void PositionAnimate(Vector2 targetPositon2D, float positionMoveSpeed, std::optional<Handler<void>> end = {});

 private:
  void OnStarted();
  Routine YMove(std::optional<Handler<void>> end);
  void Arrive(const std::optional<Handler<void>>& end);

  RoutineHandle positionAnimate;
};

}
