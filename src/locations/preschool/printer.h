#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// Prints a sheet for each condition that the health check finds. One that still hangs in its tray falls down first.
class TYCPreschoolPrinter : public TYBehaviour {
 public:
  std::vector<Ref<Sprite>> frames;  // run forwards as a sheet comes out, and backwards as one is taken
  float animationSpeed = 0.1f;      // seconds for each
  Ref<AudioClip> sound;
  RComponent rSocket;                      // the tray
  std::vector<RComponent> rPrintSpawners;  // buttons with a spawner of sheets, by condition
  RSceneObject rPrinter;                   // shows the frames

  void Spawn(int32_t index);  // for that condition

 private:
  Routine OnStarted();
  void TakePrint() { PlayAnim(false); }
  void PlayAnim(bool first);
  Ref<SpriteRenderer> Shown() const;

  RoutineHandle animation;
};

}
