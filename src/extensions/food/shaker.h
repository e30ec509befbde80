#pragma once
#include "core/sockets/socket_tag.h"
#include "engine/effects/particle_system.h"
#include "extensions/food/visiting.h"

namespace Tillory::Extensions {

// Sprinkles while it is held over a plate with something on it.
class TYESaltAndPepper : public TYESocketVisitor {
 public:
  TYSocketTag sock;                  // of plates
  Ref<ParticleSystem> saltPepperPs;  // the effect that is made below it, if there is one
  Ref<AudioClip> saltingorpepperingSound;

 protected:
  bool HasBusinessAt(TYSocket& socket) override;
  void BeginVisit(TYSocket& socket) override;
  void EndVisit() override;

 private:
  void OnStarted();

  OwnSound soundAc{*this, saltingorpepperingSound, {.is3D = false}};
};

}
