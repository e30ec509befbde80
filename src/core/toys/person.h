#pragma once
#include "engine/engine.h"

namespace Tillory::Core {

// What the drawer and the save ask of somebody.
class IPerson {
 public:
  virtual ~IPerson() = default;
  // Next to where they are, or else in front; at once, or else gliding; into the shown group, or else their own.
  virtual void ForceAddToMenu(bool toClosest, bool snap, bool putInAnyCategory) = 0;
  // So that a room's save holds them: to where they were parked from, or else into a room, far from all others.
  virtual void PullOutFromMenu() = 0;
  // They look anew whether they are on screen, and return to the drawer if they aren't.
  virtual void ResetMarker() = 0;
  virtual void ForceUpdatePositions() = 0;
  // What keeps their place in a room while they are parked, or else none.
  virtual Ref<SceneObject> StandIn() const = 0;
  virtual void AnswerPress() {}  // at once, whatever it turns out to be
};

// What the controller of a pet is known by.
class IPet {
 public:
  virtual ~IPet() = default;
  virtual void AnswerPress() {}
};

inline bool IsCharacter(const SceneObject& object) { return static_cast<bool>(object.GetComponent<IPerson>()); }

}
