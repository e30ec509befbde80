#pragma once
#include <limits>
#include <string_view>
#include <vector>

#include "engine/math.h"

namespace Tillory {

class Font;
class FontFace;
class Painter;

enum class FontStyle { Normal, Bold, Italic, BoldAndItalic };
enum class TextAlignment { Left, Center, Right };

// How a text is set. Sizes, and all that comes out, are in the same measure: 30 is a line some 30 high.
struct TextSettings {
  float fontSize = 13;
  FontStyle style = FontStyle::Normal;
  TextAlignment alignment = TextAlignment::Left;
  float lineSpacing = 1;
  float tabSize = 4;      // in widths of a space
  bool hasMarkup = true;  // <b> <i> <size=20> <color=red> <color=#FF8800> <color=#FF880080>
  bool operator==(const TextSettings&) const = default;
};

struct PlacedGlyph {
  const FontFace* face;
  uint32_t glyph;
  Vector2 origin;
  float size;
  bool isBold, isItalic;
  bool hasColor;  // of its own
  Color color;
};

// A text as it stands: from (0, 0) to the right and downwards.
struct TextLayout {
  std::vector<PlacedGlyph> glyphs;
  Vector2 size;
  int lineCount = 0;
};

// Breaks lines that grow wider than `width`: between words, and between any two Chinese or Japanese characters.
TextLayout LayOutText(const Font& font, std::string_view text, const TextSettings& settings,
                      float width = std::numeric_limits<float>::infinity());

// Draws it where `place` puts it in the world. The colour is that of letters without one; its alpha is for all.
void DrawText(Painter& painter, const TextLayout& layout, const Matrix2D& place, const Color& color);

}
