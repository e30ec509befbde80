#include "core/rooms/room.h"
#include "core/sound/audio_controller.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "extensions/behaviours/pictures/visibility.h"
#include "extensions/characters/character_controller.h"
#include "save/travel/share_item.h"

// How somebody gets into the drawer, and out of it without a finger.
namespace Tillory::Extensions {

std::string TYECharacterController::GetGroupString(CharacterBodyType bodyType, CharacterGender gender) {
  constexpr std::array names{"Adult", "Teenager", "Child", "Baby"};
  auto type = static_cast<size_t>(bodyType);  // a damaged save may hold any number
  return Text(names[type < names.size() ? type : 0], gender == CharacterGender::Female ? "Female" : "Male");
}

Vector2 TYECharacterController::GetOffsetInMenu() const {
  auto body = visualData.bodyRenderer;
  if (!body || !body->sprite) return {};
  // Small ones would vanish behind the drawer's front.
  return {0, std::max(body->sprite->Size().y / 2 * body->transform.LocalScale().y + 0.5f, 1.63f)};
}

bool TYECharacterController::IsInMenu() const { return BottomMenu::ContainsObjectSlowCheck(object); }
bool TYECharacterController::OwnedByMenu() const { return !IsParked() && IsInMenu(); }
bool TYECharacterController::IsReadyToGoInMenu() const { return gap.IsOpen(); }
bool TYECharacterController::FeetsBelowGround() const {
  return draggableObject && draggableObject->Physics()->Bottom() < 0;
}

// ---- The marker

Ref<TYEVisibility> TYECharacterController::Visibility() {
  if (visibility || !draggableObject) return visibility;
  auto sprites = draggableObject->Sprites();
  Transform& holder = sprites ? sprites->transform : transform;
  auto copied = holder.Find("Visibility");
  visibility = copied ? copied->GetComponent<TYEVisibility>() : nullptr;
  if (!visibility) visibility = SceneObject::Create("Visibility", &holder).AddComponent<TYEVisibility>();
  visibility->object.SetDoNotSave(neverSaved);
  visibility->onVisibility.Add(*this, &TYECharacterController::VisibilityStatusChanged);
  visibility->onDestroyed.Add(*this, &TYECharacterController::DestroyVisibility);
  FitMarker();
  return visibility;
}

bool TYECharacterController::IsParked() const { return visibility && !visibility->transform.IsBelow(transform); }

Ref<SceneObject> TYECharacterController::StandIn() const {
  return IsParked() ? Ref<SceneObject>(visibility->object) : nullptr;
}

void TYECharacterController::AttachMarker() {
  if (!IsParked()) return;
  auto sprites = draggableObject->Sprites();
  visibility->transform.SetParent(sprites ? &sprites->transform : &transform, false);
  visibility->transform.SetLocalPosition({});
  FitMarker();
}

// It is as wide as they are with all that they hold.
void TYECharacterController::FitMarker() {
  if (!visibility || IsParked()) return;
  Rectangle bounds = TYUtilities::CalculateBoundsFromRenderers(object, draggableObject->Physics()->customBounds);
  if (bounds == Rectangle() || !IsFinite(bounds.Center())) return;  // the pool hides them
  visibility->transform.SetPosition({bounds.Center(), WorldPositionZ()});
  visibility->width = bounds.width;
}

void TYECharacterController::ResetMarker() {
  if (!Visibility()) return;
  visibility->isVisibleStatus = TYEVisibility::VisibleStatus::Unknown;
  if (IsEnabled()) OnLateFrame();
}

// A room that goes takes along who is parked from it.
void TYECharacterController::DestroyVisibility() {
  if (IsParked()) Destroy(&object);
}

// ---- Off screen and back

void TYECharacterController::VisibilityStatusChanged(bool isVisible) {
  if (forcedHidden || !addToMenu) return;
  if (isVisible) return ReturnToRoom();
  if (BottomMenu::Instance() && !IsInMenu() && !IsParked() && !draggableObject->IsMoving()) Park();
}

void TYECharacterController::Park() {
  TYPhysics& physics = *draggableObject->Physics();
  savedPos = transform.LocalPosition();
  savedScale = transform.LocalScale();
  savedRotation = transform.LocalRotation();
  savedState = _charState;
  savedKinematic = physics.Kinematic();
  lastOrder = draggableObject->SortingOrder();
  wasFalling = draggableObject->IsFalling();

  int place = transform.SiblingIndex();
  visibility->transform.SetParent(transform.ParentPointer());
  TYUtilities::FreeTransform(*this);
  visibility->transform.SetSiblingIndex(place);
  StandForDrawer();
  BottomMenu::Instance()->AddObjectToMenu(GetGroupString(), object, false, true);
  OnBecameInvisible(*this);
  if (_shampooAudio) _shampooAudio->Stop();
}

void TYECharacterController::StandForDrawer() {
  transform.SetRotation({});
  transform.SetLocalScale({1, 1, 1});
  ChangeState(CharState::Standing);
  draggableObject->StopFalling();
  draggableObject->Physics()->SetKinematic(true);
  draggableObject->UpdateSorting(32000, SpriteLayer::S_DRAGGABLE);
}

void TYECharacterController::ReturnToRoom() {
  auto drawer = BottomMenu::Instance();
  if (!IsParked() || !drawer || !drawer->RemoveIfInMenu(GetGroupString(), object)) return;
  transform.SetParent(visibility->transform.ParentPointer(), false);
  transform.SetSiblingIndex(visibility->transform.SiblingIndex());
  transform.SetLocalPosition(savedPos);
  transform.SetLocalScale(savedScale);
  transform.SetLocalRotation(savedRotation);
  draggableObject->UpdateSorting(lastOrder, SpriteLayer::S_INTERACTIVE);
  ChangeState(savedState);
  AttachMarker();
  draggableObject->Physics()->SetKinematic(savedKinematic);
  if (wasFalling) draggableObject->BeginDrop();
  BackFromDrawer();
}

void TYECharacterController::BackFromDrawer() {
  OnBecameVisible(*this);
  if (_shampooAudio && hasShampooPS()) _shampooAudio->Play();
}

// A prop that lets go of somebody who is parked does so where they sat, and not in the drawer.
void TYECharacterController::OnRemovedFromSocket(TYDraggableObject& toy, TYSocket&) {
  if (!IsParked() || toy.IsMoving()) return;
  ReturnToRoom();
  visibility->isVisibleStatus = TYEVisibility::VisibleStatus::Unknown;
}

// ---- Put there

// Those who begin far away begin in the drawer. So they do after a save, and when they have fallen out of the house.
void TYECharacterController::OnLateFrame() {
  if (!draggableObject || LocalPositionY() > farAway / 2 || !BottomMenu::Instance() || IsInMenu()) return;
  ForceAddToMenu(false, true, false);
}

void TYECharacterController::ForceAddToMenu(bool toClosest, bool snap, bool putInAnyCategory) {
  auto drawer = BottomMenu::Instance();
  if (!draggableObject || !drawer) return;
  if (draggableObject->HaveASocketParent()) draggableObject->CurrentSocketParent()->Remove(draggableObject);
  drawer->RemoveIfInMenu(GetGroupString(), object);
  AttachMarker();
  TYUtilities::FreeTransform(*this);
  if (_charState == CharState::Standing) ChangeToStanding();  // listeners hear of it in any case
  StandForDrawer();
  drawer->AddObjectToMenu(putInAnyCategory ? "" : GetGroupString(), object, toClosest, snap);
}

void TYECharacterController::PullOutFromMenu() {
  if (!draggableObject) return;
  if (IsParked()) return ReturnToRoom();
  auto share = GetComponent<TYShareItem>();
  bool isNowhere = !transform.ParentPointer() && !draggableObject->IsMoving();
  if ((share && !share->BelongToThisGame()) || (!IsInMenu() && !isNowhere)) return;
  auto room = std::ranges::find_if(TYRoom::rooms, [](auto& each) { return each && each->SaveHierarchy; });
  if (room == TYRoom::rooms.end()) return;
  if (auto drawer = BottomMenu::Instance()) drawer->RemoveIfInMenu(GetGroupString(), object);
  transform.SetParent(&(*room)->SaveHierarchy->transform);
  transform.SetLocalPosition({farAway, farAway, 0});
}

}
