#pragma once
#include "core/sockets/socket_tag.h"
#include "extensions/food/fragile.h"

namespace Tillory::Extensions {

class TYEFoodItem;

// A china cup that the coffee pot fills. It breaks in a fall, and hangs on its hook only when it is empty.
class TYECoffeeCup : public TYEFragile {
 public:
  Ref<Sprite> broken, brokenWithCoffee;
  [[needed]] Ref<Transform> growThis;  // the coffee: its scale is from 0 to 1
  bool isBroken = false;
  Vector3 rotate;  // of its picture, on the hook
  TYSocketTag hangedSocket;
  [[not_saved]] float breakingDistance = 3;
  Ref<Sprite> freshSprite;  // how it comes back; taken from it at the first start

  bool TakesCoffee();         // it is whole, not full, and not on its hook
  void StartGrowingCoffee();  // each call makes it grow faster
  void StopGrowingCoffee() { StopAllRoutines(); }

 protected:
  void OnCreated() override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject&, TYSocket&) override { Turn({}); }
  void Land(float height) override;
  void Renew() override;

 private:
  Routine GrowCoffee();
  float Level() const { return growThis ? growThis->LocalScale().x : 0; }
  void Spill();
  void Turn(const Vector3& angles);
};

// Beside a food item that is a drink: fills it again a while after it was drunk up, and before the game is saved.
class TYECoffeeRespawner : public TYBehaviour {
 public:
  int32_t timesChanged = 0;  // sips since it was filled

  void Refill();

 private:
  void OnStarted();
  void HandleStateChanged();
  void RefillNow();
  void OnBeforeSave() { RefillNow(); }

  Ref<TYEFoodItem> fooditem;
};

}
