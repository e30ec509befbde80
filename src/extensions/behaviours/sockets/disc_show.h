#pragma once
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

// A slider of a DJ's desk, which goes to and fro by itself.
struct DJButtons {
  RSceneObject rButton;
  Vector2 limits;  // of its local x
};

// The base of sockets in which a disc starts a show: effects, loudspeakers, lights. If the disc has an AudioSource, its
// clip plays for as long, in place of the room's music; a picture below its Sprites goes round. After a restart the
// show begins anew, since the socket tells of its disc again.
class DiscShow : public TYResponse {
 protected:
  DiscShow() = default;
  virtual void StartShow(TYDraggableObject& disc) = 0;
  virtual void EndShow() = 0;
  static void SwitchEffects(const std::vector<Ref<TYEInstantiateParticleSystem>>& effects, bool areOn);
  static void SwitchSpeakers(const std::vector<RSceneObject>& speakers,
                             bool areOn);  // by their TYEClickObjectAnimation
  // Each one to any place between where it is and its first limit, or the second one.
  void SlideButtons(const std::vector<DJButtons>& buttons, bool toFirst, float seconds);

  void OnReceivedObject(TYSocket& socket, TYDraggableObject& disc) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& disc) override;

 private:
  Routine Turn(Ref<SpriteRenderer> picture);

  RoutineHandle turning;
  OwnSound music{*this, {.loop = true}};
};

}
