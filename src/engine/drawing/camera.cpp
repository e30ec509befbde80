/*
 * Turns what a camera looks at into a picture, and converts places between pixels, shares of its
 * strip and the world. The strip in pixels comes first: the aspect follows from it, and the
 * conversions need one or both. An enabled camera stands on the Stage, which Draw asks to show it
 * between the two notices. Textures laid over the picture during the later notice are drawn at
 * once if somebody sees it, or kept for DrawMissing.
 */
#include "engine/drawing/camera.h"

#include "engine/drawing/painter.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/stage.h"
#include "engine/objects/boundary.h"

namespace Tillory {

void Camera::OnEnabled() { Stage::Get().Enter(*this); }
void Camera::OnDisabled() { Stage::Get().Leave(*this); }

Ref<Camera> Camera::Main() {
  for (auto& camera : Stage::Get().Cameras()) {
    if (!camera->targetTexture) return camera;
  }
  return nullptr;
}

Rect Camera::PixelRect() const {
  auto width = static_cast<float>(targetTexture ? targetTexture->Width() : Screen::Width());
  auto height = static_cast<float>(targetTexture ? targetTexture->Height() : Screen::Height());
  // Both edges are rounded, not the width, so strips side by side meet: halves of 101 pixels share
  // the edge 51 and are 51 and 50 wide. At least one pixel is left, as Aspect divides by the
  // height.
  float left = std::round(viewport.x * width), low = std::round(viewport.y * height);
  return {left, low, std::max(std::round((viewport.x + viewport.width) * width) - left, 1.f),
          std::max(std::round((viewport.y + viewport.height) * height) - low, 1.f)};
}

float Camera::Aspect() const {
  Rect pixels = PixelRect();
  return pixels.width / pixels.height;
}

Rect Camera::View() const {
  Vector2 center = transform.Position(), right = transform.Right(), up = transform.Up();
  right = right * size * Aspect();
  up = up * size;
  // The upright box around a turned view. With size 5, aspect 2 and a quarter turn, right is (0,
  // 10) and up (-5, 0), so half is 5 by 10.
  Vector2 half{std::abs(right.x) + std::abs(up.x), std::abs(right.y) + std::abs(up.y)};
  return {center.x - half.x, center.y - half.y, half.x * 2, half.y * 2};
}

Vector3 Camera::ViewportToWorld(Vector2 share) const {
  Vector2 offset{(share.x * 2 - 1) * size * Aspect(), (share.y * 2 - 1) * size};
  return transform.Position() + transform.Rotation() * Vector3(offset);
}

Vector2 Camera::WorldToViewport(const Vector3& world) const {
  Vector2 offset = transform.DirectionToLocal(world - transform.Position());
  // A view without height has no shares to divide into, so everything counts as its middle.
  if (size == 0) return {0.5f, 0.5f};
  return {(offset.x / (size * Aspect()) + 1) / 2, (offset.y / size + 1) / 2};
}

Vector3 Camera::ScreenToWorld(Vector2 pixel) const {
  Rect pixels = PixelRect();
  return ViewportToWorld({(pixel.x - pixels.x) / pixels.width, (pixel.y - pixels.y) / pixels.height});
}

Vector2 Camera::WorldToScreen(const Vector3& world) const {
  Rect pixels = PixelRect();
  Vector2 share = WorldToViewport(world);
  return {pixels.x + share.x * pixels.width, pixels.y + share.y * pixels.height};
}

Surface& Camera::Target() const { return targetTexture ? targetTexture->NeedTarget() : Screen::Canvas(); }

// Takes the visible part to -1 to 1 both ways. A size of 0 counts as 1 here, so that nothing is
// divided by zero.
Matrix2D Camera::WorldToView() const {
  float high = size != 0 ? size : 1, wide = high * Aspect();
  Vector2 right = transform.Right(), up = transform.Up(), at = transform.Position();
  return {{right.x / wide, up.x / high}, {right.y / wide, up.y / high}, {-Dot(right, at) / wide, -Dot(up, at) / high}};
}

void Camera::Draw(bool isRegular, bool isWanted, const SceneObject* only) {
  if (OnRenderBegins.HasListeners()) {
    Guard(this, [&] { OnRenderBegins(*this); });
    // Listeners may have changed the scene after the caller's own update.
    Stage::Get().Update();
  }
  isSeen = isWanted;
  // Covers left from an earlier picture don't belong to this one.
  missingCovers.clear();
  if (targetTexture && !isWanted) targetTexture->Await(*this);
  Stage::Get().Show(*this, isRegular, isWanted, only);
  isEnding = true;
  Guard(this, [&] { OnRenderEnds(*this); });
  isEnding = false;
}

// Raises no notices: Draw has already done so, and what listeners wanted on top waits in
// missingCovers. The list stays until the next Draw.
void Camera::DrawMissing() {
  Stage::Get().Update();
  Stage::Get().Show(*this, false, true);
  for (auto& cover : missingCovers) Lay(cover);
}

void Camera::Render() {
  // Nobody sees a screen without a window; who asks for it later gets it then.
  bool isWanted = targetTexture || Screen::HasGraphics();
  Stage::Get().Update();
  Draw(false, isWanted);
  if (!targetTexture) Screen::Present();
}

void Camera::Render(const SceneObject& only) {
  Stage::Get().Update();
  Draw(false, true, &only);
  if (!targetTexture) Screen::Present();
}

void Camera::Show(Texture& texture, const Rect& place, const Color& color) {
  if (!isEnding) return;
  Cover cover{texture, place, color};
  if (isSeen) {
    Lay(cover);
  } else {
    missingCovers.push_back(cover);
  }
}

void Camera::Lay(const Cover& cover) {
  auto& [texture, place, color] = cover;
  Texture::Place at = texture ? texture->Find() : Texture::Place();
  if (!at.surface) return;
  Painter& painter = Painter::Shared();
  // The matrix takes shares of the strip to the -1 to 1 of a view: 0 becomes -1, 0.5 becomes 0 and
  // 1 becomes 1.
  painter.Begin(Target(), PixelRect(), {{2, 0}, {0, 2}, {-1, -1}});
  auto u = [&](float x) { return Vertex::Share(x / static_cast<float>(at.surface->Width())); };
  auto v = [&](float y) { return Vertex::Share(y / static_cast<float>(at.surface->Height())); };
  Vector2 low = at.part.Min(), high = at.part.Max(), from = place.Min(), to = place.Max();
  Color32 tint = Premultiplied(color);
  painter.AddQuad(*at.surface, {{{from.x, from.y}, u(low.x), v(low.y), tint},
                                {{to.x, from.y}, u(high.x), v(low.y), tint},
                                {{to.x, to.y}, u(high.x), v(high.y), tint},
                                {{from.x, to.y}, u(low.x), v(high.y), tint}});
  painter.End();
}

}
