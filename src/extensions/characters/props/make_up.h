#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// A make-up brush: resting on a pot it takes that colour, and stroked over somebody's eyes it paints their lids.
class TYEBrush : public TYInteractive {
 public:
  LayerMask rayCastFilter;  // where its tip looks for pots
  Vector2 offset;           // of its tip
  Color chosenColor{0, 0, 0, 1};
  TYSocketTag colorsSocketTag, eyeSocketTag;
  Ref<SpriteRenderer> brushHead;
  Ref<AudioClip> getColor, addColor;

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketDrag(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  static constexpr Color clean{0, 0, 0, 0};

  void OnStarted();
  void GetColor();
  void Wash() { Load(clean); }
  void Load(Color color);

  Ref<TYSocket> foundSocket, lastFoundSocket;  // the last that its tip has touched, now and a frame ago
  Vector2 lastMousePos;
  bool hasBeenCalled = false;  // it has rested on the pot since it last moved
};

// The colour in a pot; it stands beside the pot's socket.
class TYEBrushColor : public TYBehaviour {
 public:
  Color brushColor;
};

// A lipstick or a hair dye: it colours whomever it is held to.
class TYEColor : public TYInteractive {
 public:
  enum class Part { Lipstick, Hair };

  Part component = Part::Lipstick;
  Vector2 HitPoint;  // only stored
  Color color;
  TYHoverTag socket;  // the region in which it works
  Ref<AudioClip> sound;

 protected:
  void OnOverHoverEnter(TYDraggableObject& sender, TYHovering& hovering) override;
};

}
