#pragma once
#include "core/behaviour.h"

// Each stands beside a spawner, and does something to all that it hands out.
namespace Tillory::Custom {

// What has grown on a constant spawner falls when it has its full size: ripe fruit.
class TYCSetSpawnedDraggableDynamic : public TYBehaviour {
 private:
  void OnStarted();
  void HandleSpawned(Sender spawner, TYDraggableObject& item);
  Routine YSetDynamic(Ref<TYDraggableObject> item);
};

// Seed boxes come out full.
class TYCSeedRespawnFixer : public TYBehaviour {
 public:
  int32_t originalNumberOfSeeds = 0;

 private:
  void OnStarted();
  void HandleSpawned(Sender spawner, TYDraggableObject& item);
};

// Eggs come out opened.
class TYCSpawnEggGood : public TYBehaviour {
 private:
  void OnStarted();
  void HandleSpawned(Sender spawner, TYDraggableObject& item);
};

}
