#pragma once
#include <stdexcept>

#include "engine/drawing/camera.h"

namespace Tillory::Test {

// Counts how often it came into view and left it.
class Onlooker : public Behaviour {
 public:
  int seen = 0, unseen = 0;

 private:
  void OnSeen() { ++seen; }
  void OnUnseen() { ++unseen; }
};

// Comes down over a camera's picture, further each time.
class Curtain : public Behaviour {
 public:
  Ref<Texture> texture;
  float height = 0;  // share of the picture
  int falls = 0;

  void Fall(Camera& camera) {
    ++falls;
    height += 0.4f;
    camera.Show(*texture, {0, 1 - height, 1, height});
  }
  void Fail() { throw std::runtime_error("the curtain is stuck"); }
};

}
