#include "extensions/behaviours/taps/click_object_enabler.h"

#include "core/optional_parts.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

template <class Target>
void ClickObjectEnabler<Target>::OnStarted() {
  for (Ref<SceneObject> target : objectsToSet) {
    ShowThing(target, startEnabled);
  }
}

// A fade that is cut off is over: the switch would take no tap again.
template <class Target>
void ClickObjectEnabler<Target>::OnDisabled() {
  if (std::exchange(canClick, true)) return;
  StopAllRoutines();
  for (Ref<SceneObject> target : objectsToSet) {
    auto renderer = target ? target->GetComponent<SpriteRenderer>() : nullptr;
    if (!renderer) continue;
    renderer->color.a = isOn ? maxAlpha : 0;
    target->SetActive(isOn);
  }
}

template <class Target>
void ClickObjectEnabler<Target>::OnPointerDown(Sender, Vector2) {
  if (!canClick || objectsToSet.empty()) return;
  isOn = !isOn;
  (isOn ? turnOnAudioController : turnOffAudioController).Play();
  for (Ref<SceneObject> target : objectsToSet) {
    if (!target) continue;
    auto renderer = target->GetComponent<SpriteRenderer>();
    if (renderer && (isOn ? toFadeIn : toFadeOut)) {
      StartRoutine(isOn ? YFadeIn(renderer) : YFadeOut(renderer));
    } else {
      if (isOn && renderer) renderer->color.a = maxAlpha;
      target->SetActive(isOn);
    }
  }
}

template <class Target>
Routine ClickObjectEnabler<Target>::YFadeIn(Ref<SpriteRenderer> renderer) {
  canClick = false;
  float alpha = renderer->color.a = 0;
  renderer->object.SetActive(true);
  while (alpha <= maxAlpha && renderer) {
    alpha += Clock::FrameSeconds() / fadeInTime;
    renderer->color.a = std::min(alpha, maxAlpha);
    co_await NextFrame();
  }
  if (renderer) renderer->color.a = maxAlpha;
  canClick = true;
}

template <class Target>
Routine ClickObjectEnabler<Target>::YFadeOut(Ref<SpriteRenderer> renderer) {
  canClick = false;
  float alpha = renderer->color.a = maxAlpha;
  while (alpha >= 0 && renderer) {
    alpha -= Clock::FrameSeconds() / fadeOutTime;
    renderer->color.a = std::max(alpha, 0.f);
    co_await NextFrame();
  }
  if (renderer) renderer->object.SetActive(false);
  canClick = true;
}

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
  if (!randomChild) return;
  DisableAll();
  if (int count = randomChild->ChildCount()) randomChild->Child(Random::Range(0, count)).SetLocalPosition({});
}

void TYEEnableRandomObject::DisableAll() {
  for (Transform* child : randomChild->Children()) child->SetLocalPosition({0, 1000});
}

}
