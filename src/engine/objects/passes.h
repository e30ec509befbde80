#pragma once
#include <vector>

#include "engine/objects/component.h"

namespace Tillory {

// Which components want to start and to hear of each frame, in order: the priority of their class, then their age.
class Passes {
 public:
  static void RunStart();  // components that become ready meanwhile start in the same pass
  static void RunPhysicsStep();  // before each step
  static void RunFrame();
  static void RunLate();

 private:
  friend class Component;
  struct Entry {
    Ref<Component> component;
    int priority;
    bool operator<(const Entry& other) const {
      return priority != other.priority ? priority > other.priority
                                        : component.InstanceId() < other.component.InstanceId();
    }
  };
  // Those that hear one notice each frame. New ones join the next pass.
  struct List {
    std::vector<Entry> members, joining;
    void Join(Component& component, Notice notice, bool& isMember);
    void Run(Notice notice, bool Component::*isMember);
  };
  // Called when a component becomes live.
  static void Join(Component& component);
  static void JoinFrames(Component& component);

  static std::vector<Entry> waiting;
  static List step, frame, late;
};

}
