/*
 * Lays out a text for its rectangle, remembers the result and draws it. Draw and Start both ask
 * Layout, which works anew only when the font, the text, the settings or the room have changed.
 * PreferredSize measures apart from this and leaves what is remembered alone.
 */
#include "engine/interface/text.h"

namespace Tillory {

static TextSettings InterfaceTextSettings(const InterfaceText& from) {
  return {.fontSize = static_cast<float>(std::max(from.fontSize, 1)),
          .style = from.fontStyle,
          .alignment = static_cast<TextAlignment>(static_cast<int>(from.alignment) % 3),
          .lineSpacing = from.lineSpacing,
          .hasMarkup = from.richText};
}

const TextLayout& InterfaceText::Layout() const {
  Ref<Font> used = font ? font : Font::Default();
  TextSettings settings = InterfaceTextSettings(*this);
  Vector2 size = Rectangle().Size();
  if (used.InstanceId() == knownFont && settings == knownSettings && text == knownText && size == knownSize &&
      wraps == knownWraps && shrinks == knownShrinks)
    return layout;
  // Remembered before shrinking lowers the font size, or else a shrunk text would never match and
  // be laid out again at every call.
  knownFont = used.InstanceId();
  knownSettings = settings;
  knownText = text;
  knownSize = size;
  knownWraps = wraps;
  knownShrinks = shrinks;
  layout = {};
  if (!used) return layout;
  float width = wraps ? std::max(size.x, 0.f) : std::numeric_limits<float>::infinity();
  layout = LayOutText(*used, text, settings, width);
  constexpr float smallest = 8;
  // Each round takes off a tenth: 10 becomes 9, then 8.1, then 8, where it ends even if the text
  // still lacks room.
  while (shrinks && settings.fontSize > smallest && (layout.size.x > size.x || layout.size.y > size.y)) {
    settings.fontSize = std::max(settings.fontSize * 0.9f, smallest);
    layout = LayOutText(*used, text, settings, width);
  }
  return layout;
}

Vector2 InterfaceText::PreferredSize() const {
  Ref<Font> used = font ? font : Font::Default();
  return used ? LayOutText(*used, text, InterfaceTextSettings(*this)).size : Vector2{};
}

// The alignment counts through rows of three. Without wrapping, 5 is column 2 of row 1: the layout
// moves by all the spare width and half the spare height. Down is negative, as y grows upwards.
Vector2 InterfaceText::Start() const {
  Vector2 room = Rectangle().Size(), size = Layout().size;
  // Wrapped lines are aligned within the whole width already.
  float across = wraps ? 0 : (room.x - size.x) / 2 * static_cast<float>(static_cast<int>(alignment) % 3);
  float down = (room.y - size.y) / 2 * static_cast<float>(static_cast<int>(alignment) / 3);
  return {across, -down};
}

void InterfaceText::Draw(Painter& painter) const {
  Color shown = ShownColor();
  if (shown.a <= 0 || text.empty()) return;
  Rect box = Rectangle().Rect();
  Matrix2D place = transform.Flat();
  place.origin = place.Point(Vector2{box.x, box.y + box.height} + Start());
  DrawText(painter, Layout(), place, shown);
}

}
