/*
 * Sets marked-up text into lines of placed glyphs and draws the result. Each paragraph is split
 * into runs of one font face and style, which are shaped into glyphs and grouped in clusters;
 * lines are then broken between clusters and their glyphs moved to their final places. Alignment
 * comes last because it may depend on the widest line. Layout has y pointing up from 0 at the top
 * of the text, so lines lie at negative heights, and drawing picks glyph pictures to suit the size
 * on screen.
 */
#include "engine/drawing/text_layout.h"

#include "engine/drawing/font.h"
#include "engine/drawing/font_face.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/text_letters.h"
#include "engine/drawing/text_markup.h"

namespace Tillory {

// The same for all fonts, so that languages take up the same room. Digits and capitals stand in the middle.
static constexpr float lineAscent = 0.95f, lineDescent = 0.25f;

namespace {
// What a line is made of: one letter, or some that can't be parted.
struct LetterCluster {
  int letter;
  // The cluster's glyphs reach up to the first glyph of the next cluster, or to the end of the
  // paragraph's glyphs.
  int firstGlyph;
  float width;
};

class TextSetter {
 public:
  TextSetter(const Font& font, std::string_view text, const TextSettings& settings, float width)
      : font(font), settings(settings), width(width), text(ReadMarkup(text, settings)) {}

  TextLayout Run() {
    const std::u32string& letters = text.letters;
    // The end itself is included, so a text that closes with a line break gets an empty last line:
    // "a" and a break make two lines.
    for (size_t begin = 0; begin <= letters.size();) {
      size_t end = std::min(letters.find(U'\n', begin), letters.size());
      SetParagraph(begin, end);
      begin = end + 1;
    }
    layout.size.y = -bottom;
    Align();
    // The layout is moved out, so a setter can run only once.
    return std::move(layout);
  }

 private:
  struct Line {
    size_t endOfGlyphs;
    float width;
  };

  void SetParagraph(size_t begin, size_t end) {
    glyphs.clear();
    clusters.clear();
    for (size_t i = begin, next; i < end; i = next) {
      FontFace& face = FaceAt(i, nullptr);
      next = i + 1;
      // A tab is a run of its own, since its width depends on where in the line it falls.
      if (text.letters[i] != '\t') {
        while (next < end && text.letters[next] != '\t' && text.styleOf[next] == text.styleOf[i] &&
               &FaceAt(next, &face) == &face)
          ++next;
      }
      Shape(face, i, next);
    }
    size_t first = 0;
    // Runs at least once, so that an empty paragraph still takes up a line. FindLineEnd moves on
    // by at least one cluster while there are some, which ends the loop.
    do {
      size_t last = FindLineEnd(first);
      SetLine(first, last, begin, end);
      first = last;
    } while (first < clusters.size());
  }

  // What is never seen by itself stays with its neighbour.
  FontFace& FaceAt(size_t letter, FontFace* neighbour) const {
    char32_t code = text.letters[letter];
    bool isMark = (code >= 0x300 && code < 0x370) || (code >= 0x200B && code < 0x2010) || code == 0x2060 ||
                  (code >= 0xFE00 && code < 0xFE10) || code == 0xFEFF || code == 0xAD || code < ' ';
    if (isMark) return neighbour ? *neighbour : *font.Faces().front();
    // A no-break space takes the face of a plain space. It isn't a space to IsSpace, so it doesn't
    // allow a break.
    return font.FaceOf(code == 0xA0 ? U' ' : code);
  }

