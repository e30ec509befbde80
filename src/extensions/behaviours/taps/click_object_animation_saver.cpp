/*
 * Packs the settings and the place of an animation into a fixed block of bytes and writes them
 * back from it. The block is the plain memory of a struct, so both ways depend on the same order
 * of fields. OnCreated has to find the animation first, because both use it unchecked.
 */
#include "extensions/behaviours/taps/click_object_animation_saver.h"

#include <cstring>

#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

namespace {

// Flags are kept as int32_t, so that one float and nine integers of 4 bytes make 40, with no gaps
// between them.
struct ClickObjectAnimationData {
  float frameSpeed;
  int32_t loop, circularPlay, playFromStart, stopIfLooping, playAudioAtAnimationStart, persistentAudio;
  int32_t index, isPlaying, inverse;
};
// This guards the size alone: two fields that change places would pass, yet bytes stored before
// would land in the wrong ones.
static_assert(sizeof(ClickObjectAnimationData) == 40);

}

void ClickObjectAnimationSaver::OnCreated() {
  clickObjectAnimation = GetComponent<Extensions::TYEClickObjectAnimation>();
  StaticSaverBase::OnCreated();
}

std::string ClickObjectAnimationSaver::GetData() {
  auto& animation = *clickObjectAnimation;
  ClickObjectAnimationData data{animation.frameSpeed,      animation.loop,          animation.circularPlay,
                                animation.playFromStart,   animation.stopIfLooping, animation.playAudioAtAnimationStart,
                                animation.persistentAudio, animation.index,         animation.isPlaying,
                                animation.inverse};
  return {reinterpret_cast<const char*>(&data), sizeof data};
}

void ClickObjectAnimationSaver::SetData(std::string_view bytes) {
  ClickObjectAnimationData data;
  // A block that is too short leaves the animation as it was; of a longer one the rest is ignored.
  if (bytes.size() < sizeof data) return;
  // Copied, because the bytes of a view need not be aligned for the struct.
  std::memcpy(&data, bytes.data(), sizeof data);
  auto& animation = *clickObjectAnimation;
  animation.circularPlay = data.circularPlay;
  animation.frameSpeed = data.frameSpeed;
  animation.index = data.index;
  animation.inverse = data.inverse;
  animation.isPlaying = data.isPlaying;
  animation.loop = data.loop;
  animation.persistentAudio = data.persistentAudio;
  animation.playAudioAtAnimationStart = data.playAudioAtAnimationStart;
  animation.playFromStart = data.playFromStart;
  animation.stopIfLooping = data.stopIfLooping;
  // Has to come last: it reads the index and the other fields set above.
  animation.LoadedStaticData();
}

}
