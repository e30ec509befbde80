#pragma once
#include "core/interactive.h"
#include "core/toys/tags.h"

namespace Tillory::Extensions {

// A hair dye: moved over somebody's head it colours their hair, their hair extension and the curls on their rollers.
class TYEHairColor : public TYInteractive {
 public:
  TYTagsDefinitions::SensitiveType myTag;  // of the socket over which it works
  Color myColor;
  Ref<SceneObject> ps;  // an effect, shown in that colour
  Ref<AudioClip> effectSound;
  bool removeColor = false;  // it gives them their own colour back

 protected:
  void OnOverSocketDrag(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnDestroyed();

  Ref<SceneObject> createdPs;
};

}
