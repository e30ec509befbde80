/*
 * Turns a release of the curtain into a flash and a photograph. HandleCurtainReleased works out
 * whether the booth is open and books GenerateNewItem, which checks after the delay that somebody
 * sits behind a closed curtain. The spawner's event brings the new print to HandleSpawned, which
 * takes the shot and starts the slide. Connect joins these handlers up once its references are
 * assigned.
 */
#include "extensions/behaviours/pictures/photo_booth.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "extensions/household/curtain.h"

namespace Tillory::Custom {

static void FlattenToysBelow(const Component& holder) {
  for (auto& toy : holder.GetComponentsBelow<TYDraggableObject>()) toy->SetLocalPositionZ(0);
}

void TYCMallPhotoBooth::OnStarted() {
  TYCMallPhoto::OnStarted();
  StartRoutine(Connect());
}

Routine TYCMallPhotoBooth::Connect() {
  co_await EndOfStart();
  while (!rClickable.IsAssigned() || !rCamera.IsAssigned()) co_await NextFrame();
  rClickable.GetTarget(clickable);
  cam = rCamera.Target()->GetComponent<Camera>();
  if (cam) cam->SetEnabled(false);
  if (!Needs(clickable, "rClickable")) co_return;
  socket->SetColliders(true);
  socket->OnRemovedObject.Add(*this, &TYCMallPhotoBooth::HandleLeft);
  clickable->OnPointerUp.Add(*this, &TYCMallPhotoBooth::HandleCurtainReleased);
  spawner->OnDraggableSpawned.Add(*this, &TYCMallPhotoBooth::HandleSpawned);
  if (clickable->Fill(anim)) wasInOriginalState = anim->isInOriginalState();
}

// ---- The curtain

void TYCMallPhotoBooth::HandleCurtainReleased() {
  // Runs even for a release that the pause then ignores, or isOpen would fall behind the curtain.
  FollowCurtain();
  if (anim && onCd) return;
  // With a frameSpeed of 0.3 the pause is 0.6: a second release at 0.7 drops a flash due at 1 and
  // books it for 1.7.
  CancelCalls();
  onCd = true;
  CallLater("PutOnCd", anim ? 2 * anim->frameSpeed : 0);
  if (socket) socket->SetColliders(true);
  CallLater("GenerateNewItem", psDelay);
}

// Its pictures miss a tap that comes while they play.
void TYCMallPhotoBooth::FollowCurtain() {
  // A sliding curtain with a maxFloat of 1 is open at a scale of 0.9 and closed at 0.97. Another
  // one flips isOpen: with anim only when its state has changed since the last call, without it at
  // every call.
  if (auto sliding = clickable->GetComponent<Extensions::TYECurtainSliding>())
    isOpen = clickable->Scale().x <= sliding->maxFloat - 0.06f;
  else if (!anim || std::exchange(wasInOriginalState, anim->isInOriginalState()) != anim->isInOriginalState())
    isOpen = !isOpen;
}

bool TYCMallPhotoBooth::isActive() const {
  return socket && socket->GetComponentBelow<Extensions::TYECharacterController>() && !isOpen;
}

// ---- The print

void TYCMallPhotoBooth::GenerateNewItem() {
  if (!isActive() || !spawner) return;
  inProgressPhoto.Finish();
  if (!spawner->GenerateNewItem() || !ps || !ps->ParticleSystem()) return;
  ps->Play();
  PlaySound(sound);
}

void TYCMallPhotoBooth::HandleSpawned(Sender, TYDraggableObject& print) {
  inProgressPhoto.Finish();
  // Orders run from 1 to 100 and then begin at 1 again, as the remainder is taken after the order
  // is set.
  print.SetSortingOrder(++counter);
  counter %= 100;
  if (socket) FlattenToysBelow(*socket);
  Capture(print, photoQualityMultiplier);
  StartRoutine(inProgressPhoto.SlideOut(
      print,
      {.goal = moveTo, .delay = photoDelay, .seconds = duration, .begins = [this] { PlaySound(photoPrintSound); }}));
}

void TYCMallPhotoBooth::HandleLeft(Sender, TYDraggableObject& sitter) { FlattenToysBelow(sitter); }

void TYCMallPhotoBooth::OnBeforeSave() {
  // Comes before Finish, since it reaches the print through inProgressPhoto.
  SetColliders(true);
  inProgressPhoto.Finish();
  if (anim) FollowCurtain();  // a finger may still be on it
}

void TYCMallPhotoBooth::SetColliders(bool value) {
  TYBehaviour::SetColliders(value);
  if (auto print = inProgressPhoto.Sheet()) print->SetColliders(value);
  if (!clickable) return;
  for (auto& collider : clickable->GetComponentsBelow<Collider>(true)) collider->SetEnabled(value);
}

}
