#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/effects/particle_system.h"

namespace Tillory::Extensions {

// A coffee pot: with its spout over a cup that isn't full, its first child tips and the cup fills.
class TYEKettle : public TYInteractive {
 public:
  TYHoverTag hov;                         // of the cups' regions, which lie on L_SOCKET
  [[needed]] Ref<Transform> targetPoint;  // the spout; not below what tips
  Vector3 rotatePoint;                    // its angles while it pours
  Ref<ParticleSystem> ps;                 // only stored
  Vector3 snapPosition;                   // its place then, from the cup's region

 protected:
  void OnPointerHold(Sender, Vector2) override;
  void OnPointerUp(Sender, Vector2) override;

 private:
  Ref<TYHovering> FindCup() const;
  void StopPouring();

  Ref<TYHovering> sock;  // that it pours into
};

}
