#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

// Works while it is held to somebody's head, and its first picture turns to face them: a hair dryer, a camera.
class TYEOnOverHeadFlippingObjects : public TYInteractive {
 public:
  Delegate OnPlayParticleSystem;

  bool resetScaleOnMouseUp = false;  // let go, it faces as it is drawn
  Ref<ParticleSystem> blowingEffect;
  Ref<TYEInstantiateParticleSystem> psInst;  // its effect takes the place of that one
  TYSocketTag headSocket;
  bool flipIt = false;     // it is drawn facing left
  bool soundLoop = false;  // or else it sounds once each time that it begins
  Ref<AudioClip> sound;
  bool forcedPositionInHand = false;  // it is mirrored in a left hand
  TYSocketTag leftHand, rightHand;

  void OnBeforeSave();  // sound and effect stop

 protected:
  // Whoever overrides one calls this one first.
  virtual void OnStarted();
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

  bool effectIsPlaying = false;
  OwnSound ac{*this, sound, {.is3D = false}};

 private:
  void MirrorPicture(bool isMirrored);
};

}
