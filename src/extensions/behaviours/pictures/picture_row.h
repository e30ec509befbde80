#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "engine/engine.h"

// Props whose pictures follow one another as in a flip book: an egg that hatches, a clock's bird.
namespace Tillory::Extensions {

// From one picture of the row to another one, to either side, each for so many seconds:
//   co_await ShowRow(picture, frames, 0, 4, 0.1f);
Routine ShowRow(Ref<SpriteRenderer> picture, std::vector<Ref<Sprite>> row, int from, int to, float seconds);
// To the last one and back to the first; the last one shows twice as long.
Routine ShowToAndFro(Ref<SpriteRenderer> picture, std::vector<Ref<Sprite>> row, float seconds);

// Which one shows, also after a restart; 0 when it is none of them.
int ShownOf(const Ref<SpriteRenderer>& picture, const std::vector<Ref<Sprite>>& row);

// An eye that blinks now and then: its lid shows for a moment. A private member of a prop:
//   BlinkingEye eye{*this};
class BlinkingEye {
 public:
  explicit BlinkingEye(Component& owner) : owner(owner) {}
  void Start(const Ref<SpriteRenderer>& lid);
  void StartOfFirstChild();  // whose picture is the lid
  void Stop();               // open

 private:
  Component& owner;
  Ref<SpriteRenderer> lid;
  RoutineHandle blinking;
};

}
