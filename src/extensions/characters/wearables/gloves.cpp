/*
 * Puts a glove or a pair on a character's hands and takes it off again. A pair belongs in the left
 * slot and fills the right one with an unsaved copy; dropped on the right slot, it is first passed
 * over to the left. When one half leaves, OnRemovedFromSocket clears the other one too, and if the
 * finger was pulling at the copy, takenPair lets OnPointerDown pass the drag on to the original. A
 * glove on the right hand follows its owner's pose through OnStateChanged, from landing to
 * removal.
 */
#include "extensions/characters/wearables/gloves.h"

#include "core/rooms/camera_manager.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

static constexpr float babyGloveDegrees = 4.53f;

static bool IsLeftGloveSlot(const TYSocket& socket) {
  return socket.socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharGloveLeft);
}

static Ref<TYSocket> OtherGloveSlot(const TYSocket& socket) {
  auto* slots = Wearer(socket).Slots();
  return !slots ? nullptr : IsLeftGloveSlot(socket) ? slots->gloveRight : slots->gloveLeft;
}

void TYEGloves::OnCreated() {
  type = ClothType::GLOVE;
  TYEClothItem::OnCreated();
}

// Only a preview on a right hand goes on from here. It finds its owner through the slot above it
// and takes on their present pose.
void TYEGloves::OnStarted() {
  auto slot = GetComponentAbove<TYSocket>();
  if (!WearPreview::IsCopy(draggableObject->object) || !slot || !CheckSocket(*slot) || IsLeftGloveSlot(*slot)) return;
  currentCharacter = Wearer(*slot).character;
  if (currentCharacter) OnStateChanged(currentCharacter->charState());
}

void TYEGloves::OnDisabled() {
  TYEClothItem::OnDisabled();
  otherPreview.End();
}

// A left glove is the right one mirrored, by a negative x: a child's left slot gives (-0.55,
// 0.55), a grown woman's right one (0.93, 0.93). Gender counts for adults alone.
void TYEGloves::SetScale(const Ref<TYSocket>& socket) {
  if (!draggableObject) return;
  if (!socket) return draggableObject->SetScale({1, 1});
  using enum CharacterBodyType;
  Wearer wearer(*socket);
  CharacterBodyType body = wearer.BodyType();
  float adult = wearer.Gender() == CharacterGender::Female ? 0.93f : 1;
  float size = body == Teenager ? 0.67f : body == Child ? 0.55f : body == Baby ? 0.53f : adult;
  draggableObject->SetScale({IsLeftGloveSlot(*socket) ? -size : size, size});
}

// A baby's glove turns by 4.53 degrees in any state, a sitting child's by 57.2 and that of other
// sitters by 67.8. The angle is taken off the rotation found at that moment, so from 0 a sitting
// child's ends at -57.2.
void TYEGloves::OnStateChanged(CharState state) {
  if (!currentCharacter) return;
  TYUtilities::SocketTagTransform(GetComponentAbove<TYSocket>(), draggableObject, false);
  using enum CharacterBodyType;
  CharacterBodyType body = currentCharacter->bodyType;
  if (body != Baby && state != CharState::Sitting) return SetLocalRotation(0);
  SetLocalRotation(LocalRotation() - (body == Baby ? babyGloveDegrees : body == Child ? 57.2f : 67.8f));
}

void TYEGloves::UpdateColliders() {
  Refit();
  // For a sleeping owner the grip's offset changes sign in y and loses its x: (0.1, 0.2) becomes
  // (0, -0.2). This works on what Refit has left, so Refit goes first.
  auto grip = draggableObject->Physics()->DraggableCollider();
  if (grip && currentCharacter && currentCharacter->charState() == CharState::Sleeping)
    grip->SetOffset({0, -grip->Offset().y});
}

// ---- In the hand

void TYEGloves::OnPointerDown(Sender, Vector2) {
  if (!takenPair) return UpdateColliders();
  draggableObject->SetActive(false);  // so that it lands nowhere as the finger lets go of it
  TYCameraManager::Instance()->SetDraggable(draggableObject, *takenPair, WorldPosition());
  // The wait for a tap is over. Another one would leave it in no room if the finger lifted meanwhile.
  if (takenPair && !takenPair->IsMoving()) takenPair->PointerDown(WorldPosition());
}

void TYEGloves::OnPointerUp(Sender, Vector2) { UpdateColliders(); }

