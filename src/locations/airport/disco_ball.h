#pragma once
#include "core/pool/references.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Custom::Airport {

// A tap lets a ball down from the ceiling, with music and lights; the next one draws it up again.
class TYCAiportDiscoBall : public TYInteractive {
 public:
  RComponent lightsAnimation, bigLightsAnimation;
  RSceneObject turnedOnButton;
  RSceneObject door;             // shown while the ball is out
  RComponent discoBallSound;     // its object is the ball
  float topPos = 0, botPos = 0;  // the ball's own height
  bool isOn = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine OnStarted();
  Routine DiscoBall();
  Routine ButtonBlink();
  void Dance(bool isDancing);
  Ref<Transform> Ball() const;
};

}
