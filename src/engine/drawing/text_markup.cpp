/*
 * Splits a text into letters and the styles they are set in. ReadMarkup goes through it from front
 * to back and hands what stands between angle brackets to a MarkupReader, which holds what is
 * open: counters for bold and italic, stacks for sizes and colours. A tag that is understood may
 * add a style to the list, and the letters after it refer to the newest one by index.
 */
#include "engine/drawing/text_markup.h"

#include <charconv>

#include "engine/drawing/text_letters.h"

namespace Tillory {

static bool ReadHexColor(std::string_view digits, Color& color) {
  uint32_t value = 0;
  auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
  if (error != std::errc() || end != digits.data() + digits.size() || (digits.size() != 6 && digits.size() != 8))
    return false;
  // Six digits get full alpha: FF8800 becomes FF8800FF, read below as 255, 136, 0, 255.
  if (digits.size() == 6) value = value << 8 | 0xFF;
  auto channel = [&](int shift) { return static_cast<uint8_t>(value >> shift); };
  color = Color32(channel(24), channel(16), channel(8), channel(0));
  return true;
}

static bool ReadTextColor(std::string_view name, Color& color) {
  static constexpr std::pair<std::string_view, std::string_view> names[] = {
      {"aqua", "00FFFF"},   {"black", "000000"},     {"blue", "0000FF"},    {"brown", "A52A2A"},
      {"cyan", "00FFFF"},   {"darkblue", "0000A0"},  {"fuchsia", "FF00FF"}, {"green", "008000"},
      {"grey", "808080"},   {"lightblue", "ADD8E6"}, {"lime", "00FF00"},    {"magenta", "FF00FF"},
      {"maroon", "800000"}, {"navy", "000080"},      {"olive", "808000"},   {"orange", "FFA500"},
      {"purple", "800080"}, {"red", "FF0000"},       {"silver", "C0C0C0"},  {"teal", "008080"},
      {"white", "FFFFFF"},  {"yellow", "FFFF00"}};
  if (name.starts_with('#')) return ReadHexColor(name.substr(1), color);
  for (auto& [known, digits] : names) {
    if (known == name) return ReadHexColor(digits, color);
  }
  return false;
}

namespace {
class MarkupReader {
 public:
  explicit MarkupReader(const TextSettings& settings)
      : isBold(settings.style == FontStyle::Bold || settings.style == FontStyle::BoldAndItalic),
        isItalic(settings.style == FontStyle::Italic || settings.style == FontStyle::BoldAndItalic),
        sizes{settings.fontSize} {}

  // True when it was understood.
  bool Apply(std::string_view tag) {
    if (tag == "b") return ++bold;
    if (tag == "i") return ++italic;
    // Gives the count before it is lowered, or false at zero, so a stray closing tag is refused
    // and the count can't go negative.
    if (tag == "/b") return bold && bold--;
    if (tag == "/i") return italic && italic--;
    // The first size comes from the settings and stays, since Style() needs one at the back.
    if (tag == "/size") return sizes.size() > 1 && (sizes.pop_back(), true);
    if (tag == "/color") return !colors.empty() && (colors.pop_back(), true);
    if (tag.starts_with("size=")) {
      // Whole numbers from 1 to 65535. With 12.5, reading stops at the point instead of the end,
      // and the tag is refused.
      uint16_t size = 0;
      auto [end, error] = std::from_chars(tag.data() + 5, tag.data() + tag.size(), size);
      if (error != std::errc() || end != tag.data() + tag.size() || size == 0) return false;
      sizes.push_back(size);
      return true;
    }
    Color color;
    if (!tag.starts_with("color=") || !ReadTextColor(tag.substr(6), color)) return false;
    colors.push_back(color);
    return true;
  }
  LetterStyle Style() const {
    return {sizes.back(), isBold || bold > 0, isItalic || italic > 0, !colors.empty(),
            colors.empty() ? Color() : colors.back()};
  }

 private:
  bool isBold, isItalic;
  int bold = 0, italic = 0;
  std::vector<float> sizes;
  std::vector<Color> colors;
};
}

StyledText ReadMarkup(std::string_view text, const TextSettings& settings) {
  MarkupReader reader(settings);
  StyledText styled;
  styled.styles = {reader.Style()};
  while (!text.empty()) {
    size_t end = settings.hasMarkup && text[0] == '<' ? text.find('>') : text.npos;
    // Of a refused tag only the opening bracket is taken as a letter below; what follows it is
    // read afresh and may hold a tag itself.
    if (end != text.npos && reader.Apply(text.substr(1, end - 1))) {
      text.remove_prefix(end + 1);
      LetterStyle style = reader.Style();
      // Indexes have 16 bits; once the list is full, later letters keep its last style.
      if (!(style == styled.styles.back()) && styled.styles.size() < 0xFFFF) styled.styles.push_back(style);
      continue;
    }
    char32_t letter = TakeLetter(text);
    if (letter == '\r') continue;
    styled.letters += letter;
    styled.styleOf.push_back(static_cast<uint16_t>(styled.styles.size() - 1));
  }
  styled.styleOf.push_back(static_cast<uint16_t>(styled.styles.size() - 1));
  return styled;
}

}
