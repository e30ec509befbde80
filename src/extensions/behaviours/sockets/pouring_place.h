#pragma once
#include "core/response.h"

namespace Tillory::Extensions {

// The base of what a bottle or a jug pours itself into. Held over the socket beside it, it tips over and stays there
// until the finger lifts or pulls it away. A second one is held there meanwhile as if nothing were below it.
class PouringPlace : public TYResponse {
 protected:
  PouringPlace() = default;
  virtual float TippedDegrees() const = 0;
  virtual bool CanPour() { return true; }
  virtual void BeginPouring(TYDraggableObject& jug) = 0;
  virtual void EndPouring(TYDraggableObject&) {}

  void OnDraggableEnterOverMe(TYSocket& place, TYDraggableObject& jug, Vector2 finger) override;
  void OnDraggableHoldOverMe(TYSocket& place, TYDraggableObject& jug, Vector2 finger) override;
  void OnDraggableExitOverMe(TYSocket& place, TYDraggableObject& jug, Vector2 finger) override;

 private:
  void PutUpright();

  Ref<TYDraggableObject> drag;  // what pours
};

}
