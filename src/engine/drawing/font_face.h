#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"

namespace Tillory {

class Surface;

// A font file as it is baked: refused as a whole when a byte of it is wrong.
std::string PackFontFile(std::string_view file);
std::string UnpackFontFile(std::string_view packed);  // empty when it is damaged

// A letter, or several that have grown together, as a picture. All measures are shares of the font size.
struct ShapedGlyph {
  uint32_t glyph;
  int letter;  // the first that it stands for, counted in the text
  Vector2 offset;
  float advance;
};

struct GlyphPicture {
  const Surface* surface = nullptr;  // none for what leaves no ink
  Rect part;                         // in pixels of the surface
  Rect place;                        // around the glyph's origin, in shares of the font size
};

// One font file: knows its characters, how they stand beside one another, and what they look like.
class FontFace {
 public:
  // The same one for all fonts. None, and one warning, when the file is missing or damaged.
  static FontFace* Find(const std::string& file);
  ~FontFace();

  bool Has(char32_t character) const;
  void Shape(std::u32string_view text, std::vector<ShapedGlyph>& glyphs) const;

  // Only while something is drawn. The picture is sharp when a font size covers that many pixels of the target.
  const GlyphPicture& Picture(uint32_t glyph, float pixels, bool isBold, bool isItalic) const;

  // All letters are drawn over with a round pen, so that they look like the game's toys; bold ones with a wider one.
  static float PenWidth(bool isBold) { return isBold ? 0.1f : 0.05f; }

 private:
  FontFace();
  bool Open(std::string file);
  GlyphPicture Draw(uint32_t glyph, int pixels, bool isBold, bool isItalic) const;

  struct Handles;
  std::unique_ptr<Handles> handles;
  std::string content;
  uint32_t place = 0;  // among all faces
};

// The language of the texts, "ja", "ko", "zh-Hans" or "zh-Hant": the same Chinese character differs between them. To be
// chosen before texts are shown.
void SetTextLanguage(std::string_view code);

}
