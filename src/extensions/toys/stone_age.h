#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

class TYEFire;

// A plank that catches fire when all its pieces are in place. Only then does it go into a socket called
// "FirePlace_Socket".
class TYEMuseumMakeFire : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> sock;  // its first two children are the places
  int32_t nrOfObjects = 0;
  bool isOn = false;
  bool hasBeenDestroyed = false;  // a fire pit took its fire: the next start drops its pieces
  Ref<AudioClip> startingFireSound, intoSocketSound;
  TYTagsDefinitions::SensitiveType socketTag;
  [[needed]] Ref<TYEFire> fire;

  bool FireIsOn(TYSocket& socket);  // yes: it ignores that socket
  bool HasSimpleSensitiveTarget(TYSocket& socket);

 private:
  void OnCreated();
  void OnStarted();
  Routine DropPieces();
  void HandleReceived();
  void HandleRemoved() { StopRoutine(lighting); }
  Routine StartingTheFire();

  RoutineHandle lighting;
};

// A twig from a basket: the fire pit uses it up, and it is back in the basket later.
class TYEWoodForFire : public TYInteractive {
 public:
  TYSocketTag sock;  // uses it up
  std::vector<Ref<Sprite>> inContainer;
  TYSocketTag initialSock;  // the container's
  Ref<Sprite> currSprite;   // when it is loose; taken from it at the first start

  void SelfDestroy() { SetActive(false); }

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender, Vector2) override { Show(currSprite); }
  void OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) override;

 private:
  void Show(const Ref<Sprite>& sprite);

  Ref<Sprite> defaultSprite;  // one of those for the container
};

// Firewood that is hidden in a log until an axe splits that. It goes into a fire pit only while that burns.
class TYEChoppingWood : public TYInteractive {
 public:
  TYTagsDefinitions::SensitiveType fireSocket;
  bool hasBeenChoppped = false;
  RSceneObject particle;  // plays when it burns

 protected:
  void OnCreated() override;
  void OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) override;

 private:
  void OnStarted();
  bool FireIsOn(TYSocket& socket);  // yes: it ignores that socket
  bool IsFirePlace(TYSocket& socket) const;
};

// A handle that becomes an axe when it has its parts. Held over a log, its first child swings and splits that.
class TYEMakeAxe : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> targetPosition;  // where it looks for a log
  Ref<AudioClip> axeOneShot;
  int32_t nrOfComponents = 0;
  [[needed]] Ref<TYSocket> sock;  // its first two children are the places
  Ref<Sprite> axe;
  [[needed]] Ref<SpriteRenderer> axeSprite;
  bool axeHasBeenMade = false;
  bool hasBeenCalled = false;  // it chops

 private:
  void OnStarted();
  void HandleReceive(Sender, TYDraggableObject& part);
  void HoweringOver();
  Ref<Transform> FindLog() const;
  Routine ChoppingWood();
  void StopChopping();

  int strokes = 0;  // since it last split a log
};

}
