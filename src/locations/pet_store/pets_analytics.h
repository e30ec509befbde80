#pragma once
#include "core/behaviour.h"

namespace Tillory::Extensions {
class TYEPetController;
}

namespace Tillory::Custom::Petstore {

// Reports which pets are touched, at most one a second. It stands outside of what is saved, and follows the pets that
// the latest load has found.
class TYCPetsAnalytics : public TYBehaviour {
 public:
  [[not_saved]] std::vector<Ref<Extensions::TYEPetController>> pets;
  [[not_saved]] float currentClickedTime = 0;  // of the last report

  void HandleOnAfterLoad();
  void HandleOnPointerUp(Sender sender);

 private:
  void OnStarted();
};

}
