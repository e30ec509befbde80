#pragma once
#include "core/interactive.h"

namespace Tillory::Core {
class TYClickSpawner;
class TYPlacementCollider;
}

namespace Tillory::Extensions {

// A till: after some taps its drawer opens, and something comes out of it.
class TYCMuseumCashRegister : public TYInteractive {
 public:
  Ref<AudioClip> openSound, closeSound;
  [[needed]] Ref<TYClickSpawner> spawner;
  int32_t numberTimesClicked = 0;
  int32_t clickTimeNeeded = 3;
  std::string open, close;  // states of the animator beside it
  bool isOpen = false;

 protected:
  virtual void OnStarted();
  void OnPointerDown(Sender sender, Vector2 position) override;
  virtual void SetOpen(bool value);
};

}

namespace Tillory::Custom {

// One with money in its drawer, which also opens when more is put in.
class TYCMallCashRegister : public Extensions::TYCMuseumCashRegister {
 public:
  Ref<TYSocket> socket;                                 // the drawer
  std::vector<Ref<TYPlacementCollider>> pushPlacement;  // what stands on these gives way to the drawer
  bool pushLeft = false;

  // For the animator to call. Pushing ends by itself after a second.
  void StartPushObjects();
  void StopPushObjects() { StopRoutine(pushing); }

 protected:
  void OnStarted() override;
  void SetOpen(bool value) override;

 private:
  void HandleReceived(TYSocket& drawer, TYDraggableObject& money);
  void HandleRemoved(TYSocket& drawer, TYDraggableObject& money);
  Routine Push();

  RoutineHandle pushing;
};

}
