/*
 * Turns the text of an SVG into trimmed pixels with a size and a pivot. SvgCheck first walks the
 * text and refuses whatever is not on a short list of elements and attributes; on the way it notes
 * the viewBox and whether the picture is cut, which Draw needs for what follows. Then librsvg
 * measures and renders the drawing through cairo, the rows are turned bottom up, and a picture
 * that isn't cut loses its empty borders. Faults leave as a DrawingFault with the line to look at.
 */
#include "tools/bake/pictures_drawing.h"

#include <librsvg/rsvg.h>

#include <charconv>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <set>
#include <unordered_map>

namespace Tillory {

namespace {

// Chooses the check that CheckAttribute makes of a value: Number is exactly one number, Numbers a
// list of them, and Word one of the words listed with the attribute.
enum class SvgValue { Name, Link, Color, Number, Numbers, Transform, Path, Word };

struct SvgAttribute {
  SvgValue value;
  std::string_view words;
};

const std::unordered_map<std::string_view, SvgAttribute> svgAttributes{
    {"id", {SvgValue::Name}},
    {"href", {SvgValue::Link}},
    {"fill", {SvgValue::Color}},
    {"stroke", {SvgValue::Color}},
    {"d", {SvgValue::Path}},
    {"transform", {SvgValue::Transform}},
    {"patternTransform", {SvgValue::Transform}},
    {"viewBox", {SvgValue::Numbers}},
    {"stroke-dasharray", {SvgValue::Numbers}},
    {"xmlns", {SvgValue::Word, "http://www.w3.org/2000/svg"}},
    {"overflow", {SvgValue::Word, "hidden"}},
    {"fill-rule", {SvgValue::Word, "evenodd nonzero"}},
    {"stroke-linecap", {SvgValue::Word, "butt round"}},
    {"stroke-linejoin", {SvgValue::Word, "miter round"}},
    {"patternUnits", {SvgValue::Word, "userSpaceOnUse"}},
    {"x", {SvgValue::Number}},
    {"y", {SvgValue::Number}},
    {"cx", {SvgValue::Number}},
    {"cy", {SvgValue::Number}},
    {"r", {SvgValue::Number}},
    {"rx", {SvgValue::Number}},
    {"ry", {SvgValue::Number}},
    {"width", {SvgValue::Number}},
    {"height", {SvgValue::Number}},
    {"opacity", {SvgValue::Number}},
    {"stroke-width", {SvgValue::Number}},
    {"stroke-dashoffset", {SvgValue::Number}},
};

constexpr std::string_view svgElements = "svg defs g path circle ellipse use pattern";

bool IsOneOf(std::string_view word, std::string_view words) {
  while (!words.empty()) {
    size_t end = std::min(words.find(' '), words.size());
    if (words.substr(0, end) == word) return true;
    words.remove_prefix(std::min(end + 1, words.size()));
  }
  return false;
}

// Numbers as SVG writes them: separated by a comma, spaces, or nothing where that is clear.
struct SvgNumbers {
  std::string_view rest;

