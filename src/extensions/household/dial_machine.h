#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "extensions/household/door_machine.h"

namespace Tillory::Extensions {

// The base of ovens, washing machines and dishwashers with a dial. It lies on the door, and works in two halves.
class DialMachine : public DoorMachine {
 protected:
  DialMachine() = default;
  virtual float WorkSeconds() const = 0;

  Ref<SceneObject> Door() const override { return object.Handle<SceneObject>(); }
  Routine Work() override;  // steps 1 and 2
  // Of three faces: at rest, in the second half, before that.
  static void TurnDial(SpriteRenderer& dial, const std::vector<Ref<Sprite>>& faces, int step);
};

}
