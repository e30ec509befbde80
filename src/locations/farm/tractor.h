#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::FarmHouse {

// The tractor, which is driven over the field by the finger. What hangs behind it works on the holes that it passes: a
// toy named "Plow" digs them or fills them in, one named "water_spray" waters them, and a seeder sows.
class TYCFarmHouseTractor : public TYInteractive {
 public:
  Vector2 wateringPoint;    // from its pivot
  TYSocketTag plantSocket;  // what is watered; it lies on L_SOCKET
  Ref<AudioClip> fillSound;
  Ref<Extensions::TYEInstantiateParticleSystem> instpart;  // the water
  Ref<SceneObject> plowingParticle;
  Ref<AudioClip> plowNozzle, waterNozzle, seedNozzle;  // as such a tool is hitched
  Ref<AudioClip> startTractor;                         // only stored
  Ref<AudioClip> tractorLoop;
  Ref<AudioClip> soundWhenPlowing;
  bool soundIsPlaying = false;     // only stored
  float plowOnSocketDelay = 0.5f;  // seconds over a hole
  Ref<Extensions::TYEInstantiateParticleSystem> smokePart;
  std::vector<Ref<Transform>> wheels;  // roll along

  Vector2 WateringPoint() const { return WorldPosition() + wateringPoint; }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted();
  void TractorSocket_OnReceivedObject(TYSocket& socket, TYDraggableObject& tool);
  void TractorSocket_OnRemovedObject(TYSocket& socket, TYDraggableObject& tool);
  bool Pulls(std::string_view tool) const;
  template <class Seeder>
  Ref<Seeder> Hitched() const;
  void ShowPreviews(bool show);
  void RollWheels();
  void UseWater();
  void StopWatering();

  Ref<TYSocket> hitch;
  OwnSound motor{*this, tractorLoop, {.loop = true}};
  OwnSound water{*this, fillSound, {.loop = true, .is3D = false}};
  bool pouring = false;
  Ref<TYSocket> plowedNow;  // the hole under the plow, and for how long
  float plowedSeconds = 0;
  std::vector<Ref<TYSocket>> worked;  // by the plow since it was pressed
  float lastX = 0;
};

}
