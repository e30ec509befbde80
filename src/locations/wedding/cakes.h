#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/food/sliced_cake.h"

namespace Tillory::Custom {

// Beside the spawner of the cake counter, on which there is always a whole cake.
class TYCWeddingSpawnFullCake : public Extensions::CakeDispenser {
 public:
  float waitTime = 0;                                // seconds until the next one comes
  std::vector<Ref<TYDraggableObject>> missingSlice;  // only stored: cakes call their slices back

 protected:
  float SecondsToNextCake() const override { return waitTime; }
};

// Beside a spawner of cakes: what lies on one that comes back goes home, too.
class TYCCakeSpawnNext : public TYBehaviour {
 private:
  void OnStarted();
  void Clear(Sender sender, TYBehaviour& cake);
};

// A button that sends the cake on the counter to the party.
class TYCWeddingCakeTransport : public TYInteractive {
 public:
  RSceneObject partySocket;
  [[needed]] Ref<TYSocket> storeSocket;
  float tweenLimit = 0;  // the local x to which the cake slides first
  RSceneObject buttonOn, buttonOff;
  Ref<AudioClip> clickSound, teleportSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave();
  Routine Send();
  void BackToOrigPos();
  void Light(bool isOn);

  Vector2 socketOrigPos;
  Ref<TYDraggableObject> cake;
  RoutineHandle sending;
  OwnSound clickContr{*this, clickSound}, telepContr{*this, teleportSound};
};

}
