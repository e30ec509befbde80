#pragma once
#include "core/behaviour.h"

namespace Tillory::Core {

// Marks what can travel between the apps of the family: characters, with all that they wear and hold.
class TYShareItem : public TYBehaviour {
 public:
  struct ShareInformation {
    std::string originGame = "none";   // where it comes from
    std::string currentGame = "none";  // where it was touched last
    int32_t objectID = -1;
    int32_t staticObjectID = 0;  // known everywhere, whatever its origin; 0 when it has none
    float memorySize = 0;
  };
  ShareInformation shareInformations;
  bool enabledSharing = false;

  bool IsFromThisGame() const;

 private:
  void OnCreated();
};

}
