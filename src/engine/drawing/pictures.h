#pragma once
#include <memory>
#include <vector>

#include "engine/content/asset.h"
#include "engine/drawing/picture.h"

namespace Tillory {

class Bundle;
class Sprite;
class Surface;

// The baked pictures below Resources::Folder(). Their pixels are read when they are first seen, and given back when
// other rooms need the room.
struct Pictures {
  // The sprite or the texture of a picture, with its own name; nothing when there is no such picture.
  static std::unique_ptr<Asset> Make(int32_t number, const ClassInfo& type);

  // Those of an extension, for Resources.
  static void AddPack(const Bundle& pack);
  static void DropPack(const Bundle& pack);

  static const BakedPicture& At(int index);
  // None for the number of something else, and for those of an extension.
  static const BakedPicture* Find(int32_t number);
  // The page that holds it; none when it can't be read.
  static const Surface* Page(const BakedPicture& picture);
  // Its sprite, as it is drawn now, has no clear or half clear pixel.
  static bool IsSolid(const Sprite& sprite);
  // Straight colours of a part that lies within, in the picture's own size.
  static std::vector<Color32> Pixels(const BakedPicture& picture, int x, int y, int width, int height);
  // The same of a page that another thread has read.
  static std::vector<Color32> Pixels(const BakedPicture& picture, const BakedPage& page, int x, int y, int width,
                                     int height);
  // Until then, or until the next frame, all pages that were asked stay in memory.
  static void ForgetPixels();

  // Of pages, the largest of which has 16 megabytes. Those that are seen stay, whatever they take.
  static inline size_t bytesToKeep = size_t{96} << 20;
  static size_t LoadedBytes();
  // Between frames.
  static void ForgetUnseen();
};

}
