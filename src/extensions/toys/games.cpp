/*
 * Rules for small toys that plug into the events and socket checks of their draggable: balloons
 * and puzzle pieces go back to a home socket, darts fly past sockets and stick to a board, and
 * balls sound on contact.
 */
#include "extensions/toys/games.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "extensions/stacking/socket_places.h"

namespace Tillory::Extensions {

void ReturnUnlessHeld(const Ref<TYDraggableObject>& toy, const Ref<TYSocket>& home, const TYSocketTag* tag) {
  // Receive is asked last and may refuse; then the toy is left as it is, and its fall is not
  // stopped.
  if (!toy || !home || toy->GetComponentAbove<TYSocket>() || !home->Receive(toy, {.tagData = tag})) return;
  toy->StopFalling();
  toy->SetCurrentPlacementParent(nullptr);
}

void TYEPuzzle::OnCreated() {
  TYInteractive::OnCreated();
  if (Draggable()) Draggable()->socketIgnoreInterogations.Add(*this, &TYEPuzzle::IsFarFromItsPlace);
}

bool TYEPuzzle::IsFarFromItsPlace(TYSocket& socket) {
  auto board = socket.GetComponent<TYEPositionInSocket>();
  auto place = board ? board->GetTransformFromRSceneObject(*Draggable()) : nullptr;
  // True makes the socket be ignored. A socket without a board, or a board without a place for
  // this piece, is not ignored, so the box can still take it.
  return place && Distance(Vector2(place->Position()), WorldPosition()) > 1;
}

void TYEDarts::OnCreated() {
  TYInteractive::OnCreated();
  if (Draggable()) Draggable()->socketIgnoreInterogations.Add(*this, &TYEDarts::ShouldIgnoreSocket);
}

void TYEDarts::OnPointerHold(Sender, Vector2) {
  // The value of the last held frame stays after the release, and ShouldIgnoreSocket reads it. At
  // 60 frames a second its limit of 0.35 means 21 units a second.
  vel = WorldPosition() - last;
  last = WorldPosition();
}

void TYEDarts::OnAir(TYDraggableObject& dart) {
  auto board = Physics::OverlapPoint(WorldPosition(), Layers::Mask("Water"));
  if (!board || board->object.name.find("Darts") == std::string::npos) return;
  dart.Physics()->SetKinematic(true);
  dart.StopFalling();
  dart.CountHandover();  // the board has it now, and nobody leads it aside
}

void TYEOnGroundSound::OnContactBegan(const Contact& contact) {
  bool isNet = contact.otherObject->Layer() == Layers::Find("Net");
  PlaySound(isNet ? ballInNet : ballHittingGround, {.volume = 1, .is3D = true, .target = transform});
}

}
