#pragma once
#include "core/sockets/socket_tag.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/liquid_item.h"

namespace Tillory::Extensions {

// Held over a plant, it tilts and pours, and the plant grows.
class TYEWateringCan : public TYELiquidItem {
 public:
  // Marks the spout while it is held. Its place sets wateringPoint, its angles about x and y rotatePoint.
  Ref<SpriteRenderer> targetPoint;
  Ref<TYEInstantiateParticleSystem> psInstatiate;
  Vector2 wateringPoint, rotatePoint;  // from its pivot: the spout, and what it tilts about
  Ref<AudioClip> fillSound;
  float fillSoundDelay = 0;
  TYSocketTag plantSocket;  // such sockets lie on L_SOCKET, and have the plant on or below them
  bool isLeft = true;       // only stored

  Vector2 WateringPoint() const;
  Vector2 RotatePoint() const { return rotatePoint + WorldPosition() - offset; }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject&, TYSocket&) override { offset = {}; }

 private:
  void OnStarted();
  Ref<TYSocket> PlantAt(Vector2 point) const;
  Ref<TYSocket> ReachOver();
  Routine YPour(float speed);
  void StartParticles();
  void StopPouring();
  Routine YRotateBack();
  std::string PourTag() const { return Text("wateringcanpour", InstanceId()); }
  std::string BackTag() const { return Text("bottlepour", InstanceId()); }

  OwnSound fillSoundController{*this, fillSound, {.loop = true, .is3D = false}};
  Ref<TYSocket> hangsBelow;  // from the moment it begins to tilt
  bool isTipped = false;
  bool pouring = false;  // the tilt is over, and water runs
  Vector2 offset;        // in somebody's hand
};

}
