#pragma once
#include "core/pool/spawner.h"
#include "core/touch/sorting.h"

namespace Tillory::Core {

class TYClickableObject;
class TYSocket;

// Hands out a toy whenever it is pressed: a toy box, a roll of stickers, a fridge. Where its object has a socket too,
// toys of its own kinds are put back there.
class TYClickSpawner : public TYSpawnerBase {
 public:
  bool randomItem = false;                                     // or else the first one
  bool generateInPointer = false;                              // the finger that presses it takes the toy along
  float TimeBetweenSpawnsStart = 0, TimeBetweenSpawnsEnd = 1;  // it rests for a while between these seconds
  Ref<Transform> spawnTarget;                                  // where toys are put, or else itself
  int32_t lastSpawned = -1;                                    // the ID of the last one
  bool spawnAfterOldDestroyed = false;                         // one at a time: the last one must be back
  int16_t itemsLeft = -1;                                      // -1 is no limit
  SpriteLayer layer = SpriteLayer::S_INTERACTIVE;
  int32_t sortOrder = 0;
  bool canSpawn = true;

  bool GeneratePrefab(Vector2 position) override;
  bool GenerateNewItem() { return GeneratePrefab(WorldPosition()); }
  bool GenerateNewItemOffseted(float offsetX, float offsetY);
  bool GenerateNewItemOffsetedAndDrop(float offsetX, float offsetY);  // and lets it fall
  void Refill(int32_t bonus);

  const std::vector<Ref<Transform>>& PoolChildrens() const { return poolChildrens; }
  Ref<TYDraggableObject> SpawnedDraggable() const { return spawnedDraggable; }  // the last one

 protected:
  void OnCreated() override;
  virtual void OnStarted();
  void OnDestroyed() override;

 private:
  void OnPointerDown(Sender sender, Vector2 position);
  bool IgnoreDraggable(TYDraggableObject& draggable, Vector2 position);
  void DraggableReceived(Sender sender, TYDraggableObject& draggable);

  double oldTime = 0;  // it rests until then
  Ref<TYClickableObject> clickableObject;
  Ref<TYSocket> placeBackSocket;
  Ref<TYDraggableObject> spawnedDraggable;
};

// Finds the spawner's pool and place again when a load has made them anew.
class TYClickSpawnerSaver : public TYBehaviour {
 public:
  RSceneObject poolTarget, spawnTarget;

 private:
  void OnStarted();
  void OnDestroyed();
  void AfterLoad();

  Ref<TYClickSpawner> clickSpawner;
};

}