void TYEGloves::OnOverSocketEnter(TYDraggableObject& toy, TYSocket& socket) {
  if (!draggableObject->object.IsActive()) return;  // it gives way to its pair, and would leave its preview behind
  TYEClothItem::OnOverSocketEnter(toy, socket);
  auto* slots = Wearer(socket).Slots();
  if (!CheckSocket(socket) || !slots) return;
  auto fit = [](WearPreview& shown, TYSocket& slot) {
    if (auto copy = shown.Shown()->GetComponentBelow<TYEGloves>()) copy->SetScale(slot);
  };
  fit(preview, socket);
  if (auto other = twoHanded ? OtherGloveSlot(socket) : nullptr) {
    ShowCopy(otherPreview, *other);
    otherPreview.HideWorn(*other);
    fit(otherPreview, *other);
  }
  bool isLeft = IsLeftGloveSlot(socket);
  slots->SortShoesAndGloves(nullptr, nullptr, isLeft ? this : nullptr, isLeft ? nullptr : this);
}

void TYEGloves::OnOverSocketExit(TYDraggableObject& toy, TYSocket& socket) {
  otherPreview.End();
  TYEClothItem::OnOverSocketExit(toy, socket);
  Wearer(socket).SortShoesAndGloves();
}

// ---- Worn

void TYEGloves::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  bool isLeft = IsLeftGloveSlot(socket), isHeard = socket.IsPlayingSoundThisReceive();
  // A copy gets no other slot here. That lets it stay on the right hand instead of being passed to
  // the left like a pair.
  auto other = twoHanded && !isCopy && CheckSocket(socket) ? OtherGloveSlot(socket) : nullptr;
  // A pair dropped on the right hand moves to the left slot, whose landing then puts the copy
  // here. If the left slot refuses it, it falls.
  if (other && !isLeft) {
    socket.Remove(toy);
    if (!other->Receive(toy, {.playSound = isHeard})) toy.BeginDrop();
    return;
  }
  TYEClothItem::OnOverSocketRecieve(toy, socket);
  if (!CheckSocket(socket)) return;
  MakeTouchable();
  SetScale(socket);
  SetActive(true);
  if (spriteRenderer) spriteRenderer->color = {1, 1, 1, 1};
  if (other) PutCopyOn(*other);

  // Only the right hand listens for the pose. A left glove is turned just once, and only on a
  // baby, the opposite way to the right one.
  if (currentCharacter && !isLeft) {
    currentCharacter->OnStateChanged.Add(*this, &TYEGloves::OnStateChanged);
    OnStateChanged(currentCharacter->charState());
  } else if (currentCharacter && currentCharacter->bodyType == CharacterBodyType::Baby) {
    SetLocalRotation(babyGloveDegrees);
  }
  if (currentCharacter && disableHandSocket) {
    // The locked hand is remembered, so that removal unlocks the same socket.
    lockedHand = isLeft ? currentCharacter->socketData.leftHand : currentCharacter->socketData.rightHand;
    LockHand(lockedHand, *this, true);
  }
  Wearer(socket).SortShoesAndGloves();
  if (isHeard) placementSound.Play();
}

// The right slot is emptied first. The copy must be marked before the slot receives it, or it
// would pass for a pair dropped on the right hand. A copy that the slot refuses is destroyed.
void TYEGloves::PutCopyOn(TYSocket& rightSlot) {
  rightSlot.DiscardAll();
  SceneObject& copy = CopyUnsaved(draggableObject->object, rightSlot.transform);
  if (auto glove = copy.GetComponentBelow<TYEGloves>(true)) glove->isCopy = true;
  if (!rightSlot.Receive(copy.GetComponent<TYDraggableObject>(), {.playSound = false})) Destroy(&copy);
}

// A pair comes off whole, whichever half is taken.
void TYEGloves::OnRemovedFromSocket(TYDraggableObject& toy, TYSocket& socket) {
  TYEClothItem::OnRemovedFromSocket(toy, socket);
  if (!CheckSocket(socket)) return;
  if (currentCharacter) currentCharacter->OnStateChanged.Remove(*this, &TYEGloves::OnStateChanged);
  LockHand(std::exchange(lockedHand, nullptr), *this, false);
  SetScale(nullptr);

  auto other = twoHanded ? OtherGloveSlot(socket) : nullptr;
  auto half = CharacterSocketData::Worn<TYEGloves>(other);
  if (isCopy) Destroy(&toy.object);
  // Two gloves make a pair only if exactly one is a copy. Two originals are separate toys, so the
  // other one stays on.
  if (!half || isCopy == half->isCopy) return;
  auto otherHalf = other->FirstChild();
  // With the copy under a moving finger, the original is taken out quietly and kept in takenPair
  // for the press to hand over. In the other cases its slot discards what it holds.
  if (isCopy && toy.IsMoving()) {
    takenPair = otherHalf;
    other->RemoveAll();
  } else {
    other->DiscardAll();
  }
  if (isCopy) otherHalf->SetWorldPosition(toy.WorldPosition());
}

}
