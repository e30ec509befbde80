#include "locations/wedding/tapped_props.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/rest.h"
#include "engine/animation/animator.h"
#include "engine/physics/body.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

// ---- The sign

void TYCWeddingFlowerShopLogo::OnStarted() { RestsHere(transform); }

void TYCWeddingFlowerShopLogo::OnPointerDown(Sender, Vector2) {
  if (swelling.IsRunning()) return;
  swelling = StartRoutine(DoScale());
  StartRoutine(TintTo(flower, {Random::Share(), Random::Share(), Random::Share()}, 4 * tweenTime));
}

Routine TYCWeddingFlowerShopLogo::DoScale() {
  co_await ScaleTo(*this, {1.2f, 1.2f}, tweenTime);
  co_await ScaleTo(*this, {0.8f, 0.8f}, 2 * tweenTime);
  co_await ScaleTo(*this, {1, 1}, tweenTime);
}

// ---- The bell

void TYCWeddingBell::OnStarted() {
  Fill(anim);
  for (auto& part : {clapper, rope}) {
    if (part) RestsHere(*part);
  }
}

void TYCWeddingBell::OnPointerDown(Sender, Vector2) {
  if (!ringing.IsRunning()) ringing = StartRoutine(DoThings());
}

Routine TYCWeddingBell::DoThings() {
  ring.Play();
  if (anim) anim->Play(AnimationNameStart);
  co_await MoveLocalTo(rope, {0, -0.5f}, 0.5f);
  co_await Seconds(1.5f);
  co_await MoveLocalTo(rope, {}, 0.5f);
  co_await Seconds(2);
  ring.Stop();
  if (clapper) PutAtRest(*clapper);
}

// ---- The candle

void TYCWeddingPlayPSOnClick::Show() { PlayOrStop(particle, isLit); }

void TYCWeddingPlayPSOnClick::Switched() { PlaySound(isLit ? onSound : offSound, {.is3D = true, .target = transform}); }

// ---- The picture

void TYCWeddingMovingPicture::OnStarted() { RestsHere(transform); }

void TYCWeddingMovingPicture::OnPointerDown(Sender, Vector2) {
  auto body = GetComponent<RigidBody>();
  if (Needs(body, "the body beside it")) body->AddForce({Random::Range(0, 2) == 0 ? 100.f : -100.f, 0});
}

}
