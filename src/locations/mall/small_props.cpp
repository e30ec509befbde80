#include "locations/mall/small_props.h"

#include "core/listen_once.h"
#include "core/optional_parts.h"
#include "core/rest.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/placement.h"
#include "core/toys/sprites.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// ---- TYCMallBreak

void TYCMallBreak::OnStarted() {
  if (!ps) ps = GetComponentBelow<ParticleSystem>();
  // One that starts out broken is hidden again and, above all, gets a new call to Repair, without
  // which it would stay broken.
  if (!isActive) SetWhole(false);
}

void TYCMallBreak::OnPointerDown(Sender, Vector2) {
  if (!isActive) return;
  // With 3 required, the first two taps only sound; the third brings the count to 3 and goes on to
  // the burst.
  if (++clickCount < requiredClicks) return PlaySound(clickSound);
  PlaySound(psSound);
  if (ps) ps->Play();
  clickCount = 0;
  SetWhole(false);
}

void TYCMallBreak::SetWhole(bool whole) {
  isActive = whole;
  // At most one repair is left waiting, so an old call can't cut a later break short. The name in
  // quotes must match the method.
  CancelCalls("Repair");
  if (!whole) CallLater("Repair", 15);
  for (auto& box : breakThis->GetComponents<BoxCollider>()) box->SetEnabled(whole);
  for (auto& picture : breakThis->GetComponentsBelow<SpriteRenderer>()) picture->SetEnabled(whole);
}

// ---- TYCMallClickRotate

void TYCMallClickRotate::OnStarted() {
  clickable->OnPointerDown.Add(*this, &TYCMallClickRotate::StartRotate);
  RestsHere(target->transform);
}

void TYCMallClickRotate::StartRotate() {
  // Taps during a turn are ignored, so two routines never turn the target at once.
  if (!rotating.IsRunning()) rotating = StartRoutine(Rotate());
}

Routine TYCMallClickRotate::Rotate() {
  for (size_t i = 0; i < state.size() && target; ++i) {
    Tween::RotateTo(*target, {.value = state[i].angle, .time = state[i].time});
    // Waits as long as the turn takes, so the next begins where this one ends. The target may
    // vanish meanwhile, so the loop checks it again.
    co_await Seconds(state[i].time);
  }
}

// ---- TYCMallCollision

void TYCMallCollision::OnStarted() {
  if (auto surface = GetComponent<TYPlacementCollider>())
    surface->OnCollision.Add(*this, &TYCMallCollision::OnCollision);
}

void TYCMallCollision::OnCollision() {
  if (auto sound = GetComponent<TYCMallSoundManager>()) sound->Play(0);
}

// ---- TYCMallDraggableFilter

void TYCMallDraggableFilter::OnStarted() {
  Guard(socket);
  // Without a parent the filter works with the listed numbers alone; otherwise those found are
  // added to them, each once.
  if (!objectsParent) return;
  for (auto& toy : objectsParent->GetComponentsBelow<TYDraggableObject>()) {
    auto identifier = toy->GetComponent<TYIdentifier>();
    if (identifier && !std::ranges::count(id, identifier->ID)) id.push_back(identifier->ID);
  }
}

bool TYCMallDraggableFilter::IgnoreThis(TYDraggableObject& toy, Vector2) {
  auto identifier = toy.GetComponent<TYIdentifier>();
  return !identifier || !std::ranges::count(id, identifier->ID);
}

// ---- TYCMallDummy

void TYCMallDummy::OnStarted() {
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCMallDummy::Initialise);
  Initialise();
}

void TYCMallDummy::Initialise() {
  pointerDownCount = 0;
  ShowThing(dummy, false);
  for (auto& item : items) {
    auto toy = item.GetTarget<TYDraggableObject>();
    if (!toy) continue;
    ListenOnce(toy->OnPointerDown, *this, &TYCMallDummy::Draggable_OnPointerDown);
    ListenOnce(toy->OnPointerUp, *this, &TYCMallDummy::Draggable_OnPointerUp);
  }
}

void TYCMallDummy::Draggable_OnPointerDown(Sender sender, Vector2) {
  // Only the first toy held picks the picture; a second one just adds to the count.
  if (pointerDownCount++ > 0 || !dummy) return;
  auto toy = sender.As<TYDraggableObject>();
  auto held = toy && toy->Sprites() ? toy->Sprites()->MainSprite() : nullptr;
  auto shown = dummy->GetComponentBelow<SpriteRenderer>(true);
  if (shown && held && held->sprite) shown->sprite = held->sprite;
  dummy->SetActive(true);
}

void TYCMallDummy::Draggable_OnPointerUp() {
  if (pointerDownCount > 0 && --pointerDownCount == 0 && dummy) dummy->SetActive(false);
}

}
