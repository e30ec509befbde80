#pragma once
#include "engine/drawing/world_text.h"

namespace Tillory {

// A text in the world that is known apart from the others, and changes its font with the language.
class [[not_recorded]] RichLabel : public WorldText {
 public:
  float exactFontSize = 0;  // with a fraction; above 0 it counts in place of fontSize

 protected:
  float FontSize() const override { return exactFontSize > 0 ? exactFontSize : WorldText::FontSize(); }
};

}
