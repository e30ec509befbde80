#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// Counts the garbage that its socket gets: a needle goes on by a step for each piece, and for the last one there is a
// heart. All else only makes the needle twitch.
class TYCBeachRecycleBin : public TYBehaviour {
 public:
  [[needed]] RSceneObject indicator;  // the needle, which points upwards at 0 degrees
  int32_t trashItems = 4;             // for a heart
  Ref<SceneObject> heartPrefab;
  std::vector<Ref<AudioClip>> sounds;  // by the number of pieces that are still missing

 private:
  void OnStarted();
  void HandleOnTrashReceived(TYSocket& socket, TYDraggableObject& thing);
  Routine Count(int missing);
  void GiveHeart();
  Routine Twitch();
  Routine MoveIndicator(int missing);

  int items = 0;  // still missing
  float angle = 0;
};

}
