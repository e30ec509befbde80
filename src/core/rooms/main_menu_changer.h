#pragma once
#include "engine/engine.h"

namespace Tillory::Custom {

// Chooses the scenery of the title: in layers that move, or flat on a weak device. The other one gives up its pictures.
class TYCMainMenuChanger : public Behaviour {
 public:
  Ref<SceneObject> paralax, noParalax;

  void SetLowEnd() { Use(noParalax, paralax); }
  void SetHighEnd() { Use(paralax, noParalax); }

 private:
  void OnCreated();
  static void Use(const Ref<SceneObject>& scenery, const Ref<SceneObject>& other);
  static void RemoveDeviceAtlass(SceneObject& scenery);
};

}
