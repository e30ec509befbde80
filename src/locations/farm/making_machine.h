#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/sockets/spawner_recycler.h"

namespace Tillory::Core {
class TYClickSpawner;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::FarmHouse {

// Makes something of what the farm grows: pies of apples, cheese of milk, hats of wool. A machine of states calls
// CheckDraggable a while after the press.
class TYCFarmHouseMakingMachine : public TYBehaviour {
 public:
  // One for each word that the TYEDataHolder of a thing may say.
  Ref<TYClickSpawner> appleSpawner, orangeSpawner, strawberrySpawner, tomatoSpawner, eggSpawner, milkSpawner,
      wool1Spawner, potatoSpawner, cornSpawner, wheatSpawner, cucumberSpawner, raspberrySpawner, bucket1Spawner,
      bucket2Spawner, bucket3Spawner, bucket4Spawner, bucket5Spawner, bucket6Spawner, bucket7Spawner, bucket8Spawner,
      bucket9Spawner, bucket10Spawner;
  Ref<AudioClip> successSound, failSound;
  Ref<Extensions::TYEInstantiateParticleSystem> instPart;

  // A box ("Box_" in its name) goes home, and what it holds is used.
  void CheckDraggable(Ref<SceneObject> item);

 private:
  Ref<TYClickSpawner> SpawnerFor(const TYDraggableObject& item) const;
};

// Its button: what lies in the first socket below it can't be taken out any more.
class TYCFarmHouseMakingMachineButton : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// Beside the spawners of the farm, which never run out.
class TYCFarmHouseConveyorBeltFixer : public Extensions::SpawnerRecycler {
 public:
  std::vector<RSceneObject> spawnedList;

 private:
  std::vector<RSceneObject>& Rotation() override { return spawnedList; }
};

}
