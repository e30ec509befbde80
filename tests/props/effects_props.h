#pragma once
#include "engine/engine.h"

namespace Tillory {
class Mesh;
}

namespace Tillory::Test {

// Hangs between two objects, as the line beside it shows.
class Rope : public Behaviour {
 public:
  Ref<SceneObject> from, to;
  float sag = 0.5f;

 private:
  void OnLateFrame();
};

// A drink: a sip empties the glass by a quarter, and an empty one is filled again.
class Drink : public Behaviour {
 public:
  float level = 1;
  void Sip() { level = level > 0.1f ? level - 0.25f : 1; }

 private:
  void OnLateFrame();
  float shown = 0;
};

// Comes and goes bit by bit.
class Vanishing : public Behaviour {
 private:
  void OnFrame();
};

// A cloth in the wind.
class Banner : public Behaviour {
 private:
  void OnStarted();
  void OnLateFrame();
  void OnDestroyed();
  Ref<Mesh> cloth;
};

}
