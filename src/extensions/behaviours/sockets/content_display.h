#pragma once
#include "core/pool/click_spawner.h"

namespace Tillory::Extensions {

// Shows how full the spawner on its object still is: the biscuits in a jar.
class TYESpawnerContentDisplay : public TYBehaviour {
 public:
  Ref<Transform> stateObjectsParent;  // its children are the levels, the lowest first
  Ref<Transform> emptyState;
  bool useIncremental = false;  // the lower levels are shown too
  float delay = 0;              // seconds until what has come back counts, and can be handed out again
  [[property(Spawner, Spawner, SetSpawner)]] Ref<TYClickSpawner> Spawner() const;
  void SetSpawner(const Ref<TYClickSpawner>& value) { spawner = value; }

  void Refresh();  // for those who have changed the spawner's itemsLeft

 private:
  void OnEnabled();
  Routine OnStarted();
  void OnAdded();
  int GetWaitingItems();

  mutable Ref<TYClickSpawner> spawner;
  bool started = false;
  std::vector<double> delays;  // until when each waits
};

// The same for any spawner, and for levels that loads find by their identifier. It only follows what goes and comes.
class TYESpawnerContentDisplayOptimized : public TYBehaviour {
 public:
  RSceneObject stateObjectsGO, emptyStateGO;
  bool useIncremental = false;

  void Refresh();

 private:
  void OnStarted();

  Ref<TYSpawnerBase> spawner;
};

}