  void Shape(const FontFace& face, size_t begin, size_t end) {
    const LetterStyle& style = text.Style(begin);
    shaped.clear();
    std::u32string_view letters(text.letters);
    // A tab is shaped as a space, whose width WidthAt later multiplies into the distance between
    // tab stops.
    face.Shape(letters[begin] == '\t' ? U" " : letters.substr(begin, end - begin), shaped);
    for (auto& glyph : shaped) {
      int letter = static_cast<int>(begin) + glyph.letter;
      if (clusters.empty() || clusters.back().letter != letter)
        clusters.push_back({letter, static_cast<int>(glyphs.size()), 0});
      Vector2 offset = glyph.offset * style.size;
      float advance = glyph.advance * style.size, pen = FontFace::PenWidth(style.isBold) * style.size;
      // Glyphs without an advance, such as accents set over a letter, aren't widened by the pen.
      // One that advances 10 with a pen of 1 takes up 11 and is shifted by 0.5, which centers it.
      if (advance > 0) advance += pen;
      offset.x += clusters.back().width + pen / 2;
      clusters.back().width += advance;
      glyphs.push_back(
          {&face, glyph.glyph, offset, style.size, style.isBold, style.isItalic, style.hasColor, style.color});
    }
  }

  float WidthAt(size_t cluster, float x) const {
    auto& [letter, firstGlyph, clusterWidth] = clusters[cluster];
    if (text.letters[letter] != '\t') return clusterWidth;
    float stop = clusterWidth * settings.tabSize;
    // Fills up to the next stop: with stops every 20, a tab at 30 is 10 wide and one at 20 is 20
    // wide. The extra 0.001 lets a position that rounding left just short of a stop count as on
    // it, instead of giving a tab of almost no width.
    return stop > 0 ? stop * (std::floor(x / stop + 1.001f)) - x : 0;
  }

  static bool IsSpace(char32_t code) { return code == ' ' || code == '\t' || code == 0x3000 || code == 0x200B; }
  static bool IsChineseOrJapanese(char32_t code) {
    return (code >= 0x2E80 && code < 0xA000) || (code >= 0xF900 && code < 0xFB00) ||
           (code >= 0xFF00 && code < 0xFFF0) || (code >= 0x20000 && code < 0x40000);
  }
  // No line begins with a mark that closes something, or ends with one that opens it.
  static bool MayBreak(char32_t before, char32_t after) {
    constexpr std::u32string_view closing =
        U"、。，．：；！？）］｝」』】〉》〕・ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ,.:;!?)]}%…”’";
    constexpr std::u32string_view opening = U"（［｛「『【〈《〔([{“‘";
    // Spaces stay at the end of the line before, where they may stick out, so that no wrapped line
    // begins with them.
    if (IsSpace(after)) return false;
    if (IsSpace(before) || before == '-' || before == 0xAD) return true;
    return (IsChineseOrJapanese(before) || IsChineseOrJapanese(after)) && closing.find(after) == closing.npos &&
           opening.find(before) == opening.npos;
  }

  size_t FindLineEnd(size_t first) const {
    float x = 0;
    size_t lastBreak = first;
    for (size_t i = first; i < clusters.size(); ++i) {
      char32_t code = text.letters[clusters[i].letter];
      // The break lies before cluster i. In a width of 10 with letters 3 wide, "ab cd" exceeds it
      // at c, where the break after the space is found; "abcd" has none and is cut before d.
      if (i > first && MayBreak(text.letters[clusters[i].letter - 1], code)) lastBreak = i;
      x += WidthAt(i, x);
      // A word that is wider than a line is broken anywhere.
      if (x > width && i > first && !IsSpace(code)) return lastBreak > first ? lastBreak : i;
    }
    return clusters.size();
  }

