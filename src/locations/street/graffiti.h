#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite.h"
#include "engine/effects/line_renderer.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Street {

// A wall for spray cans. Each can uncovers a picture of its own, which covers the whole wall, and a finger rubs that
// off again. The drawing isn't saved. On its object are a button and, below that, a hover region for the cans, which
// are called "graffitispray" and have the number of their picture in a TYEDataHolder. It stands at scale 1.
class TYCStreetGraffitiDraw : public TYInteractive {
 public:
  static constexpr int TextureWidth = 460, TextureHeight = 370;  // hundredths of a unit, up and right from its place

  [[needed]] std::vector<Ref<Texture>> graffityTextures;
  // What one moment of spraying or rubbing reaches, up and right of the finger: both as large as the eraser. A soft rim
  // would leave black traces.
  [[needed]] Ref<Texture> brushTexture, eraserTexture;
  int32_t updateEveryXDrag = 1;  // how many of those are shown at once

  Ref<Texture> GetTexture2D();  // the drawing; made when it is first asked for

 protected:
  void OnPointerDrag(Sender, Vector2 position) override { UpdateTexture(position, true); }

 private:
  void OnStarted();
  void OnDestroyed();
  void DraggableEntered(Sender sender, TYDraggableObject& draggable, Vector2 position);
  void DraggableDrag(Sender sender, TYDraggableObject& draggable, Vector2 position);
  void DraggableLeft(Sender, TYDraggableObject&, Vector2 position) { UpdateTexture(position, false); }
  void UpdateTexture(Vector2 position, bool clear);
  void SetupRenderTexture();

  // Baked pictures are read from their files each time that somebody asks.
  struct Print {
    Ref<Texture> of;
    std::vector<Color32> pixels;
    Color32 At(int x, int y) const;  // clear beyond its edges
  };
  static const Print& Read(Print& print, const Ref<Texture>& texture);

  Print brush, eraser, picture;
  Ref<Texture> _renderTexture;
  Ref<Sprite> shown;
  int graffitiIndex = 0;
  int updateTimer = 0;
};

// Finds out which colour a finger presses.
class TYCStreetGetColor : public TYInteractive {
 public:
  Color resultColor{0, 0, 0, 0};

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine CalculateColor(Vector2 pixel);
};

// Beside it: the effect on the same object puffs in that colour.
class TYCStreetOnClickChangePSColor : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine ChangePSColor();
};

// A slate: a line follows the finger. Each press wipes it and begins a new one; until that finger lifts, no other
// draws.
class TYCStreetGraffityEraser : public TYInteractive {
 public:
  [[needed]] Ref<LineRenderer> lineRend;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  int drawingFinger = -1;
};

}
