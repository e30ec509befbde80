/*
 * Puts a pair of shoes on a character or a mannequin, previews this with a copy, and lays the pair
 * side by side when it comes off. Hand, character and mannequin each give the two pictures a
 * different pose, and the colliders are refitted after it. PutOn serves wearing and preview alike,
 * while OnOverSocketRecieve adds listeners and raises OnEquip. The position handler follows
 * OnEquip, OnUnequip and the character's state, and adds its corrections on top of the pose.
 */
#include "extensions/characters/wearables/shoes.h"

#include "core/sockets/sensitive_target.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/character_data.h"
#include "extensions/characters/wearables/mannequin.h"

namespace Tillory::Extensions {

bool IsShoeSlot(const TYSocket& socket) {
  return socket.socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharShoes);
}

void TYEShoes::ShoesStates::DragSetup() {
  for (auto& shoe : {LeftRenderer, RightRenderer}) {
    if (!shoe) continue;
    bool isLeft = shoe == LeftRenderer;
    shoe->SetEnabled(true);
    shoe->flipX = false;
    shoe->transform.SetLocalPosition(isLeft ? Vector3{0.33f, 0, -0.01f} : Vector3{0.1f, 0, 0});
    shoe->transform.SetRotation(Quaternion::Angle(isLeft ? 10 : 4));
  }
}

void TYEShoes::ShoesStates::NormalSetup() {
  for (auto& shoe : {LeftRenderer, RightRenderer}) {
    if (!shoe) continue;
    shoe->SetEnabled(true);
    // The flipped left shoe is also what IsDragSetup looks at: after this it answers false.
    shoe->flipX = shoe == LeftRenderer;
  }
}

void TYEShoes::ShoesStates::SleepSetup() {
  for (auto& shoe : {LeftRenderer, RightRenderer}) {
    if (shoe) shoe->flipX = false;
  }
}

void TYEShoes::OnCreated() {
  TYInteractive::OnCreated();
  if (!Needs(Draggable(), "its toy") || !Needs(shoesStates.LeftRenderer, "LeftRenderer") ||
      !Needs(shoesStates.RightRenderer, "RightRenderer"))
    return SetEnabled(false);
  // Shoes already on a character keep their pose, and an unflipped pair is left as it was placed.
  if (character || shoesStates.IsDragSetup()) return;
  shoesStates.DragSetup();
  UpdateColliders();
}

void TYEShoes::UpdateColliders() {
  RefitToyColliders(*Draggable());
  auto grip = Draggable()->Physics()->DraggableCollider();
  // The factor works on the size that the refit left: a box of 2 by 1 grows to 2.4 by 1.2. An
  // inactive pair is not enlarged.
  if (auto box = grip.As<BoxCollider>(); box && object.IsActive()) box->SetSize(box->Size() * 1.2f);
  // On a sleeper the grip is centred sideways and its height mirrored: (0.1, 0.3) becomes (0,
  // -0.3).
  if (grip && character && character->charState() == CharState::Sleeping) grip->SetOffset({0, -grip->Offset().y});
}

// ---- In the hand

void TYEShoes::OnPointerDown(Sender, Vector2) {
  shoesStates.DragSetup();
  UpdateColliders();
}

void TYEShoes::OnPointerUp(Sender, Vector2) {
  UpdateColliders();
  ResetAll(false);
}

void TYEShoes::OnOverSocketEnter(TYDraggableObject& toy, TYSocket& socket) {
  if (!IsShoeSlot(socket)) return;
  preview.HideWorn(socket);
  auto* hovering = socket.GetHoverData(toy);
  // The copy hangs on the target that the hover has picked, or on the socket itself if there is
  // none.
  SceneObject& copy =
      preview.Show(hovering && hovering->activeTarget ? hovering->activeTarget->transform : socket.transform);
  auto shown = copy.GetComponent<TYEShoes>();
  shown->Draggable()->ResetTransScaleAndRotationToDefault();
  shown->fade.Opaque();
  // The copy is only posed. It gets no listeners and raises no OnEquip, as those belong to
  // OnOverSocketRecieve.
  if (Wearer wearer{socket}) shown->PutOn(wearer);
  fade.Out();
}

