#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Bakery {

// On the button of an escalator for food: what lies behind its door climbs out of sight, a step with each lamp, and
// comes out of the other one, in another room. A TYCMallSoundManager beside it is heard meanwhile.
class TYCBakeryBlueFoodEscalator : public TYInteractive {
 public:
  RComponent otherDoorR;  // the other one
  [[needed]] Ref<TYSocket> ownSocket;
  [[needed]] Ref<SceneObject> botLights;                  // blinks while something that has arrived waits there
  [[needed]] std::vector<Ref<SpriteRenderer>> topLights;  // its steps
  RComponent rDoor;                                       // the button of its door, beside the door's pictures

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OwnSocket_OnRemovedObject();

  Ref<TYCBakeryBlueFoodEscalator> Other() const { return otherDoorR.GetTarget<TYCBakeryBlueFoodEscalator>(); }
  void ShutDoor();
  Routine lightLights();
  void HandOver();
  Routine Blink();

  RoutineHandle climb, blinking;
};

}
