#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom::Apartment {

// A tap folds it out of its cupboard, and the next one up again unless somebody lies in it. Its frames are those of the
// TYEObjectAnimation beside it, from up to out. Every save throws the sleeper out.
class TYCApartmentFoldingBed : public TYInteractive {
 public:
  Ref<AudioClip> openSound, closeSound;
  bool isOut = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void ThrowSleeperOut();
  void OnBeforeSave() { ThrowSleeperOut(); }

  Ref<Extensions::TYEObjectAnimation> objAnim;
  Ref<TYSocket> bedSocket;
};

}
