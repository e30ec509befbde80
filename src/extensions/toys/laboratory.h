#pragma once
#include "core/pool/references.h"
#include "core/sockets/socket_tag.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

// What a stand can boil.
class TYEFlask : public TYBehaviour {
 public:
  Color particleColour{0, 0, 0, 0};  // of its smoke
};

// A toy with a switch. Switched on under a flask, it makes that go off.
class TYEBurner : public TYBehaviour {
 public:
  TYSocketTag underSocket;  // its place in a stand
  [[needed]] Ref<TYClickableObject>
      burnerSwitch;  // each press hides the pictures below it that show, and shows the others
  Ref<AudioClip> onSound, fireLoopSound;
  bool isOn = false;

 private:
  void OnStarted();
  void HandleTurningOnOff();
  void HandleLeavingPlay();

  OwnSound fireAc{*this, fireLoopSound, {.loop = true}};
};

// Holds a flask over a burner: it smokes and bubbles, goes off with a bang, and comes back later.
class TYEStand : public TYBehaviour {
 public:
  Ref<AudioClip> bubblingSound, explosionSound;
  [[needed]] Ref<TYSocket> underSocket, overSocket;
  Ref<TYEInstantiateParticleSystem> explosion, smoke;
  Ref<TYEFlask> flask;  // what stands in it
  Ref<TYEBurner> burner;

 private:
  void OnStarted();
  void HandleReceivedUnderSocket(Sender, TYDraggableObject& tyo);
  void HandleReceivedOverSocket(Sender, TYDraggableObject& tyo);
  void HandleRemovedUnderSocket();
  void HandleRemovedOverSocket();
  void HandleSwitchDown();
  void StartExperiment();
  void StopExperiment();
  void StartSmoke();
  void StopSmoke();
  void Explode();

  OwnSound bubbleAc{*this, bubblingSound, {.loop = true}};
};

// The base of scales that guess: whatever is put into the socket beside it swings the needle somewhere.
class [[not_saved]] GuessingScale : public TYBehaviour {
 protected:
  GuessingScale() = default;
  virtual Ref<SceneObject> Needle() const = 0;
  virtual float Weigh() { return Random::Range(-30.f, 50.f); }  // degrees
  virtual float SwingSeconds() const { return 0; }

 private:
  void OnStarted();
  void OnBeforeSave();
  void HandleReceived(TYSocket& pan, TYDraggableObject&);
  void HandleRemoved();
  void Show(float degrees);

  RoutineHandle swing;
  float goal = 0;
};

class TYEWeight : public GuessingScale {
 public:
  RComponent rotateThis;

 protected:
  Ref<SceneObject> Needle() const override { return rotateThis.found ? Ref(rotateThis.found->object) : nullptr; }
};

}
