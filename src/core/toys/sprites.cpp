/*
 * Treats the sprite renderers below an object as one picture. Colours are paired with renderers by
 * their position in the list, which is how ResetColors undoes TintColors. SetMirror works on the
 * scale of the parent instead.
 */
#include "core/toys/sprites.h"

namespace Tillory::Core {

void TYSprites::OnCreated() {
  if (!mainSprite) mainSprite = GetComponentBelow<SpriteRenderer>();
  if (!colors.empty()) return;
  for (auto& renderer : Renderers()) colors.push_back(renderer->color);
}

Ref<SpriteRenderer> TYSprites::MainSprite() {
  if (!mainSprite) mainSprite = GetComponentBelow<SpriteRenderer>(true);
  return mainSprite;
}

const std::vector<Ref<SpriteRenderer>>& TYSprites::Renderers() const {
  // The kept list serves while each entry exists and is still below this object; a renderer added
  // later doesn't renew it.
  bool areMine = !renderers.empty() && std::ranges::all_of(renderers, [&](auto& renderer) {
    return renderer && renderer->transform.IsBelow(transform);
  });
  if (!areMine) renderers = GetComponentsBelow<SpriteRenderer>();
  return renderers;
}

void TYSprites::SwitchAll(bool enabled) {
  for (auto& renderer : GetComponentsBelow<SpriteRenderer>(true)) renderer->SetEnabled(enabled);
}

void TYSprites::ResetColors() {
  auto& all = Renderers();
  for (size_t i = 0; i < std::min(all.size(), colors.size()); ++i) all[i]->color = colors[i];
}

void TYSprites::TintColors(const Color& color) {
  for (auto& renderer : Renderers()) renderer->color = color;
}

void TYSprites::SetMirror(FlipDirection direction) {
  Transform* owner = transform.ParentPointer();
  if (!owner || direction > FlipDirection::Both) return;
  Vector2 scale = owner->LocalScale();
  // Signs are dropped first, so repeating a call doesn't flip back: an x of -2 becomes 2 for None
  // and stays -2 for FlipX.
  float width = std::abs(scale.x), height = std::abs(scale.y);
  if (direction == FlipDirection::None) {
    scale = {width, height};
  } else {
    if (direction != FlipDirection::FlipY) scale.x = -width;
    if (direction != FlipDirection::FlipX) scale.y = -height;
  }
  owner->SetLocalScale({scale, 1});
}

}
