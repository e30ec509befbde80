#pragma once
#include "core/behaviour.h"

namespace Tillory::Core {
class TYSpawnerBase;
}

namespace Tillory::Custom {

// A voice from afar, now and then.
class TYCFrosk1BackgroundSound : public TYBehaviour {
 public:
  [[not_saved]] std::vector<Ref<AudioClip>> sounds;  // any one of them
  [[not_saved]] bool playOnStart = false, playRandom = false;
  [[not_saved]] float distance = 5;        // at full volume
  [[not_saved]] Vector2 interval{10, 20};  // seconds, at least and at most

  void StartLoopRandomSound();
  void StopLoopRandomSound() { StopRoutine(loopRandomSound); }

 private:
  void OnStarted();
  Routine Loop();

  RoutineHandle loopRandomSound;
};

// What is heard as a spawner hands out and takes back. It finds the one on its own object again after a load.
class TYEFrosk1SpawnerSounds : public TYBehaviour {
 public:
  [[not_saved]] Ref<TYSpawnerBase> spawner;
  Ref<AudioClip> spawnSound, addSound, haveItemSound, emptySound;
  float volume = 1;
  bool is3D = false;
  float minDistance = 0.1f, maxDistance = 5;

 private:
  void OnStarted();
  void HandleSpawned();
  void HandleAdded() { Play(addSound); }
  void HandleItemsAgain() { Play(haveItemSound); }
  void HandleEmpty() { Play(emptySound); }
  void Play(const Ref<AudioClip>& clip);
};

}
