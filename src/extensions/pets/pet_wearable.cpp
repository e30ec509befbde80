/*
 * Dresses pets and mannequins. Held over a slot, the thing in the hand fades out and a preview
 * copy is put on in its place; dropped there, the thing itself is put on. Both go through PutOn,
 * which finds the wearer, listens to its state and ends in UpdateLook, and ComeOff undoes this.
 * UpdateLook reads pet and manequin, so these must be set or cleared before it is called.
 */
#include "extensions/pets/pet_wearable.h"

#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Extensions {

void TYEPetMannequin::OnCreated() {
  if (socketData.outfit) socketData.outfit->OnRemovedObject.Add(*this, &TYEPetMannequin::RemoveItem);
}

void TYEPetMannequin::RemoveItem(TYSocket& sender, TYDraggableObject& draggable) {
  // The handler acts for the outfit slot alone.
  if (socketData.outfit != sender) return;
  if (auto item = draggable.GetComponent<TYEPetWearable>()) item->UpdateLook(true);
  sender.Discard(draggable);
  draggable.ResetTransScaleAndRotationToDefault();
}

// A collar has no group around it: its parts are sorted among those of the pet, one by one.
static bool IsPetCollarSlot(const TYSocket& socket) { return socket.socketTag.name == "Pets\\PetWearCollar"; }

void TYEPetWearable::OnCreated() {
  TYInteractive::OnCreated();
  draggable = Draggable();
  if (!Needs(draggable, "its toy")) return SetEnabled(false);
  draggable->socketIgnoreInterogations.Add(*this, &TYEPetWearable::ShouldIgnoreSocket);
}

// True means that the socket is passed over. That happens just below a pet whose kind isn't in
// worn; a socket with no pet above it, such as a shelf or a mannequin, is not refused here.
bool TYEPetWearable::ShouldIgnoreSocket(TYSocket& socket) {
  auto owner = socket.GetComponentAbove<TYEPetController>();
  return owner && !std::ranges::count(worn, owner->bodyType, &PetWearableVariants::petType);
}

// ---- In the hand

void TYEPetWearable::OnPointerDown(Sender, Vector2) {
  UpdateLookToFolded();
  RefitToyColliders(*draggable);
  draggable->SetPointerOffset({});
}

void TYEPetWearable::OnOverSocketEnter(TYDraggableObject&, TYSocket& socket) {
  // This notes the wearer but doesn't listen to it: in the hand the thing stays folded, whatever
  // the pet does.
  if (!FindAnimal(socket)) return;
  preview.HideWorn(socket);
  SceneObject& copy = preview.Show(socket.transform);
  TYUtilities::SocketTagTransform(socket, copy.GetComponent<TYDraggableObject>(), true);
  // The copy is put on like a real one, so it listens to the pet and changes pose with it while
  // the preview lasts.
  copy.GetComponent<TYEPetWearable>()->PutOn(socket);
  UpdateLookToFolded();
  // Has to come after UpdateLookToFolded, which starts a fade in of its own.
  StartFadeOut();
  if (pet) pet->SortHatAndMask();
}

void TYEPetWearable::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  // Neither is set if the hover began over a socket without a wearer, and then there is nothing to
  // undo.
  if (!pet && !manequin) return;
  preview.End();
  ComeOff(socket);
  StartFadeIn();
}

// ---- Worn

void TYEPetWearable::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  PutOn(socket);
  // PutOn has to run first, as it sets pet. A mannequin leaves pet null and so sends nothing.
  if (pet && socket.socketTag.name == "Pets\\PetWearOutfit" && socket.IsPlayingSoundThisReceive())
    ShouldSendFirebaseEvent(*this);
}

void TYEPetWearable::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  if (pet || manequin) ComeOff(socket);
}

bool TYEPetWearable::FindAnimal(const TYSocket& socket) {
  // The old pet is let go before pet is replaced, or its state changes would still reach this
  // thing. So it listens to one pet at most, even if PutOn runs twice.
  if (pet) pet->OnStateChanged.Remove(*this, &TYEPetWearable::OnStateChanged);
  pet = socket.GetComponentAbove<TYEPetController>();
  manequin = socket.GetComponentAbove<TYEPetMannequin>();
  return pet || manequin;
}

