#pragma once
#include "core/behaviour.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {

// The pictures of a thing, as one: they grow and turn in the hand, take a colour, hide, and are mirrored.
class TYSprites : public TYBehaviour {
 public:
  Ref<SpriteRenderer> mainSprite;  // the first one unless set
  std::vector<Color> colors;       // of each renderer, as it was made, unless set
  // Those that can be seen; found anew when one of them has gone.
  [[property(Renderers, Renderers, SetRenderers)]] const std::vector<Ref<SpriteRenderer>>& Renderers() const;
  void SetRenderers(const std::vector<Ref<SpriteRenderer>>& value) { renderers = value; }

  Ref<SpriteRenderer> MainSprite();
  void DisableAll() { SwitchAll(false); }
  void EnableAll() { SwitchAll(true); }
  void ResetColors();
  void TintColors(const Color& color);
  // Mirrors the object that the pictures belong to, not the pictures themselves.
  void SetMirror(FlipDirection direction);

 private:
  void OnCreated();
  void SwitchAll(bool enabled);

  mutable std::vector<Ref<SpriteRenderer>> renderers;
};

}
