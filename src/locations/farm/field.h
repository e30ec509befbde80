#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::FarmHouse {

// The sprinkler of a field: a tap lets it water all seed holes around it for five seconds, another one stops it.
class TYCFarmHouseWaterSpray : public TYInteractive {
 public:
  Ref<Extensions::TYEInstantiateParticleSystem> leftParticle, rightParticle;
  TYSocketTag seedArea;                        // only stored
  [[needed]] Ref<Transform> seedAreas;         // the holes lie below it
  std::vector<Ref<TYSocket>> seedAreaSockets;  // found anew at each start
  Ref<AudioClip> loopSound;
  bool isOn = false;

  void StopWater();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine StartWater();

  OwnSound rush{*this, loopSound, {.loop = true}};
};

// A plot for what grows from a box. A tap digs it; another one fills it in, unless something lives there.
class TYCFarmHouseSeedArea : public TYBehaviour {
 public:
  bool isPlowed = false;
  [[needed]] Ref<TYClickableObject> clickable;
  Ref<AudioClip> digHoleSound;

  void Plow() { SetPlowed(true); }
  void UnPlow();

 private:
  void OnStarted();
  void Clickable_OnPointerDown();
  void SetPlowed(bool plowed);
};

}
