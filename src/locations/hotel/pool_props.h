#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/behaviours/sockets/slide_ride.h"

namespace Tillory {
class Sprite;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Hotel {

// A diving board: it bends under whatever comes onto the socket below it, and throws it off.
class TYCJumpdeck : public TYBehaviour {
 public:
  std::vector<RSceneObject> plank;          // its pictures, shown one after the other; the last one stays
  float jumpLenght = -15, jumpHeight = 11;  // the push
  float jumpDelay = 0.5f;                   // only stored
  float offsetX = 0, offsetY = 0;           // by how much the push differs at most
  Ref<AudioClip> jumpSound;

 private:
  void OnStarted();
  void HandleRecieve();
  Routine YJump();
  void Jump();
  void Show(size_t picture);

  Ref<TYSocket> socket;
};

// A slide: people and animals go down from the socket below it, and fall off its end. Other things stay at its top.
class TYCSlide : public Extensions::SlideRide {
 public:
  Vector2 endPoint;         // from the socket
  float slideSpeed = 1.2f;  // rides a second
  Ref<AudioClip> slideSound;

 private:
  void OnStarted();
  std::optional<Way> WayOf(TYDraggableObject& rider) override;
  void HasSetOff(TYDraggableObject&) override { aud.Play(); }
  void HandleRemove() { aud.Stop(); }
  void HasArrived(TYDraggableObject& rider, bool isSeen) override;

  Ref<TYSocket> socket;
  OwnSound aud{*this, slideSound};
};

// A water pistol: it wakes up in a hand, and squirts when somebody gets it and at a tap.
class TYEWaterpistol : public TYInteractive {
 public:
  [[needed]] Ref<Sprite> holdSprite, restSprite;
  Ref<Extensions::TYEInstantiateParticleSystem> particle;

  void Squirt();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnTapped(TYDraggableObject&) override { Squirt(); }
  void OnOverSocketRecieve(TYDraggableObject& pistol, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& pistol, TYSocket& socket) override;
  void OnAir(TYDraggableObject& pistol) override;

 private:
  void OnStarted();
  void Show(const Ref<Sprite>& picture);

  bool fload = true;  // it began in a socket, so the first hand that gets it may have had it before
};

}
