#pragma once
#include "core/behaviour.h"

// Narrow what a finger may put where. They also hold while they are disabled; code that calls Receive asks none of
// them.
namespace Tillory::Extensions {

// Judges the other one by the tag of its object and by its TYEDataHolder. Tags and texts are listed in lower case.
class [[not_saved]] TagAndDataFilter : public TYBehaviour {
 public:
  bool useTag = false;
  std::vector<std::string> tagName;
  bool ignoreTag = false;  // listed tags are ignored; or else they are accepted, whatever their data
  bool useInt = false;
  std::vector<std::string> intVal;
  bool ignoreInt = false;  // listed numbers are ignored; or else all others are
  bool useString = false;  // only without useInt
  std::vector<std::string> stringVal;
  bool ignoreString = false;

 protected:
  TagAndDataFilter() = default;
  bool Ignores(const SceneObject& other) const;
};

// On a socket: which toys it notices.
class TYEAllowDraggable : public TagAndDataFilter {
 public:
  bool HandleIgnore(TYDraggableObject& draggable, Vector2 position);

 private:
  void OnStarted();
};

// On a toy: which sockets it notices.
class TYEAllowSocket : public TagAndDataFilter {
 public:
  bool HandleIgnore(TYSocket& socket);

 private:
  void OnStarted();
};

}

namespace Tillory::Custom {

// On a socket: it notices only toys whose name contains one of these texts.
class TYESocketOnlyReceiveDragsWithName : public TYBehaviour {
 public:
  std::vector<std::string> allowDraggablesWithName;

  bool IgnoreInterogation(TYDraggableObject& draggable, Vector2 position);

 private:
  void OnStarted();
};

}
