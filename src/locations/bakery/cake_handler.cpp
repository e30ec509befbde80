/*
 * Lets cakes be decorated, stacked, cut and sent home. A tower is flat: each further cake hangs
 * below the first child of the bottom one, and Bottom, Stacked and Top read the tower from that
 * hierarchy alone, while accepted keeps the count. Cutting passes decorations from the cake's
 * places to the slice, which gives them up when it goes. While a cake is held, it also asks the
 * decorating table to show a pale copy of it.
 */
#include "locations/bakery/cake_handler.h"

#include "core/lower_case.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/sockets/content_display.h"
#include "extensions/food/food_item.h"
#include "locations/bakery/cake_socket.h"

namespace Tillory::Custom {

using namespace Extensions;

// Both names are lowered before they are compared, and the first match below the cake wins.
// Callers must be ready for none.
Ref<TYSocket> CakePlaces::Find(const Component& cake, std::string_view name) {
  for (auto& socket : cake.GetComponentsBelow<TYSocket>(true)) {
    if (ToLower(socket->object.name) == ToLower(std::string(name))) return socket;
  }
  return nullptr;
}

void CakePlaces::SendDecorationsHome(const Component& cake) {
  for (auto name : {top, left, right, center}) {
    auto place = Find(cake, name);
    if (auto decoration = place ? place->FirstToy() : nullptr) decoration->DestroyMe();
  }
}

// ---- TYCBakeryCakeHandlerv2

void TYCBakeryCakeHandlerv2::OnCreated() {
  HoldToCut::OnCreated();
  if (!Cake()) return;
  Cake()->OnPointerHold.Add(*this, &TYCBakeryCakeHandlerv2::ShowGhost);
  Cake()->OnPointerUp.Add(*this, &TYCBakeryCakeHandlerv2::HideGhost);
}

// ---- Its tower

std::vector<Ref<TYCBakeryCakeHandlerv2>> TYCBakeryCakeHandlerv2::Stacked() const {
  return transform.Child(0).GetComponentsBelow<TYCBakeryCakeHandlerv2>();
}

// Counts on Stacked listing the cakes from below. A cake that carries none is its own top.
TYCBakeryCakeHandlerv2& TYCBakeryCakeHandlerv2::Top() {
  auto stacked = Stacked();
  return stacked.empty() ? *this : *stacked.back();
}

// Two steps up: the parent is the pile that SetCakeCorrectly hung this cake into, and the pile's
// parent is the bottom cake. Without such a grandparent the cake stands alone and gets null.
Ref<TYCBakeryCakeHandlerv2> TYCBakeryCakeHandlerv2::Bottom() const {
  auto pile = transform.Parent();
  return pile && pile->Parent() ? pile->Parent()->GetComponent<TYCBakeryCakeHandlerv2>() : nullptr;
}

void TYCBakeryCakeHandlerv2::SetCakeCorrectly(TYCBakeryCakeHandlerv2& bottom, float height, float scale, int order) {
  transform.SetParent(bottom.transform.Child(0));
  SetLocalPosition({0, height});
  SetScale({scale, scale});
  Cake()->SetSortingOrder(order);
  ShowPlate(false);
  // Comes last, so that the grip is fitted with this cake already in place.
  bottom.FitGrip();
}

void TYCBakeryCakeHandlerv2::FitGrip() { Cake()->Physics()->UpdateDragCollider(); }

void TYCBakeryCakeHandlerv2::ShowPlate(bool isShown) {
  for (auto& part : transform.GetComponentsBelow<Transform>(true)) {
    if (ToLower(part->object.name) == "plate") return part->object.SetActive(isShown);
  }
}

// ---- Cutting

Ref<TYDraggableObject> TYCBakeryCakeHandlerv2::Carried() {
  auto bottom = Bottom();
  return bottom ? bottom->Cake() : Cake();
}

void TYCBakeryCakeHandlerv2::OnSlice(TYDraggableObject& slice) {
  if (auto plate = slice.GetComponent<TYCBakerySlice>()) plate->TakeShareOf(*this, Slicer()->itemsLeft);
}

void TYCBakeryCakeHandlerv2::OnEaten() {
  // Asked before the base class runs, since the parent link is the only way to the bottom cake and
  // may be gone afterwards. Top is asked after it, when the eaten cake has to be out of the pile:
  // of three cakes, accepted goes from 2 to 1 and the middle one can be cut.
  auto bottom = Bottom();
  HoldToCut::OnEaten();
  if (!bottom) return;
  bottom->accepted = std::max(bottom->accepted - 1, 0);
  bottom->Top().LetCut(true);
  bottom->FitGrip();
}

void TYCBakeryCakeHandlerv2::OnWentHome() {
  ShowPlate(true);
  accepted = 0;
  CakePlaces::SendDecorationsHome(*this);
  for (auto& cake : transform.Child(0).GetComponentsBelow<TYCBakeryCakeHandlerv2>(true)) cake->Cake()->DestroyMe();
  HoldToCut::OnWentHome();
  FitGrip();
}

// ---- Where it could go: a pale cake on the decorating table

// Another finger may change the tower meanwhile.
void TYCBakeryCakeHandlerv2::ShowGhost() {
  if (!ghostSocket) {
    ghostSocket = TYUtilities::FindComponent<TYSocket>(
        [](TYSocket& socket) { return socket.socketTag.name == "Kitchen\\CakeToDecorate"; });
  }
  auto table = ghostSocket ? ghostSocket->GetComponent<TYCBakeryCakeSocket>() : nullptr;
  if (!table) return;
  auto top = CakePlaces::Find(*this, CakePlaces::top);
  bool isPlain = accepted == 0 && !(top && top->FirstToy());
  bool fits = isPlain && table->BottomCake() != *this && table->CanStack(*this);
  auto slicer = Slicer();
  auto display = fits && slicer ? slicer->GetComponent<TYESpawnerContentDisplay>() : nullptr;
  // The last state object serves as the picture of the whole cake.
  auto whole = display && display->stateObjectsParent ? display->stateObjectsParent->Children().back() : nullptr;
  auto picture = whole ? whole->GetComponent<SpriteRenderer>() : nullptr;
  picture ? table->ShowGhost(*picture) : table->HideGhost();
}

void TYCBakeryCakeHandlerv2::HideGhost() {
  auto table = ghostSocket ? ghostSocket->GetComponent<TYCBakeryCakeSocket>() : nullptr;
  if (table) table->HideGhost();
}

// ---- TYCBakerySlice

void TYCBakerySlice::OnCreated() {
  auto hear = [&](const Ref<TYBehaviour>& part) {
    if (part) part->OnDestroyEvent.Add(*this, &TYCBakerySlice::SendDecorationsHome);
  };
  hear(GetComponent<TYDraggableObject>());
  hear(GetComponent<TYEFoodItem>());  // when it is eaten
}

void TYCBakerySlice::TakeShareOf(const Component& cake, int slicesLeft) {
  auto take = [&](std::string_view name) {
    if (auto place = CakePlaces::Find(cake, name)) Take(*place, name == CakePlaces::top);
  };
  // Every slice tries the top, but the first to take something from it leaves it empty. With 4
  // left, a slice also gets the center, with 3 the right one, with 2 or 1 nothing from the sides,
  // with 0 the left one.
  take(CakePlaces::top);
  if (slicesLeft == 4) take(CakePlaces::center);
  if (slicesLeft == 3) take(CakePlaces::right);
  if (slicesLeft == 0) take(CakePlaces::left);
}

void TYCBakerySlice::Take(TYSocket& place, bool isTop) {
  auto decoration = place.FirstToy();
  auto& goal = isTop ? top : side;
  // A slice without a matching place leaves the decoration on the cake.
  if (!decoration || !goal) return;
  Vector2 scale = decoration->Scale();  // one from the left is mirrored
  place.Remove(decoration);
  goal->Receive(decoration, {.playSound = false});
  decoration->SetScale(scale);
}

void TYCBakerySlice::SendDecorationsHome() {
  for (auto& place : {top, side}) {
    if (!place) continue;
    for (auto& decoration : place->Toys()) decoration->DestroyMe();
  }
}

}
