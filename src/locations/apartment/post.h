#pragma once
#include "core/interactive.h"
#include "core/pool/click_spawner.h"

namespace Tillory::Custom::Apartment {

// A parcel: a tap lets a heart fly out, then it goes with a puff and tells the machine of its parent "OnSendClick". Its
// first child is the closed box, its third the open one. A save finishes all that at once.
class TYCApartmentGiftBox : public TYInteractive {
 public:
  [[needed]] Ref<Transform> flyHere;
  Ref<AudioClip> poofSound;
  [[needed]] Ref<SceneObject> heart;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine FlyToBox();
  void PlayParticle();
  void ResetBox();
  void OnBeforeSave() { ResetBox(); }

  Vector3 startPos;  // of the heart
  bool isOpen = false;
};

// Now and then it has the spawner beside it put a letter into a free letter box, as long as there are letters.
class TYCApartmentLetterSpawner : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<Transform>> spawnTargets;
  int32_t waitTime = 180;  // seconds

 private:
  void OnStarted();
  void SpawnLetters();
  Routine Spawn();

  Ref<TYClickSpawner> spawner;
  bool isWaiting = false;
};

}
