/*
 * Makes sprites in code as plain rectangles, and works out the box around a sprite's vertices,
 * whether they were made here or baked.
 */
#include "engine/drawing/sprite.h"

#include "engine/drawing/made_assets.h"

namespace Tillory {

Ref<Sprite> Sprite::Create(const Ref<Texture>& texture, const Rect& rect, Vector2 pivot, float pixelsPerUnit,
                           std::string_view name) {
  auto sprite = New<Sprite>();
  sprite->name = name;
  sprite->texture = texture;
  sprite->rect = rect;
  // The pivot comes in as a fraction of the rectangle and is kept in pixels: 0.5 of a width of 200
  // is 100, which puts the left edge at -1 with 100 pixels per unit.
  sprite->pivot = {rect.width * pivot.x, rect.height * pivot.y};
  sprite->pixelsPerUnit = pixelsPerUnit > 0 ? pixelsPerUnit : 100;
  Vector2 low = -sprite->pivot / sprite->pixelsPerUnit, high = low + sprite->Size();
  sprite->vertices = {low, {high.x, low.y}, high, {low.x, high.y}};
  sprite->triangles = {0, 1, 2, 0, 2, 3};
  sprite->outlines = {sprite->vertices};
  sprite->UpdateBox();
  // Still zero before this, so the call asks the texture; from then on the stored size is the
  // answer.
  sprite->textureSize = sprite->TextureSize();
  return MadeAssets::Keep(std::move(sprite));
}

void Sprite::Release(const Ref<Sprite>& sprite) { MadeAssets::Release(sprite.Target()); }

Vector2 Sprite::TextureSize() const {
  if (textureSize != Vector2{} || !texture) return textureSize;
  return {static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
}

void Sprite::UpdateBox() {
  // Without vertices the box stays as it was.
  if (vertices.empty()) return;
  Vector2 low = vertices[0], high = low;
  for (Vector2 point : vertices) {
    low = {std::min(low.x, point.x), std::min(low.y, point.y)};
    high = {std::max(high.x, point.x), std::max(high.y, point.y)};
  }
  box = {low.x, low.y, high.x - low.x, high.y - low.y};
}

}
