#pragma once
#include "core/touch/clickable.h"

namespace Tillory::Extensions {

class TYEClickObjectAnimation;
class TYEInstantiateParticleSystem;

// A box to hide a toy in. Dropped into the open box it sinks in, and the lid shuts; a tap on the box or its lid opens it, and the toy
// pops out.
class TYEMallGiftBox : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;  // for one toy, below the last frame
  // From shut to open. Its first and last frame have the boxes that are tapped; its own object takes no touch, or a
  // press would play it twice.
  [[needed]] Ref<TYEClickObjectAnimation> anim;
  [[needed]] Ref<TYClickableObject> click;
  Ref<AudioClip> putSound, getSound;
  Ref<TYEInstantiateParticleSystem> part;

  // Puts a toy into the shut box, also into one that has yet to start.
  void Wrap(TYDraggableObject& toy);
  void EnableClick(bool en);
  bool HandleIgnore(TYDraggableObject& toy, Vector2 position);
  bool CanDestroy() const;

 private:
  void OnStarted();
  void OnDisabled() { Finish(); }
  void HandleClick();
  void MoveLid(bool mayMove);
  void EnableClickAgain() { EnableClick(true); }
  bool IsOpen() const;
  void ShutAtOnce();

  void HandleRecieve(Sender sender, TYDraggableObject& toy);
  Routine YPutInBag(Ref<TYDraggableObject> toy);
  void HandleEnd();
  Routine YGetFromBag(Ref<TYDraggableObject> toy);
  void HandleRemove(Sender sender, TYDraggableObject& toy);
  void Finish();
  void OnBeforeSave() { Finish(); }
  void HandleDestroy();

  Ref<TYDraggableObject> draggable;
  Ref<TYDraggableObject> goingIn, comingOut;  // one of them at most; meanwhile the lid isn't moved
  int handovers = 0;                          // of the one that comes out
};

}
