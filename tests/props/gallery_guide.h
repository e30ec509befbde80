#pragma once
#include "engine/engine.h"

namespace Tillory::Test {

// Leads a script to the places of the gallery.
class GalleryGuide : public Behaviour {
 public:
  void Show(SceneObject& place);
};

}