  void SkipSpace() {
    while (!rest.empty() && (std::isspace(static_cast<unsigned char>(rest[0])) || rest[0] == ','))
      rest.remove_prefix(1);
  }
  bool IsAtEnd() {
    SkipSpace();
    return rest.empty();
  }
  bool Read(float& number) {
    SkipSpace();
    // At most a sign and a point may stand before the first digit, as in "-.5". Asking for a digit
    // also keeps out "inf" and "nan", which from_chars would accept.
    size_t digits = rest.find_first_not_of("+-.");
    if (digits > 2 || digits >= rest.size() || !std::isdigit(static_cast<unsigned char>(rest[digits]))) return false;
    // from_chars takes a minus but no plus. It stops where the number ends, so "10-5" gives 10 and
    // then -5, and "1.5.5" gives 1.5 and then .5.
    if (rest[0] == '+') rest.remove_prefix(1);
    auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
    rest.remove_prefix(end - rest.data());
    return error == std::errc{};
  }
  // The flags of an arc may touch what follows them.
  bool ReadFlag() {
    // One character is one flag: in "5 5 0 0110 20" the flags are 0 and 1, and 10 and 20 remain as
    // the end point.
    SkipSpace();
    if (rest.empty() || (rest[0] != '0' && rest[0] != '1')) return false;
    rest.remove_prefix(1);
    return true;
  }
};

bool IsNumber(std::string_view text) {
  SvgNumbers numbers{text};
  float number;
  return numbers.Read(number) && numbers.IsAtEnd();
}

bool IsPath(std::string_view text) {
  SvgNumbers numbers{text};
  for (bool first = true; !numbers.IsAtEnd(); first = false) {
    // Each digit is how many numbers the command at the same place takes: C takes 6, A takes 7, Z
    // none. Small letters take as many, and so are looked up as capitals.
    constexpr std::string_view commands = "MLHVCSQTAZ", counts = "2211644270";
    size_t command = commands.find(std::toupper(static_cast<unsigned char>(numbers.rest[0])));
    if (command == commands.npos || (first && command != 0)) return false;
    numbers.rest.remove_prefix(1);
    int count = counts[command] - '0';
    if (count == 0) continue;
    // Further whole sets may follow without repeating the letter: "L1 2 3 4" is two lines, while
    // "L1 2 3" fails in its second set.
    do {
      for (int i = 0; i < count; ++i) {
        float number;
        if (!(count == 7 && (i == 3 || i == 4) ? numbers.ReadFlag() : numbers.Read(number))) return false;
      }
    } while (!numbers.IsAtEnd() && !std::isalpha(static_cast<unsigned char>(numbers.rest[0])));
  }
  return true;
}

bool IsTransform(std::string_view text) {
  SvgNumbers numbers{text};
  while (!numbers.IsAtEnd()) {
    size_t open = numbers.rest.find('(');
    // The name has to touch its parenthesis: "rotate (45)" yields "rotate " with a space, which
    // matches no word.
    if (open == text.npos || !IsOneOf(numbers.rest.substr(0, open), "translate scale rotate matrix")) return false;
    numbers.rest.remove_prefix(open + 1);
    float number;
    while (numbers.Read(number)) continue;
    if (numbers.rest.empty() || numbers.rest[0] != ')') return false;
    numbers.rest.remove_prefix(1);
  }
  return true;
}

bool IsColor(std::string_view text) {
  return text == "none" ||
         (text.size() == 7 && text[0] == '#' && text.find_first_not_of("0123456789abcdefABCDEF", 1) == text.npos);
}

// Reads just enough of an SVG to name the line of whatever doesn't belong into one.
struct SvgCheck {
  const std::string& text;
  size_t at = 0;
  std::set<std::string, std::less<>> names;
  // Targets with the place of their attribute. They wait for the end of the text, since an id may
  // come after its use.
  std::vector<std::pair<std::string, size_t>> links;
  size_t viewBoxAt = std::string::npos;
  std::vector<float> viewBox;
  bool isCut = false;

  int Line(size_t place) const {
    return 1 + std::count(text.begin(), text.begin() + std::min(place, text.size()), '\n');
  }
  [[noreturn]] void Fail(size_t place, std::string what) const { throw DrawingFault{Line(place), std::move(what)}; }

  // At the very end of the text this is false, which lets the loop in CheckElement run into its
  // fault instead of on.
  bool IsNext(std::string_view word) const { return text.compare(at, word.size(), word) == 0; }
  void SkipSpace() {
    while (at < text.size() && std::isspace(static_cast<unsigned char>(text[at]))) ++at;
  }
  size_t Find(std::string_view end, size_t from) const {
    size_t place = text.find(end, from);
    if (place == text.npos) Fail(at, "no " + std::string(end) + " closes this");
    return place;
  }
  std::string_view Name() {
    size_t start = at;
    while (at < text.size() && (std::isalnum(static_cast<unsigned char>(text[at])) || std::strchr(":-_", text[at])))
      ++at;
    return std::string_view(text).substr(start, at - start);
  }

  void Check() {
    if (IsNext("<?xml ")) at = Find("?>", at) + 2;
    for (SkipSpace(); at < text.size(); SkipSpace()) {
      if (IsNext("<!--")) {
        // Searches beyond the opening, so that its own dashes in "<!-->" can't close the comment.
        at = Find("-->", at + 4) + 3;
      } else if (IsNext("</")) {
        // Closing tags aren't matched with opening ones here; a wrong one fails later, when
        // librsvg parses the text.
        at = Find(">", at) + 1;
      } else if (text[at] == '<') {
        CheckElement();
      } else {
        Fail(at, "pictures hold no text");
      }
    }
    for (auto& [name, place] : links) {
      if (!names.contains(name)) Fail(place, "nothing here has the id " + name);
    }
    if (viewBox.size() != 4 || !(viewBox[2] > 0) || !(viewBox[3] > 0))
      Fail(viewBoxAt == text.npos ? 0 : viewBoxAt, "the svg element needs a viewBox of x, y, width and height");
  }

