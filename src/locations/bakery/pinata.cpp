/*
 * Runs two piñatas that give candies and come back after a while. For the larger one, blows and
 * taps count destroyCount down, and ResetPinata bursts it, throws candies out of a pool, hides it
 * and sets the timer for its return. A stick that strikes swings in Recoil, and EndRecoil turns it
 * straight again. The small one copies a prefab for each tap, and spawnCandies lets out several
 * and hides it.
 */
#include "locations/bakery/pinata.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/free_place.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

void TYCBakeryPinatav2::OnStarted() {
  // If this was saved as true, no timer is left to clear it, and blows would go unheard.
  isPlayingAnimation = false;
  candySpawner->OnDraggableSpawned.Add(*this, &TYCBakeryPinatav2::CandySpawner_OnDraggableSpawned);
  pinataClickable->OnPointerDown.Add(*this, &TYCBakeryPinatav2::PinataClickable_OnPointerDown);
  pinataSockets->OnDraggableDragOverMe.Add(*this, &TYCBakeryPinatav2::PinataSockets_OnDraggableDragOverMe);
  if (!pinataClickable->Active()) Show(true);  // saved while it was away
}

// ---- Blows

void TYCBakeryPinatav2::PinataSockets_OnDraggableDragOverMe(Sender, TYDraggableObject& stick, Vector2 position) {
  if (destroyCount < 1) return ResetPinata();
  if (isPlayingAnimation) return;
  constexpr float recoilSeconds = 0.9f;
  isPlayingAnimation = true;
  CallLater("ResetAnimation", recoilSeconds);
  if (hitInst) {
    hitInst->transform.SetPosition(WorldPosition3());
    hitInst->Play();
  }
  Shake(position);
  // Straightens the stick of the blow before, while recoiling still names it.
  EndRecoil();
  recoiling = stick;
  StartRoutine(Recoil(position.x > WorldPositionX() ? 60 : -60));
  if (--destroyCount == 0) ResetPinata();
}

// A tap that brings the count to 0 doesn't burst it yet: from 3, three taps leave it hanging and
// the fourth bursts it, while the third blow with a stick does so at once.
void TYCBakeryPinatav2::PinataClickable_OnPointerDown(Sender, Vector2 position) {
  if (destroyCount < 1) return ResetPinata();
  --destroyCount;
  if (tapInst) {
    tapInst->transform.SetPosition({position, 0});
    tapInst->Play();
  }
  Shake(position);
}

// Away from where it was struck.
void TYCBakeryPinatav2::Shake(Vector2 from) {
  PlaySound(hitSound, {.volume = 1, .is3D = true, .target = transform});
  auto body = pinataClickable->GetComponent<RigidBody>();
  if (body) body->AddForce({from.x > WorldPositionX() ? -6.f : 6.f, 0}, ForceMode::Impulse);
}

Routine TYCBakeryPinatav2::Recoil(float degrees) {
  co_await Over(recoiling, 0.9f,
                [=, this](float share) { recoiling->SetLocalRotation(degrees * ApplyEase(Ease::punch, share)); });
  EndRecoil();
}

// Whoever took the stick meanwhile holds it as they like.
void TYCBakeryPinatav2::EndRecoil() {
  // Reached when a recoil runs out, before the next blow, when this is disabled and before a save.
  // The field is emptied first, so a second call finds no stick to turn.
  auto stick = std::exchange(recoiling, nullptr);
  // Stops every routine of this behaviour, so another one started here would end with the recoil.
  StopAllRoutines();
  if (stick && !stick->HaveASocketParent()) stick->SetLocalRotation(0);
}

// ---- The burst

void TYCBakeryPinatav2::ResetPinata() {
  PlaySound(destroyPinataSound, {.volume = 1, .is3D = true, .target = transform});
  if (explosionInst) explosionInst->Play();
  // With ten children here and eight candies in the pool, i = 0 to 3 find 8, 7, 6 and 5 left and
  // let four out; at i = 4 only four are left, and no more come.
  for (int i = 0, most = std::min(10, NumOfChilds()); i < most; ++i) {
    // Each that flies out leaves the pool, so that half of them come at most.
    if (candySpawner->poolTransform && i < candySpawner->poolTransform->ChildCount()) candySpawner->GenerateNewItem();
  }
  // Set while it goes away, not when it returns, so that a start which merely shows it again finds
  // the full count.
  destroyCount = 3;
  Show(false);
  CallLater("RespawnPinata", respawnTime);
  OnPinataDestroyed();
}

void TYCBakeryPinatav2::CandySpawner_OnDraggableSpawned(Sender, TYDraggableObject& candy) {
  candy.BeginDrop();
  candy.Physics()->AddForce({static_cast<float>(Random::Range(-10, 10)), static_cast<float>(Random::Range(10, 20))},
                            ForceMode::Impulse);
}

void TYCBakeryPinatav2::RespawnPinata() {
  Show(true);
  if (explosionInst) explosionInst->Play();
}

void TYCBakeryPinatav2::Show(bool isThere) {
  pinataClickable->SetActive(isThere);
  if (auto area = pinataSockets->GetComponent<BoxCollider>()) area->SetEnabled(isThere);
  auto body = pinataClickable->GetComponent<RigidBody>();
  if (!isThere || !body) return;
  // Clears what speed the last blow left, so that it comes back at rest.
  body->SetAngularVelocity(0);
  body->SetVelocity({});
}

}

namespace Tillory::Custom::Bakery {

void TYCBakeryPinata::OnStarted() {
  if (clickable) clickable->OnPointerDown.Add(*this, &TYCBakeryPinata::GenerateNewItem);
  if (!pinata->IsActiveSelf()) Show(true);  // saved while it was away
}

void TYCBakeryPinata::GenerateNewItem() {
  auto& candy = Copy(*candyInstance, &transform);
  candy.transform.SetLocalPosition({Random::Range(-0.6f, 0.6f), 1.805f, 0});
  auto toy = candy.GetComponentBelow<TYDraggableObject>();
  if (!toy) return;
  // A kinematic body isn't moved by gravity, and the candy would hang where it was made.
  toy->Physics()->SetKinematic(false);
  StepAside(*toy);
}

// The count starts at 1, so a spawnCounter of 5 drops four candies, and 1 or less drops none.
void TYCBakeryPinata::spawnCandies() {
  for (int i = 1; i < spawnCounter; ++i) GenerateNewItem();
  auto parent = transform.Parent();
  // Searched from the parent if there is one, so the effect may also lie beside this object.
  auto burst = (parent ? parent->object : object).GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  if (burst) burst->Play();
  Show(false);
  CallLater("SetPinataBack", 15);
}

void TYCBakeryPinata::Show(bool isThere) {
  pinata->SetActive(isThere);
  pinataHolderTop->SetActive(isThere);
  if (auto area = GetComponent<BoxCollider>()) area->SetEnabled(isThere);
}

}
