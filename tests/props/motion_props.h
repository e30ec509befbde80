#pragma once
#include "engine/animation/animator.h"
#include "engine/machines/state_machine.h"

namespace Tillory::Test {

// Writes down what its animator calls.
class Ringer : public Behaviour {
 public:
  std::string heard;

 private:
  void Ding() { heard += "ding "; }
  void Say(std::string text) { heard += text + " "; }
  void Turn(int degrees) { heard += Text(degrees, " "); }
  void Vanish() { object.SetActive(false); }
};

// Something that a machine can listen to and ask about.
class Egg : public Behaviour {
 public:
  Event<Egg&, int> OnCracked;
  Question<Vector2> mayHatch;
  Color shell;
};

// An action that watches an egg while its state lasts.
class WatchEgg : public StateAction {
 public:
  VariableName egg, cracks;
  EventName event;

 protected:
  void OnEntered() override;
  void OnLeft() override;

 private:
  static void Hear(Object& self, std::span<const Value> arguments);
  bool IsLeft(Vector2 place) { return place.x < 0; }
};

// Writes down when animators come into its state and leave it.
class StateDiary : public AnimatorStateBehaviour {
 public:
  std::string heard;
  void OnStateEntered(Animator& animator) override { heard += "into " + animator.State() + " "; }
  void OnStateFrame(Animator&) override { heard += "+"; }
  void OnStateLeft(Animator& animator) override { heard += " on to " + animator.State() + " "; }
};

}
