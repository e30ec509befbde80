/*
 * Measures how far a released toy falls and hands that to Land, where a subclass decides whether
 * it breaks. Break and Vanish start a timed fade that ends in DestroyMe, and HandleLeavingPlay
 * then restores the shared state before Renew.
 */
#include "extensions/food/fragile.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/time/timed.h"

namespace Tillory::Extensions {

void TYEFragile::OnCreated() {
  TYInteractive::OnCreated();
  // Either object may leave play first, so Renew has to bear being run more than once.
  OnDestroyEvent.Add(*this, &TYEFragile::HandleLeavingPlay);
  if (auto toy = Draggable()) toy->OnDestroyEvent.Add(*this, &TYEFragile::HandleLeavingPlay);
}

void TYEFragile::OnPointerUp(Sender, Vector2) {
  // Forgets an earlier fall; a toy that isn't falling gets no height.
  releaseY.reset();
  if (Draggable() && Draggable()->IsFalling()) releaseY = WorldPositionY();
}

void TYEFragile::OnGroundDroped(TYDraggableObject& toy, const Contact&) {
  // Taken out at the first contact, so a bounce doesn't count again. Let go at 5 and landing at 1,
  // it calls Land(4).
  auto from = std::exchange(releaseY, std::nullopt);
  if (from && !isVanishing && !toy.HoldingSocket()) Land(*from - WorldPositionY());
}

void TYEFragile::Break(const Ref<Sprite>& pieces, float lyingSeconds, float fadingSeconds) {
  Show(pieces);
  Vanish(lyingSeconds, fadingSeconds);
}

void TYEFragile::Vanish(float lyingSeconds, float fadingSeconds) {
  // The first call sets the times; later ones change nothing.
  if (std::exchange(isVanishing, true)) return;
  SetCollider(false);
  Timed::Start(FadeAway(lyingSeconds, fadingSeconds), FadeTag());
}

Routine TYEFragile::FadeAway(float lyingSeconds, float fadingSeconds) {
  co_await Seconds(lyingSeconds);
  co_await Over(fadingSeconds, [this](float share) { SetAlpha(1 - share); });
  DestroyMe();
}

void TYEFragile::OnBeforeSave() {
  if (isVanishing) DestroyMe();
}

void TYEFragile::HandleLeavingPlay() {
  Timed::Kill(FadeTag());
  // Cleared before Renew, which thus sees an egg or cup that is no longer vanishing.
  isVanishing = false;
  releaseY.reset();
  SetAlpha(1);
  Renew();
}

void TYEFragile::Show(const Ref<Sprite>& sprite) {
  if (auto picture = Picture(); picture && Needs(sprite, "one of its pictures")) picture->sprite = sprite;
}

void TYEFragile::SetAlpha(float alpha) {
  if (auto picture = Picture()) picture->color.a = alpha;
}

}
