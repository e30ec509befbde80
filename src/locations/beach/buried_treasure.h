#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom::Beach {

// A treasure below a pile of sand. A spade that is let go over the pile moves a shovelful of it to the place beside it;
// over that one, it moves it back. With the whole pile gone, what was below it can be taken.
class TYCBuriedTreasure : public Behaviour {
 public:
  [[needed]] RComponent rAnim;  // shows "left_treasure_chest_shovel" and "right_treasure_chest_shovel"
  // Sockets that notice the spade: above the treasure, and beside it.
  [[needed]] RComponent rTargetSandPile, rDestinationSandPile;
  [[needed]] RComponent rTreasureSocket, rShovelDefaultPosition;
  [[needed]] std::vector<RSceneObject> rTargetSprites;       // the pile after no shovelful, after one, and so on
  [[needed]] std::vector<RSceneObject> rDestinationSprites;  // the place beside it after one, after two, and so on
  RComponent rTreasureChest;                                 // only stored: whatever chest lies there counts
  Ref<AudioClip> diggingSound;
  Ref<TYDraggableObject> shovelObject;  // while it is away
  int32_t count = 0;                    // the stage that shows where was dug last

 private:
  void OnStarted();
  void ShovelSand(TYSocket& pile, TYDraggableObject& spade, Vector2 position);
  Routine MoveSand(bool isTarget);
  void ShowPile(bool isTarget);
  void EnableTreasureChest(bool state);
  Routine OnAnimationEnd();
  void BringShovelBack();
  void Finish();
  void OnBeforeSave() { Finish(); }

  int moved = 0;  // shovelfuls that lie beside it
};

}
