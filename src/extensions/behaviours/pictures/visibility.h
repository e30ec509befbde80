#pragma once
#include "core/behaviour.h"

namespace Tillory::Extensions {

// Tells when its object comes into the camera's view, and when it has been left or right of it for a second.
class TYEVisibility : public TYBehaviour {
 public:
  enum class VisibleStatus : int32_t { Unknown, Visible, Invisible };

  VisibleStatus isVisibleStatus = VisibleStatus::Unknown;
  float width = 1;

  Event<bool> onVisibility;
  Event<> onDestroyed;

  bool IsObjectVisible() const;
  void ObjBecameInvisible();  // the second begins anew

 private:
  void OnFrame();
  void ReportInvisible() { onVisibility(false); }
  void OnDestroyed() { onDestroyed(); }
};

// Keeps objects switched off until the game has started.
class TYEDisableUntilGameStarts : public Behaviour {
 public:
  std::vector<Ref<SceneObject>> targets;

 private:
  void OnCreated() { SwitchTargets(false); }
  Routine OnStarted();
  void SwitchTargets(bool active);
};

// People and pets who land on it become its children, and so are drawn with it.
class TYEUpdateSortingGroupHome : public TYBehaviour {
 private:
  void OnContactBegan(const Contact& contact);
};

// No save holds its object, nor anything below it.
class TYEIgnoreSave : public Component {
 private:
  void OnCreated() { object.SetDoNotSave(neverSaved); }
};

}
