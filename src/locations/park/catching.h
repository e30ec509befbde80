#pragma once
#include "core/interactive.h"
#include "locations/park/game.h"
#include "locations/park/streak.h"

namespace Tillory {
class Sprite;
}

// What falls from the sky is caught: fruit in a bucket, and candy in a boot.
namespace Tillory::Custom {

class TYCFrosk1FruitGameSpawner;

// Fruit gives points, a clock gives time, and a rain cloud takes some.
class TYCFrosk1FruitGame : public TYCFrosk1Game {
 public:
  [[not_saved, needed]] Ref<TYCFrosk1FruitGameSpawner> spawner;
  [[not_saved]] Ref<AudioClip> bombSound, clockSound;
  // For one catch after another; the first one is never heard.
  [[not_saved]] std::vector<Ref<AudioClip>> fruitSounds;
  [[not_saved]] float streakTime = 1.5f;  // seconds without a catch after which they begin anew

  using TYCFrosk1Game::AddPoint;
  using TYCFrosk1Game::AddTime;
  void StartGame() override;
  void StopGame() override;
  void AddPoint(int32_t value) override;
  void AddPoint(int32_t value, Vector3 moveFrom) override;
  void AddTime(int32_t value) override;
  void AddTime(int32_t value, Vector3 moveFrom) override;

 private:
  void PlayFruitSound();
  void PlayTimeBonusSoundByValue(int32_t value) { PlaySound(value < 0 ? bombSound : clockSound); }

  Streak streak;
};

// Lets copies fall along a line at its own height.
class TYCFrosk1FruitGameSpawner : public Behaviour {
 public:
  [[not_saved, needed]] Ref<Transform> limitLeft, limitRight;
  [[not_saved]] Vector2 spawnIntervall;             // seconds, at least and at most
  [[not_saved]] Ref<Transform> parent;              // below its game
  [[not_saved]] std::vector<Ref<Transform>> items;  // what is copied; it is switched off itself

  void StartSpawnLoop();
  void StopSpawnLoop() { StopRoutine(loop); }

 private:
  Routine SpawnLoop();
  void Spawn();

  RoutineHandle loop;
};

class TYCFrosk1FruitGameItem : public Behaviour {
 public:
  [[not_saved]] int32_t pointPrize = 1;
  [[not_saved]] int32_t timePrize = 0;  // seconds

 private:
  void OnTriggerBegan(Collider& other);
  void AddPoint();
  void GoSoon();

  bool isInBucket = false;
};

// Goes to and fro below the finger that holds it.
class TYCFrosk1FruitGameBucket : public TYInteractive {
 public:
  [[not_saved, needed]] Ref<Transform> moveTarget;
  [[not_saved, needed]] Ref<Transform> limitLeft, limitRight;
  [[not_saved]] std::vector<Ref<AudioClip>> collisionSounds;

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;

 private:
  void OnContactBegan(const Contact& contact);
};

// Marks a fruit.
class TYCFrosk1FruitGameFruit : public TYBehaviour {};

class FruitGame;

// Candy counts up, coal counts down.
class FruitGameFruit : public Behaviour {
 public:
  enum class Type { Coal, Candy };

  Type type = Type::Coal;

 private:
  void OnStarted();
  void OnTriggerBegan(Collider&);
};

// Candy falls into a boot, which follows any finger. It plays until so many are in there.
class FruitGame : public Behaviour {
 public:
  bool isPlaying = true;
  int32_t candiesToCollect = 0;
  int32_t candiesCollected = 0;
  int32_t chanceToSpawnCoal = 0;  // per cent
  float xSpawnLimit = 0;          // the world's x, to both sides
  float candySpawnRate = 0;       // seconds from one to the next
  float candySpawnHeight = 0;     // the world's y
  std::vector<Ref<Sprite>> candySprites;
  [[needed]] Ref<Transform> boot;
  [[needed]] Ref<SceneObject> candy, coal;  // what is copied; they are switched off themselves

  static Ref<FruitGame> Instance();
  void SetListeners(bool value);
  Routine YCandySpawner();
  void SpawnItem(SceneObject& item, bool spawnCoal);
  void HandleCaught(int32_t value);
  void HandleGameOver();

 private:
  void OnCreated();
  void OnStarted();
  bool IsSeen() const;
  void HandleMouseDown();
  void HandleMouseUp() { StopRoutine(bootRoutine); }
  Routine YFollowMouse();

  RoutineHandle bootRoutine;
  int round = 0;  // a new one ends the last
};

}
