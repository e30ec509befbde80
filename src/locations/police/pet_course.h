#pragma once
#include "core/interactive.h"
#include "core/sockets/socket.h"
#include "engine/animation/animator.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
class TYEPetController;
}

// A pet that is set down at its beginning runs over tyres and planks, and down a slide.
namespace Tillory::Extensions {

// Beside the animator that carries it: what the run sounds like, heard from the object's second child.
class TYCPoliceAnimatorSounds : public TYBehaviour {
 public:
  Ref<AudioClip> tireSound, woodSound, slideSound;

  void Play(const Ref<AudioClip>& clip) const;
};

}

namespace Tillory::Custom::Police {

// Beside the animator that carries the socket along: its state "New State" is the run, "PetArea" the rest.
class TYCPoliceSlide : public TYBehaviour {
 private:
  Routine OnStarted();
  void Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject& pet);

  Ref<Animator> animator;
  Ref<TYSocket> socket;
};

// Belongs to the state of the run: its sounds, a hat that falls off on the way, and the end.
class TYCPoliceAnimatorPlaying : public AnimatorStateBehaviour {
 public:
  float slidePos = 3.926059f;  // where the hat falls off
  float pauseTime = 0.9f, pauseTimeWood = 0.65f, pauseTimeSlide = 6;
  double tireNextTime = 0.7, woodNextTime = 3, slideTime = 0;
  bool tireOver = false;
  Ref<TYSocket> slideSocket;
  Ref<Extensions::TYEInstantiateParticleSystem> particle;
  Ref<Extensions::TYEPetController> pet;
  Ref<TYSocket> petHat;
  Ref<Extensions::TYCPoliceAnimatorSounds> sounds;

  void OnStateEntered(Animator& animator) override;
  void OnStateFrame(Animator& animator) override;
  void OnStateLeft(Animator& animator) override;

 private:
  bool IsRiding() const;
  void TireSound();
  void WoodSound();
};

// On a cupboard whose door is frames.
class TYCPoliceCupBoardSounds : public TYInteractive {
 public:
  Ref<AudioClip> openSound, closeSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
