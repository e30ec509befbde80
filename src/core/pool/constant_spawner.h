#pragma once
#include "core/pool/spawner.h"
#include "core/touch/sorting.h"

namespace Tillory::Core {

// Keeps its places filled by itself: apples on a tree, cakes on a counter. What is taken away comes again after a
// while, as long as there is something in the pool.
class TYConstantSpawner : public TYSpawnerBase {
 public:
  static constexpr float HangTime = 120;  // seconds of its long waits

  std::vector<Ref<Transform>> spawnTargets;
  bool randomSpawnTarget = false;  // or else the first free one
  bool randomItem = false;         // or else the first one
  // It waits for a while between these seconds. Both -1, or both above 9999: it begins empty.
  float TimeBetweenSpawnsStart = 0, TimeBetweenSpawnsEnd = 0;
  int32_t lastSpawned = -1;             // the ID of the last one
  int32_t lastSpawnIndex = 0;           // where the search for a free place begins
  bool spawnAfterOldDestroyed = false;  // with one place and one thing: it must be back
  SpriteLayer layer = SpriteLayer::S_INTERACTIVE;
  int32_t sortOrder = 0;

  bool GeneratePrefab(Vector2 position) override;  // the position doesn't matter
  bool GenerateNewItem();
  Ref<Transform> GetSpawnTarget();  // where the next one goes; none when all are taken
  void SpawnAll();
  bool ShouldBreakWaiting();

 protected:
  void OnCreated() override;
  virtual Routine OnStarted();
  virtual void OnEnabled();
  virtual void OnDisabled();

 private:
  struct Popup {
    Ref<TYDraggableObject> item;
    RoutineHandle animation;
    Vector2 size;  // to which it grows: its own, unless a listener has given it another
  };

  void OnBeforeSave();
  void HandleItemsAgain();
  void RestartLoop();
  Routine SpawnAtEndOfFrame();
  Routine SpawnLoop();
  static Routine PopupAnimation(Ref<TYDraggableObject> item, Vector2 size);

  static inline std::vector<Popup> popupAnimations;  // of all spawners
  RoutineHandle loop;
  bool started = false;
};

// Finds the spawner's pool and places again when a load has made them anew.
class TYConstantSpawnerSaver : public TYBehaviour {
 public:
  RSceneObject poolTarget;
  std::vector<RSceneObject> spawnTargets;  // in the spawner's order

 private:
  void OnStarted();
  void OnDestroyed();
  void AfterLoad();

  Ref<TYConstantSpawner> constantSpawner;
};

}
