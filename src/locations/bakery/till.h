#pragma once
#include "core/interactive.h"
#include "extensions/household/cash_register.h"

namespace Tillory::Custom::Bakery {

// The till of the bakery, whose drawer also says "ka-ching".
class TYCBakeryCashRegister : public TYCMallCashRegister {
 public:
  Ref<AudioClip> catchingSound;  // with openSound

 protected:
  void SetOpen(bool value) override;
};

// A keyboard: every third tap brings the next picture to its screen.
class TYCBakeryChangeScreenKeyboard : public TYInteractive {
 public:
  int32_t screenNumber = 0;
  [[needed]] Ref<Transform> screenParent;  // its first children are the pictures, of which one shows

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  int32_t clickcc = 0, activeIndex = 0;
};

}
