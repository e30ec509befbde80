#pragma once
#include "engine/engine.h"

namespace Tillory::Core {

// What the drawer and the save ask of somebody.
class IPerson {
 public:
  virtual ~IPerson() = default;
  // Next to where they are, or else in front; at once, or else gliding.
  virtual void ForceAddToMenu(bool toClosest, bool snap) = 0;
  // Into a room, far from all others, so that the room's save holds them. From there they return by themselves.
  virtual void PullOutFromMenu() = 0;
};

inline bool IsCharacter(const SceneObject& object) { return static_cast<bool>(object.GetComponent<IPerson>()); }

}
