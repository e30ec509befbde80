#pragma once
#include "engine/engine.h"

namespace Tillory {
class Sprite;
class SpriteRenderer;
}

namespace Tillory::Core {

// Takes the sprites of a room away while the camera is elsewhere, and gives them back. Pictures that nobody shows then
// leave the memory by themselves; what another room shows too stays.
class DynamicAtlass {
 public:
  explicit DynamicAtlass(std::vector<Ref<SpriteRenderer>> renderers) : renderers(std::move(renderers)) {}
  void Load();
  void Unload();

 private:
  std::vector<Ref<SpriteRenderer>> renderers;
  std::vector<Ref<Sprite>> sprites;  // of each renderer, while they are away
  bool isLoaded = true;
};

}
