#pragma once
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

// The base of sockets in which a disc starts a show: effects, loudspeakers, lights. If the disc has an AudioSource, its
// clip plays for as long, in place of the room's music; a picture below its Sprites goes round. After a restart the
// show begins anew, since the socket tells of its disc again.
class DiscShow : public TYResponse {
 protected:
  DiscShow() = default;
  virtual void StartShow(TYDraggableObject& disc) = 0;
  virtual void EndShow() = 0;
  static void SwitchEffects(const std::vector<Ref<TYEInstantiateParticleSystem>>& effects, bool areOn);

  void OnReceivedObject(TYSocket& socket, TYDraggableObject& disc) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& disc) override;

 private:
  Routine Turn(Ref<SpriteRenderer> picture);

  RoutineHandle turning;
  OwnSound music{*this, {.loop = true}};
};

}
