#pragma once
#include "core/interactive.h"

namespace Tillory {
class Animator;
}

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Extensions {

class TYEClickObjectAnimation;

// A door that a tap opens and shuts. Its animator has the states "open1" and "close1", of a second or less: it takes no
// tap until the state has been played as many times as it has seconds.
//
// With two leaves it only works these, which say isControlled, and has neither animator nor button. They begin as its
// own flag says.
class TYEDoor : public TYBehaviour {
 public:
  std::vector<Vector2> size, offset;  // of its box: shut, and open
  bool isControlled = false;          // taps on itself do nothing
  bool doubleOpen = false;            // a tap on one leaf moves both
  Ref<TYEDoor> door1, door2;
  Ref<TYEDoor> openWhenThis;  // gets its taps too, and first
  Ref<AudioClip> clickSound, openSound, closeSound;
  int32_t clickNum = 1;  // taps until it opens
  bool open = false;

  Delegate onOpening, onClosing;  // by a tap, never by Open or Close

  void Open(bool sound) { Swing(true, sound); }
  void Close(bool sound) { Swing(false, sound); }
  void NextState();  // what one tap does
  void HandleClick();
  void ResetCollider();  // its animator calls it

  bool isOpen() const { return open; }
  float CloseTime() const;  // seconds of the state that its animator is in
  // None with two leaves.
  Ref<TYClickableObject> Click() const;
  Ref<Animator> Anim() const;

 private:
  void OnStarted();
  bool HasLeaves() const { return door1 && door2; }
  void HandleDoor1();
  void HandleDoor2();
  void Swing(bool toOpen, bool sound);

  int curClick = 0;
  bool isPassingOn = false;
};

// A handle or a bell push that works a door elsewhere: one of pictures that are shown in turn, or one with a machine.
class TYEClickableOpensDoor : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> doorToOpen;
  bool justOpen = false;  // it does nothing while the door shows this picture:
  int32_t animationMaxIndex = 0;
  bool isFSM = false;
  std::string fsmEventToSend;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// On a board in a cupboard, or whatever lies behind a door: it takes things, and gives them, only while that is open.
class TYEBehindDoor : public TYBehaviour {
 public:
  Ref<TYEDoor> door;
  Ref<TYEClickObjectAnimation> pictures;  // or else a door of several pictures

 private:
  void OnStarted() { OnFrame(); }
  void OnFrame();
};

// A solid edge behind a door: what falls on it lies still a moment later.
class TYEFixEdgeColliderBehindDoor : public TYBehaviour {
 private:
  void OnContactBegan(const Contact& contact);
  Routine Settle(Ref<TYDraggableObject> toy);
};

}
