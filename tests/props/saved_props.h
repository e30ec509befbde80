#pragma once
#include "core/behaviour.h"

namespace Tillory::Test {

// Its settings can be saved apart from its room.
class RememberingLamp : public TYBehaviour {
 public:
  int32_t watts = 0;
  Ref<SceneObject> shade;
  std::string word;
  std::vector<int32_t> numbers;
};

// Can't be saved.
class BrokenLamp : public Behaviour {
 public:
  [[property(light, Light, SetLight)]] float Light() const { return bulb->LocalPosition().x; }
  void SetLight(float) {}

 private:
  Ref<Transform> bulb;
};

}