  void CheckElement() {
    size_t start = at++;
    std::string element(Name());
    if (!IsOneOf(element, svgElements))
      Fail(start, "<" + element + "> is not for pictures: they are made of path, circle, ellipse, g and use");
    for (SkipSpace(); !IsNext(">") && !IsNext("/>"); SkipSpace()) {
      size_t place = at;
      std::string_view name = Name();
      if (name.empty() || !IsNext("=") || at + 1 >= text.size() || !std::strchr("\"'", text[at + 1]))
        Fail(place, "this <" + element + "> is broken");
      size_t valueAt = at + 2, end = Find(std::string_view(text).substr(at + 1, 1), valueAt);
      CheckAttribute(element, name, std::string_view(text).substr(valueAt, end - valueAt), place);
      at = end + 1;
    }
    at += IsNext(">") ? 1 : 2;
  }

  void CheckAttribute(const std::string& element, std::string_view name, std::string_view value, size_t place) {
    auto found = svgAttributes.find(name);
    if (found == svgAttributes.end()) Fail(place, "pictures do without " + std::string(name));
    auto link = [&](std::string_view target) { links.emplace_back(std::string(target), place); };
    bool isSound = true;
    switch (found->second.value) {
      case SvgValue::Name:
        names.emplace(value);
        break;
      case SvgValue::Link:
        isSound = value.size() > 1 && value[0] == '#';
        if (isSound) link(value.substr(1));
        break;
      case SvgValue::Color:
        // "url(#sky)" has 9 characters: 5 before the name and 1 after it leave 3, "sky".
        if (value.starts_with("url(#") && value.ends_with(")"))
          link(value.substr(5, value.size() - 6));
        else
          isSound = IsColor(value);
        break;
      case SvgValue::Number:
        isSound = IsNumber(value);
        break;
      case SvgValue::Numbers: {
        SvgNumbers numbers{value};
        // The list has one more place than has been read, and the last is dropped: "0 0 100 50"
        // fills four of five.
        std::vector<float> list(1);
        while (numbers.Read(list.back())) list.emplace_back();
        list.pop_back();
        isSound = numbers.IsAtEnd();
        if (name == "viewBox") viewBox = list, viewBoxAt = place;
        break;
      }
      case SvgValue::Transform:
        isSound = IsTransform(value);
        break;
      case SvgValue::Path:
        isSound = IsPath(value);
        break;
      case SvgValue::Word:
        isSound = IsOneOf(value, found->second.words);
        if (name == "overflow") isCut = element == "svg";
        break;
    }
    if (isSound) return;
    std::string hint = found->second.value == SvgValue::Color ? ": colours are written #RRGGBB" : "";
    Fail(place, "cannot read " + std::string(name) + "=\"" + std::string(value.substr(0, 60)) + "\"" + hint);
  }
};

struct FreeSvg {
  void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
  void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
  void operator()(cairo_t* context) const { cairo_destroy(context); }
};

// Fainter pixels than this come from rounding.
constexpr uint8_t faintest = 4;

// Returns where the trimmed picture began.
Vector2 TrimImage(BakedPage& image) {
  // The bounds begin inside out, and right and top are exclusive: pixels seen from x 3 to 7 give 3
  // and 8, a width of 5.
  int left = image.width, right = 0, bottom = image.height, top = 0;
  for (int y = 0; y < image.height; ++y) {
    for (int x = 0; x < image.width; ++x) {
      if (image.pixels[y * image.width + x].a < faintest) continue;
      left = std::min(left, x), right = std::max(right, x + 1);
      bottom = std::min(bottom, y), top = y + 1;
    }
  }
  // When nothing is visible, the bounds are still inside out: both sizes become 0, the loop below
  // doesn't run, and Draw finds an empty image.
  BakedPage trimmed{std::max(right - left, 0), std::max(top - bottom, 0), {}};
  for (int y = bottom; y < top; ++y) {
    auto row = image.pixels.begin() + y * image.width;
    trimmed.pixels.insert(trimmed.pixels.end(), row + left, row + right);
  }
  image = std::move(trimmed);
  return Vector2(left, bottom);
}

}

Drawing Draw(const std::string& svg, float scale) {
  SvgCheck check{svg};
  check.Check();
  float boxX = check.viewBox[0], boxY = check.viewBox[1], boxWidth = check.viewBox[2], boxHeight = check.viewBox[3];

  GError* error = nullptr;
  // Takes over the GError and throws, so it may only be used after a call has set it. The text is
  // copied before the error is freed.
  auto fail = [&](int line) {
    DrawingFault fault{line, error->message};
    // "XML parse error: Error domain 1 code 76 on line 3 column 9 of data: Opening and ending tag mismatch"
    if (const char* place = std::strstr(error->message, " on line ")) fault.line = std::atoi(place + 9);
    if (const char* what = std::strstr(error->message, " of data: ")) fault.text = what + 10;
    while (!fault.text.empty() && fault.text.back() == '\n') fault.text.pop_back();
    g_error_free(error);
    throw fault;
  };
  std::unique_ptr<RsvgHandle, FreeSvg> handle(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error));
  if (!handle) fail(1);

