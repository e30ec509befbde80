/*
 * Drives two cleaning tools and the dust that one of them wipes. The broom compares its place from
 * one hold to the next: a turn or a stop makes smoke and keeps the swinging alive, and standing
 * still lets it run out. The duster wiggles while it hovers over a spot and, after 1.5 seconds
 * there, tells the spot to go. The spot fades, waits and grows back by itself, with its box
 * disabled all the while.
 */
#include "extensions/household/broom.h"

#include <numbers>

#include "core/motions.h"
#include "core/sockets/hovering.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/household/breaker.h"
#include "extensions/household/tools.h"

namespace Tillory::Extensions {

// ---- Broom

void TYEBroom::OnPointerDown(Sender, Vector2) {
  moved = false;
  prevPos = WorldPosition();
}

void TYEBroom::OnPointerHold(Sender, Vector2) {
  // Shards are swept even where there is no floor under the brush; smoke and swinging need one.
  TYEBreaker::SweepUpAt(BrushPoint());
  if (!IsFloorAt(BrushPoint())) return;
  float way = WorldPositionX() - prevPos.x;
  prevPos = WorldPosition();
  if (way != 0) {
    moved = true;
    // Steps of 0.1, 0.1, -0.1, 0 and 0, with leftdir false, give nothing twice, a puff for the
    // turn, a puff for the stop, and then the end of canPlay. The puff comes before leftdir
    // changes, so it is aimed by the old direction.
    if (leftdir != (way < 0)) CreateSmoke();
    leftdir = way < 0;
  } else if (std::exchange(moved, false)) {
    CreateSmoke();
  } else {
    canPlay = false;
  }
}

void TYEBroom::CreateSmoke() {
  canPlay = true;
  if (!swinging.IsRunning()) swinging = StartRoutine(MyMove());
  if (auto puff = psInstance ? psInstance->ParticleSystem() : nullptr) {
    puff->transform.SetPosition({BrushPoint(), 0});
    puff->transform.SetLocalEulerAngles({leftdir ? 180.f : 0.f, 90, 90});
    if (auto renderer = puff->GetComponent<Renderer>()) renderer->sortingOrder = Draggable()->SortingOrder();
    puff->Stop();  // the last one may still be settling
    puff->Play();
  }
  if (!sound || ac.IsPlaying() || soundOnCooldown) return;
  ac.SetVolume(0.5f);
  ac.Play();
  soundOnCooldown = true;
  CallLater("ResetCooldown", soundCooldown);
}

// The first swing goes from upright to one side, the others from side to side, so they take twice
// the angle and the time: 10 degrees in 0.2 seconds, then 20 in 0.4. Once canPlay is false,
// countdown starts from movesAfterStop; at 1 there is one more swing. New smoke in between sets it
// back to -1.
Routine TYEBroom::MyMove() {
  float direction = -1, share = 1;
  for (int countdown = -1; canPlay || countdown >= 0; direction = -direction, share = 2) {
    co_await TurnBy(*this, myAngle * share * direction, myDuration * share);
    // Without a duration nothing might wait, and the loop would hold up the frame.
    if (myDuration <= 0) co_await NextFrame();
    countdown = canPlay ? -1 : (countdown < 0 ? movesAfterStop : countdown) - 1;
  }
  // The last swing ends at a side, not upright.
  SetWorldRotation(0);
}

void TYEBroom::OnPointerUp(Sender, Vector2) {
  StopAllRoutines();
  SetWorldRotation(0);
}

// ---- Duster

void TYEDuster::OnStarted() {
  if (Needs(Draggable(), "its toy")) Draggable()->OnEndResetRotation.Add(*this, &TYEDuster::HandleRotate);
}

void TYEDuster::HandleRotate() {
  if (auto foot = Draggable()->Physics()->SupportCollider()) foot->SetOffset(offset);
}

void TYEDuster::ShowHeld(bool isHeld) {
  holdSprite->SetEnabled(isHeld);
  restSprite->SetEnabled(!isHeld);
}

void TYEDuster::OnOverHoverEnter(TYDraggableObject&, TYHovering& hovering) {
  auto spot = hovering.GetComponent<Custom::Hotel::TYEDust>();
  if (!spot) return;
  // Only one cloud is remembered, so that of the spot before has to stop before part is replaced.
  StopDusting();
  part = spot->dustParticle;
  if (part) part->Play();
  StartRoutine(YDust());
  aud.Play();
}

Routine TYEDuster::YDust() {
  for (float phase = 0; holdSprite;) {
    phase += Clock::FrameSeconds() * 2.2f * 2 * std::numbers::pi_v<float>;
    // The cosine's absolute value swings twice in each turn of phase: it gives 16 degrees at 0,
    // -16 at a quarter and 16 again at a half, so about 4.4 wiggles a second.
    holdSprite->transform.SetLocalAngle(Lerp(-16, 16, std::abs(std::cos(phase))));
    co_await NextFrame();
  }
}

void TYEDuster::OnOverHoverDrag(TYDraggableObject&, TYHovering&) {
  if (part && holdSprite && holdSprite->transform.ChildCount() > 0)
    part->transform.SetPosition(holdSprite->transform.Child(0).Position());
}

void TYEDuster::OnOverHoverHold(TYDraggableObject& duster, TYHovering& hovering) {
  auto spot = hovering.GetComponent<Custom::Hotel::TYEDust>();
  if (!spot || duster.TimeHoverSocket() <= 1.5f) return;
  // An infinite spot ignores this, and only the sound stops.
  spot->Dust();
  aud.Stop();
}

void TYEDuster::OnPointerUp(Sender, Vector2) {
  StopDusting();
  ShowHeld(false);
  HandleRotate();
}

void TYEDuster::StopDusting() {
  StopAllRoutines();
  if (holdSprite) holdSprite->transform.SetLocalAngle(0);
  // Emptying part also keeps a later drag from moving a cloud that has been let go.
  if (auto cloud = std::exchange(part, nullptr)) cloud->Stop();
  aud.Stop();
}

}

