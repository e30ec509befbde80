/*
 * Draws sprites, textures and plain areas as quads in the interface. An image first finds the box
 * it covers, then the part of it that the fill leaves, and cuts the sprite into up to nine pieces
 * so that its borders keep their size. The pieces are trimmed to the filled part together with
 * their pixels, so that filling uncovers the picture and doesn't squeeze it. Everything ends in
 * DrawBox().
 */
#include "engine/interface/image.h"

#include <array>

#include "engine/drawing/painter.h"

namespace Tillory {

// The box is in the element's own units and place carries its corners to the world; pixels are
// counted on the whole surface and become shares of it.
static void DrawBox(Painter& painter, const Surface& surface, const Matrix2D& place, const Rect& box,
                    const Rect& pixels, const Color& color) {
  Vector2 low = box.Min(), high = box.Max();
  auto width = static_cast<float>(surface.Width()), height = static_cast<float>(surface.Height());
  uint16_t left = Vertex::Share(pixels.x / width), right = Vertex::Share((pixels.x + pixels.width) / width);
  uint16_t bottom = Vertex::Share(pixels.y / height), top = Vertex::Share((pixels.y + pixels.height) / height);
  Color32 mixed = Premultiplied(color);
  painter.AddQuad(surface, {{place.Point(low), left, bottom, mixed},
                            {place.Point({high.x, low.y}), right, bottom, mixed},
                            {place.Point(high), right, top, mixed},
                            {place.Point({low.x, high.y}), left, top, mixed}});
}

namespace {
// A stretch of an image along one axis, and the pixels that it shows.
struct ImagePiece {
  float from, to, fromPixel, toPixel;

  // Trims the stretch to low and high, and its pixels in the same measure. A piece from 0 to 100
  // with pixels 0 to 50, kept from 20 on, starts at 20 with pixel 10. A piece wholly outside ends
  // up with no length, which the caller skips. The pixel must be moved before the end it is
  // reckoned from.
  void Keep(float low, float high) {
    float scale = to > from ? (toPixel - fromPixel) / (to - from) : 0;
    if (low > from) fromPixel += (std::min(low, to) - from) * scale, from = std::min(low, to);
    if (high < to) toPixel -= (to - std::max(high, from)) * scale, to = std::max(high, from);
  }
};
}

// Both borders keep their size, unless there is no room for them.
static std::array<ImagePiece, 3> CutImage(float start, float length, float pixels, float low, float high, float scale) {
  // Borders of 10 and 10 at scale 1 in a length of 15 shrink by 0.75 to 7.5 each, which leaves
  // nothing for the middle. The tiny lower bound avoids a division by zero without borders.
  float shrink = std::min(1.f, length / std::max((low + high) * scale, 1e-6f)) * scale;
  float from = start + low * shrink, to = start + length - high * shrink;
  return {{{start, from, 0, low}, {from, to, low, pixels - high}, {to, start + length, pixels - high, pixels}}};
}

static constexpr float interfaceUnitsPerUnit = 100;

Vector2 Image::PreferredSize() const { return sprite ? sprite->Size() * interfaceUnitsPerUnit : Vector2{}; }

Rect Image::Shown() const {
  Rect box = Rectangle().Rect();
  Vector2 natural = PreferredSize();
  if (!keepsAspect || natural.x <= 0 || natural.y <= 0) return box;
  // The smaller ratio lets the whole picture fit: 50 by 50 in a box of 200 by 100 gets scale 2 and
  // stands centred as 100 by 100.
  float scale = std::min(box.width / natural.x, box.height / natural.y);
  Vector2 size = natural * scale, low = box.Center() - size / 2;
  return {low.x, low.y, size.x, size.y};
}

void Image::Draw(Painter& painter) const {
  Rect box = Shown();
  Color shown = ShownColor();
  float filled = Clamp01(fillAmount);
  if (shown.a <= 0 || filled <= 0 || box.width <= 0 || box.height <= 0) return;
  float left = box.x, right = box.x + box.width, low = box.y, high = box.y + box.height;
  // Moves the edge opposite to where the filling starts: a box 200 wide, filled 0.25 from the
  // left, ends 50 after its left edge.
  switch (fillFrom) {
    case FillFrom::Left:
      right = left + box.width * filled;
      break;
    case FillFrom::Right:
      left = right - box.width * filled;
      break;
    case FillFrom::Below:
      high = low + box.height * filled;
      break;
    case FillFrom::Above:
      low = high - box.height * filled;
      break;
  }
  Matrix2D place = transform.Flat();
  if (!sprite) return DrawBox(painter, painter.White(), place, {left, low, right - left, high - low}, {}, shown);
  const Texture* texture = sprite->texture.Get();
  Texture::Place at = texture ? texture->Find() : Texture::Place();
  // A texture that has no surface to draw from leaves the image out.
  if (!at.surface) return;

  const Rect& whole = sprite->rect;
  const Vector4& border = sprite->border;
  // Interface units for one pixel of the sprite: 1 at 100 pixels per unit, 2 at 50.
  float scale = interfaceUnitsPerUnit / sprite->pixelsPerUnit;
  // The texture may take up just a part of its surface, perhaps at another size, so this is how
  // many surface pixels go to one of its own.
  Vector2 step{at.part.width / static_cast<float>(texture->Width()),
               at.part.height / static_cast<float>(texture->Height())};
  // Rows run from below with the border's y and w, columns from the left with x and z.
  for (ImagePiece row : CutImage(box.y, box.height, whole.height, border.y, border.w, scale)) {
    row.Keep(low, high);
    if (row.to <= row.from) continue;
    for (ImagePiece column : CutImage(box.x, box.width, whole.width, border.x, border.z, scale)) {
      column.Keep(left, right);
      if (column.to <= column.from) continue;
      Rect pixels{at.part.x + (whole.x + column.fromPixel) * step.x, at.part.y + (whole.y + row.fromPixel) * step.y,
                  (column.toPixel - column.fromPixel) * step.x, (row.toPixel - row.fromPixel) * step.y};
      DrawBox(painter, *at.surface, place, {column.from, row.from, column.to - column.from, row.to - row.from}, pixels,
              shown);
    }
  }
}

Vector2 RawImage::PreferredSize() const {
  if (!texture) return {};
  return {static_cast<float>(texture->Width()) * part.z, static_cast<float>(texture->Height()) * part.w};
}

void RawImage::Draw(Painter& painter) const {
  Color shown = ShownColor();
  Rect box = Rectangle().Rect();
  if (shown.a <= 0 || box.width <= 0 || box.height <= 0) return;
  if (!texture) return DrawBox(painter, painter.White(), transform.Flat(), box, {}, shown);
  Texture::Place at = texture->Find();
  if (!at.surface) return;
  // The shares in part are laid over the place that the texture has on its surface: x = 0.5 in a
  // place 64 wide that starts at 128 begins at pixel 160.
  Rect pixels{at.part.x + part.x * at.part.width, at.part.y + part.y * at.part.height, part.z * at.part.width,
              part.w * at.part.height};
  DrawBox(painter, *at.surface, transform.Flat(), box, pixels, shown);
}

}