  void SetLine(size_t first, size_t last, size_t begin, size_t end) {
    // An empty line is as high as the text around it.
    float highest = first < last ? 0 : text.Style(end).size;
    size_t lastLetter = last < clusters.size() ? clusters[last].letter : end;
    // Spaces count for the height too, although they leave no glyphs.
    for (size_t i = first < clusters.size() ? clusters[first].letter : begin; i < lastLetter; ++i)
      highest = std::max(highest, text.Style(i).size);
    float top = layout.lineCount++ ? -nextTop : 0, baseline = top - lineAscent * highest;
    float height = (lineAscent + lineDescent) * highest;
    bottom = std::min(bottom, top - height);
    // At size 20 the baseline lies 19 below the top and the line is 24 high. A spacing of 1.5 puts
    // the next top at 36, while the bottom stays at -24, so spacing after the last line doesn't
    // add to the text's height.
    nextTop = -top + height * settings.lineSpacing;

    float x = 0, inked = 0;
    for (size_t i = first; i < last; ++i) {
      size_t endOfGlyphs = i + 1 < clusters.size() ? clusters[i + 1].firstGlyph : glyphs.size();
      bool isSpace = IsSpace(text.letters[clusters[i].letter]);
      for (size_t place = clusters[i].firstGlyph; place < endOfGlyphs && !isSpace; ++place) {
        PlacedGlyph& glyph = layout.glyphs.emplace_back(glyphs[place]);
        glyph.origin += {x, baseline};
      }
      x += WidthAt(i, x);
      // Trailing spaces are left out of the line's width, or they would push centered and
      // right-aligned text to the left.
      if (!isSpace) inked = x;
    }
    lines.push_back({layout.glyphs.size(), inked});
    layout.size.x = std::max(layout.size.x, inked);
  }

  void Align() {
    float share = settings.alignment == TextAlignment::Left     ? 0
                  : settings.alignment == TextAlignment::Center ? 0.5f
                                                                : 1;
    // Without a limit the widest line is what the others align to. In a width of 100, a line of 60
    // moves by 20 when centered and by 40 when set right.
    float full = std::isfinite(width) ? width : layout.size.x;
    size_t glyph = 0;
    for (auto& line : lines) {
      for (; glyph < line.endOfGlyphs; ++glyph) layout.glyphs[glyph].origin.x += (full - line.width) * share;
    }
  }

  const Font& font;
  const TextSettings& settings;
  const float width;
  const StyledText text;
  TextLayout layout;
  std::vector<Line> lines;
  // The next top is counted downwards as a positive number, the bottom as a negative height.
  float nextTop = 0, bottom = 0;
  // Of the paragraph at hand; a glyph's origin counts from its cluster.
  std::vector<PlacedGlyph> glyphs;
  std::vector<LetterCluster> clusters;
  std::vector<ShapedGlyph> shaped;
};
}

TextLayout LayOutText(const Font& font, std::string_view text, const TextSettings& settings, float width) {
  // FaceAt falls back on the first face, so a font without one must not get further than this.
  if (font.Faces().empty() || text.empty()) return {};
  return TextSetter(font, text, settings, width).Run();
}

void DrawText(Painter& painter, const TextLayout& layout, const Matrix2D& place, const Color& color) {
  // Under uneven scaling the longer axis decides, so the glyph picture has enough pixels in both
  // directions.
  float pixels = std::max(place.right.Length(), place.up.Length()) * painter.PixelsPerUnit();
  for (auto& glyph : layout.glyphs) {
    auto& picture = glyph.face->Picture(glyph.glyph, glyph.size * pixels, glyph.isBold, glyph.isItalic);
    if (!picture.surface) continue;
    Vector2 low = glyph.origin + picture.place.Min() * glyph.size,
            high = glyph.origin + picture.place.Max() * glyph.size;
    auto across = [&](float x) { return Vertex::Share(x / static_cast<float>(picture.surface->Width())); };
    uint16_t left = across(picture.part.x), right = across(picture.part.x + picture.part.width);
    uint16_t bottom = across(picture.part.y), top = across(picture.part.y + picture.part.height);
    // A color from the markup replaces the text's color but still fades with it: alphas of 0.5 and
    // 0.5 give 0.25.
    Color32 mixed = Premultiplied(glyph.hasColor ? glyph.color.WithAlpha(glyph.color.a * color.a) : color);
    painter.AddQuad(*picture.surface, {{place.Point(low), left, bottom, mixed},
                                       {place.Point({high.x, low.y}), right, bottom, mixed},
                                       {place.Point(high), right, top, mixed},
                                       {place.Point({low.x, high.y}), left, top, mixed}});
  }
}

}
