/*
 * Makes textures at run time and shows them through a sprite. Each subclass hands its texture to
 * Show, which owns it from then on and releases it at the next Show or on destruction. Blackboard
 * and PhotographOf go on to change the picture after it is shown.
 */
#include "tests/props/picture_props.h"

#include "core/rooms/photograf.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/input/pointer_notices.h"
#include "engine/input/touches.h"

namespace Tillory::Test {

void MadePicture::Show(Ref<Texture> texture) {
  // Frees the former sprite and picture first, so the texture passed in must not be the one
  // already shown.
  OnDestroyed();
  picture = texture;
  sprite = Sprite::Create(picture, {0, 0, static_cast<float>(width), static_cast<float>(height)});
  GetComponent<SpriteRenderer>()->sprite = sprite;
}

void MadePicture::OnDestroyed() {
  Sprite::Release(sprite);
  Texture::Release(picture);
}

void Blackboard::OnStarted() {
  Show(Texture::Create(width, height, "Blackboard"));
  picture->Paint({{0, 0}, {1, 0}, {1, 1}, {0, 1}}, {0.29f, 0.22f, 0.25f});
}

Vector2 Blackboard::Share(Vector2 place) const {
  // Counts 100 pixels to a unit from the centre. With a width of 300, a local x of 1.5 is 150
  // pixels, and 150 / 300 + 0.5 gives 1, the right edge.
  Vector2 pixel = Vector2(transform.ToLocal(place)) * 100;
  return {pixel.x / static_cast<float>(width) + 0.5f, pixel.y / static_cast<float>(height) + 0.5f};
}

void Blackboard::OnFrame() {
  const Touch* finger = last ? FindPressing(object) : nullptr;
  if (!finger) return;
  Vector2 place = Camera::Main()->ScreenToWorld(finger->position);
  // Without movement the stroke would have no direction to take its side from.
  if (place == *last) return;
  Vector2 from = Share(*last), to = Share(place), along = place - *last;
  // Six pixels to each side make a stroke 12 pixels wide. The next line turns them into shares of
  // the picture, as Paint is given them here.
  Vector2 side = Vector2{-along.y, along.x}.Normalized() * 6;
  side = {side.x / static_cast<float>(width), side.y / static_cast<float>(height)};
  picture->Paint({from + side, from - side, to - side, to + side}, chalk);
  last = place;
}

Routine PhotographOf::OnStarted() {
  co_await EndOfFrame();
  Take();
}

void PhotographOf::Take() {
  Ref<Texture> photograph = TYEPhotograf::TakePhotograf(width, height, *subject, true, 1, 0, 0);
  std::string file = isJpg ? photograph->EncodeJpg() : photograph->EncodePng();
  // The file now holds the image, so the photograph itself can go.
  Texture::Release(photograph);
  Show(Texture::Create(width, height));
  picture->Decode(file);
}

void LiveScreen::OnStarted() {
  Show(Texture::Create(width, height));
  camera->targetTexture = picture;
}

void Patchwork::OnStarted() {
  if (pictures.empty()) return;
  constexpr int patch = 50;
  Ref<Texture> texture = Texture::Create(width, height);
  size_t next = 0;
  for (int y = 0; y < texture->Height(); y += patch) {
    for (int x = 0; x < texture->Width(); x += patch) {
      // Begins again with the first picture when all are used. At 300 by 200 there are 6 by 4
      // patches, 24 in all.
      const Texture& from = *pictures[next++ % pictures.size()]->texture;
      texture->Copy(from, (from.Width() - patch) / 2, (from.Height() - patch) / 2, patch, patch, x, y);
    }
  }
  texture->Upload();
  Show(texture);
}

}
