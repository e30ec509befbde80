/*
 * Plays the opening or shutting state of an animator and puts the contents within reach only while
 * it is open.
 */
#include "extensions/behaviours/motion/animated_opening.h"

#include "core/touch/reach.h"

namespace Tillory::Extensions {

void AnimatedOpening::Use(const Ref<Animator>& its, std::string_view opens, std::string_view shuts) {
  animator = its;
  opening = opens;
  shutting = shuts;
}

void AnimatedOpening::AddContents(const Ref<SceneObject>& place) { contents.push_back(place); }

void AnimatedOpening::Stand(bool isOpen) {
  if (!animator) return;
  Open(isOpen);
  block.Lift();
  // Time 1 is the end of the state, so no movement is seen. An empty name leaves the animator as
  // it is.
  if (!State(isOpen).empty()) animator->Play(State(isOpen), 1);
}

void AnimatedOpening::Move(bool isOpen, float secondsWithoutTaps) {
  Open(isOpen);
  block.For(secondsWithoutTaps);
  if (animator) animator->Play(State(isOpen), 0);
}

void AnimatedOpening::Open(bool isOpen) {
  for (auto& place : contents) {
    if (place) SetWithinReach(*place, isOpen);
  }
}

}
