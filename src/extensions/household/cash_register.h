#pragma once
#include "core/interactive.h"

namespace Tillory::Core {
class TYClickSpawner;
class TYPlacementCollider;
}

namespace Tillory::Custom {

// A shop's till: after some taps, or when money is put in, its drawer opens and a receipt comes out.
class TYCMallCashRegister : public TYInteractive {
 public:
  Ref<AudioClip> openSound, closeSound;
  [[needed]] Ref<TYClickSpawner> spawner;
  Ref<TYSocket> socket;  // the drawer
  int32_t numberTimesClicked = 0;
  int32_t clickTimeNeeded = 3;
  std::string open, close;  // states of the animator beside it
  bool isOpen = false;
  std::vector<Ref<TYPlacementCollider>> pushPlacement;  // what stands on these gives way to the drawer
  bool pushLeft = false;

  // For the animator to call. Pushing ends by itself after a second.
  void StartPushObjects();
  void StopPushObjects() { StopRoutine(pushing); }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  virtual void SetOpen(bool value);

 private:
  void OnStarted();
  void HandleReceived(TYSocket& drawer, TYDraggableObject& money);
  void HandleRemoved(TYSocket& drawer, TYDraggableObject& money);
  Routine Push();

  RoutineHandle pushing;
};

}
