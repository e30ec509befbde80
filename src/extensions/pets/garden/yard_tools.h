#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

// A leaf pile that shrinks and grows by itself, on the object of its region.
class ILeafPile {
 public:
  virtual ~ILeafPile() = default;
  virtual void SetIsBeingBlown(bool value) = 0;
};

// Runs while it is held, and blows leaf piles away; they grow back when it has left them. It is drawn blowing to the
// left. A pile is a region with "leafpile" in its name, whose children are its stages, the smallest first, or which has
// an ILeafPile.
class TYELeafBlower : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> targetPoint;  // where it looks for piles
  Ref<SceneObject> working;                 // shows while it is held
  float castRadius = 0;
  Ref<AudioClip> audioClip;
  Ref<TYEInstantiateParticleSystem> airPart, leafPart;
  float blowAwayLeafpile = 1, regenerateLeafpile = 3;  // seconds for a stage

 protected:
  void OnPointerDown(Sender, Vector2) override { ApplyInHand(true); }
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void ApplyInHand(bool active);
  void FaceTheMiddle();
  void ApplyOver(const Ref<Transform>& pile);
  void ChangePile(Transform& pile, int step);
  Routine YChangePile(Ref<Transform> pile, int step);

  OwnSound audioController{*this, audioClip, {.loop = true}};
  Ref<Transform> leafpile;  // that it blows
};

// Held with its tip over something with "Hay" in its name, it rakes every two seconds.
class TYEPitchFork : public TYInteractive {
 public:
  Ref<TYEInstantiateParticleSystem> partInst;
  [[needed]] Ref<Transform> target;  // the tip
  Ref<AudioClip> rakingSound;

  void PlayParticleSystem();
  void Reset() { alreadyCalled = false; }

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { StopRaking(); }

 private:
  void StopRaking();

  bool alreadyCalled = false;
};

// Buzzes while it is held; over a sheep, a tuft from the sheep's spawner falls every two seconds. Its head is the first
// child of its first child.
class TYEWoolClipper : public TYInteractive {
 public:
  Ref<AudioClip> loopSound;
  TYSocketTag sheepSocket;  // such a socket lies on L_SOCKET
  bool wasStarted = false;

  void Reset() { alreadyCalled = false; }

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Shear(TYDraggableObject& sheep);

  Ref<Transform> top;
  OwnSound ac{*this, loopSound, {.loop = true}};
  bool isOn = false;  // a sheep
  bool alreadyCalled = false;
};

}
