/*
 * Places a sprite in the world and turns it into vertices for the painter. A simple sprite draws
 * its own triangle mesh; a sliced or tiled one is cut along each axis into pieces, and each pair
 * of a column and a row becomes one quad. Both ways share the flipped transform and a map from
 * sprite pixels to positions on the surface that holds the texture. The bounds come from the same
 * transform without a tilt, and the change check compares what those bounds depend on besides the
 * transform.
 */
#include "engine/drawing/sprite_renderer.h"

#include "engine/drawing/material.h"
#include "engine/drawing/paint.h"
#include "engine/drawing/tilted_view.h"

namespace Tillory {

Vector2 SpriteRenderer::Size() const {
  // The initial size of -1 stands for the sprite's natural size. SetSize cuts negative values to
  // 0, so a size once set stays explicit, even when it is 0.
  if (drawMode != SpriteDrawMode::Simple && size.x >= 0) return size;
  return sprite ? sprite->Size() : Vector2{};
}

void SpriteRenderer::SetSize(Vector2 value) {
  if (!IsFinite(value)) return LogWarning(object, ": a size that is no number");
  size = {std::max(value.x, 0.f), std::max(value.y, 0.f)};
}

// Only the axes are negated, not the origin, so the pivot stays where it is and the picture
// mirrors about it.
static Matrix2D FlippedPlace(const SpriteRenderer& renderer, const TiltedView* tilt) {
  Matrix2D place = tilt ? tilt->Flat(renderer.transform) : renderer.transform.Flat();
  if (renderer.flipX) place.right = -place.right;
  if (renderer.flipY) place.up = -place.up;
  return place;
}

Matrix2D SpriteRenderer::Place() const { return FlippedPlace(*this, nullptr); }

Rect SpriteRenderer::Box(const Sprite& shown) const {
  if (drawMode == SpriteDrawMode::Simple) return shown.Box();
  Vector2 full = Size();
  // The pivot keeps its share of the picture when that is stretched: with a rectangle 100 wide, a
  // pivot at 25 and a size of 4, the box runs from -1 to 3. A rectangle without extent counts its
  // pivot as 0 instead of dividing by zero.
  float left = shown.rect.width > 0 ? shown.pivot.x / shown.rect.width : 0;
  float low = shown.rect.height > 0 ? shown.pivot.y / shown.rect.height : 0;
  return {-left * full.x, -low * full.y, full.x, full.y};
}

Bounds SpriteRenderer::Bounds() const {
  Vector3 origin = transform.Position();
  const Sprite* shown = sprite.Get();
  if (!shown) return {origin, {}};
  Matrix2D place = Place();
  bool isTurned = place.right.y != 0 || place.up.x != 0;
  if (!isTurned || drawMode != SpriteDrawMode::Simple || shown->vertices.empty()) {
    Rect box = Box(*shown);
    // The center goes through the flipped transform, so a picture whose pivot is off center moves
    // to the pivot's other side when flipped. The extents below use absolute values because a flip
    // makes an axis negative.
    Vector2 center = place.Point(box.Center());
    return {{center.x, center.y, origin.z},
            {std::abs(place.right.x) * box.width + std::abs(place.up.x) * box.height,
             std::abs(place.right.y) * box.width + std::abs(place.up.y) * box.height, 0}};
  }
  // Turned, the picture is smaller than the box around its box.
  Vector2 low = place.Point(shown->vertices[0]), high = low;
  for (Vector2 point : shown->vertices) {
    Vector2 at = place.Point(point);
    low = {std::min(low.x, at.x), std::min(low.y, at.y)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  return Tillory::Bounds::MinMax({low, origin.z}, {high, origin.z});
}

bool SpriteRenderer::TakeChange() {
  // The two lowest bits hold the flips and the draw mode lies above them: tiled with flipX gives 2
  // * 4 + 2 = 10. Color is left out, since it doesn't alter the bounds.
  uint32_t mode = static_cast<uint32_t>(drawMode) << 2 | flipX << 1 | static_cast<uint32_t>(flipY);
  if (sprite.InstanceId() == knownSprite && mode == knownMode && size == knownSize) return false;
  knownSprite = sprite.InstanceId();
  knownMode = mode;
  knownSize = size;
  return true;
}

namespace {
// How the pixels of a sprite lie on a surface: a start and a step along each axis, in vertex shares.
struct SurfaceMap {
  Vector2 start, step;

  SurfaceMap(const Paint& paint, const Sprite& sprite) {
    const Texture::Place& place = paint.place;
    // Vertex shares run from 0 to 65535 across the whole surface. On a surface 1024 pixels wide
    // one pixel is about 64 shares; if a texture 512 wide lies there in a part 256 wide, a sprite
    // pixel steps about 32.
    Vector2 share{65535.f / place.surface->Width(), 65535.f / place.surface->Height()};
    Rect shown = sprite.rect;
    Vector2 whole = sprite.TextureSize();
    // Another picture takes the sprite's place, as large as it is.
    if (paint.texture != sprite.texture.Get()) shown.x = shown.y = 0, whole = {shown.width, shown.height};
    step = Vector2{place.part.width / whole.x, place.part.height / whole.y} * share;
    start = place.part.Min() * share + Vector2{0.5f, 0.5f} + shown.Min() * step;  // to be cut to whole numbers
  }
  // The clamp has to come before the cast, because converting a float outside the range of the
  // integer is undefined.
  static uint16_t Whole(float share) { return static_cast<uint16_t>(Clamp(share, 0.f, 65535.f)); }
};

// A stretch of a sliced or tiled sprite along one axis: where it lies, and which pixels it shows.
struct Piece {
  float from, to, fromPixel, toPixel;
};
}

void SpriteRenderer::Draw(Painter& painter) const {
  const Sprite* shown = sprite.Get();
  const Texture* texture = shown ? shown->texture.Get() : nullptr;
  if (!texture || color.a <= 0) return;
  Paint paint(painter, *this, sharedMaterial.Get(), texture, shown);
  if (!paint.place.surface) return;
  if (drawMode != SpriteDrawMode::Simple) return DrawStretched(painter, *shown, paint);

  SurfaceMap map(paint, *shown);
  // Vertices are in units from the pivot, the map in pixels from the rectangle's corner. With a
  // pivot at 50 and 100 pixels per unit, a vertex at -0.5 lands on pixel -50 + 50 = 0.
  Vector2 start = map.start + shown->pivot * map.step, step = map.step * shown->pixelsPerUnit;
  Matrix2D place = FlippedPlace(*this, painter.tilt);
  Color32 mixed = paint.Mix(color);
  size_t vertexCount = shown->vertices.size(), indexCount = shown->triangles.size();
  auto mesh = painter.Add(*paint.place.surface, static_cast<int>(vertexCount), static_cast<int>(indexCount));
  for (size_t i = 0; i < vertexCount; ++i) {
    Vector2 point = shown->vertices[i];
    mesh.vertices[i] = {place.Point(point), SurfaceMap::Whole(start.x + point.x * step.x),
                        SurfaceMap::Whole(start.y + point.y * step.y), mixed};
  }
  // The sprite's indices count from its own first vertex, so they are shifted to where this mesh
  // begins in the painter.
  for (size_t i = 0; i < indexCount; ++i) mesh.indices[i] = mesh.first + shown->triangles[i];
}

// Cuts a length into the two borders and what lies between: one stretched piece, or tiles.
static std::vector<Piece> CutIntoPieces(const SpriteRenderer& renderer, float start, float length, float pixels,
                                        float lowBorder, float highBorder, float pixelsPerUnit, float halfTexel) {
  constexpr int mostTiles = 250;
  std::vector<Piece> pieces;
  float low = lowBorder / pixelsPerUnit, high = highBorder / pixelsPerUnit;
  // Borders that don't fit shrink in proportion and leave no middle: borders of 1 and 3 in a
  // length of 2 become 0.5 and 1.5. Their pixel ranges stay whole, so they are squeezed, not
  // cropped.
  if (low + high > length) {
    float share = length / (low + high);
    low *= share;
    high *= share;
  }
  float from = start + low, to = start + length - high;
  float fromPixel = lowBorder, toPixel = pixels - highBorder;
  if (low > 0) pieces.push_back({start, from, 0, fromPixel});
  float tile = (toPixel - fromPixel) / pixelsPerUnit;
  if (renderer.drawMode == SpriteDrawMode::Tiled && tile > 0 && to > from) {
    // Between tiles nothing of what lies beside the picture may show.
    float firstPixel = fromPixel + halfTexel, lastPixel = toPixel - halfTexel;
    // May be a fraction. A middle of 2 units with tiles of 0.8 gives 2.5: continuous mode draws
    // two tiles and half of a third, adaptive mode with a threshold of 0.5 takes floor(3.0) = 3
    // tiles of about 0.67 each.
    float count = (to - from) / tile;
    if (renderer.tileMode == SpriteTileMode::Adaptive)
      count = std::max(std::floor(count + 1 - renderer.adaptiveModeThreshold), 1.f);
    // Too many tiles would flood the painter with quads, so the middle falls back to one tile
    // stretched over all of it.
    if (count > mostTiles) count = 1;
    tile = renderer.tileMode == SpriteTileMode::Adaptive || count == 1 ? (to - from) / count : tile;
    // The small tolerance keeps a rounding remainder, such as a count of 3.00001, from adding a
    // sliver of a tile.
    for (int i = 0; static_cast<float>(i) < count - 1e-4f; ++i) {
      float share = std::min(count - static_cast<float>(i), 1.f), at = from + tile * static_cast<float>(i);
      pieces.push_back({at, at + tile * share, firstPixel, Lerp(firstPixel, lastPixel, share)});
    }
  } else if (to > from) {
    pieces.push_back({from, to, fromPixel, toPixel});
  }
  if (high > 0) pieces.push_back({to, start + length, toPixel, pixels});
  return pieces;
}

void SpriteRenderer::DrawStretched(Painter& painter, const Sprite& shown, const Paint& paint) const {
  SurfaceMap map(paint, shown);
  Rect box = Box(shown);
  Matrix2D place = FlippedPlace(*this, painter.tilt);
  Color32 mixed = paint.Mix(color);
  float ppu = shown.pixelsPerUnit;
  // Half a pixel of the surface, measured in sprite pixels: a texture 512 wide stored in a part
  // 256 wide gives 1. Tiles are drawn in by this much at both ends.
  float halfTexel = 0.5f * static_cast<float>(shown.texture->Width()) / std::max(paint.place.part.width, 1.f);
  auto columns =
      CutIntoPieces(*this, box.x, box.width, shown.rect.width, shown.border.x, shown.border.z, ppu, halfTexel);
  auto rows =
      CutIntoPieces(*this, box.y, box.height, shown.rect.height, shown.border.y, shown.border.w, ppu, halfTexel);
  // Unlike in Draw the pivot isn't added here: the pieces already count their pixels from the
  // rectangle's corner, and only their positions count from the pivot.
  Vector2 start = map.start;
  for (auto& row : rows) {
    uint16_t low = SurfaceMap::Whole(start.y + row.fromPixel * map.step.y);
    uint16_t high = SurfaceMap::Whole(start.y + row.toPixel * map.step.y);
    for (auto& column : columns) {
      uint16_t left = SurfaceMap::Whole(start.x + column.fromPixel * map.step.x);
      uint16_t right = SurfaceMap::Whole(start.x + column.toPixel * map.step.x);
      painter.AddQuad(*paint.place.surface, {{place.Point({column.from, row.from}), left, low, mixed},
                                             {place.Point({column.to, row.from}), right, low, mixed},
                                             {place.Point({column.to, row.to}), right, high, mixed},
                                             {place.Point({column.from, row.to}), left, high, mixed}});
    }
  }
}

}
