#pragma once
#include "core/interactive.h"
#include "engine/drawing/material.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/texture.h"
#include "engine/interface/image.h"

namespace Tillory::Extensions {

class TYEChalk;

// A finger draws on it, with the chalk that was tapped last; until it lifts, no other one does. The drawing isn't
// saved. Its button says actAsBackground=false.
class TYEBlackboard : public TYInteractive {
 public:
  struct Chalk {
    Ref<TYEChalk> obj;
    Color color{1, 1, 1, 1};
    float scale = 0.002f;  // half of a stroke's width, as a share of the board
    bool isSponge = false;
    Vector3 ogPos;  // its own place
  };

  // At scale 1, with takesPointers=false. No save holds one: without it the board makes its own, as large as its box.
  Ref<RawImage> board;
  Chalk mainChalk;
  Ref<Material> drawMaterial;  // only stored: strokes are laid over what is there
  int32_t chalkOrder = 31;
  Ref<AudioClip> drawingSound, deleteSound;
  [[not_saved]] int32_t texwidth = 300;
  [[not_saved]] int32_t texheight = 200;
  bool isDrawing = false;

  // A chalk that is carried over it passes these on.
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void MakeBoard();
  void OnDestroyed();
  void Draw(Vector2 from, Vector2 to);
  void DrawLine(Vector2 start, Vector2 end, float scale, Color color);

  Ref<Texture> texture;
  int drawingFinger = -1;
  std::optional<Vector2> oldPos;  // where the stroke ends so far, from 0 to 1 across the board
  OwnSound acDraw{*this, drawingSound}, acDelete{*this, deleteSound};
};

// A chalk or the sponge at its place by the board. A tap chooses it, and it hops. It can also be carried to the board.
class TYEChalk : public TYInteractive {
 public:
  [[needed]] Ref<TYEBlackboard> board;
  TYEBlackboard::Chalk chalk;
  Ref<AudioClip> soundOnUseOnBlackboard;  // only stored

  Ref<SpriteRenderer> Sprite() const { return GetComponentBelow<SpriteRenderer>(); }
  void DrawAt(Vector2 place);
  void GoBack();

 private:
  void OnStarted();
  void HandlePress(Sender, Vector2 position) { pressed = position; }
  void HandleDrag(Sender sender, Vector2 position);
  void HandleClick(Sender sender, Vector2 position);
  Routine Animate();
  Routine YGoBack();
  void Rest();
  void OnBeforeSave() { Rest(); }  // the next start takes the place at which it is saved for its own

  Quaternion oRot;
  Vector2 pressed;  // where the finger took it
  bool isCarried = false;
};

}
