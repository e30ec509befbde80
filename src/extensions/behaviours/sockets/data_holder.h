#pragma once
#include "core/pool/weak_object_reference.h"
#include "engine/engine.h"

namespace Tillory::Extensions {

// Values that a thing carries for those who meet it: how it fits into a bag, which key it is. Each reader gives them
// its own meaning.
class TYEDataHolder : public Behaviour {
 public:
  bool bools = false;
  std::vector<Flag> boolsArray;
  int32_t ints = 0;
  float floats = 0;
  std::string strings;
  Color colors{0, 0, 0, 0};
  std::vector<Ref<SceneObject>> sceneObjectsArray;
};

// Puts one of two pieces of scenery below itself: the plainer one on a device with little memory.
class SaveNoSaveTemplateLoader : public Behaviour {
 public:
  // A saved room holds the scenery itself: a loader that is restored must not bring a second one.
  [[not_saved]] WeakObjectReference _lowEndTemplate, _highEndTemplate;

 private:
  void OnCreated();
};

}
