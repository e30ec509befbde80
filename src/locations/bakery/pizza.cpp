/*
 * Takes a pizza from dough to baked and eaten, and back to dough. Toppings that land on the socket
 * become names in ingredients and visible layers; SearchRecipe picks _mainIngredient out of those
 * names, and BecomeItsKind chooses by it the pictures and the one spawner that gives slices.
 * SearchRecipe has to come before CookPiza, which bakes nothing while _mainIngredient is empty.
 * Slices are counted as they leave and come back, and after the last one the toy is destroyed,
 * whose event resets everything.
 */
#include "locations/bakery/pizza.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "extensions/food/food_item.h"

namespace Tillory::Custom::Bakery {

static constexpr std::string_view stoveSocketTag = "Kitchen\\Stowe";

static bool Has(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

void TYCCreatePizzaHandler::OnStarted() {
  if (!Needs(Fill(foodItem) && Draggable(), "a toy to eat")) return;
  socket->OnReceivedObject.Add(*this, &TYCCreatePizzaHandler::Socket_OnReceivedObject);
  Draggable()->OnDestroyEvent.Add(*this, &TYCCreatePizzaHandler::Draggable_OnDestroyEvent);
  // One that is cooked at the start gets its looks and slices back from its fields; dough only
  // keeps its slices hidden.
  cooked ? RebuildCookedPizza() : spawners->SetActive(false);
}

// ---- Dough

void TYCCreatePizzaHandler::Socket_OnReceivedObject(Sender, TYDraggableObject& topping) {
  if (!cooked) AddIngredient(topping.object.name);
  topping.DestroyMe();
}

bool TYCCreatePizzaHandler::AddIngredient(std::string name) {
  if (name.empty()) return false;
  // Copies carry a number: "Olive (2)" is cut at the bracket to "Olive ", and then loses its
  // spaces to become "Olive". A name without a bracket keeps its spaces.
  if (size_t number = name.find('('); number != name.npos) {
    name.erase(number);
    std::erase(name, ' ');
  }
  // It is noted before a layer is looked for, so it counts for the recipe even when nothing shows
  // it and false comes back. Duplicates are kept.
  ingredients.push_back(name);
  for (Transform* layer : toppings->transform.Children()) {
    if (!Has(layer->object.name, name)) continue;
    layer->object.SetActive(true);
    return true;
  }
  return false;
}

void TYCCreatePizzaHandler::HideToppings() {
  for (Transform* layer : toppings->transform.Children()) layer->object.SetActive(false);
}

// ---- In the oven

bool TYCCreatePizzaHandler::SearchRecipe() {
  // The order is that of the recipe, not that in which things were dropped: with "Ham" and then
  // "Olive" required and both present, "Olive" overwrites "Ham". The first recipe with a match
  // ends the search, and without one _mainIngredient stays as it was.
  for (auto& recipe : recipes) {
    bool isFound = false;
    for (auto& name : recipe.ingredientsRequired) {
      if (!std::ranges::count(ingredients, name)) continue;
      _mainIngredient = name;
      isFound = true;
    }
    if (isFound) return true;
  }
  return false;
}

void TYCCreatePizzaHandler::CookPiza() {
  if (auto slicer = Slicer()) Extensions::CallSlicesBack(*slicer);  // those of an earlier one don't count
  BecomeItsKind();
}

void TYCCreatePizzaHandler::BecomeItsKind() {
  if (_mainIngredient.empty()) return;
  for (auto& kind : foodSprites) {
    if (!Has(kind.name, _mainIngredient)) continue;
    foodItem->foodSprites = kind.foodSprites;
    cooked = true;
    HideToppings();
    for (auto& topping : socket->Toys()) topping->DestroyMe();
    foodItem->Reset(0);
    OnPizzaCooked(*this);
  }
  // RebuildCookedPizza comes here with cooked already set, so its slicers are opened even if no
  // pictures matched above.
  if (!cooked) return;
  // No slices in the oven: OnRemovedFromSocket shows them once the pizza is out.
  spawners->SetActive(false);
  OpenSlicers();
}

void TYCCreatePizzaHandler::OnOverSocketRecieve(TYDraggableObject&, TYSocket& oven) {
  if (oven.socketTag.name != stoveSocketTag) return;
  SetWithinReach(socket->object, false);
  spawners->SetActive(false);
}

void TYCCreatePizzaHandler::OnRemovedFromSocket(TYDraggableObject&, TYSocket& oven) {
  if (oven.socketTag.name != stoveSocketTag) return;
  SetWithinReach(socket->object, true);
  if (cooked) spawners->SetActive(true);
}

// ---- Slices

Ref<TYClickSpawner> TYCCreatePizzaHandler::Slicer() const {
  if (_mainIngredient.empty()) return nullptr;
  for (Transform* kind : spawners->transform.Children()) {
    // The other way round than for the pictures: here the child's name must be part of the
    // ingredient's, so a child "Olive" serves "Olives".
    if (Has(_mainIngredient, kind->object.name)) return kind->GetComponent<TYClickSpawner>();
  }
  return nullptr;
}

// All lie in the same place.
void TYCCreatePizzaHandler::OpenSlicers() {
  auto open = Slicer();
  for (auto& slicer : spawners->GetComponentsBelow<TYClickSpawner>(true)) {
    // Without a main ingredient open is null and no slicer equals it, so all of them close. Reset
    // relies on this.
    bool isOpen = slicer == open;
    if (auto button = slicer->GetComponent<TYClickableObject>()) button->actAsBackground = !isOpen;
    slicer->SetCollider(isOpen);
    slicer->canSpawn = isOpen;
    // Taken off first, so that a second call leaves no listener twice, and a closed slicer has
    // none.
    slicer->OnDraggableSpawned.Remove(*this, &TYCCreatePizzaHandler::SliceSpawner_OnDraggableSpawned);
    slicer->OnDraggableAdded.Remove(*this, &TYCCreatePizzaHandler::Slice_OnDestroyEvent);
    if (!isOpen) continue;
    slicer->CreateEarly();
    slicer->OnDraggableSpawned.Add(*this, &TYCCreatePizzaHandler::SliceSpawner_OnDraggableSpawned);
    slicer->OnDraggableAdded.Add(*this, &TYCCreatePizzaHandler::Slice_OnDestroyEvent);
  }
}

void TYCCreatePizzaHandler::SliceSpawner_OnDraggableSpawned(Sender, TYDraggableObject& slice) {
  slice.Physics()->UpdateDragCollider();
  slice.Physics()->UpdateSupportCollider();
  if (slicesTint != Color()) slice.Sprites()->TintColors(slicesTint);
  foodItem->ConsumeFood(true);
  // The last slice has left, so the picture of the food goes while the board stays.
  if (Slicer()->itemsLeft == 0) ToggleFoodVisibility(false);
}

// Each is handed out once: who is back and has been handed out is eaten.
void TYCCreatePizzaHandler::Slice_OnDestroyEvent() {
  auto slicer = Slicer();
  if (!cooked || !slicer) return;
  // The pool holds those not yet handed out and those that came back. Of six, with two handed out
  // and one of them back, it holds 5 while 4 are left: one is eaten. With all back it is 6 - 0,
  // and the pizza goes.
  slicesEaten = slicer->poolTransform->ChildCount() - slicer->itemsLeft;
  if (slicesEaten >= std::ssize(slicer->prefabsToSpawn)) Draggable()->DestroyMe();
}

void TYCCreatePizzaHandler::RebuildCookedPizza() {
  // _mainIngredient is worked out anew from ingredients, and BecomeItsKind needs it.
  SearchRecipe();
  BecomeItsKind();
  // After BecomeItsKind, which has just hidden them.
  spawners->SetActive(true);
  if (auto slicer = Slicer()) {
    // As many steps on as slices are gone: with six pictures and four slices left it is Reset(2).
    // It must follow BecomeItsKind, which goes back to 0.
    foodItem->Reset(static_cast<int>(foodItem->foodSprites.size()) - slicer->itemsLeft);
    ToggleFoodVisibility(slicer->itemsLeft > 0);
    Slice_OnDestroyEvent();
  }
  if (slicesTint != Color()) Draggable()->Sprites()->TintColors(slicesTint);
}

// ---- Dough again

void TYCCreatePizzaHandler::Draggable_OnDestroyEvent() {
  Reset();
  ToggleFoodVisibility(true);
}

void TYCCreatePizzaHandler::Reset() {
  auto dough = toppings->transform.ChildCount() ? toppings->transform.Child(0).GetComponent<SpriteRenderer>() : nullptr;
  // HideToppings below hides the dough's layer along with the others, so its sprite becomes the
  // only picture of the food.
  if (Needs(dough, "a picture of its dough")) foodItem->foodSprites = {dough->sprite};
  // Cleared before OpenSlicers, which then finds no slicer of its kind and closes each one.
  _mainIngredient.clear();
  SetWithinReach(socket->object, true);
  ingredients.clear();
  spawners->SetActive(false);
  OpenSlicers();
  HideToppings();
  slicesEaten = 0;
  cooked = false;
  slicesTint = {};
  foodItem->Reset(0);
}

// The empty board stays: it can be carried, and what can be carried is seen.
void TYCCreatePizzaHandler::ToggleFoodVisibility(bool show) {
  auto pictures = Draggable()->Sprites();
  if (auto food = pictures ? pictures->MainSprite() : nullptr) food->object.SetActive(show);
}

}
