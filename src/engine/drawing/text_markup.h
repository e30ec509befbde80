#pragma once
#include <string_view>
#include <vector>

#include "engine/drawing/text_layout.h"

namespace Tillory {

struct LetterStyle {
  float size;
  bool isBold, isItalic;
  bool hasColor;
  Color color;
  bool operator==(const LetterStyle&) const = default;
};

// A text letter by letter, each with its place among the styles.
struct StyledText {
  std::u32string letters;
  std::vector<uint16_t> styleOf;  // one more than letters: the last one is what holds at the end
  std::vector<LetterStyle> styles;

  const LetterStyle& Style(size_t letter) const { return styles[styleOf[letter]]; }
};

// Applies the markup. What isn't understood, or closes what was never opened, stays in the text.
StyledText ReadMarkup(std::string_view text, const TextSettings& settings);

}
