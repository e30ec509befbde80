#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/world_text.h"

namespace Tillory::Custom::Airport {

// Rows of flaps. A tap turns them away, and back with other times, flights and places; each start does, too.
class TYCAirportDepartureBoard : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<SceneObject>> objectsToRoll;
  std::vector<Ref<WorldText>> timesText, namesText;
  std::vector<Ref<Sprite>> flags;  // as many as places on the board, or more
  std::vector<Ref<SpriteRenderer>> flagRenderers;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { Roll(); }
  void Roll();
  Routine CloseLetters();
  void Turn(float tilt);
  void ChangeLetters();
  void ChangeFlags();
};

}
