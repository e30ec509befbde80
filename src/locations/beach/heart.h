#pragma once
#include "extensions/rewards/hearts.h"

namespace Tillory::Custom {

// A heart that the beach gives away. It can be taken once it is enabled, and no save holds it.
class TYCHeart : public Extensions::FlyingHeart {
 public:
  void EnableMe();

 protected:
  void OnCreated() override;
  void Leave(bool isCounted) override;
};

}
