#pragma once
#include <string_view>

namespace Tillory {

inline constexpr char32_t brokenLetter = 0xFFFD;

// Takes the next character of a text in UTF-8. What can't be one reads as a broken letter, byte by byte.
inline char32_t TakeLetter(std::string_view& text) {
  auto byte = [&](size_t place) { return static_cast<unsigned char>(place < text.size() ? text[place] : 0); };
  unsigned char first = byte(0);
  size_t length = first < 0x80 ? 1 : first < 0xC2 ? 0 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : first < 0xF5 ? 4 : 0;
  char32_t letter = length == 1 ? first : length ? first & (0x7F >> length) : brokenLetter;
  for (size_t i = 1; i < length; ++i) {
    if ((byte(i) & 0xC0) != 0x80) length = 0;
    letter = letter << 6 | (byte(i) & 0x3F);
  }
  constexpr char32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
  if (length == 0 || letter < least[length] || letter > 0x10FFFF || (letter >= 0xD800 && letter < 0xE000)) {
    letter = brokenLetter;
    length = 1;
  }
  text.remove_prefix(length);
  return letter;
}

}
