#pragma once
#include <string>

#include "engine/drawing/font.h"
#include "engine/drawing/text_layout.h"
#include "engine/drawing/world_text.h"
#include "engine/interface/graphic.h"

namespace Tillory {

// A text within its rectangle. A size of 30 is a line some 30 units high.
class [[not_recorded]] InterfaceText : public Graphic {
 public:
  std::string text;
  Ref<Font> font;  // or none, for the game's own
  int32_t fontSize = 32;
  FontStyle fontStyle = FontStyle::Normal;
  TextAnchor alignment = TextAnchor::MiddleCenter;
  float lineSpacing = 1;
  bool richText = true;  // markup is applied
  bool wraps = true;     // lines end at the right edge; or else they go on beyond it
  bool shrinks = false;  // until all of it has room

  Vector2 PreferredSize() const override;  // in one line, or as many as it has itself
  void Draw(Painter& painter) const override;
  const TextLayout& Layout() const;  // from the upper left corner of the rectangle
  // From its upper left corner to where the layout begins.
  Vector2 Start() const;

 private:
  // What was laid out last.
  mutable TextLayout layout;
  mutable std::string knownText;
  mutable TextSettings knownSettings;
  mutable int32_t knownFont = -1;
  mutable Vector2 knownSize;
  mutable bool knownWraps = false, knownShrinks = false;
};

}
