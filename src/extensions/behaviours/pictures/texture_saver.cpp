/*
 * Carries a toy's picture through a save as JPG bytes. Before the save the sprite is encoded and
 * taken off the renderer; after a load the same sprite goes back, or a new one is made from the
 * bytes if none shows. The field encoded tells which sprite the bytes belong to, and generated is
 * the one this object has to release.
 */
#include "extensions/behaviours/pictures/texture_saver.h"

#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

static std::vector<uint8_t> JpgBytesOf(const Ref<Texture>& texture) {
  std::string file = texture ? texture->EncodeJpg() : std::string();
  return {file.begin(), file.end()};
}

void TYETextureSaver::OnStarted() {
  InitSizes();
  TYSharing::Instance().onAfterLoad.Add(*this, &TYETextureSaver::OnAfterLoad);
  SetMainSpriteBytes(textureBytes);
}

void TYETextureSaver::InitSizes() {
  auto sprite = MainSprite();
  if (!sprite || (width >= 0 && height >= 0)) return;
  // At quality 1 there are 100 pixels to a unit, so a sprite 600 pixels wide with 200 to a unit is
  // measured as 300.
  float factor = PixelsPerUnit() / sprite->pixelsPerUnit;
  width = static_cast<int32_t>(sprite->rect.width * factor);
  height = static_cast<int32_t>(sprite->rect.height * factor);
}

// Each encoding makes a picture worse, so only a new one is encoded.
void TYETextureSaver::OnBeforeSave() {
  if (auto sprite = MainSprite()) {
    InitSizes();
    if (sprite != encoded) UpdateTextureBytes(sprite);
    MainSpriteRenderer()->sprite = nullptr;
    isTakenOff = true;
  } else if (!isTakenOff) {
    // No picture, and none taken off by an earlier save: the toy really shows nothing, so the old
    // bytes must not bring one back.
    textureBytes.clear();
    encoded = nullptr;
  }
}

void TYETextureSaver::OnAfterLoad() {
  auto renderer = MainSpriteRenderer();
  if (std::exchange(isTakenOff, false) && renderer && !renderer->sprite) renderer->sprite = encoded;
  SetMainSpriteBytes(textureBytes);
}

void TYETextureSaver::UpdateTextureBytes(const Ref<Sprite>& sprite) {
  if (!sprite) return;
  textureBytes = JpgBytesOf(sprite->texture);
  encoded = sprite;
}

void TYETextureSaver::UpdateTextureBytes(const Ref<Texture>& texture) {
  if (!texture) return;
  textureBytes = JpgBytesOf(texture);
  // These bytes belong to no known sprite, so the next save encodes whatever the toy shows then.
  encoded = nullptr;
}

std::vector<uint8_t> TYETextureSaver::MainSpriteBytes() const {
  auto sprite = MainSprite();
  return JpgBytesOf(sprite ? sprite->texture : nullptr);
}

void TYETextureSaver::SetMainSpriteBytes(const std::vector<uint8_t>& bytes) {
  auto renderer = MainSpriteRenderer();
  if (!renderer || renderer->sprite || bytes.empty()) return;
  auto sprite = GenerateSprite(bytes);
  if (!sprite) return LogWarning(object, ": its picture is damaged");
  // The former sprite goes only after the new one is made, so damaged bytes don't cost it.
  ReleaseGenerated();
  renderer->sprite = encoded = generated = sprite;
  textureBytes = bytes;
}

// The sprite has the size that was measured, however many pixels the file has.
Ref<Sprite> TYETextureSaver::GenerateSprite(const std::vector<uint8_t>& bytes) const {
  constexpr int largestSide = 8192;
  std::string_view file(reinterpret_cast<const char*>(bytes.data()), bytes.size());
  // Without usable sizes the file is decoded once beforehand, just to learn its own. Otherwise a
  // measured 300 by 200 at quality 1 gives 3 by 2 units.
  bool isMeasured = std::min(width, height) > 0 && std::max(width, height) <= largestSide;
  auto texture = isMeasured ? Texture::Create(width, height) : Texture::Create(1, 1);
  if (!isMeasured) texture->Decode(file);
  Rect whole{0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
  auto sprite = Sprite::Create(texture, whole, {0.5f, 0.5f}, PixelsPerUnit());
  if (texture->Decode(file)) return sprite;
  Sprite::Release(sprite);
  Texture::Release(texture);
  return nullptr;
}

// A copy may still show it, and has it from now on.
void TYETextureSaver::ReleaseGenerated() {
  if (!generated) return;
  for (auto& other : Scene::Current().FindAll<TYETextureSaver>(true)) {
    if (other == this || other->generated || other->MainSprite() != generated) continue;
    other->generated = std::exchange(generated, nullptr);
    return;
  }
  // The texture is reached through the sprite, so it has to be released first.
  Texture::Release(generated->texture);
  Sprite::Release(generated);
}

Ref<SpriteRenderer> TYETextureSaver::MainSpriteRenderer() const {
  auto toy = GetComponentBelow<TYDraggableObject>(true);
  auto sprites = toy ? toy->Sprites() : nullptr;
  return sprites ? sprites->MainSprite() : nullptr;
}

Ref<Sprite> TYETextureSaver::MainSprite() const {
  auto renderer = MainSpriteRenderer();
  return renderer ? renderer->sprite : nullptr;
}

}
