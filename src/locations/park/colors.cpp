/*
 * Recolours sprites at once or over time, and shows or turns a few of them. TYCFrosk1Color runs
 * each timed change as a routine of the behaviour itself, so the classes built on it can wait for
 * its handle or cut it off with StopAllRoutines. The rainbow begins when it is enabled; the other
 * components hook themselves up in OnStarted to a trigger, filler, socket, button or spawner and
 * act when that calls. Parts that are sought by name come from PicturesOf.
 */
#include "locations/park/colors.h"

#include "core/listen_once.h"
#include "core/motions.h"
#include "core/pool/spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/effects/trail_renderer.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "locations/park/rooms.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// All pictures of the first part of that name.
static std::vector<Ref<SpriteRenderer>> PicturesOf(const Transform& thing, const std::string& partName) {
  // The search ends at the first part with the name, even if it has no pictures. Without such a
  // part the list is empty, and callers change nothing.
  for (auto& part : thing.GetComponentsBelow<Transform>()) {
    if (part->object.name == partName) return part->GetComponentsBelow<SpriteRenderer>();
  }
  return {};
}

// ---- TYCFrosk1Color

RoutineHandle TYCFrosk1Color::ColorTo(const Renderer& renderer, Color startColor, Color endColor, float duration,
                                      float delay) {
  return StartRoutine(Change(renderer, startColor, endColor, duration, delay));
}

RoutineHandle TYCFrosk1Color::FadeIn(const Renderer& renderer, float duration, float delay) {
  return FadeTo(renderer, 1, duration, delay);
}

RoutineHandle TYCFrosk1Color::FadeOut(const Renderer& renderer, float duration, float delay) {
  return FadeTo(renderer, 0, duration, delay);
}

// The colour is read at the call, not after the delay, so an empty renderer has to be turned away
// here. A fade begins at the present alpha: one broken off at 0.4 goes from 0.4 to 0 in the full
// duration.
RoutineHandle TYCFrosk1Color::FadeTo(const Renderer& renderer, float alpha, float duration, float delay) {
  if (!renderer) return {};
  return ColorTo(renderer, renderer->color, renderer->color.WithAlpha(alpha), duration, delay);
}

// The renderer is taken by value because the routine outlives the call, and a reference could
// dangle after the first wait. It may also be gone once the delay is over.
Routine TYCFrosk1Color::Change(Renderer renderer, Color startColor, Color endColor, float duration, float delay) {
  if (delay > 0) co_await Seconds(delay);
  if (renderer) renderer->color = startColor;
  co_await TintTo(renderer, endColor, duration);
}

// ---- TYCFrosk1FadeInFadeOut

void TYCFrosk1FadeInFadeOut::OnStarted() {
  if (!trigger) return;
  // Both events call the same toggle. What happens depends on lastState, not on whether the
  // trigger went on or off.
  trigger->onSwitchedOn.Add(*this, &TYCFrosk1FadeInFadeOut::FadeInFadeOut);
  trigger->onSwitchedOff.Add(*this, &TYCFrosk1FadeInFadeOut::FadeInFadeOut);
}

void TYCFrosk1FadeInFadeOut::OnEnabled() {
  if (fadeInFadeOutOnEnable) FadeInFadeOut();
}

// The old fade stops first, or two would write the same colour. lastState changes even if no fade
// can start, so the next toggle goes the other way.
void TYCFrosk1FadeInFadeOut::Begin(State state) {
  StopAllRoutines();
  lastState = state;
  if (Needs(target, "target") && IsActiveAndEnabled()) StartRoutine(Fade(state));
}

Routine TYCFrosk1FadeInFadeOut::Fade(State state) {
  if (state == State::FadeIn) {
    // An object that is off shows nothing, so it is switched on before the fade in, and off only
    // after the fade out has ended.
    target->object.SetActive(true);
    co_await TYCFrosk1Color::FadeIn(target, duration, delay);
  } else {
    co_await TYCFrosk1Color::FadeOut(target, duration, delay);
    if (target) target->object.SetActive(false);
  }
  if (setActiveFalseOnFinish) SetActive(false);
}

// ---- TYCFrosk1RainbowColor

void TYCFrosk1RainbowColor::OnEnabled() {
  for (auto& triggerer : effectTriggerers) triggerer.SetListener();
  if (!rainbow.spriteRenderer) return;
  // Both start together, and their delays count from now. With a fade in of 2 seconds after 1 and
  // a fade out after 5, the rainbow is full from 3 to 5. The fade out has to begin after the fade
  // in has ended, or both write the colour.
  StartRoutine(FadeInRainbow());
  StartRoutine(FadeOutRainbow());
}

void TYCFrosk1RainbowColor::OnDisabled() {
  for (auto& triggerer : effectTriggerers) triggerer.RemoveListener();
  StopAllRoutines();
  ClearTrails();
}

Routine TYCFrosk1RainbowColor::FadeInRainbow() {
  Color color = rainbow.spriteRenderer->color = rainbow.spriteRenderer->color.WithAlpha(0);
  co_await ColorTo(rainbow.spriteRenderer, color, color.WithAlpha(1), rainbow.fadeInDuration, rainbow.fadeInDelay);
  ClearTrails();
}

