#pragma once
#include "core/sockets/socket_tag.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/liquid_item.h"

namespace Tillory::Extensions {

// Held over a glass or a bowl, it tilts and pours into it; held to a mouth, it is drunk.
class TYEBottle : public TYEVessel {
 public:
  Ref<TYEInstantiateParticleSystem> particle;  // the stream: it plays, and emits only when it is told
  Ref<ParticleSystem> waterParticle;
  bool infinite = false;
  Vector2 bottleEnd;  // about which it tilts, from its pivot
  Ref<AudioClip> pourSound;
  bool useRaycast = false;          // it finds its target at one point, among the sockets on L_SOCKET
  Ref<SpriteRenderer> targetPoint;  // marks that point while it is held
  Vector2 wateringPoint, rotatePoint;
  TYSocketTag containersSocket;  // what it looks for there
  TYTagsDefinitions::SensitiveType glassSocket, bowlSocket;

  Event<> onConsumed;  // it has become empty

  bool Pour(float speed) override;
  Vector2 WateringPoint() const { return wateringPoint + WorldPosition(); }
  bool CheckSocket(const TYSocket& socket) const;  // it pours over such ones
  void StartParticles();
  void StopParticles();
  void PlayPourSound() { aud.Play(); }
  void StopPourSound() { aud.Stop(); }

 protected:
  void OnCreated() override;
  virtual void OnStarted();
  std::string PourTag() const override { return Text("bottlepour", InstanceId()); }

 private:
  void OnAfterLoad();
  void OnBeforeSave();

  // It hears these also while it is disabled.
  void HandlePickedUp();
  void HandleHeld();
  void HandleReleased();
  void HandleOverSocket(Sender sender, TYSocket& socket);
  void HandleHeldOverSocket(Sender sender, TYSocket& socket);

  void HandlePour(TYSocket& socket);
  Routine YPour(Ref<TYELiquidItem> item);
  void StopDrink();
  void RotateBack();
  Routine YRotateBack();
  void ComeToRest();
  std::string RotateTag() const { return Text("bottlerotate", InstanceId()); }

  bool inited = false;  // it has been looked at since the last save
  bool isOverTarget = false;
  double curTime = 0;    // since then
  bool pouring = false;  // or turning back
  Ref<TYELiquidItem> wateritem;
  OwnSound aud{*this, pourSound};
};

}
