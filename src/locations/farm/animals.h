#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TYClickSpawner;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

// The animals of the yard, and the rooster of the lane.
namespace Tillory::Custom::FarmHouse {

// A cow. What has "Bucket" in its name fills with milk while it is held under her udder, the first socket below her.
//
// Such a bucket shows its milk as the third child of its first child, whose height is its level: 1 is full. Its
// effects splashBucket1 to 3 play along.
class TYCFarmHouseCow : public TYBehaviour {
 public:
  Ref<AudioClip> sound, sound2;  // she says one or the other
  Ref<AudioClip> milkingSound;
  bool isPlaying = false;  // she has mooed in the last 3 seconds
  bool isPlayingMilking = false;
  Ref<Extensions::TYEInstantiateParticleSystem> part1, part2, part3;  // one after the other

  void NotPlaying() { isPlaying = false; }

 private:
  void OnStarted();
  void Cow_OnPointerDown();
  void UdderSocket_OnDraggableHoldOverMe(Sender, TYDraggableObject& bucket, Vector2);
  void UdderSocket_OnDraggableExitOverMe(Sender, TYDraggableObject& bucket, Vector2) { StopMilking(bucket); }
  void StopMilking(TYDraggableObject& bucket);
  Routine DelayParticles(Ref<TYDraggableObject> bucket);

  Ref<TYSocket> udderSocket;
  OwnSound milkingAC{*this, milkingSound, {.loop = true}};
  RoutineHandle splashing;
  int64_t filledFrame = -1;
};

// A goat that a clipper shears: the first spawner below it hands out its wool. With each tuft that comes back, some
// grows again.
class TYCFarmHouseGoat : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<Sprite>> stages;  // from shorn to woolly
  int32_t index = 0;
  std::vector<Ref<AudioClip>> sheepSounds;

 private:
  void OnStarted();
  void SheepDraggable_OnPointerDown();
  void Spawner_OnDraggableSpawned(Sender, TYDraggableObject& tuft);
  void Spawner_OnDraggableAdded();
  void ShowStage(int next);  // unless there is no such one

  Ref<TYClickSpawner> spawner;
};

// Crows when it is pressed, and shows its pictures twice.
class TYCFarmHouseRooster : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Sprite>> states;  // the first one at rest
  [[needed]] Ref<SpriteRenderer> roosterSR;
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { roosterSR->sprite = states.front(); }
  Routine PlayAnimation();
};

// Pulls another face at each press.
class TYCFarmHouseAnimalFace : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Sprite>> faces;
  int32_t curr = 0;
  [[needed]] Ref<SpriteRenderer> face;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { face->transform.SetLocalScale({1, 1, 1}); }
  Routine FaceAnimation();
};

}
