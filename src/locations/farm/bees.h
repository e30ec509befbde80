#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory {
class StateMachine;
}
namespace Tillory::Core {
class TYClickableObject;
class TYClickSpawner;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

// Bees visit the bushes, which bear fruit then, and bring honey home; that flows into jars.
namespace Tillory::Custom::FarmHouse {

// A bush in bloom. After a bee's visit the blossom makes room for a fruit from the spawner beside this, and when that
// is picked it grows again.
class TYCFlowerForBees : public TYBehaviour {
 public:
  Ref<Extensions::TYEInstantiateParticleSystem> partInst;
  [[needed]] Ref<SpriteRenderer> flower;  // shows while it is in bloom
  [[needed]] Ref<TYSocket> sock;          // holds the fruit
  bool hasBeenPollened = false;
  std::vector<Ref<TYDraggableObject>> spawnedItems;  // fruit that is still growing

  bool IsInBloom() const { return flower->IsEnabled(); }
  void StartPollenning();
  void Pollening();
  void StartGrowCoroutine();

 private:
  Routine OnStarted();
  void ResetItems();
  void Spawner_OnDraggableSpawned(Sender, TYDraggableObject& fruit);
  void Sock_OnReceivedObject();
  void Sock_OnRemovedObject();
  Routine GrowFruit(Ref<TYDraggableObject> fruit);
  Routine GrowFlower();

  Ref<TYClickSpawner> spawner;
  RoutineHandle tempCor;
};

// The bees of a hive, its children. A tap sends them all to one bush in bloom.
class TYCBees : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<TYCFlowerForBees>> flowers;
  [[needed]] Ref<Transform> beginPos;  // the hole of the hive
  Ref<AudioClip> buzzSound;
  Ref<StateMachine> honeyPlace;  // hears "OnTrigger" when the first one is back
  bool getHoneyCooldown = false;
  bool isOnCooldown = false;
  int32_t beesNumberOut = 0;

  void ResetCooldown() { getHoneyCooldown = isOnCooldown = false; }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void DeActiveteSprites(bool state);
  Routine MoveToFlowerAnimationManager(Ref<TYCFlowerForBees> flower);
  Routine MoveToFlower(Ref<Transform> bee, Ref<TYCFlowerForBees> flower);
  void ComeHome(Transform& bee);

  OwnSound ac{*this, buzzSound, {.loop = true}};
};

// A jar for honey: the children of its sprites are its levels, of which one shows. Thrown away, it comes back empty.
class TYCFarmHouseHoneyJar : public TYBehaviour {
 public:
  int Level() const;  // or -1
  void ShowLevel(int level);

 private:
  void OnStarted();
  void Empty() { ShowLevel(0); }
};

// The honey tap: its button fills the jar in the socket, a level at a time. The machine beside this counts the steps of
// honey that are in store as "counter", and calls ShowStore.
class TYCFarmHouseHoneySocket : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> bar;
  [[needed]] Ref<TYSocket> socket;
  [[needed]] Ref<TYClickableObject> click;
  float offset = 0;             // what the bar rises by with each step
  Vector3 beginBarPos;          // where it is when the store is empty
  int32_t spriteLastIndex = 0;  // how many levels a jar has
  bool hasBeenPressed = false;  // it pours
  Ref<AudioClip> pourHoney;

  void ShowStore();

 private:
  Routine OnStarted();
  void Click_OnPointerDown();
  Routine FillJar(Ref<TYDraggableObject> jar);
  bool PourALevel(const Ref<TYDraggableObject>& jar);  // false when the jar is full, or the store empty

  Ref<StateMachine> honey;
};

}
