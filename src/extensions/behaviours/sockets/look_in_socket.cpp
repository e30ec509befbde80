/*
 * Gives a toy another look according to the tag of its socket. One class changes a sprite on
 * receipt and puts the default back at the next press; the other swaps whole objects, if wanted
 * already while hovering, and swaps them back on removal. Both then have the colliders fitted to
 * the new look, except while a preview is shown.
 */
#include "extensions/behaviours/sockets/look_in_socket.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"

namespace Tillory::Extensions {

void TYEChangeStateInSocket::OnStarted() {
  if (Draggable()) return;
  TYCDebugLogDisplayer::OwnPrinter("<color=red><b>TYEChangeStateInSocket needs a draggable on ", object.name,
                                   "</b</color>>");
}

void TYEChangeStateInSocket::OnPointerDown(Sender, Vector2) {
  Show(defaultSprite);
  Refit();
}

void TYEChangeStateInSocket::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  // If no tag matches, the sprite stays as it was.
  for (auto& state : states) {
    if (socket.HasTag(state.socketTag) && Needs(state.stateInSocket, "stateInSocket")) Show(state.stateInSocket);
  }
  Refit();
}

void TYEChangeStateInSocket::Show(const Ref<Sprite>& sprite) {
  if (auto renderer = GetComponentBelow<SpriteRenderer>()) renderer->sprite = sprite;
}

void TYEChangeStateInSocket::Refit() {
  if (Draggable()) Draggable()->Physics()->UpdateDragCollider();
}

void TYESceneObjectSwapInSocket::OnCreated() {
  TYInteractive::OnCreated();
  // Play begins with the usual object, whatever was left switched on among the others.
  Reset();
}

void TYESceneObjectSwapInSocket::OnOverSocketEnter(TYDraggableObject&, TYSocket& socket) {
  if (preview) Set(socket, true);
}

void TYESceneObjectSwapInSocket::OnOverSocketExit(TYDraggableObject&, TYSocket&) {
  if (preview) Reset();
}

void TYESceneObjectSwapInSocket::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) { Set(socket, false); }
void TYESceneObjectSwapInSocket::OnRemovedFromSocket(TYDraggableObject&, TYSocket&) { Reset(); }

void TYESceneObjectSwapInSocket::Reset() {
  defaultSceneObject->SetActive(true);
  for (auto& module : modules) {
    if (Needs(module.sceneObject, "sceneObject")) module.sceneObject->SetActive(false);
  }
  AfterSet();
}

void TYESceneObjectSwapInSocket::Set(TYSocket& socket, bool isPreview) {
  bool isListed = false;
  for (auto& module : modules) {
    // The loop goes on after a match, so two modules with the same tag show both their objects.
    if (!socket.HasTag(module.socketTag) || !module.sceneObject || !defaultSceneObject) continue;
    isListed = true;
    defaultSceneObject->SetActive(false);
    module.sceneObject->SetActive(true);
  }
  // A socket without a match brings the usual object back, or the look from an earlier one would
  // remain.
  if (!isListed) return Reset();
  // A preview leaves the colliders alone; on receipt Set runs again without preview and fits them.
  if (!isPreview) AfterSet();
}

void TYESceneObjectSwapInSocket::AfterSet() {
  auto physics = GetComponent<TYPhysics>();
  if (!physics) return;
  physics->UpdateDragCollider();
  physics->UpdateSupportCollider();
}

}
