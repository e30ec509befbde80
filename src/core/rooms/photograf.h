#pragma once
#include "core/shapes/rectangle.h"
#include "engine/engine.h"

namespace Tillory {
class Texture;
}

namespace Tillory::Extensions {

// Photographs one thing alone.
struct TYEPhotograf {
  // Fitted to what its sprites cover, or else with half the height given and the thing moved out of the middle.
  static Ref<Texture> TakePhotograf(int width, int height, SceneObject& target, const Color& background,
                                    bool autoResize, float size, float offsetX, float offsetY);
  static Ref<Texture> TakePhotograf(int width, int height, SceneObject& target, bool autoResize, float size,
                                    float offsetX, float offsetY) {
    return TakePhotograf(width, height, target, {0, 0, 0, 0}, autoResize, size, offsetX, offsetY);
  }
  // The same onto a share of a sheet, whose rest stays as it is.
  static void TakeOnto(const Ref<Texture>& sheet, const Rect& share, SceneObject& target, const Color& background,
                       bool autoResize, float size, float offsetX, float offsetY);
  static Rectangle CalculateSpritesView(const SceneObject& object);
};

}
