#pragma once
#include "extensions/household/lid_bin.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// A bin whose lid has several pictures.
class TYCFireStationMissionTrash : public Extensions::LidBin {
 public:
  [[needed]] Ref<Extensions::TYEClickObjectAnimation> trashAnimation;  // the lid, on another object

 private:
  bool IsOpen() const override;
  void MoveLid(bool opens) override;
};

}
