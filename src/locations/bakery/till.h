#pragma once
#include "core/touch/clickable.h"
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
class TYCBakeryChangeScreenKeyboard : public TYBehaviour {
 public:
  int32_t screenNumber = 0;
  [[needed]] Ref<Transform> screenParent;  // its first children are the pictures, of which one shows

 private:
  void OnStarted();
  void Clickable_OnPointerDown();

  Ref<TYClickableObject> clickable;
  int32_t clickcc = 0, activeIndex = 0;
};

}
