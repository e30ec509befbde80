#pragma once
#include "core/touch/tap_block.h"
#include "engine/animation/animator.h"

namespace Tillory::Extensions {

// What two states of an animator open and shut: a door, a lid, a pair of curtains. A private member of the prop, which
// keeps the flag itself, as no save holds an animator's state:
//
//   AnimatedOpening lid;
//
//   lid.Use(animator);                               // at each start, or lid.Use(animator, "lit", "dark")
//   lid.Stand(isOpen);                               // then, and in OnEnabled: it forgets while it is switched off
//
//   if (lid.IsMoving()) return;                      // at a tap, where it takes none on the way
//   lid.Move(isOpen = !isOpen, 1);
//   PlaySound(isOpen ? openSound : closeSound);
class AnimatedOpening {
 public:
  void Use(const Ref<Animator>& animator, std::string_view opening = "Open", std::string_view shutting = "Close");
  // All that lies in a place can be reached from the moment it opens to the moment it shuts.
  void AddContents(const Ref<SceneObject>& place);

  void Stand(bool isOpen);  // as at the end of its way
  void Move(bool isOpen, float secondsWithoutTaps = 0);
  bool IsMoving() const { return block.IsOn(); }

 private:
  void Open(bool isOpen);
  const std::string& State(bool isOpen) const { return isOpen ? opening : shutting; }

  Ref<Animator> animator;
  std::string opening, shutting;
  std::vector<Ref<SceneObject>> contents;
  TapBlock block;
};

}
