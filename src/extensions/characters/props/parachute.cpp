/*
 * Keeps the looks of a parachute in step with where it is: strapped on in an accessory socket,
 * packed elsewhere, and open or landed when told so from outside. Each time it is enabled, a
 * routine waits for its references, checks its own structure and then packs it. Socket events pack
 * it again later. Opening switches off the sorting groups of the parachute and its socket, and
 * packing switches them on.
 */
#include "extensions/characters/props/parachute.h"

#include "core/reports/logging.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/sorting_group.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

void TYEParachuteFixer::OnEnabled() {
  if (Fill(draggable)) {
    draggable->OnOverSocketRecieve.Add(*this, &TYEParachuteFixer::HandleSocketReceive);
    draggable->OnRemovedFromSocket.Add(*this, &TYEParachuteFixer::HandleSocketRemove);
  }
  StartRoutine(YFixParachute());
}

void TYEParachuteFixer::OnDisabled() {
  // Handlers were added only if a toy was found, so without one there is nothing to remove.
  if (!draggable) return;
  draggable->OnOverSocketRecieve.Remove(*this, &TYEParachuteFixer::HandleSocketReceive);
  draggable->OnRemovedFromSocket.Remove(*this, &TYEParachuteFixer::HandleSocketRemove);
}

Routine TYEParachuteFixer::YFixParachute() {
  // The references may be filled in some frames later, so the routine waits for them one at a time
  // before it compares any.
  for (RSceneObject* look : {&groundOpenState, &openState, &onCharState, &offCharState}) {
    while (!look->IsAssigned()) co_await NextFrame();
  }
  bool hasLooks = NumOfChilds() > 0 && transform.Child(0).ChildCount() > 0;
  // The child counts are checked first because Child(0) is read twice below.
  if (!hasLooks || offCharState.Target() != transform.Child(0).Child(0).object) {
    TYCDebugLogDisplayer::OwnPrinter("DESTROYED");
    Destroy(&object);
    co_return;
  }
  // It may already be worn when it is enabled, with no socket event to tell so; a character above
  // it decides.
  Pack(static_cast<bool>(GetComponentAbove<TYECharacterController>()));
}

void TYEParachuteFixer::HandleSocketReceive(TYDraggableObject&, TYSocket& socket) {
  if (!socket.socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharAccessory)) return;
  // The socket is stored before packing, so that its sorting group is switched on as well.
  accessorySocket = socket;
  Pack(true);
}

void TYEParachuteFixer::HandleSocketRemove(TYDraggableObject&, TYSocket& socket) {
  if (!socket.socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharAccessory)) return;
  // Packing comes first here, while accessorySocket still leads to the group that opening switched
  // off.
  Pack(false);
  accessorySocket = nullptr;
}

void TYEParachuteFixer::OpenParachute() {
  SwitchSortingGroups(false);
  Show(Look::Open);
}

void TYEParachuteFixer::Pack(bool isWorn) {
  Show(isWorn ? Look::Worn : Look::Packed);
  SwitchSortingGroups(true);
  // The box is enabled before the drag collider is fitted to the new look.
  if (auto box = dragCollider.GetTarget<BoxCollider>()) box->SetEnabled(true);
  if (draggable) draggable->Physics()->UpdateDragCollider();
}

void TYEParachuteFixer::Show(Look look) {
  auto show = [](const RSceneObject& part, bool isShown) {
    if (part.IsAssigned()) part.Target()->SetActive(isShown);
  };
  show(offCharState, look == Look::Packed);
  // The strapped-on part stays visible when the canopy is open or landed; only the packed look
  // hides it.
  show(onCharState, look != Look::Packed);
  show(openState, look == Look::Open);
  show(groundOpenState, look == Look::Landed);
}

void TYEParachuteFixer::SwitchSortingGroups(bool areOn) {
  // Either group may be missing: the parachute may have none, and there may be no accessory
  // socket.
  for (auto& group :
       {GetComponent<SortingGroup>(), accessorySocket ? accessorySocket->GetComponent<SortingGroup>() : nullptr}) {
    if (group) group->SetEnabled(areOn);
  }
}

}
