#pragma once
#include "core/interactive.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

// Toys that are pointed at something while they are held.
namespace Tillory::Extensions {

class TYEInstantiateParticleSystem;

// A toy that sends out a beam now and then while it is held: the LineRenderer beside it, which hits nothing.
class TYELaserGun : public TYDraggableObject {
 public:
  float visibleDuration = 0.1f;
  float startShootingAfter = 2;
  float fireInterval = 2;
  Ref<AudioClip> shootSound;

 protected:
  void OnStarted() override;
  void OnDisabled() override;

 private:
  void onPointerDown();
  void onPointerUp();
  void onOverSocketRecieve(Sender sender, TYSocket& socket);
  void showLaser();
  void resetLaser();

  bool isShowingLaser = false;
  OwnSound _audio{*this, shootSound};
};

// Held near a socket of one kind, its pictures turn towards that, with a sound and an effect: a mister, a dryer. They
// are drawn facing right.
class TYELookTo : public TYInteractive {
 public:
  float animateSpeed = 4;
  Ref<AudioClip> sound;
  Ref<TYEInstantiateParticleSystem> partInst;
  float pointerUpRotation = 0;
  Vector2 clampRotation;  // how far down and up it aims, in degrees
  TYTagsDefinitions::SensitiveType socketTag;
  Ref<Transform> circleCastTarget;  // from where it looks; or else from itself
  Vector2 radius;                   // the least and the greatest distance
  bool ignoreSocketChilds = false;  // it also aims at sockets that hold something

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  bool IsOtherSocket(TYSocket& socket) const { return !socket.HasTag(socketTag); }
  Ref<TYSocket> FindTarget(Vector2 pointer);
  void EnterInTargetArea(TYSocket& socket);
  void StayOnTargetArea(TYSocket& socket);
  void ExitFromTargetArea();
  void Quieten();
  Routine YResetRotation();

  Ref<TYSocket> currentSocket;
  RoutineHandle turningBack;
  float startLerp = 0;        // it begins to turn gently
  float defaultRotation = 0;  // of its pictures before they aimed
  OwnSound soundAc{*this, sound, {.loop = true, .is3D = false}};
};

}
