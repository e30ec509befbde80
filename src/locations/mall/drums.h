#pragma once
#include "core/pool/references.h"
#include "engine/effects/particle_system.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

// A drum kit: who sits down drops what they hold, gets two sticks and plays until they leave.
class TYCMallDrums : public TYBehaviour {
 public:
  RComponent socket;  // the seat
  Ref<TYCMallSoundManager> soundManager;
  Ref<ParticleSystem> ps;  // or else the one that a child of it makes: no save holds one
  Ref<Transform> leftStick, rightStick;
  Vector3 rightStickPosition;  // from the hand; mirrored for the left one

 private:
  void OnStarted();
  void Socket_OnReceivedObject(Sender seat, TYDraggableObject& toy);
  void SocketTarget_OnRemovedObject(Sender seat, TYDraggableObject& toy);
  void GiveSticks();
  void FreeHands() { SetCharacterSockets(true); }
  void OnBeforeSave() { FreeHands(); }  // closed ones would go along to other apps
  void SetCharacterSockets(bool value);
  void SetDrums(bool value);

  Ref<Extensions::TYECharacterController> drummer;
};

}