void TYEShoes::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  Wearer(socket).SortShoesAndGloves();
  ResetAll(true);
}

void TYEShoes::ResetAll(bool fadeIn) {
  preview.End();
  if (fadeIn) fade.In();
}

void TYEShoes::ActAsPreview(TYSocket& socket, bool active) {
  // When a preview ends, the character becomes null and ToCharacterState returns at once, so the
  // pose stays as it is.
  character = active ? Wearer(socket).character : nullptr;
  ToCharacterState();
}

// ---- Worn

void TYEShoes::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  Wearer wearer(socket);
  if (!IsShoeSlot(socket) || !wearer) return;
  // Removing before adding leaves one listener, however often the same slot receives the pair.
  socket.OnRemovedObject.Remove(*this, &TYEShoes::HandleOnRemovedObject);
  socket.OnRemovedObject.Add(*this, &TYEShoes::HandleOnRemovedObject);
  PutOn(wearer);
  SwitchToyColliders(toy, false);
  if (character) {
    character->OnStateChanged.Remove(*this, &TYEShoes::ToCharacterState);
    character->OnStateChanged.Add(*this, &TYEShoes::ToCharacterState);
  } else if (auto grip = toy.Physics()->DraggableCollider()) {
    // SwitchToyColliders has just turned the colliders off. On a mannequin the grip comes back on,
    // so that the pair can be grasped there.
    grip->SetEnabled(true);
  }
  if (auto sprites = toy.Sprites()) {
    for (auto& picture : sprites->GetComponentsBelow<SpriteRenderer>()) picture->color = {1, 1, 1, 1};
  }
  // Raised last, since listeners read Character() and expect the shoes to be posed already.
  OnEquip(*this);
}

void TYEShoes::PutOn(const Wearer& wearer) {
  character = wearer.character;
  SetLocalPositionZ(0);
  transform.SetLocalScale({1, 1, 1});
  if (character) {
    ToCharacterState();
  } else {
    mannequin = wearer.mannequin;
    shoesStates.NormalSetup();
    auto place = [](SpriteRenderer& shoe, Vector2 position, float degrees) {
      shoe.transform.SetLocalPosition(position);
      shoe.transform.SetLocalRotation(Quaternion::Angle(degrees));
    };
    place(*shoesStates.LeftRenderer, mannequin->leftShoePos, mannequin->leftShoeRot);
    place(*shoesStates.RightRenderer, mannequin->rightShoePos, mannequin->rightShoeRot);
    // The colliders follow the pictures, so this comes after both are placed. For a character,
    // ToCharacterState does the same.
    UpdateColliders();
  }
  // Without an outfit nobody sorts them, and they would keep the order that they had in the hand.
  TYUtilities::QuickSort(GetComponent<SortingGroup>(), 60);
  wearer.Slots()->SortShoesAndGloves({}, *this);
}

void TYEShoes::ToCharacterState() {
  auto data = TYECharacterDataHolder::Get();
  if (!character || !data) return;
  data->GetData(*this);
  UpdateColliders();
}

void TYEShoes::HandleOnRemovedObject(TYSocket& slot, TYDraggableObject& toy) {
  // The slot reports whatever toy leaves it, so other toys are ignored.
  if (Draggable() != toy) return;
  TYPhysics& physics = *toy.Physics();
  transform.SetLocalScale({1, 1, 1});
  shoesStates.DragSetup();
  SwitchToyColliders(toy, true);
  // The character is cleared before UpdateColliders runs, or else a sleeper's mirrored grip would
  // be kept for shoes that are off.
  if (auto wearer = std::exchange(character, nullptr))
    wearer->OnStateChanged.Remove(*this, &TYEShoes::ToCharacterState);
  float bottom = physics.Bottom();
  UpdateColliders();
  // Keeps the underside at its old height after the refit: if the bottom goes from -1 to -1.3, the
  // pair moves up by 0.3.
  SetWorldPosition(WorldPosition() + Vector2{0, bottom - physics.Bottom()});

  Ref<TYPlacementCollider> ground, before = toy.CurrentPlacementParent();
  {
    // The guard lasts for this one query and ends with the block, before any parent changes.
    SolidOnly solid;
    ground = physics.PlacementHit();
  }
  // If no ground is found, or it is the same one, the placement parent stays as it is.
  if (ground && ground != before) {
    if (before) before->UpdateOrdering();
    TYUtilities::SetParent(toy, ground);
    toy.SetCurrentPlacementParent(ground);
    ground->UpdateOrdering();
  }
  slot.OnRemovedObject.Remove(*this, &TYEShoes::HandleOnRemovedObject);
  OnUnequip(*this);
}

