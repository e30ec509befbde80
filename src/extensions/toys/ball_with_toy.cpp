/*
 * Swaps a closed ball for the toy inside it and sends that toy away after a while. Show keeps
 * isToy and the two picture objects in step, while Become fits the colliders and the material to
 * the picture in use. Open starts the countdown to DestroyGO, and DoAfterLoad starts it anew for a
 * ball that is already open.
 */
#include "extensions/toys/ball_with_toy.h"

#include "core/toys/in_use.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/fade_object.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/stacking/scanned_suitcase.h"
#include "extensions/toys/refit.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

void TYEBallWithToy::OnEnabled() {
  if (!Needs(Fill(selfDrag), "its toy")) return;
  // OnEnabled can run many times, so the flag keeps the handlers from being added again.
  if (ballLifeTime && !std::exchange(isSubscribed, true)) {
    selfDrag->OnDestroyEvent.Add(*this, &TYEBallWithToy::HandleDestroy);
    selfDrag->OnTapped.Add(*this, &TYEBallWithToy::Open);
    TYSharing::Instance().onAfterLoad.Add(*this, &TYEBallWithToy::HandleAfterLoad);
  }
  CallLater("DoAfterLoad", 0.1f);
}

void TYEBallWithToy::SetToBall() {
  Show(false);
  CancelCalls("DestroyGO");
}

void TYEBallWithToy::DoAfterLoad() {
  Show(isToy);
  if (isToy) {
    CancelCalls();
    CallLater("DestroyGO", duration);
  }
  auto grip = selfDrag->Physics()->DraggableCollider(), foot = selfDrag->Physics()->SupportCollider();
  bool isPacked = static_cast<bool>(GetComponentAbove<TYEScannedSuitcase>());
  // Colliders are refitted only if both are present and enabled, and not inside a suitcase.
  if (!isPacked && grip && grip->IsEnabled() && foot && foot->IsEnabled()) RefitToPictures(*selfDrag);
}

void TYEBallWithToy::Open() {
  if (isToy || !Needs(toySprite, "toySprite")) return;
  if (ips) ips->Play();
  PlaySound(sound, 1);
  SetToToy();
  // Only a toy whose sprite is ballSprite gets ballMat; others get no material.
  Become(toySprite, toySprite->sprite == ballSprite ? ballMat : nullptr);
  // Drops a waiting DoAfterLoad too, which would start the countdown over.
  CancelCalls();
  CallLater("DestroyGO", duration);
}

void TYEBallWithToy::DestroyGO() {
  // While the toy is in use, this asks again every 10 seconds.
  if (IsInUse(*selfDrag)) return CallLater("DestroyGO", 10);
  if (auto fade = GetComponent<TYEFadeObject>()) return fade->StartFade();
  selfDrag->DestroyMe();
}

// It goes on listening: a ball without a spawner comes back without ever being switched off.
void TYEBallWithToy::HandleDestroy() {
  CancelCalls();
  Show(isToy);
  Become(mainSprite, nullptr);
}

void TYEBallWithToy::Show(bool isOpen) {
  isToy = isOpen;
  if (mainSprite) mainSprite->object.SetActive(!isOpen);
  if (toySprite) toySprite->object.SetActive(isOpen);
}

void TYEBallWithToy::Become(const Ref<SpriteRenderer>& picture, const Ref<PhysicsMaterial>& material) {
  if (auto pictures = selfDrag->Sprites()) pictures->mainSprite = picture;
  RefitToPictures(*selfDrag);
  if (auto foot = selfDrag->Physics()->SupportCollider()) foot->SetMaterial(material);
}

}
