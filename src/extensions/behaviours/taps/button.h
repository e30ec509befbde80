#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

// A buzzer or a lever: a press plays its pictures, rocks it, or both. It can't be pressed again until it is at rest.
class TYCMallButton : public TYInteractive {
 public:
  std::vector<Ref<Sprite>> sprites;  // the first one is for rest
  Ref<SpriteRenderer> spriteRenderer;
  float delay = 0;     // seconds for each of the others
  float angle = 0;     // to which it rocks
  float duration = 1;  // seconds there, and as many back

  void PlayAnimation();  // the pictures alone

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnDisabled();
  void OnBeforeSave();
  Routine Anim();
  Routine Rotation();
  bool HasPictures() const { return spriteRenderer && !sprites.empty() && sprites[0]; }
  void FreeAtRest();

  RoutineHandle pictures;
  bool isShowingPictures = false, isRocking = false;
};

}
