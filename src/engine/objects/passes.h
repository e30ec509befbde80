#pragma once
#include <vector>

#include "engine/objects/component.h"

namespace Tillory {

// Which components want to start and to hear of each frame, in order: the priority of their class, then their age.
class Passes {
 public:
  static void RunStart();  // components that become ready meanwhile start in the same pass
  // In the start pass, once nobody is left to start; the highest rank first. What a call switches on starts before the
  // next call.
  static void CallAfterStart(Component& component, int rank, void (*call)(Component&));
  static void RunPhysicsStep();  // before each step
  static void RunFrame();
  static void RunLate();
  // Whoever saves the game calls this before it.
  static void RunBeforeSave();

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
  struct Sequel {
    Ref<Component> component;
    int rank;
    void (*call)(Component&);
  };
  static void StartWaiting();
  // Called when a component becomes live.
  static void Join(Component& component);
  static void JoinFrames(Component& component);

  static std::vector<Entry> waiting;
  static std::vector<Sequel> sequels;  // the next one is the last
  static List step, frame, late;
  static std::vector<Ref<Component>> savers;  // who hears of a save, in the order in which they have started
};

}