void TYEPetWearable::PutOn(TYSocket& socket) {
  if (!FindAnimal(socket) || !Fill(draggable)) return;
  if (pet) pet->OnStateChanged.Add(*this, &TYEPetWearable::OnStateChanged);
  if (IsPetCollarSlot(socket)) {
    socket.SortingGroup().SetEnabled(false);
    draggable->SortingGroup().SetEnabled(false);
  }
  SetScale({1, 1});  // that of the slot: small heads have small hats
  // The hover may have left it faded out.
  fade.Opaque();
  UpdateLook(true);
}

void TYEPetWearable::ComeOff(TYSocket& socket) {
  // Must happen while pet still names the one that is listened to.
  if (pet) pet->OnStateChanged.Remove(*this, &TYEPetWearable::OnStateChanged);
  pet = nullptr;
  manequin = nullptr;
  if (IsPetCollarSlot(socket)) {
    // If another collar is still in the slot, its parts must go on being sorted one by one, so the
    // group stays off.
    socket.SortingGroup().SetEnabled(!socket.FirstToy());
    draggable->SortingGroup().SetEnabled(true);
  }
  SwitchToyColliders(*draggable, true);
  UpdateLook(true);
}

// ---- Its looks

void TYEPetWearable::UpdateLook(bool doPhysics) {
  bool isOnAnimal = pet || manequin;
  ShowThing(folded, !isOnAnimal);
  // The object that has been switched on in this pass. Variants may share objects, and a later
  // entry that doesn't match must not switch it off again. With one object for both poses on a
  // standing pet, Standing shows it and Sitting skips it; on a sitting pet, Standing hides it and
  // Sitting shows it.
  Ref<SceneObject> shown;
  for (auto& [kind, standing, sitting] : worn) {
    if (!standing || !sitting) {
      TYCDebugLogDisplayer::OwnPrinterError("Missing Wearable object : ", object.name);
      continue;
    }
    for (auto& [look, state] : {std::pair{standing, CharState::Standing}, {sitting, CharState::Sitting}}) {
      if (look == shown) continue;
      look->SetActive(CheckBodyTypeAndState(kind, state));
      if (look->IsActiveSelf()) shown = look;
    }
  }
  if (!doPhysics || !draggable) return;

  // It takes the sorting order of its wearer, so that it is drawn along with it.
  if (pet && pet->DraggableObject()) {
    draggable->SetSortingOrder(pet->DraggableObject()->SortingOrder());
  } else if (auto group = manequin ? manequin->GetComponent<SortingGroup>() : nullptr) {
    group->SetSortingLayerName("S_INTERACTIVE");
    draggable->SetSortingOrder(group->sortingOrder);
  }
  // What doesn't show would catch the finger that wakes the pet.
  if (auto grip = draggable->Physics()->DraggableCollider(); grip && (shown || pet))
    grip->SetEnabled(shown && shown->GetComponentBelow<SpriteRenderer>(true) && !WearPreview::IsCopy(object));
  RefitToyColliders(*draggable);
}

void TYEPetWearable::UpdateLookToFolded() {
  for (auto& variant : worn) {
    for (auto& look : {variant.wearableStand, variant.wearableSit}) {
      ShowThing(look, false);
    }
  }
  // Comes last, so that folded shows even if a variant names the same object.
  ShowThing(folded, true);
  StartFadeIn();
}

// Without a wearer no look fits. A standing dog accepts Dog with Standing and refuses Dog with
// Sitting; in a state that is neither, both are refused and nothing shows. For a mannequin, its
// fixed kind and pose decide.
bool TYEPetWearable::CheckBodyTypeAndState(PetBodyType bodyType, CharState state) const {
  if (pet && !(CheckBodyType(bodyType) && CheckState(state))) return false;
  if (!manequin) return static_cast<bool>(pet);
  if (manequin->bodyType != bodyType) return false;
  return (state == CharState::Standing && manequin->outfitState == ClothStateType::Standing) ||
         (state == CharState::Sitting && manequin->outfitState == ClothStateType::Sitting);
}

bool TYEPetWearable::CheckBodyType(PetBodyType bodyType) const { return pet && pet->bodyType == bodyType; }
bool TYEPetWearable::CheckState(CharState state) const { return pet && pet->charState() == state; }

}
