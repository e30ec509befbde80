/*
 * Lets a person ride a board that rolls when it is put on the ground. A rider arriving in the
 * board's socket sets character and switches on a click blocker, and pressing that stops the ride.
 * The same field decides whether the board may enter sockets and whether it rolls at all. The
 * movement itself is left to rolling, which gets its settings anew at each start.
 */
#include "extensions/characters/props/skateboard.h"

#include "core/reports/logging.h"
#include "core/touch/clickable.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/rollerblades.h"

namespace Tillory::Extensions {

void TYESkateboard::OnCreated() {
  TYInteractive::OnCreated();
  charSocket = GetComponentBelow<TYSocket>();
  // Both parts are used right below, so without either one the script switches itself off before
  // adding a handler.
  if (!Needs(Draggable(), "its toy") || !Needs(charSocket, "a socket for its rider")) return SetEnabled(false);
  Draggable()->socketIgnoreInterogations.Add(*this, &TYESkateboard::HandleSocketIgnore);
  charSocket->draggableIgnoreInterogations.Add(*this, &TYESkateboard::HandleDraggableIgnore);
}

void TYESkateboard::OnStarted() {
  // OnCreated may have found no socket, and then there are no riders to listen for.
  if (!charSocket) return;
  // A positive scale means going left, the same rule by which OnPointerDrag sets the scale.
  rolling.goingLeft = transform.LocalScale().x > 0;  // it was saved facing its way
  charSocket->OnReceivedObject.Add(*this, &TYESkateboard::RiderCame);
  charSocket->OnRemovedObject.Add(*this, &TYESkateboard::RiderLeft);
  for (auto& button : GetComponentsBelow<TYClickableObject>(true)) {
    auto data = button->GetComponent<TYEDataHolder>();
    // The blocker is known by the text in its data holder; if several match, the last one is used.
    if (data && data->strings == clickBlockerName) clickBlocker = button;
  }
  if (!clickBlocker) return TYCDebugLogDisplayer::OwnPrinter("[TYESkateboard] Missing char click blocker in children!");
  clickBlocker->OnPointerDown.Add(*this, &TYESkateboard::StopRolling);
  // It stays off until a rider comes, so that an empty board can be touched as usual.
  clickBlocker->SetActive(false);
}

// ---- The rider

bool TYESkateboard::HandleDraggableIgnore(TYDraggableObject& toy, Vector2) {
  // The seat ignores anyone on rollerblades, pets, and everybody while the board itself is in a
  // socket.
  return toy.GetComponentBelow<TYERollerblades>() || toy.GetComponent<IPet>() || GetComponentAbove<TYSocket>();
}

// The search below also finds a rider for whom RiderCame has not set the field.
bool TYESkateboard::HandleSocketIgnore(TYSocket&) { return character || GetComponentBelow<TYECharacterController>(); }

void TYESkateboard::OnOverSocketRecieve(TYDraggableObject& board, TYSocket& socket) {
  // A board that gets into a socket with its rider all the same is put out again.
  if (character) socket.Discard(board);
}

void TYESkateboard::RiderCame(TYSocket&, TYDraggableObject& toy) {
  // For a toy that isn't a person this gives null, so the blocker stays off and the board won't
  // roll.
  character = toy.GetComponent<TYECharacterController>();
  if (character && clickBlocker) clickBlocker->SetActive(true);
}

void TYESkateboard::RiderLeft() {
  character = nullptr;
  if (clickBlocker) clickBlocker->SetActive(false);
  // A board without its rider doesn't roll on.
  StopRolling();
}

// ---- The ride

void TYESkateboard::OnPointerDrag(Sender, Vector2) {
  // The scale is written only when the direction has changed.
  if (rolling.Turn()) transform.SetLocalScale({rolling.goingLeft ? 1.f : -1.f, 1, 1});
}

void TYESkateboard::OnGroundDroped(TYDraggableObject& board, const Contact& contact) {
  // A contact may lack its other collider, and rolling needs one as its ground.
  if (contact.other) OnGroundPlaced(board, *contact.other);
}

void TYESkateboard::OnGroundPlaced(TYDraggableObject& board, Collider& ground) {
  if (character) rolling.Start(ground, {board, character, rollDistance, speed, stoppingOffset, cameraLimitOffset});
}

void TYESkateboard::TurnWheel(const Ref<SceneObject>& wheel) {
  if (!wheel || !rolling.IsRolling()) return;
  auto& place = wheel->transform;
  // The wheel turns 120 degrees a second whatever the frame rate: a frame of 0.02 seconds adds 2.4
  // degrees.
  place.SetLocalEulerAngles({0, 0, place.LocalEulerAngles().z + 120 * Clock::FrameSeconds()});
}

}
