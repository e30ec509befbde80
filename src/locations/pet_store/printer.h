#pragma once
#include "core/behaviour.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Custom::Petstore {

// Beside a spawner: what that hands out is printed first, and shows when the sheet is out. Then the printer has to cool
// down.
class TYCPetstoreLaserPrinter : public TYBehaviour {
 public:
  Ref<AudioClip> onSpawnSound;
  float onSpawnSoundVolume = 1;

 private:
  void OnStarted();
  void OnBeforeSave() { Show(); }
  Routine HandleSpawn(Sender spawner, TYDraggableObject& item);
  void Show();

  Ref<TYClickSpawner> spwner;
  Ref<TYDraggableObject> printed;  // still inside
  OwnSound printing{*this, onSpawnSound};
};

}
