#pragma once
#include "core/behaviour.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom::Apartment {

// A tap folds it out of its cupboard, and the next one up again unless somebody lies in it. Its frames are those of the
// TYEObjectAnimation beside it, from up to out. Every save throws the sleeper out.
class TYCApartmentFoldingBed : public TYBehaviour {
 public:
  Ref<AudioClip> openSound, closeSound;
  bool isOut = false;

 private:
  void OnStarted();
  void Clickable_OnPointerDown();
  void ThrowSleeperOut();
  void OnBeforeSave() { ThrowSleeperOut(); }

  Ref<Extensions::TYEObjectAnimation> objAnim;
  Ref<TYSocket> bedSocket;
};

}
