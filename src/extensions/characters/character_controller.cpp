#include "extensions/characters/character_controller.h"

#include "core/drawer/bottom_menu.h"
#include "core/rooms/room.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

void TYECharacterController::OnCreated() {
  TYInteractive::OnCreated();
  if (auto draggable = Draggable()) draggable->SetTapDelay(0);  // people are in the hand at once; no save holds that
  TYSharing& sharing = TYSharing::Instance();
  sharing.onBeforeSave.Add(*this, &TYECharacterController::PullOutFromMenu);
  sharing.onAfterSave.Add(*this, &TYECharacterController::ReturnToMenu);
  sharing.onAfterLoad.Add(*this, &TYECharacterController::ReturnToMenu);  // that save may have failed
}

void TYECharacterController::OnDestroyed() {
  TYSharing& sharing = TYSharing::Instance();
  sharing.onBeforeSave.Remove(*this, &TYECharacterController::PullOutFromMenu);
  sharing.onAfterSave.Remove(*this, &TYECharacterController::ReturnToMenu);
  sharing.onAfterLoad.Remove(*this, &TYECharacterController::ReturnToMenu);
}

bool TYECharacterController::IsInMenu() const { return BottomMenu::ContainsObjectSlowCheck(object); }
bool TYECharacterController::FeetsBelowGround() { return Draggable()->Physics()->Bottom() < 0; }

// ---- By hand

void TYECharacterController::OnPointerDown(Sender, Vector2) {
  auto drawer = BottomMenu::Instance();
  if (!drawer || !drawer->RemoveIfInMenu({}, object)) return;
  Draggable()->IgnoreSamePositionCheck();
  if (auto sprites = Draggable()->Sprites()) sprites->SetScale({1, 1});
}

void TYECharacterController::OnPointerDrag(Sender, Vector2) {
  if (Draggable()->IsMoving()) CheckMenu();
}

// Held over the open drawer, those in it move apart.
void TYECharacterController::CheckMenu() {
  if (!BottomMenu::IsVisible()) return;
  if (!FeetsBelowGround()) return CloseGap();
  if (!empty) {
    empty = SceneObject::Create("menuEmpty", &transform);
    empty->SetDoNotSave(neverSaved);
  }
  BottomMenu& drawer = *BottomMenu::Instance();
  if (!BottomMenu::ContainsObjectSlowCheck(*empty)) {
    empty->transform.SetLocalPosition({});
    drawer.AddObjectToMenu({}, *empty, true, false);
    return;
  }
  Transform& row = *empty->transform.ParentPointer();
  Transform* nearest = nullptr;
  float distance = INFINITY, x = WorldPositionX();
  for (auto& entry : drawer.Layout().Entrys()) {
    float away = std::abs(row.Position().x + entry.localOffset - x);
    if (away <= distance) distance = away, nearest = &entry.sceneObject->transform;
  }
  if (nearest && nearest != &empty->transform) empty->transform.SetSiblingIndex(nearest->SiblingIndex());
}

void TYECharacterController::CloseGap() {
  if (!empty || !BottomMenu::Instance()->RemoveIfInMenu({}, *empty)) return;
  empty->transform.SetParent(&transform);
  empty->transform.SetLocalPosition({});
}

void TYECharacterController::OnPointerUp(Sender, Vector2) {
  CloseGap();
  if (Draggable()->DoNotHaveASocketParent() && FeetsBelowGround() && BottomMenu::IsVisible()) {
    ForceAddToMenu(true, false);
  }
}

// ---- By themselves

// Who falls out of the house comes back to where they began, and for some that is the drawer.
void TYECharacterController::OnLateFrame() {
  if (WorldPositionY() < farAway / 2 && BottomMenu::Instance() && !IsInMenu()) ForceAddToMenu(false, true);
}

void TYECharacterController::ForceAddToMenu(bool toClosest, bool snap) {
  TYUtilities::FreeTransform(*this);
  Draggable()->StopFalling();
  Draggable()->Physics()->SetKinematic(true);
  Draggable()->UpdateSorting(32000, SpriteLayer::S_DRAGGABLE);
  BottomMenu::Instance()->AddObjectToMenu({}, object, toClosest, snap);
}

void TYECharacterController::PullOutFromMenu() {
  auto drawer = BottomMenu::Instance();
  auto room = std::ranges::find_if(TYRoom::rooms, [](auto& each) { return each && each->SaveHierarchy; });
  if (!drawer || room == TYRoom::rooms.end() || !drawer->RemoveIfInMenu({}, object)) return;
  transform.SetParent(&(*room)->SaveHierarchy->transform);
  transform.SetLocalPosition({farAway, farAway, 0});
}

void TYECharacterController::ReturnToMenu() {
  if (LocalPositionX() == farAway && BottomMenu::Instance()) ForceAddToMenu(false, true);
}

}
