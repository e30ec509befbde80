#pragma once
#include "core/interactive.h"
#include "core/toys/tags.h"

// Toys that rock to and fro like a pendulum.
namespace Tillory::Extensions {

class TYECharacterController;
class TYEInstantiateParticleSystem;

// Rocks while it sits in certain sockets, such as a hand, and rests while whoever holds it is in the drawer. The first
// effect below it plays meanwhile.
class TYEOnReceiveRotation : public TYInteractive {
 public:
  std::vector<TYTagsDefinitions::SensitiveType> mySockets;
  float myAngle = 30;         // from one side to the other
  float myDuration = 1;       // seconds for that
  float myStartDelay = 0;     // before every swing
  float myEndDelay = 0;       // it goes on for so long when it is taken out or let go
  bool rotateOnHold = false;  // under a finger, too
  Ref<AudioClip> mySound;
  float myVolume = 1, myPitch = 1;
  bool isRotating = false;

  void StartRotate();  // about the angle that it has now
  void StopRotate(float delay);

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketUp(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted();
  void OnEnabled();
  void OnDisabled();
  void EnterSocket(TYSocket& socket);
  Routine YEndRotate(float delay);
  void Rest();
  Ref<TYSocket> HoldingSocket();
  bool IsListed(const Ref<TYSocket>& socket) const;
  Ref<TYEInstantiateParticleSystem> Effect() const;

  void SetCharacter(const Ref<TYECharacterController>& holder);
  void Draggable_OnOverSocketRecieve(Sender sender, TYSocket& socket);
  void Draggable_OnRemovedFromSocket();
  void Follow(const Ref<TYECharacterController>& other);
  void HandleCharacterStop() { StopRotate(0); }

  OwnSound mySoundController{*this, mySound, {.loop = true}};
  Ref<TYECharacterController> character;  // who holds it
  Ref<TYECharacterController> followed;   // the same, or who carries them
  bool wasInterrupted = false;
};

// Rocks while it is held over certain sockets, and goes on when it is put into one: a comb over hair.
class TYEOnDragRotate : public TYInteractive {
 public:
  float startDelay = 0;   // before every swing
  float angle = 0;        // from one side to the other; with 0 it does all else
  float duration = 1;     // seconds for that
  int32_t direction = 1;  // of the first swing
  std::vector<TYTagsDefinitions::SensitiveType> sockets;
  Ref<TYEInstantiateParticleSystem> iPs;  // emits over those sockets
  bool playOnPointerDown = true;          // and from the press on
  Ref<AudioClip> sound;                   // while it is moved
  float lengthInPercent = 1;              // seconds of it at a time
  bool snap = false;                      // to its place in the socket; until the sound has ended for the first time

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketUp(TYDraggableObject& sender, TYSocket& socket) override;
  void OnBeforeSocketReceive(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted() { Emit(false); }
  void OnDisabled() { Stop(); }
  void InvokeStopSoundController();
  void Stop();
  void Emit(bool isOn);
  bool IsListed(const Ref<TYSocket>& socket) const;

  OwnSound soundController{*this, sound, {.loop = true}};
  float lastRotation = 0;  // in the world, before it rocked
  bool isRotating = false;
  Ref<TYSocket> pointerUpSocket;  // that is about to take it
};

}
