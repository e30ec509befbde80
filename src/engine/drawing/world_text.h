#pragma once
#include <string>

#include "engine/drawing/font.h"
#include "engine/drawing/renderer.h"
#include "engine/drawing/text_layout.h"

namespace Tillory {

enum class TextAnchor {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight
};

// A text in the world: a score, a sign. Ten points of font size are one unit.
//
// Its own members are what saves hold of it, in this order.
class WorldText : public Renderer {
 public:
  std::string text;
  Ref<Font> font;  // or none, for the game's own
  int32_t fontSize = 13;
  FontStyle fontStyle = FontStyle::Normal;
  float offsetZ = 0;
  TextAlignment alignment = TextAlignment::Left;  // of the lines, beside one another
  TextAnchor anchor = TextAnchor::UpperLeft;      // what of the text stands where the object is
  float characterSize = 1;                        // stretches the text
  float lineSpacing = 1;
  float tabSize = 4;
  bool richText = true;  // markup is applied
  Color color;

  Tillory::Bounds Bounds() const override;

 protected:
  virtual float FontSize() const { return static_cast<float>(fontSize); }
  void Draw(Painter& painter) const override;
  bool TakeChange() override;

 private:
  const TextLayout& Layout() const;
  // Turns what was laid out into the world.
  Matrix2D Place() const;

  // What was laid out last.
  mutable TextLayout layout;
  mutable std::string knownText;
  mutable TextSettings knownSettings;
  mutable int32_t knownFont = -1;
  // What the bounds were last asked for.
  struct Box {
    Vector2 size;
    float characterSize, offsetZ;
    TextAnchor anchor;
    bool operator==(const Box&) const = default;
  };
  Box knownBox{};
};

}