Routine TYCFrosk1RainbowColor::FadeOutRainbow() {
  // FadeInRainbow has just set the alpha to 0, so the full colour is built here instead of being
  // taken from the picture.
  Color color = rainbow.spriteRenderer->color.WithAlpha(1);
  co_await ColorTo(rainbow.spriteRenderer, color, color.WithAlpha(0), rainbow.fadeOutDuration, rainbow.fadeOutDelay);
  co_await Seconds(rainbow.afterFadeOutDuration);
  SetActive(false);
}

void TYCFrosk1RainbowColor::StartFadeOutRainbow() {
  if (rainbow.spriteRenderer) StartRoutine(FadeOutRainbow());
}

void TYCFrosk1RainbowColor::ClearTrails() {
  for (auto& trail : rainbow.onFinishResetTrails) {
    if (trail) trail->Clear();
  }
}

// ---- Beside a filler

void TYCFroskWaterFillerColor::OnStarted() {
  waterFiller = GetComponent<TYEWaterFiller>();
  if (!Needs(waterFiller, "the filler beside it")) return;
  waterFiller->OnStartFill.Add(*this, &TYCFroskWaterFillerColor::Tint);
  waterFiller->OnStopFill.Add(*this, &TYCFroskWaterFillerColor::StopTinting);
}

// An empty socket, or a toy without sprites, is left alone. Each picture starts from the colour it
// has, so after an interrupted filling the tint goes on from there.
void TYCFroskWaterFillerColor::Tint() {
  auto filled = waterFiller && waterFiller->socket ? waterFiller->socket->FirstToy() : nullptr;
  auto sprites = filled ? filled->Sprites() : nullptr;
  if (!sprites) return;
  for (auto& picture : PicturesOf(sprites->transform, targetName))
    ColorTo(picture, picture->color, color, fillDuration, 0);
}

void TYCFrosk1WaterFillerButton::OnStarted() {
  // Comes before the search for the filler, so the picture is off, or the lever at rest, even
  // without one.
  ShowOff();
  auto waterFiller = GetComponent<TYEWaterFiller>();
  if (!Needs(waterFiller, "the filler beside it")) return;
  waterFiller->OnStartParticle.Add(*this, &TYCFrosk1WaterFillerButton::ShowOn);
  waterFiller->OnStopParticle.Add(*this, &TYCFrosk1WaterFillerButton::ShowOff);
}

void TYCFrosk1WaterFillerButton::SetSpriteRenderer(bool isOn) {
  if (!spriteRenderer) return;
  if (behaviour == Behaviour::SetEnable) return spriteRenderer->SetEnabled(isOn);
  // A lever that is still turning is stopped, then turns back from where it is. From 0 to 30
  // degrees at a speed of 10 takes 3 seconds.
  Tween::Stop(spriteRenderer->object);
  Tween::RotateTo(spriteRenderer->object, {.z = isOn ? rotations.x : rotations.y, .speed = rotationSpeed});
}

// ---- TYCFrosk1OnTriggerColor

void TYCFrosk1OnTriggerColor::OnStarted() {
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCFrosk1OnTriggerColor::OnAfterLoad);
  OnAfterLoad();
}

// The targets are looked up anew after each load, since a reference may then lead to another
// object. A socket goes before a button on the same object, and a target with neither is passed
// over.
void TYCFrosk1OnTriggerColor::OnAfterLoad() {
  if (!Needs(target, "target")) return;
  for (auto& each : RTargets) {
    auto place = each.Target();
    if (!place) continue;
    if (auto socket = place->GetComponent<TYSocket>())
      ListenOnce(socket->OnReceivedObject, *this, &TYCFrosk1OnTriggerColor::BeginChange);
    else if (auto button = place->GetComponent<TYClickableObject>())
      ListenOnce(button->OnPointerDown, *this, &TYCFrosk1OnTriggerColor::BeginChange);
  }
}

// Calls during a change are ignored; they neither restart nor lengthen it.
void TYCFrosk1OnTriggerColor::BeginChange() {
  if (!changeRoutine.IsRunning()) changeRoutine = StartRoutine(Change());
}

Routine TYCFrosk1OnTriggerColor::Change() {
  co_await Seconds(colorChangeDelay);
  if (target) target->color = onReceiveColor;
  if (colorChangeSoundManager) colorChangeSoundManager->Play(0);
  co_await Seconds(onReceiveColorDuration);
  if (target) target->color = originalColor;
}

// Stopping the routine also stops the step that would restore the colour, so that is done here. It
// takes originalColor, not what the target had before the change. Called before a save and when
// disabled.
void TYCFrosk1OnTriggerColor::EndChange() {
  if (!changeRoutine) return;
  StopRoutine(std::exchange(changeRoutine, {}));
  if (target) target->color = originalColor;
}

// ---- TYCFrosk1SpawnerColor

void TYCFrosk1SpawnerColor::OnStarted() {
  if (auto spawner = GetComponent<TYSpawnerBase>())
    return spawner->OnDraggableSpawned.Add(*this, &TYCFrosk1SpawnerColor::Tint);
  TYCDebugLogDisplayer::OwnPrinter(object.name, " - SawnerColor: TYSpawnerBase no found!\nScript removed!");
  // Only this component goes; its object stays.
  Destroy(this);
}

void TYCFrosk1SpawnerColor::Tint(Sender, TYDraggableObject& toy) {
  for (auto& picture : PicturesOf(toy.transform, findName)) picture->color = newColor;
}

}
