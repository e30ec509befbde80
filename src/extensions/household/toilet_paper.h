#pragma once
#include "core/interactive.h"
#include "core/pool/click_spawner.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// A roll, full or used up. Thrown away, it comes back full.
class TYEToiletPaper : public TYInteractive {
 public:
  Ref<Sprite> fullSprite, emptySprite;
  Ref<Sprite> holderSprite;  // what the holder shows for it
  bool isEmpty = false;
  Ref<TYClickSpawner> spawner;  // of its pieces, or else the one below it; its box is on only on a holder

  void ChangeToEmpty() { Change(true); }
  void ChangeToFull() { Change(false); }

 private:
  void OnStarted();
  void Change(bool toEmpty);
};

// On a socket that takes a full roll and keeps it. Taps pull its pieces off; after the last one the tube drops. The
// first picture on or below the holder shows the roll.
class TYEToiletPaperHolder : public TYBehaviour {
 public:
  Ref<TYClickSpawner> paper_spawn;  // of the roll that hangs here
  int32_t remainingPiece = -1;      // only stored

 private:
  Routine OnStarted();
  void HandleRecieve(Sender sender, TYDraggableObject& toy);
  void HandleSpawn(Sender sender, TYDraggableObject& piece);
  void RemoveRoll();
  void HandleRemoved(Sender sender, TYDraggableObject& toy);
  void SetHanging(TYDraggableObject& roll, bool hangs);

  int maxPiece = 0;  // still to come
  Ref<TYSocket> paper_socket;
  Ref<SpriteRenderer> _full;
};

}
