#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Extensions {

// The base of props that show their next picture at each press, and after the last one the first.
class SpriteCycle : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<Sprite>> sprites;  // none among them shows nothing
  int32_t currentSprite = 0;
  [[needed]] Ref<SpriteRenderer> spriteRenderer;

  void SetSprite(int index);  // unless there is no such one

 protected:
  SpriteCycle() = default;
  virtual Ref<TYClickableObject> Button();  // its own
  virtual void OnStarted();

 private:
  void HandlePointerDown();
};

}
