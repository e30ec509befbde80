#pragma once
#include "engine/content/asset.h"
#include "engine/machines/machine_variable.h"
#include "engine/objects/scene_object.h"

namespace Tillory {

class StateMachine;

// Settings of actions that name something of their machine; baking checks that it is there.
struct VariableName {
  std::string name;
};
struct EventName {
  std::string name;
};

// A step of a machine: done when its state is entered, and for as long as it says.
class StateAction : public Asset {
 protected:
  virtual void OnMade() {}     // once, with its machine
  virtual void OnEntered() {}  // its state begins
  virtual void OnFrame() {}    // until it is finished
  virtual void OnLeft() {}     // its state ends, finished or not
  // When all actions of a state have finished, the next one may follow.
  void Finish() { isFinished = true; }

  StateMachine& Machine() const;
  MachineVariable* Variable(const VariableName& name) const;  // or nullptr
  void Send(const EventName& event) const;
  // The object that a variable holds, or whose component it holds; its own when no variable is named.
  SceneObject* ObjectIn(const VariableName& name) const;
  // Of the object that a variable holds; none when no variable is named.
  template <class T>
  Ref<T> ComponentIn(const VariableName& name) const {
    SceneObject* holder = name.name.empty() ? nullptr : ObjectIn(name);
    return holder ? holder->GetComponent<T>() : nullptr;
  }

 private:
  friend class StateMachine;
  Ref<StateMachine> machine;
  bool isFinished = true;
  bool isEntered = false;
};

}
