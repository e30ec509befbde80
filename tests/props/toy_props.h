/*
 * An interactive toy that overrides the tap hook to play the clip it was given.
 */
#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Test {

// Squeaks on a tap.
class Squeaker : public Core::TYInteractive {
 public:
  Ref<AudioClip> squeak;

 protected:
  void OnTapped(TYDraggableObject& sender) override;
};

}
