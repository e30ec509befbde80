#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
class TYECharacterController;
}

namespace Tillory::Custom {

// The lid of a sarcophagus slides aside, and back when whoever lies there has shown off.
class TYCMuseumSarcophag : public TYInteractive {
 public:
  [[needed]] float distance = 0;  // to the left
  bool isOpened = false;
  Ref<AudioClip> openCloseSound;

  Delegate OnOpening, OnClosing;  // as it begins to open; when it has shut

  void MovingAnimation();  // one that is on its way does it when it is there

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave();
  Routine LerpingSarcofag();
  void Arrive();

  OwnSound controller{*this, openCloseSound};
  Vector2 shutPlace;
  bool isMoving = false, turnsBack = false;
};

// Whoever lies in the sarcophagus: the lid shuts when its pictures have come to their end, and it begins anew.
class TYCMuseumMummySkeletonController : public TYBehaviour {
 public:
  [[needed]] Ref<Extensions::TYEClickObjectAnimation> skeletonOrMummy;
  [[needed]] Ref<TYCMuseumSarcophag> sarDoor;

 private:
  void OnStarted();
  void HandleReached();
  void HandleOnClose();
};

// A head on a spring.
class TYCMuseumPharaohHead : public TYInteractive {
 public:
  bool isPlaying = false;  // only stored

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine MoveHead();
};

// Each press opens or shuts its mouth, in which there is room for a jewel.
class TYCMuseumSphinxMouth : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> jewelSocket;
  Ref<AudioClip> mothOpenSound;
  [[needed]] float rotate = 0;  // degrees
  bool isOpened = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { Arrive(); }
  void OnBeforeSave();
  Routine RotateMouth();
  void Arrive();
};

// Beside the socket for the jewels: whoever sits at either side sleeps until all jewels are there.
class TYCMuseumPharaohWakeUp : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> leftSocket, rightSocket;
  [[needed]] int32_t maxJewels = 0;
  int32_t jewelCounter = 0;  // in the socket

 private:
  void OnStarted();
  void HandleSocketReceive();
  void HandleRemovedObject();
  void Sleep(TYSocket& seat, TYDraggableObject& toy);
  void Leave(Sender sender, TYDraggableObject& toy);
  void Count();
};

// Rattles for a while.
class TYCMuseumSkeleton : public TYInteractive {
 public:
  Ref<AudioClip> skeletonSound;
  bool isPlaying = false;  // only stored

  void DisableSound() { ac.Stop(); }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  OwnSound ac{*this, skeletonSound, {.loop = true}};
};

// Fans that open one after the other, and shut again.
class TYCMuseumFans : public TYInteractive {
 public:
  struct FanWithEndBeginPosition {
    Ref<Transform> endTransform, beginTransform;  // their angles are those of the open fan, and of the shut one
    Ref<Transform> fanTransform;
  };

  std::vector<FanWithEndBeginPosition> fanList;
  bool isPlaying = false, isOpen = false;
  Ref<AudioClip> fanSound;
  int32_t curr = 0;  // only stored

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Move();
  float Goal(const FanWithEndBeginPosition& fan) const;
};

}
