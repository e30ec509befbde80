#pragma once
#include "extensions/rewards/hearts.h"

namespace Tillory::Custom {

// A heart that the beach gives away. It can be taken once it is enabled, and no save holds it.
class TYCHeart : public Extensions::FlyingHeart {
 public:
  // A copy rises from that place, and can be taken then. None does when there is no gift left to win.
  static void Give(const Ref<SceneObject>& heartPrefab, Vector2 place, float height);
  void EnableMe();

 protected:
  void OnCreated() override;
  void Leave(bool isCounted) override;

 private:
  Routine Rise(float height);
};

}
