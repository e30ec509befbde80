#pragma once
#include <array>

#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Custom::Apartment {

// Four planets on sticks, which a tap slides out of line and back. With all four in line the frames of the
// TYEClickObjectAnimation beside it run to their end, otherwise back. Its own object has no clickable.
class TYCApartmentPlanetsAllignment : public TYBehaviour {
 public:
  struct Planets {
    RComponent clickable;
    RSceneObject stick;  // in line at the local height 0
    bool isAligned = false;
  };

  Ref<AudioClip> allignedSound;
  Planets planets1, planets2, planets3, planets4;
  bool allAligned = false;

 private:
  void OnStarted();
  void HandlePress(Sender sender, Vector2 position);
  void CheckAllignment();
  std::array<Planets*, 4> All() { return {&planets1, &planets2, &planets3, &planets4}; }
};

}
