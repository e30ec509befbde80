#pragma once
#include "engine/animation/animator.h"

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

// Writes down when animators come into its state and leave it.
class StateDiary : public AnimatorStateBehaviour {
 public:
  std::string heard;
  void OnStateEntered(Animator& animator) override { heard += "into " + animator.State() + " "; }
  void OnStateFrame(Animator&) override { heard += "+"; }
  void OnStateLeft(Animator& animator) override { heard += " on to " + animator.State() + " "; }
};

}
