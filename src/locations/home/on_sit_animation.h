#pragma once
#include "core/behaviour.h"
#include "engine/animation/animator.h"

namespace Tillory::Custom {

// A rocking chair: it moves while somebody sits in it, and else rests in the state "default".
class TYCHomeOnSitAnimation : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;
  [[needed]] Ref<Animator> animator;
  std::string stateName;       // begins a quarter of the way in
  std::string startStateName;  // only stored

 private:
  void OnStarted();
  void Move();
  void Rest();
  void OnBeforeSave() { Rest(); }
};

}
