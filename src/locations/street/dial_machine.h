#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "extensions/household/door_machine.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::Street {

// The base of ovens and washing machines with a dial. It lies on the door, beside its frames: the tap that shuts the
// door begins the work, in two halves.
class DialMachine : public Extensions::DoorMachine {
 protected:
  DialMachine() = default;
  virtual float WorkSeconds() const = 0;

  Ref<SceneObject> Door() const override { return object.Handle<SceneObject>(); }
  bool IsOpen() const override;
  Routine Work() override;  // steps 1 and 2
  void OnStarted() override;
  // Of three faces: at rest, in the second half, before that.
  static void TurnDial(SpriteRenderer& dial, const std::vector<Ref<Sprite>>& faces, int step);

 private:
  void Clicked() { IsOpen() ? End() : Begin(); }

  Ref<Extensions::TYEClickObjectAnimation> frames;
};

}
