#pragma once
#include "core/behaviour.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEFoodItem;
}

namespace Tillory::Custom::FarmHouse {

// A bucket of milk that is held over it pours itself out, and a button fills a bottle or a cup ("Milk_0" and "cup_" in
// their names) from its tank. Buckets are as TYCFarmHouseCow fills them.
class TYCFarmHouseMilkMachine : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> startButton;
  [[needed]] Ref<TYSocket> bucketSucket;  // notices buckets, and holds none
  [[needed]] Ref<TYSocket> glassSocket;
  [[needed]] Ref<Transform> milkQuantity;  // its height is the level of the tank: 1 is full
  bool canPour = true;
  Ref<AudioClip> finishSound, pourMilk;
  bool cooldown = false;
  Vector2 bucketOffsetOnSocket{0.2f, -0.3f};
  bool hasBeenClicked = false;  // a glass is being filled

  void Cooldown();

 private:
  void OnStarted();
  void OnBeforeSave();
  void BucketSucket_OnDraggableEnterOverMe(TYSocket&, TYDraggableObject& bucket, Vector2);
  void GlassSocket_OnReceivedObject(TYSocket&, TYDraggableObject& glass);
  void StartButton_OnPointerDown();
  Routine Pour(Ref<Transform> milk);
  Routine MoveBack(Ref<Transform> milk);
  void LetGoOfBucket();
  Routine FillBottle(Ref<Extensions::TYEFoodItem> glass);
  void Finish(const Ref<Extensions::TYEFoodItem>& glass);
  float Level() const;
  void SetLevel(float level);

  Ref<TYDraggableObject> poured;  // hangs over it, tipped
  Ref<Transform> source;          // the milk in a bucket, while it runs into the tank
  RoutineHandle pouring, flowing;
};

}
