/*
 * Shows and hides a list of objects, at once or by fading their pictures, and in a second class
 * puts one random child in view. A tap leads to Switch directly, but with frames beside it Switch
 * is reached through their events, by way of FollowFrames. A fade clears canClick, which holds off
 * taps but not the frames, so Switch can also meet a fade that is half done.
 */
#include "extensions/behaviours/taps/click_object_enabler.h"

#include "core/optional_parts.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

template <class Target>
void ClickObjectEnabler<Target>::OnStarted() {
  if (this->Fill(frames)) {
    frames->onPlayed.Add(*this, &ClickObjectEnabler::FollowFrames);
    frames->onResetAnim.Add(*this, &ClickObjectEnabler::FollowFrames);
    // Taken over without Switch, so a start makes no sound and begins no fade.
    isOn = frames->IsOpen();
  }
  for (Ref<SceneObject> target : objectsToSet) ShowAtOnce(target, isOn || startEnabled);
}

// A fade that is cut off is over: the switch would take no tap again.
template <class Target>
void ClickObjectEnabler<Target>::OnDisabled() {
  // If canClick was true no fade was under way and nothing is left to finish; otherwise the
  // objects jump to the state that the fade was heading for.
  if (std::exchange(canClick, true)) return;
  StopAllRoutines();
  for (Ref<SceneObject> target : objectsToSet) ShowAtOnce(target, isOn);
}

template <class Target>
void ClickObjectEnabler<Target>::ShowAtOnce(const Ref<SceneObject>& target, bool isShown) {
  auto renderer = target ? target->GetComponent<SpriteRenderer>() : nullptr;
  // A fade out leaves the alpha at 0, and a picture shown again without a fade would stay
  // invisible.
  if (renderer && isOn) renderer->color.a = maxAlpha;
  ShowThing(target, isShown);
}

template <class Target>
void ClickObjectEnabler<Target>::OnPointerDown(Sender, Vector2) {
  if (!frames && canClick && !objectsToSet.empty()) Switch(!isOn);
}

template <class Target>
void ClickObjectEnabler<Target>::FollowFrames() {
  // A reset of frames that were shut already changes nothing, and so plays no sound.
  if (isOn != frames->IsOpen()) Switch(!isOn);
}

template <class Target>
void ClickObjectEnabler<Target>::Switch(bool on) {
  // Must be read before the routines are stopped and the flag is lost: it tells whether a fade was
  // cut off.
  const bool isFading = !std::exchange(canClick, true);
  StopAllRoutines();
  isOn = on;
  (isOn ? turnOnAudioController : turnOffAudioController).Play();
  for (Ref<SceneObject> target : objectsToSet) {
    auto renderer = target ? target->GetComponent<SpriteRenderer>() : nullptr;
    if (renderer && (isOn ? toFadeIn : toFadeOut)) {
      // A fade in that is cut off at 0.4 fades out from 0.4, without a jump; if none was running,
      // it begins at maxAlpha.
      const float alpha = isFading ? renderer->color.a : isOn ? 0 : maxAlpha;
      StartRoutine(isOn ? YFadeIn(renderer, alpha) : YFadeOut(renderer, alpha));
    } else {
      ShowAtOnce(target, isOn);
    }
  }
}

template <class Target>
Routine ClickObjectEnabler<Target>::YFadeIn(Ref<SpriteRenderer> renderer, float alpha) {
  canClick = false;
  renderer->color.a = alpha;
  renderer->object.SetActive(true);
  while (alpha <= maxAlpha && renderer) {
    // With a time of 2 seconds, a frame of 0.02 adds 0.01. The time is for a whole step of 1, so a
    // maxAlpha of 0.5 is reached in half of it.
    alpha += Clock::FrameSeconds() / fadeInTime;
    // The last step can go past maxAlpha, so what is shown is capped.
    renderer->color.a = std::min(alpha, maxAlpha);
    co_await NextFrame();
  }
  if (renderer) renderer->color.a = maxAlpha;
  canClick = true;
}

template <class Target>
Routine ClickObjectEnabler<Target>::YFadeOut(Ref<SpriteRenderer> renderer, float alpha) {
  canClick = false;
  while (alpha >= 0 && renderer) {
    alpha -= Clock::FrameSeconds() / fadeOutTime;
    renderer->color.a = std::max(alpha, 0.f);
    co_await NextFrame();
  }
  // Switched off only after the fade, or the picture would vanish at once.
  if (renderer) renderer->object.SetActive(false);
  canClick = true;
}

// The bodies of the template stand in this file, so both kinds have to be instantiated here for
// others to link.
template class ClickObjectEnabler<RSceneObject>;
template class ClickObjectEnabler<Ref<SceneObject>>;

}

namespace Tillory::Extensions {

Routine TYEEnableRandomObject::OnStarted() {
  co_await Until([this] { return enableChild.IsAssigned(); });
  randomChild = enableChild.GetTarget<Transform>();
  co_await Seconds(0.05f);
  OnPointerDown(*this, {});
}

void TYEEnableRandomObject::OnPointerDown(Sender, Vector2) {
  // Taps that come before the start has found the transform do nothing.
  if (!randomChild) return;
  DisableAll();
  // The children are moved, not switched off: all go away first, then the drawn one returns to its
  // parent's origin. The same one may be drawn again.
  if (int count = randomChild->ChildCount()) randomChild->Child(Random::Range(0, count)).SetLocalPosition({});
}

void TYEEnableRandomObject::DisableAll() {
  for (Transform* child : randomChild->Children()) child->SetLocalPosition({0, 1000});
}

}
