#pragma once
#include "engine/interface/element.h"

namespace Tillory {

class Painter;

// An element that can be seen: a picture, a text. Where it lies, the interface takes touches, also where it is clear.
class [[not_recorded]] Graphic : public InterfaceElement {
 public:
  Color color;
  bool takesPointers = true;

  // How large it would like to be, in units of the interface.
  virtual Vector2 PreferredSize() const = 0;
  virtual void Draw(Painter& painter) const = 0;

  // A control dims what shows it, without a change of its colour.
  void SetShade(const Color& value) { shade = value; }

 protected:
  Color ShownColor() const { return color * shade; }

 private:
  Color shade;
};

}