  // Where the drawing lies, at least: it may reach further than its viewBox, and that is then an error.
  RsvgRectangle viewport{0, 0, boxWidth, boxHeight}, ink, logical;
  if (!rsvg_handle_get_geometry_for_layer(handle.get(), nullptr, &viewport, &ink, &logical, &error)) fail(1);
  float left = 0, top = 0, right = boxWidth, bottom = boxHeight;
  if (!check.isCut) {
    left = std::min<float>(left, std::floor(ink.x));
    top = std::min<float>(top, std::floor(ink.y));
    right = std::max<float>(right, std::ceil(ink.x + ink.width));
    bottom = std::max<float>(bottom, std::ceil(ink.y + ink.height));
  }

  Drawing drawing;
  drawing.isCut = check.isCut;
  // The 0.01 absorbs rounding, so that a length of 150.001 pixels takes 150 and not 151, while
  // 150.5 still takes 151. Nothing gets less than one.
  auto pixels = [&](float length) { return std::max(1, static_cast<int>(std::ceil(length * scale - 0.01f))); };
  int width = pixels(right - left), height = pixels(bottom - top);
  if (width > 4 * largestPage || height > 4 * largestPage) check.Fail(check.viewBoxAt, "the picture is far too large");
  viewport = {0, 0, boxWidth * scale, boxHeight * scale};
  // What joins copies of itself fills its last pixels; anything else keeps its exact scale.
  if (check.isCut) viewport.width = width, viewport.height = height;

  std::unique_ptr<cairo_surface_t, FreeSvg> surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
  std::unique_ptr<cairo_t, FreeSvg> context(cairo_create(surface.get()));
  // Moves what lies left of or above the viewBox into the surface: with left at -5 and scale 2, by
  // 10 pixels.
  cairo_translate(context.get(), -left * scale, -top * scale);
  if (!rsvg_handle_render_document(handle.get(), context.get(), &viewport, &error)) fail(1);
  // cairo may hold back drawing until it is flushed, so the pixels must not be read before.
  cairo_surface_flush(surface.get());

  auto& image = drawing.image;
  image = {width, height, {}};
  image.pixels.reserve(static_cast<size_t>(width) * height);
  const uint8_t* rows = cairo_image_surface_get_data(surface.get());
  int stride = cairo_image_surface_get_stride(surface.get());
  // cairo keeps the top row first, while the image begins with its bottom row, as the pivot counts
  // from below.
  for (int y = height - 1; y >= 0; --y) {
    // Each pixel is one native 32-bit number with alpha in the top byte, and its colours stay
    // multiplied by alpha. The stride is in bytes and may be longer than the pixels of a row.
    auto* row = reinterpret_cast<const uint32_t*>(rows + static_cast<ptrdiff_t>(y) * stride);
    for (int x = 0; x < width; ++x)
      image.pixels.emplace_back(row[x] >> 16 & 255, row[x] >> 8 & 255, row[x] & 255, row[x] >> 24);
  }

  if (check.isCut) {
    drawing.size = {boxWidth, boxHeight};
    // The pivot is the SVG's origin: the viewBox "-50 -100 100 100" gives 50 and 0, the middle of
    // the lower edge.
    drawing.pivot = {-boxX, boxHeight + boxY};
    return drawing;
  }

  Vector2 corner = TrimImage(image) / scale;
  if (image.pixels.empty()) check.Fail(0, "nothing is drawn");
  drawing.size = Vector2(image.width, image.height) / scale;
  // From the lower left corner of the viewBox, y up.
  Vector2 low = corner + Vector2(left, boxHeight - top - height / scale), high = low + drawing.size;
  float rounding = 1 / scale;
  if (low.x < -rounding || low.y < -rounding || high.x > boxWidth + rounding || high.y > boxHeight + rounding) {
    char text[120];
    // Proposes what is drawn with 2 units to spare on each side. Drawn from x -10 to 60 and, y up,
    // from 20 to 80 in "0 0 100 100", it says "-12 18 74 64".
    std::snprintf(text, sizeof text, "the drawing leaves its viewBox: it needs \"%g %g %g %g\"",
                  std::floor(boxX + low.x) - 2, std::floor(boxY + boxHeight - high.y) - 2,
                  std::ceil(drawing.size.x) + 4, std::ceil(drawing.size.y) + 4);
    check.Fail(check.viewBoxAt, text);
  }
  // The same origin, now from the corner of what was kept. It may lie outside the image: with low
  // at 10 and 20 in "0 0 100 100" it is -10 and 80.
  drawing.pivot = Vector2(-boxX, boxHeight + boxY) - low;
  return drawing;
}

}
