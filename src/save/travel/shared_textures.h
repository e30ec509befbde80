#pragma once
#include <string>
#include <vector>

#include "engine/drawing/sprite.h"

namespace Tillory::Core {
class TempFileHolder;
}

namespace Tillory::FastSerializer {

// One picture in the family's folder "SharedTextures".
struct SpriteData {
  uint32_t hash = 0;
  std::string texturePath;
  float pivotx = 0, pivoty = 0;  // shares of the texture
  float pixelsPerUnit = 0;
};

// The pictures that the apps of the family lay out for each other, so that who travels looks the same where nobody
// knows its pictures. Every sprite that is saved is laid out once.
class [[not_saved]] SpritesList : public Object {
 public:
  std::vector<SpriteData> sprites;

  static void LoadInstance(bool isSaving);  // before each save and each load
  static void SaveInstance(Core::TempFileHolder& files);

  // Nothing outside of a save. What needn't travel now is drawn while the game goes on, and waits for a later save.
  static void AddSpriteToList(uint32_t hash, const Sprite& sprite, bool travels);
  static Ref<Sprite> GetSpriteFromHash(uint32_t hash);  // none when it isn't there, or is damaged
  static void ApplyAtlassModifications();               // shows what was made
};

}
