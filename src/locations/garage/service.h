#pragma once
#include "core/response.h"

// What a car lacks, and what its repair gives it.
namespace Tillory::Custom {

class TYCGarageCarTire;

// On the battery, where the tester finds it.
class TYCGarageCharged : public TYBehaviour {
 public:
  bool charged = false;
};

// On the socket of the fuel filler. It fills while the pump's nozzle is held there.
class TYCGarageGasFillUp : public TYResponse {
 public:
  float gasLvl = 0;  // percent

  void StartFill() { StartRoutine(Fill()); }  // several together are faster
  void StopFill() { StopAllRoutines(); }
  Routine Fill();
  void OpenFlap();

 protected:
  void OnDraggableEnterOverMe(TYSocket& socket, TYDraggableObject& nozzle, Vector2 finger) override;
  void OnDraggableHoldOverMe(TYSocket& socket, TYDraggableObject& nozzle, Vector2 finger) override;
  void OnDraggableExitOverMe(TYSocket& socket, TYDraggableObject& nozzle, Vector2 finger) override;
};

// Where a funnel for fuel stands.
class TYCGarageGassFunellSocket : public TYResponse {
 public:
  [[needed]] Ref<SceneObject> col;  // the tester's marker, which is gone then
  [[needed]] Ref<TYCGarageGasFillUp> fill;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& funnel) override;
};

// Where a funnel for oil stands. Its first child is the tester's marker.
class TYCGarageOilFunellSocket : public TYResponse {
 public:
  bool oil = false;
  [[needed]] Ref<TYCGarageCarTire> car;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& funnel) override;
};

// Beside a socket on a car or a wheel. It notices only what fits: all else is held over what is behind it.
class TYCGaragePlace : public TYResponse {
 private:
  void OnStarted();
  bool DoesNotFit(TYDraggableObject& toy, Vector2 finger);
};

// The same for tools: what is in there goes back to its own place when the car leaves the room.
class TYCGarageFitting : public TYCGaragePlace {
 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& tool) override;

 private:
  Routine StayBehind(Ref<TYDraggableObject> tool);
};

}
