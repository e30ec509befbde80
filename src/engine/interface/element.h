#pragma once
#include "engine/interface/rect_transform.h"

namespace Tillory {

// Something on a canvas. It brings its rectangle with it.
class [[not_recorded]] InterfaceElement : public Behaviour {
 public:
  RectTransform& Rectangle() const { return *rectangle; }

 protected:
  InterfaceElement();

 private:
  Ref<RectTransform> rectangle;
};

// Whether content has to put a rectangle on an object because of such a component.
bool NeedsRectangle(const ClassInfo& component);
RectTransform& NeedRectangle(SceneObject& object);

}
