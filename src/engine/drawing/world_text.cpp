/*
 * Lays out a text and puts it into the world. Layout() does the costly part and keeps its result;
 * Place(), Bounds(), TakeChange() and Draw() all start from it.
 */
#include "engine/drawing/world_text.h"

namespace Tillory {

static constexpr float unitsPerPoint = 0.1f;
static constexpr int32_t usualFontSize = 13;  // of texts that name none

const TextLayout& WorldText::Layout() const {
  Ref<Font> used = font ? font : Font::Default();
  float size = FontSize() > 0 ? FontSize() : usualFontSize;
  TextSettings settings{size, fontStyle, alignment, lineSpacing, tabSize, richText};
  // Laid out again only when font, settings or text differ from the last time, so whatever else
  // affects the layout must join this comparison.
  if (used.InstanceId() == knownFont && settings == knownSettings && text == knownText) return layout;
  knownFont = used.InstanceId();
  knownSettings = settings;
  knownText = text;
  layout = used ? LayOutText(*used, text, settings) : TextLayout();
  return layout;
}

Matrix2D WorldText::Place() const {
  Matrix2D place = transform.Flat();
  float scale = unitsPerPoint * characterSize;
  // Relies on the order of TextAnchor, three to a row. LowerRight is 8, so column 2 and row 2: the
  // text moves left by its whole width and up by its whole height.
  int column = static_cast<int>(anchor) % 3, row = static_cast<int>(anchor) / 3;
  Vector2 corner = Layout().size * Vector2{-0.5f * static_cast<float>(column), 0.5f * static_cast<float>(row)};
  return {place.right * scale, place.up * scale, place.Point(corner * scale)};
}

Bounds WorldText::Bounds() const {
  Vector2 size = Layout().size;
  Matrix2D place = Place();
  Vector3 origin = transform.Position();
  float z = origin.z + offsetZ;
  if (size == Vector2{}) return {{origin.x, origin.y, z}, {}};
  auto bounds = Tillory::Bounds{{place.origin, z}, {}};
  for (Vector2 corner : {Vector2{size.x, 0}, {0, -size.y}, {size.x, -size.y}})
    bounds.Encapsulate(Vector3(place.Point(corner), z));
  return bounds;
}

bool WorldText::TakeChange() {
  Box box{Layout().size, characterSize, offsetZ, anchor};
  // Remembers the new box while comparing, so each change is reported once.
  return !(std::exchange(knownBox, box) == box);
}

void WorldText::Draw(Painter& painter) const {
  if (color.a > 0) DrawText(painter, Layout(), Place(), color);
}

}
