#pragma once
#include "core/pool/references.h"
#include "extensions/behaviours/sockets/disc_show.h"

namespace Tillory::Custom {

// The turntable of the DJ's desk: with a disc in it loudspeakers thump, lamps blink and a ball glitters in the light
// that belongs to the disc. "214" in its name is green, "215" pink, "216" yellow.
class TYCDanceSchoolDjTableMusic : public Extensions::DiscShow {
 public:
  std::vector<RSceneObject> speakers, glowingLights;
  RComponent discoBall;  // a TYEObjectAnimation, on an object that shows only now
  RSceneObject green, yellow, pink;
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> particles;

 protected:
  void StartShow(TYDraggableObject& disc) override;
  void EndShow() override;

 private:
  Routine Blink();

  RoutineHandle blinking;
};

}
