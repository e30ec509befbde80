#pragma once
#include "core/interactive.h"

// Aerials, which lean towards the finger that drags them. Angles are degrees, 0 is upright and left is positive.
namespace Tillory::Custom::Grandparents {

class TYCGrandparentsBuzzingEffect;
class TYCGrandparentsTVChannel;

// Returns the angle that it has then.
float LeanTowards(Transform& aerial, Vector2 finger, float least, float most, float multiplier = 1);

// The television's: the further it leans, the more it snows.
class TYCGrandparentsAntena : public TYInteractive {
 public:
  [[needed]] Ref<TYCGrandparentsBuzzingEffect> buzz;
  [[needed]] Ref<TYCGrandparentsTVChannel> tvChannel;
  float minimumAngle = 0;
  [[needed]] float maximumAngle = 0;  // there is nothing but snow
  [[needed]] Ref<Transform> rotateThis;

 protected:
  void OnPointerDrag(Sender sender, Vector2 position) override;
};

// The radio's, which is only there to be turned.
class TYCGrandparentsCassetteAntena : public TYInteractive {
 public:
  [[needed]] Ref<Transform> rotateThis;
  float minimumAngle = 0, maximumAngle = 0;
  float multiplier = 1;  // degrees for each one of the finger

 protected:
  void OnPointerDrag(Sender sender, Vector2 position) override;
};

}
