#pragma once
#include "core/behaviour.h"
#include "core/motions.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class LineRenderer;
}
namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// The base of seats to fish from. Who sits there with a rod in the right hand casts its line, and reels in what the
// spawner on the same object puts on the hook. Whoever takes that off sees the line go out again.
//
// A rod is a toy with "fishing_rod" in its name. Below it lies its line, switched off, and below that a socket: the
// hook.
class FishingSeat : public TYBehaviour {
 protected:
  FishingSeat() = default;

  struct Haul {
    float lowest, highest;       // where the hook waits, and where the catch hangs, as the line sees it
    float seconds, waitSeconds;  // each way; below
    Ref<AudioClip> cast, reel;
  };
  static constexpr float hookAtRest = -0.3f;
  virtual Haul NextHaul(float hookHeight) const = 0;
  virtual void LineGoesOut(const Transform&) {}
  virtual void LineIsIn() {}
  virtual void LeavesHook(TYDraggableObject&) {}

 private:
  void OnStarted();
  void OnBeforeSave() { ResetFishingRod(); }

  void HandleOnCharacterReceived(Sender, TYDraggableObject& toy);
  void HandleOnCharacterRemoved();
  void HandleHandRemoved(Sender, TYDraggableObject& toy);
  void CharacterSeen(bool isVisible);
  void CharacterBecameInvisible();

  void StartFishing();
  Ref<TYDraggableObject> GetFishingRod() const;
  void GoFishing();
  Routine Fishing();
  void CatchFish();
  Motion MoveHook(float height, float seconds);
  void HandleOnReceivedFishSocket(Sender, TYDraggableObject& caught);
  void HandleOnRemoveFishSocket(Sender, TYDraggableObject& caught);
  void ResetFishingRod();
  void RecalculateVisibilityWidth();

  Ref<Extensions::TYECharacterController> character;
  Ref<TYDraggableObject> fishingRod;  // while it fishes, like these two
  Ref<LineRenderer> fishingLine;
  Ref<TYSocket> fishSocket;
  RoutineHandle fishing;
  bool beginsWhenSeen = false;
};

// The fisherman's seat.
class TYCBeachFishermanManager : public FishingSeat {
 public:
  [[not_saved]] float depth = 2.8f;  // how far the hook sinks
  [[not_saved]] float time = 1;      // takes this long
  float waitTime = 3;
  Ref<AudioClip> goSound, reelSound;

 protected:
  Haul NextHaul(float hookHeight) const override;
};

}

namespace Tillory::Custom::Beach {

// The seat at the end of the pier. Fish wriggle out of the hand there, and leap away.
class TYCBeachFishingSpot : public FishingSeat {
 public:
  Ref<AudioClip> initiateSound, reelSound;
  RSceneObject wave;  // on the water, while the line is out
  float depth = 5;    // how far the hook sinks with each cast
  float actionTime = 1.5f, waitTime = 3;

  Event<> OnFishingStart;

 protected:
  Haul NextHaul(float hookHeight) const override;
  void LineGoesOut(const Transform& hook) override;
  void LineIsIn() override;
  void LeavesHook(TYDraggableObject& caught) override;

 private:
  Routine AnimateFishJump(Ref<TYDraggableObject> fish);
};

}