namespace Tillory::Custom::Hotel {

void TYEDust::OnStarted() {
  auto effect = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  dustParticle = effect ? effect->ParticleSystem() : nullptr;
  FillFromCildren(sprite);
  // A spot that starts with its box disabled would stay out of reach, so it grows back after a
  // second.
  if (Needs(Fill(box), "its box") && !box->IsEnabled()) CallLater("Respawn", 1);
}

void TYEDust::Dust() {
  if (infinite || !box || !Needs(speed, "speed")) return;
  // Keeps the spot from being wiped again until YRespawn has finished.
  box->SetEnabled(false);
  StopAllRoutines();
  StartRoutine(YDust());
}

Routine TYEDust::YDust() {
  for (float progress = 0; progress < 1;) {
    progress = Extensions::DoubleProgress(progress, 1 / speed);
    // The last step may go beyond 1, which would make the alpha negative.
    if (sprite) sprite->color.a = Clamp01(1 - progress);
    co_await Seconds(0.1f);
  }
  CallLater("Respawn", respawnTimer);
}

void TYEDust::Respawn() {
  StopAllRoutines();
  StartRoutine(YRespawn());
}

// Size and alpha grow together: at a progress of 0.5 the size is 0.55. The clamp makes both end at
// exactly 1. Without a sprite the loop is skipped and the box comes back at once.
Routine TYEDust::YRespawn() {
  for (float progress = 0; progress < 1 && sprite;) {
    progress = Clamp01(Extensions::DoubleProgress(progress, 1 / speed));
    float size = Lerp(0.1f, 1, progress);
    sprite->color.a = progress;
    sprite->transform.SetLocalScale({size, size, 1});
    co_await Seconds(0.1f);
  }
  box->SetEnabled(true);
}

}
