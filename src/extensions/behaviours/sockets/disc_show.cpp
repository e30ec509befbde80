/*
 * Runs what every disc show shares. When the socket takes a disc, its clip starts, its picture
 * begins to turn and the derived class is called through StartShow; when the disc leaves, turning
 * and music stop, the picture is set upright and EndShow follows. The handle of the turning
 * routine is kept so that both events can stop it. The other functions are tools for derived
 * classes.
 */
#include "extensions/behaviours/sockets/disc_show.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/sound/audio_source.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Extensions {

// What goes round of a disc, or none.
static Ref<SpriteRenderer> TurningPicture(const TYDraggableObject& disc) {
  auto pictures = disc.Sprites();
  auto picture = pictures ? pictures->MainSprite() : nullptr;
  // A main sprite on the very object that holds the Sprites is refused, since turning it would
  // turn all that hangs below that object too.
  return picture && &picture->object != &pictures->object ? picture : nullptr;
}

void DiscShow::OnReceivedObject(TYSocket&, TYDraggableObject& disc) {
  auto source = disc.GetComponentBelow<AudioSource>(true);
  if (source && source->Clip()) music.Play(source->Clip());
  // Without this a second report of the same disc would leave two routines turning one picture, at
  // twice the speed.
  StopRoutine(turning);
  turning = StartRoutine(Turn(TurningPicture(disc)));
  StartShow(disc);
}

Routine DiscShow::Turn(Ref<SpriteRenderer> picture) {
  constexpr float degreesPerSecond = 150;
  while (picture) {
    // The step follows the length of the frame: at 0.02 seconds it is 150 * 0.02 = 3 degrees.
    picture->transform.SetLocalEulerAngles(
        {0, 0, picture->transform.LocalAngle() - degreesPerSecond * Clock::FrameSeconds()});
    co_await NextFrame();
  }
}

void DiscShow::OnRemovedObject(TYSocket&, TYDraggableObject& disc) {
  StopRoutine(turning);
  if (auto picture = TurningPicture(disc)) picture->transform.SetLocalEulerAngles({});
  music.Stop();
  EndShow();
}

void DiscShow::SwitchEffects(const std::vector<Ref<TYEInstantiateParticleSystem>>& effects, bool areOn) {
  for (auto& effect : effects) PlayOrStop(effect, areOn);
}

void DiscShow::SwitchSpeakers(const std::vector<RSceneObject>& speakers, bool areOn) {
  for (auto& speaker : speakers) {
    auto dance = speaker.found ? speaker.found->GetComponent<TYEClickObjectAnimation>() : nullptr;
    if (!dance) continue;
    if (areOn) {
      if (!dance->isPlaying) dance->PlayAnimation();
    } else {
      Rewind(dance);
    }
  }
}

void DiscShow::SlideButtons(const std::vector<DJButtons>& buttons, bool toFirst, float seconds) {
  for (auto& [button, limits] : buttons) {
    if (!button.found) continue;
    Vector2 from = button.found->transform.LocalPosition();
    // With limits of -2 and 3 and a button at 1, toFirst picks from -2 to 1, and otherwise from 1
    // to 3.
    float x = Random::Range(toFirst ? limits.x : from.x, toFirst ? from.x : limits.y);
    StartRoutine(MoveLocalTo(button.found, {x, from.y}, seconds));
  }
}

}
