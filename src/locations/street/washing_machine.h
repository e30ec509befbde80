#pragma once
#include "core/response.h"
#include "engine/physics/collider.h"
#include "locations/street/tapped_machine.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Street {

// Washes clothes, dishes and toys in its drum, which goes round with them. It opens by itself when they are clean.
class TYCStreetWashingMachine : public TappedMachine {
 public:
  [[needed]] Ref<SceneObject> onLight, offLight;
  [[needed]] Ref<TYSocket> socket;
  Ref<BoxCollider> doorColl;  // only stored
  Ref<Extensions::TYEInstantiateParticleSystem> inst, sparkleInst;
  [[needed]] Ref<SpriteRenderer> timerSR;
  [[needed]] std::vector<Ref<Sprite>> timerSprites;  // three: at rest, the second half, the first half
  float timeToWash = 0;                              // seconds
  [[needed]] std::vector<std::string> allowedNames;  // parts of the names of what may go in, in small letters
  float plateMoveAmount = 0.39f;                     // how far above its place a plate stands
  Ref<AudioClip> beepSound, workingSound;
  bool isOn = false;

 protected:
  Ref<TYSocket> Shelf() const override { return socket; }
  OwnSound* Hum() override { return &acWorking; }
  float WorkSeconds() const override { return timeToWash; }
  void Show(int step) override;
  void Finish() override;
  void OnStarted() override;

 private:
  void BeforeReceive(TYSocket& sender, TYDraggableObject& toy);
  void SocketReceive(TYSocket& sender, TYDraggableObject& toy);
  void SocketRemove(TYSocket& sender, TYDraggableObject& toy);
  void EmptyCups();
  Routine Beep();

  OwnSound acWorking{*this, workingSound, {.loop = true}};
};

// Its socket takes no wigs.
class TYCStreetDiscardWigs : public TYResponse {
 protected:
  void OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
};

}
