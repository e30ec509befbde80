#pragma once
#include "core/behaviour.h"

// What happens to other objects when one's own is switched on.
namespace Tillory::Custom {

// A lantern's light, which brings out ghosts: its objects are on for as long as it is.
class TYCHomeOnEnableObject : public TYBehaviour {
 public:
  std::vector<Ref<SceneObject>> objects;

 private:
  void OnEnabled() { Switch(true); }
  void OnStarted();
  void OnDisabled() { Switch(false); }
  void Switch(bool on);
};

// Eyes in a hedge: after its start its items appear one by one.
class TYCHomeInvokeEnable : public TYBehaviour {
 public:
  std::vector<Ref<SceneObject>> items;
  Vector2 time;  // the shortest wait and the longest, in seconds

 private:
  void OnStarted();
  Routine ShowLater(Ref<SceneObject> item);
};

// A trick shelf: whenever it is enabled, the toys below it fall. What they wear or hold stays with them.
class TYCHomeOnEnableDiscard : public TYBehaviour {
 private:
  void OnEnabled();
  Routine LetFall(Ref<TYDraggableObject> toy);
};

}
