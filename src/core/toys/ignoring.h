#pragma once
#include "engine/machines/state_action.h"

namespace Tillory::Core {

class TYDraggableObject;
class TYSocket;

// What a machine leaves out: everything, what has a number, what has a tag. The values are those of its variables.
struct IgnoreOptions {
  struct IgnoreOption {
    VariableName ID;
    VariableName tag;
  };
  std::vector<IgnoreOption> ignoreOptions;
  VariableName ignoreAll;

  bool ShouldIgnore(StateMachine& machine, const SceneObject& object) const;
};

// As long as its state lasts, a socket doesn't notice some toys: an oven that is shut, a mouth that is full.
class SocketIgnoreDraggable : public StateAction {
 public:
  VariableName socket;
  VariableName draggable;     // gets the toy that was asked about last
  EventName onIgnoredObject;  // sent whenever it is asked, whatever the answer
  IgnoreOptions ignore;

 protected:
  void OnEntered() override;
  void OnLeft() override;

 private:
  bool ShouldIgnoreSocket(TYDraggableObject& toy, Vector2 position);

  Ref<TYSocket> ignoring;
};

// As long as its state lasts, a toy doesn't notice some sockets.
class DraggableIgnoreSocket : public StateAction {
 public:
  VariableName draggable;
  VariableName socket;        // gets the socket that was asked about last
  EventName onIgnoredObject;  // sent whenever it is asked, whatever the answer
  IgnoreOptions ignore;

 protected:
  void OnEntered() override;
  void OnLeft() override;

 private:
  bool ShouldIgnoreSocket(TYSocket& asked);

  Ref<TYDraggableObject> ignoring;
};

}
