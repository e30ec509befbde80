#pragma once
#include "core/sockets/socket.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_kinds.h"
#include "extensions/stacking/socket_veto.h"

// Each adds one small thing to what a socket does with a toy.
namespace Tillory::Custom {

// On a socket or above it: a puff for whatever comes, as from a cauldron.
class TYCHomeOnReceiveEffect : public TYBehaviour {
 public:
  enum class Timing { BeforeReceive, AfterReceive, Both };

  Ref<SceneObject> effect;
  bool useDefaultTransform = false;  // it shows where its template lies below this object, and not at the toy
  bool destroyMe = false;            // the toy leaves play
  Timing timing = Timing::AfterReceive;

 private:
  void OnStarted();
  void Coming(TYSocket& socket, TYDraggableObject& toy);
  Routine SwallowSoon(Ref<TYSocket> socket, Ref<TYDraggableObject> toy);
  void Came(TYSocket& socket, TYDraggableObject& toy);
  void Puff(TYDraggableObject& toy);
  void RemoveFinished();

  std::vector<Ref<SceneObject>> effects;
};

// Beside a socket: toys look smaller in it.
class TYCHomeOnReceiveScale : public TYBehaviour {
 private:
  void OnStarted();
  void Came(Sender, TYDraggableObject& toy);
  void OnLateFrame();
  void Left(Sender, TYDraggableObject& toy);

  std::vector<Ref<TYSprites>> shown;
};

// Beside a socket: it notices only people of one age.
class TYCHomeReceiveThat : public Extensions::TYESocketVeto {
 public:
  CharacterBodyType characterType = CharacterBodyType::Adult;

 protected:
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;

 private:
  void OnStarted() { Guard(GetComponent<TYSocket>()); }
};

// Beside a socket: small things move to one side of it.
class TYCHomeReceivedSmallobject : public TYBehaviour {
 public:
  enum class Side { Left, LeftCenter, RightCenter, Right };

  Side moveTo = Side::Left;
  float sizeLimit = 0.5f;  // the greatest width; with 0 there is none

 private:
  void OnStarted();
  void Shift(TYSocket& socket, TYDraggableObject& toy);
};

// An effect goes along with whatever lies in a socket: the sparkle of who sits on the throne.
class TYCHomePsToReceived : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;
  Ref<Extensions::TYEInstantiateParticleSystem> psInstantiater;

 private:
  void OnStarted();
  void Lend(Sender, TYDraggableObject& toy);
  void TakeBack();

  Vector3 restingPlace;  // of the effect, seen from the socket
};

// Beside a button with a body: it can't be touched while a toy glides into a socket.
class TYCHomeDisableOnReceiving : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> mySocket;

 private:
  void OnStarted();
  void Expect(Sender, TYDraggableObject& toy);
  void Arrived(Sender, TYDraggableObject& toy);
  void Watch();
  void Refresh();

  std::vector<Ref<TYDraggableObject>> underWay;
};

}
