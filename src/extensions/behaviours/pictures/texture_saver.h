#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite.h"

namespace Tillory {
class SpriteRenderer;
}

namespace Tillory::Extensions {

// Keeps a picture that code has put on a toy, such as a photograph: saves know only the pictures of the content.
// It comes back with its pivot in the middle. Who paints into the one that is shown says UpdateTextureByMainSprite().
class TYETextureSaver : public TYBehaviour {
 public:
  std::vector<uint8_t> textureBytes;  // a JPG file
  int32_t quality = 1;                // hundreds of pixels to a unit
  int32_t width = -1, height = -1;    // in such pixels; measured once

  void UpdateTextureBytes(const Ref<Sprite>& sprite);
  void UpdateTextureBytes(const Ref<Texture>& texture);
  void UpdateTextureByMainSprite() { UpdateTextureBytes(MainSprite()); }
  std::vector<uint8_t> MainSpriteBytes() const;
  void SetMainSpriteBytes(const std::vector<uint8_t>& bytes);  // unless the toy shows a picture

 private:
  static constexpr int defaultPixelsPerUnit = 100;

  void OnStarted();
  void OnDestroyed() { ReleaseGenerated(); }
  void OnBeforeSave();
  void OnAfterLoad();
  void InitSizes();
  Ref<Sprite> GenerateSprite(const std::vector<uint8_t>& bytes) const;
  void ReleaseGenerated();
  float PixelsPerUnit() const { return static_cast<float>(std::max(quality, 1)) * defaultPixelsPerUnit; }
  Ref<SpriteRenderer> MainSpriteRenderer() const;
  Ref<Sprite> MainSprite() const;

  Ref<Sprite> encoded;      // the one that the bytes are of
  Ref<Sprite> generated;    // its own, made of bytes
  bool isTakenOff = false;  // for a save
};

}
