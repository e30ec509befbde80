/*
 * Makes loudspeakers pulse by tweening their scale, and starts or rewinds frame animations.
 * Thumping begins and ends by way of StopThumping(), which keeps the resting size intact.
 */
#include "locations/dance_school/dancing_things.h"

#include "core/rest.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

void Thump(const std::vector<RSceneObject>& speakers, float size) {
  // Otherwise a second call would take a half-swollen speaker as the start of its swing.
  StopThumping(speakers);
  for (auto& speaker : speakers) {
    if (speaker.found)
      Tween::ScaleTo(*speaker.found,
                     {.x = size, .y = size, .time = 0.2f, .easetype = Ease::linear, .looptype = Loop::pingPong});
  }
}

void StopThumping(const std::vector<RSceneObject>& speakers) {
  for (auto& speaker : speakers) {
    if (!speaker.found) continue;
    Tween::Stop(*speaker.found, {.kind = TweenKind::Scale});
    // The rest is recorded just once, before the first tween. Doing it again later could store a
    // size that isn't the speaker's own.
    if (!speaker.found->GetComponent<TYRestingPlace>()) RestsHere(speaker.found->transform);
    PutAtRest(speaker.found->transform);
  }
}

void Dance(const Ref<Component>& frames, bool isOn) { PlayOrRewind(frames.As<Extensions::TYEObjectAnimation>(), isOn); }

}