// ---- Corrections

void TYEShoesPositionHandler::OnStarted() {
  shoes = GetComponent<TYEShoes>();
  if (!Needs(shoes, "its shoes")) return;
  shoes->OnEquip.Add(*this, &TYEShoesPositionHandler::OnEquip);
  shoes->OnUnequip.Add(*this, &TYEShoesPositionHandler::OnUnequip);
  if (shoes->Character()) OnEquip();  // a preview, or put on as soon as they were made
}

void TYEShoesPositionHandler::OnEquip() {
  // A pair can go from one character to another, so the former one is let go before the new one is
  // followed.
  if (character) character->OnStateChanged.Remove(*this, &TYEShoesPositionHandler::SetProperties);
  character = shoes->Character();
  if (!character) return;
  character->OnStateChanged.Add(*this, &TYEShoesPositionHandler::SetProperties);
  auto data = TYECharacterDataHolder::Get();
  for (auto [name, foot] : {std::pair{"leftShoe", &left}, {"rightShoe", &right}}) {
    // Notes the plain pose for IE_ResetProperties. A data x of 0.2 under a scale of 1.5 is kept as
    // 0.3; without data the foot keeps its earlier value.
    if (auto pose = data ? data->GetDataOnly(*character, name) : std::nullopt)
      *foot = {(*pose)[0] * transform.LocalScale(), Quaternion::Angle((*pose)[1].z)};
  }
  SetProperties();
}

void TYEShoesPositionHandler::SetProperties() {
  // Corrections are relative, so a waiting one is cancelled first. Two state changes within one
  // frame would otherwise shift the shoes twice.
  StopAllRoutines();
  if (object.IsActive()) {
    StartRoutine(IE_SetProperties());
  } else {
    AddModules();
  }
}

Routine TYEShoesPositionHandler::IE_SetProperties() {
  // The shoes answer the same state change with a new pose; waiting a frame puts the corrections
  // after it, whichever listener runs first.
  co_await NextFrame();
  AddModules();
}

void TYEShoesPositionHandler::AddModules() {
  // A module for the Sleeping state therefore has no effect.
  if (!character || character->charState() == CharState::Sleeping) return;
  auto nudge = [](Transform& shoe, Vector2 offset, float degrees) {
    shoe.SetLocalPosition(shoe.LocalPosition() + Vector3(offset));
    shoe.SetLocalRotation(shoe.LocalRotation() * Quaternion::Angle(degrees));
  };
  // Two matching modules with a left x of 0.1 and 0.05 move the left shoe by 0.15 in total.
  for (auto& each : shoeModules) {
    if (each.bodyType != character->bodyType || each.state != character->charState()) continue;
    if (each.bodyType == CharacterBodyType::Adult && each.gender != character->gender) continue;
    nudge(shoes->shoesStates.RightRenderer->transform, each.rightOffset, each.rightRotation);
    nudge(shoes->shoesStates.LeftRenderer->transform, each.leftOffset, each.leftRotation);
  }
}

void TYEShoesPositionHandler::OnUnequip() {
  if (!character) return;
  // The shoes have already forgotten their character by now, so the handler uses its own reference
  // to stop listening.
  character->OnStateChanged.Remove(*this, &TYEShoesPositionHandler::SetProperties);
  StopAllRoutines();
  if (object.IsActive()) StartRoutine(IE_ResetProperties());
}

Routine TYEShoesPositionHandler::IE_ResetProperties() {
  co_await EndOfFrame();
  auto& pair = shoes->shoesStates;
  for (auto& [shoe, foot] : {std::pair{pair.LeftRenderer, left}, {pair.RightRenderer, right}}) {
    shoe->transform.SetLocalPosition(foot.position);
    shoe->transform.SetLocalRotation(foot.rotation);
  }
  // Refitted last, because the pictures have just moved.
  shoes->UpdateColliders();
}

}
