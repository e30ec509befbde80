/*
 * Colours the food on a spoon that is held over the tub, and prepares the cones that a spawner
 * brings out. The two classes don't call each other: one follows the hover time of a spoon, the
 * other listens to the spawner and to the socket at its first target.
 */
#include "locations/beach/ice_cream_stand.h"

#include "core/pool/constant_spawner.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/food/food_item.h"
#include "extensions/food/silverware.h"

namespace Tillory::Custom::Beach {

// ---- The tub

void TYCIceCreamScoop::OnStarted() {
  if (Fill(hover)) hover->OnDraggableHoldHover.Add(*this, &TYCIceCreamScoop::HandleOnDraggableHoldHover);
}

void TYCIceCreamScoop::HandleOnDraggableHoldHover(Sender, TYDraggableObject& toy, Vector2) {
  auto cutlery = toy.GetComponent<Extensions::TYESilverware>();
  if (!cutlery || !cutlery->foodSprite || cutlery->foodObj()) return;
  SpriteRenderer& food = *cutlery->foodSprite;
  bool isEmpty = cutlery->isEmpty();
  // An empty spoon must be the ice cream one; a laden one is taken if its colour differs, so the
  // same flavour isn't scooped twice.
  if (isEmpty ? toy.object.name != "spoon_icecream" : food.color == iceCreamColor) return;
  auto* visit = hover->GetHoverData(toy);
  if (!visit || visit->hoverTime <= spoonDelay) return;
  // Starts the wait anew, so that the next scoop needs the full delay again.
  visit->hoverTime = 0;
  if (isEmpty) {
    food.sprite = iceCreamSprite;
    food.SetEnabled(true);
  }
  food.color = iceCreamColor;
  PlaySound(takeSound);
}

// ---- The cones

void TYCIcecreamSpawnerHelper::OnStarted() {
  auto spawner = GetComponent<TYConstantSpawner>();
  if (!spawner) return;
  spawner->OnDraggableSpawned.Add(*this, &TYCIcecreamSpawnerHelper::HandleOnDraggableSpawned);
  auto place = spawner->spawnTargets.empty() ? nullptr : spawner->spawnTargets.front();
  auto holder = place ? place->GetComponent<TYSocket>() : nullptr;
  if (holder) holder->OnReceivedObject.Add(*this, &TYCIcecreamSpawnerHelper::HandleTargetSocketOnReceivedObject);
}

// A cone has two states, and takes ice cream only when it is whole.
void TYCIcecreamSpawnerHelper::HandleOnDraggableSpawned(Sender, TYDraggableObject& toy) {
  auto food = toy.GetComponent<Extensions::TYEFoodItem>();
  if (!food) return;
  // A cone whose whole state is 5 starts at 2, one at 1 stays at 1.
  food->currentState = std::min(2, food->WholeState());
  food->UpdateSprite();
}

void TYCIcecreamSpawnerHelper::HandleTargetSocketOnReceivedObject(TYSocket& holder, TYDraggableObject& toy) {
  auto kind = toy.GetComponent<Extensions::TYEDataHolder>();
  // Whatever isn't marked as a cone is turned out again.
  if (!kind || kind->strings != "cone") holder.Discard(toy);
}

}
