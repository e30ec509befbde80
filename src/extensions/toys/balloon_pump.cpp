/*
 * Swells the balloon that is put on the nozzle and has a spawner bring out a full one. Inflate
 * stores the colour in balloonColor, and HandleSpawned later paints the new balloon with it and
 * pushes it aside. The flat one is destroyed at once or, with limitSpawns, waits in a queue until
 * RespawnNextBalloon returns it.
 */
#include "extensions/toys/balloon_pump.h"

#include "core/motions.h"
#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

static Ref<SpriteRenderer> SkinOf(const TYDraggableObject& balloon) {
  return balloon.Sprites() ? balloon.Sprites()->MainSprite() : nullptr;
}

void TYCPetstoreBalloonSpawnerController::OnStarted() {
  spwner->OnDraggableSpawned.Add(*this, &TYCPetstoreBalloonSpawnerController::HandleSpawned);
}

// Also after a restart in the middle of it.
void TYCPetstoreBalloonSpawnerController::OnReceivedObject(TYSocket&, TYDraggableObject& balloon) {
  StartRoutine(Inflate(balloon));
}

Routine TYCPetstoreBalloonSpawnerController::Inflate(Ref<TYDraggableObject> balloon) {
  constexpr Vector2 fullSize{1.5f, 1.5f};
  if (auto skin = SkinOf(*balloon)) balloonColor = skin->color;
  auto grip = balloon->Physics()->DraggableCollider();
  if (grip) SwitchOff(*grip);
  Ref<Transform> opening = onSpwnPs ? onSpwnPs->transform : transform;
  PlaySound(inflateSound, {.volume = 1, .is3D = true, .target = opening});
  bool isFull = co_await ScaleTo(balloon, fullSize, 1);
  // Comes before the check, so the balloon can be gripped again even if the swelling was cut
  // short.
  if (grip) SwitchOn(*grip);
  if (!isFull) co_return;

  auto puff = onSpwnPs ? onSpwnPs->ParticleSystem() : nullptr;
  if (puff && !puff->IsEmitting()) puff->Play();
  PlaySound(spwnedSound, {.volume = 1, .is3D = true, .target = opening});
  // With a limit of 10 and ten away, this balloon stays on the nozzle and none is spawned.
  if (limitSpawns && std::ssize(balloons) >= limit) co_return;
  limitSpawns ? PutAway(*balloon) : balloon->DestroyMe();
  if (spwner) spwner->GenerateNewItem();
}

void TYCPetstoreBalloonSpawnerController::HandleSpawned(Sender, TYDraggableObject& balloon) {
  // An alpha of 0 means that no colour has been taken yet, and the balloon keeps its own.
  if (balloonColor.a > 0) {
    if (auto skin = SkinOf(balloon)) skin->color = balloonColor;
    if (auto burst = balloon.GetComponentBelow<Extensions::TYEInstantiateParticleSystem>(true)) {
      burst->color = balloonColor;  // for later starts
      if (auto effect = burst->ParticleSystem()) effect->main.startColor = balloonColor;
    }
  }
  balloon.BeginDrop();
  balloon.Physics()->AddForce({Random::Range(-300.f, -50.f), 0});  // aside, or the next one would hide it
}

// ---- Flat ones that are away

void TYCPetstoreBalloonSpawnerController::PutAway(TYDraggableObject& balloon) {
  Socket()->DiscardAll();
  balloon.SetActive(false);
  balloons.push_back(balloon);
  // One call for each balloon put away; as the queue is served from the front, the oldest returns
  // first.
  CallLater("RespawnNextBalloon", respawnDelay);
}

void TYCPetstoreBalloonSpawnerController::RespawnNextBalloon() {
  if (balloons.empty()) return;
  auto balloon = balloons.front();
  balloons.pop_front();
  if (!balloon || balloon->Active()) return;  // a spawner has found it meanwhile
  // It must be active before DestroyMe, as the pool doesn't bring back what is hidden.
  balloon->SetActive(true);
  balloon->DestroyMe();
}

// Nobody would know of them after a restart.
void TYCPetstoreBalloonSpawnerController::OnBeforeSave() {
  // The loop below does the work of the waiting calls at once. Each pass takes one entry out, so
  // it ends even if some are skipped.
  CancelCalls("RespawnNextBalloon");
  while (!balloons.empty()) RespawnNextBalloon();
}

}
