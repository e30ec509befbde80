/*
 * These are separate small answers to fingers, to toys held above and to effects; no class here
 * needs another. What goes on by itself runs on delayed calls and routines: candles are checked at
 * intervals, dust calls itself again until its region is left, and a fingerprint fades in a
 * routine while a separate timer removes it.
 */
#include "locations/hotel/decorations.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/pick.h"
#include "core/sockets/hovering.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/household/broom.h"
#include "extensions/household/fire.h"

namespace Tillory::Custom::Hotel {

using Extensions::TYEInstantiateParticleSystem;

// ---- Frames

void TYCHotelImage::OnStarted() {
  if (images.empty()) return;
  auto chosen = Pick(images);
  for (auto& image : images) {
    if (image) image->SetEnabled(image == chosen);
  }
}

void TYCMovePictures::OnPointerDown(Sender, Vector2) {
  if (states.empty()) return;
  // It wraps around: with three pictures, state goes 0, 1, 2 and back to 0.
  state = (state + 1) % static_cast<int32_t>(states.size());
  for (auto& picture : states) {
    ShowThing(picture, picture == states[static_cast<size_t>(state)]);
  }
}

void TYCShowObjectOnClick::Show(bool isShown) {
  if (showObj) showObj->object.SetActive(isShown);
}

// ---- Finger prints

constexpr float printFading = 0.25f;

void TYCWindowClick::OnPointerUp(Sender, Vector2 position) {
  auto pane = Clickable() ? Clickable()->EventCollider() : nullptr;
  if (!pane || !fingerPrefab) return;
  SceneObject& print = Copy(*fingerPrefab, &transform);
  print.SetDoNotSave(neverSaved);
  auto picture = print.GetComponent<SpriteRenderer>();
  if (!picture) return;
  // All of it lies on the glass.
  Bounds glass = pane->Bounds();
  Vector3 half = picture->Bounds().size / 2;
  // On a pane from 0 to 4, a print 1 wide keeps its centre between 0.5 and 3.5, so a touch at 3.9
  // puts it at 3.5. If the print is wider than the pane, from exceeds to and from wins; std::clamp
  // would be undefined there.
  auto keepWithin = [](float at, float from, float to) { return std::max(std::min(at, to), from); };
  print.transform.SetPosition({keepWithin(position.x, glass.Min().x + half.x, glass.Max().x - half.x),
                               keepWithin(position.y, glass.Min().y + half.y, glass.Max().y - half.y), 0});
  StartRoutine(Fade(print));
  Destroy(&print, delay + printFading);  // also when the room is off by then
}

Routine TYCWindowClick::Fade(Ref<SceneObject> print) {
  co_await Seconds(delay);
  co_await FadeTo(print, 0, printFading);
}

// ---- Candles in the wind

void TYCCandleUnlight::OnStarted() {
  if (!part.IsAssigned()) return;
  // The first check comes at once, for an effect that blows already; the repeated ones find
  // candles that are lit later.
  CheckSocket();
  CallRepeatedly("CheckSocket", 3, 2.5f);
}

bool TYCCandleUnlight::CheckParticle() const {
  auto effect = part.GetTarget<TYEInstantiateParticleSystem>();
  auto wind = effect ? effect->ParticleSystem() : nullptr;
  return wind && wind->object.IsActive() && wind->IsEmitting();
}

void TYCCandleUnlight::CheckSocket() {
  if (!CheckParticle()) return;
  for (auto& candle : GetComponentsBelow<Extensions::TYECandle>()) {
    // The flag is cleared in the same step that reads it, so a candle that is out already gets no
    // further CandleLight from the next checks.
    if (!std::exchange(candle->isLit, false)) continue;
    candle->CandleLight(false, true);
  }
}

// ---- Dust

void TYCDust::OnStarted() {
  if (auto effect = GetComponentBelow<TYEInstantiateParticleSystem>(true)) dustPart = effect->ParticleSystem();
  auto hover = GetComponent<TYHovering>();
  if (!Needs(hover, "its hover region")) return;
  hover->OnDraggableEnterRegion.Add(*this, &TYCDust::HandleEnter);
  hover->OnDraggableLeaveRegion.Add(*this, &TYCDust::HandleExit);
}

void TYCDust::HandleEnter(Sender, TYDraggableObject& toy, Vector2) {
  // DustEmmit keeps itself going, so a second duster must not start another chain beside it, which
  // would double the dust. HasCalls sees the one that is waiting.
  if (toy.GetComponent<Extensions::TYEDuster>() && !HasCalls("DustEmmit")) CallLater("DustEmmit", 0.15f);
}

void TYCDust::DustEmmit() {
  if (dustPart) dustPart->Emit(2);
  CallLater("DustEmmit", 0.3f);
}

}
