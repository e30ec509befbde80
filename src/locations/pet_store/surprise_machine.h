#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class SpriteRenderer;
}
namespace Tillory::Core {
class TYClickSpawner;
}
namespace Tillory::Extensions {
class TYESpawnerContentDisplay;
}

namespace Tillory::Custom::Petstore {

// Beside a spawner of surprise balls, and the display of those that are left behind its glass: the one that disappears
// there is the one that rolls out, with a toy that no other ball holds.
class TYCPetstoreSurpriseMachine : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> spwnPlace;           // below which balls lie until they are taken
  std::vector<Ref<Sprite>> availableToySprites;  // toys that can still be drawn
  Ref<AudioClip> onSpawnSound;
  Ref<Transform> target;    // where a ball begins to roll
  float distance = -0.45f;  // its height there at the end
  float time = 1;           // seconds that it rolls
  int32_t sortOrderInHole = 11;
  std::vector<Ref<Sprite>> usedToySprites;  // toys that are out

  // Balls below the machine give their toys back.
  void SetupLists();
  // Those that still lie there are dropped and pushed away.
  void CleanOutput();
  // Its colour, and what is in it.
  Ref<SpriteRenderer> BallBehindGlass(int place) const;
  void SetToySprite(TYDraggableObject& ball);

 private:
  void OnStarted();
  void OnBeforeSave();
  Routine HandleDraggableSpawned(Sender spawner, TYDraggableObject& ball);
  void HandleDraggableAdded(Sender spawner, TYBehaviour& ball);
  void TakeToyBack(const Component& ball);
  void Arrive(TYDraggableObject& ball);

  Ref<TYClickSpawner> spawner;
  Ref<Extensions::TYESpawnerContentDisplay> display;
  Ref<TYDraggableObject> rolling;
  OwnSound rumble{*this, onSpawnSound};
};

}
