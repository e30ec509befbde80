#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// A circle that a finger pushes along the channels of its board, from cell to cell: one channel along the top, and four
// that hang from it. The board's object stands in the middle of the lowest row.
class MontesoriCircles : public TYInteractive {
 public:
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  struct Cell {
    int row = 0, column = 0;
  };

  void OnStarted();
  static Vector2 PlaceOf(Cell cell);  // on the board
  Cell OwnCell() const;
  bool SlideTowards(Vector2 finger);
  bool Slide(Vector2 way, bool isLevel);
  void MoveDisc(Vector2 from, Vector2 to);

  Vector2 refPos;  // where the finger pressed, or the last cell reached; on the board
  OwnSound soundCtrl{*this, sound};
  Ref<Transform> disc;  // its first child
  RoutineHandle gliding;
};

}
