#pragma once
#include <optional>

#include "engine/engine.h"

// What swings, turns or rides in one place, and is measured there by its prop at each start.
namespace Tillory::Core {

// Called at the start: every save has it where it is now, and the game goes on with it where it was. Whoever has been
// put below something else since is left there. A prop calls this, or ends its motion before a save, not both.
void RestsHere(Transform& transform);

// Back to that place at once: for a motion that begins anew.
void PutAtRest(Transform& transform);

// What RestsHere leaves on the object.
class [[not_saved]] TYRestingPlace : public Behaviour {
 private:
  friend void RestsHere(Transform& transform);
  friend void PutAtRest(Transform& transform);
  struct Place {
    Ref<Transform> parent;
    Vector3 position;
    Quaternion rotation;
    Vector3 scale;
  };
  Place Current() const;
  void Take(const Place& place);
  void RestForSave();
  void GoOn();

  std::optional<Place> resting;
  std::optional<Place> moving;  // while the game is being saved
};

}
