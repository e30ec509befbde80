#pragma once
#include "core/touch/tap_block.h"
#include "extensions/household/lid_bin.h"

namespace Tillory::Custom {

// A trash can whose lid turns about its hinge.
class TYCFireStationTrashCan : public Extensions::LidBin {
 public:
  [[needed]] Ref<Transform> canTop;  // the lid

 private:
  void OnStarted() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  bool IsOpen() const override { return isOpen; }
  void MoveLid(bool opens) override;

  bool isOpen = false;
  TapBlock block;
};

}
