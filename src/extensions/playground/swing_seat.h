#pragma once
#include "core/sockets/socket.h"
#include "core/sound/audio_controller.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

// Swings for as long as somebody sits on it, who needs both hands to hold on.
class TYCHomeSwingSeat : public TYBehaviour {
 public:
  Ref<Transform> myObject;  // what swings
  Ref<TYSocket> mySocket;
  float myAngle = 30;    // to either side
  float myDuration = 1;  // seconds from side to side
  Ref<AudioClip> sound;
  Ref<TYAudioController> soundController;
  Ref<Extensions::TYECharacterController> character;

 private:
  void OnStarted();
  void OnDestroyed() { RemoveCharacter(); }
  void MySocket_OnReceivedObject(TYSocket&, TYDraggableObject& toy);
  void MySocket_OnRemovedObject();
  void ReceiveCharacter(TYDraggableObject& toy);
  void RemoveCharacter();
  Routine Rotate();
  void HandleBecomeVisible();
  void OnBeforeSave();
  void ShutHands() { SetRoomInHands(0); }
  void SetRoomInHands(int32_t items);

  OwnSound creak{*this, sound, {.loop = true}};
};

}
