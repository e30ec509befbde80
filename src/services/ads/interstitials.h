#pragma once
#include "engine/engine.h"

namespace Tillory::Custom {

// Shows an interstitial after every few doors, while the device is online and the mediation network has one.
class InterstitialHandler : public Behaviour {
 public:
  static Ref<InterstitialHandler> Instance() { return instance; }

  [[not_saved]] int32_t roomCounter = 0;  // presses since the last one
  int32_t maxRoomCounter = 0;

  void HandleArrowCounter();
  void HandleDoneFakeLoading();
  void HandleOnInterstitialClosed();
  void HideFakeLoadingScreen();

 private:
  void OnCreated();
  void StopWaitingForClose();

  static inline Ref<InterstitialHandler> instance;
};

// Beside a door's TYRoomNavigator: its presses count.
class ArrowCounter : public Behaviour {
 private:
  void OnCreated();
  void HandleOnPointerDown();
};

}
