/*
 * Tilts a held extinguisher towards a fire, and hands a fire on to spawned toys. While the toy is
 * held over a fire, OnPointerHold lowers the fire's health at each call, and YRotate starts the
 * foam once the tilt is complete. Letting go turns it back gradually, whereas a contact sets it
 * upright at once.
 */
#include "extensions/household/extinguisher.h"

#include "core/motions.h"
#include "core/pool/constant_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/effects/particle_renderer.h"
#include "extensions/household/fire.h"
#include "extensions/household/tools.h"

namespace Tillory::Extensions {

void TYEExtinguisher::OnPointerHold(Sender, Vector2) {
  auto fire = UnderTool<TYEFire>(*Draggable(), HitPoint());
  // One turn runs at a time; whether a fire has come or gone is noticed by the first hold call
  // after the turn ends.
  if (!rotating.IsRunning()) rotating = StartRoutine(YRotate(!fire));
  if (!fire) return;
  fire->Extinguish();
  _audio.KeepPlaying();
}

void TYEExtinguisher::OnPointerUp(Sender, Vector2) {
  StopSpraying();
  // A tilt still under way would pull the same sprites towards the other angle.
  StopRoutine(rotating);
  rotating = StartRoutine(YRotate(true));
}

void TYEExtinguisher::OnContactBegan(const Contact&) {
  StopSpraying();
  StandUpright();
}

Routine TYEExtinguisher::YRotate(bool back) {
  co_await TurnTo(Draggable()->Sprites(), back ? 0 : extinguishAngle, 1 / 6.f);
  // If the fire is gone while the toy is still held, the foam lasts until the sprites are back, a
  // sixth of a second later.
  if (back) StopSpraying();
  auto foam = Foam();
  if (!foam) co_return;
  if (back) {
    onStopExtinguish(*this);
  } else if (!foam->IsPlaying() && Draggable()->IsMoving()) {
    // Reached only while the foam isn't playing, so further turns during one hold neither restart
    // it nor call the delegate again.
    foam->Play();
    if (auto renderer = foam->GetComponent<ParticleRenderer>()) renderer->sortingOrder = Draggable()->SortingOrder();
    onStartExtinguish(*this);
  }
}

void TYEExtinguisher::StopSpraying() {
  if (auto foam = Foam()) {
    foam->Clear();
    foam->Stop();
  }
  _audio.Stop();
}

void TYEExtinguisher::StandUpright() {
  if (auto sprites = Draggable()->Sprites()) sprites->SetLocalRotation(0);
}

void TYEConstantSpawnerFireExtesion::OnStarted() {
  constSpawner->OnDraggableSpawned.Add(*this, &TYEConstantSpawnerFireExtesion::HandleSpawned);
}

void TYEConstantSpawnerFireExtesion::HandleSpawned(Sender, TYDraggableObject& toy) {
  if (auto sprites = toy.GetComponentBelow<TYSprites>(); sprites && needsFire && fire.IsAssigned()) {
    // The fire itself is moved, not a copy, so the toy that had it before loses it.
    Transform& flames = fire.Target()->transform;
    flames.SetParent(&sprites->transform, false);  // the toy is still growing
    flames.SetLocalPosition({0, 0, -9});
  }
  for (auto& box : toy.GetComponentsBelow<BoxCollider>()) box->SetEnabled(true);
  if (auto socket = GetComponentBelow<TYSocket>()) socket->DiscardAll();
}

}
