/*
 * Sees to it that interface elements and canvases have a rectangle: one already on the object is
 * used again, otherwise a new one is added.
 */
#include "engine/interface/element.h"

#include "engine/interface/canvas.h"

namespace Tillory {

bool NeedsRectangle(const ClassInfo& component) {
  return component.IsA(ClassTable<InterfaceElement>::info) || component.IsA(ClassTable<Canvas>::info);
}

RectTransform& NeedRectangle(SceneObject& object) {
  auto known = object.GetComponent<RectTransform>();
  return known ? *known : object.AddComponent<RectTransform>();
}

InterfaceElement::InterfaceElement() : rectangle(NeedRectangle(object)) {}

}
