#pragma once
#include "core/interactive.h"

namespace Tillory {
class ParticleSystem;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Hotel {

// A key of a piano: it sounds once, and glows as long as a finger lies on it. A finger that slides on plays those
// beside it, too.
class TYCPianoKey : public TYInteractive {
 public:
  Ref<Extensions::TYEInstantiateParticleSystem> ps;
  [[needed]] Ref<Transform> highlight;
  Ref<AudioClip> sound;
  Ref<ParticleSystem> particle;  // that of ps

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 finger) override;
  void OnPointerUp(Sender sender, Vector2 finger) override;

 private:
  void OnStarted();
  void Sound();
  void Light(bool isPressed);

  Ref<TYCPianoKey> reached;  // by the finger that pressed this one
};

// Points at the finger that holds it.
class TYCShipWheel : public TYInteractive {
 public:
  Ref<AudioClip> rotateSound;

  static float Angle(Vector2 from, Vector2 to);  // degrees, 0 is to the right

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  float lastAnlge = 0;
  OwnSound aud{*this, rotateSound, {.loop = true}};
};

}
