/*
 * Puts fruits on a fork and swaps their pictures for coated ones, or for plain ones as they are
 * spawned. Hovering over a fruit moves it into the fork's socket, and a second after the fork
 * enters another socket the fruit is coated, unless the fork leaves first. Both swaps go through
 * CoatFruit.
 */
#include "locations/mall/stores/chocolate_fountain.h"

#include "core/pool/constant_spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/food/food_item.h"
#include "locations/mall/stores/machine_parts.h"

namespace Tillory::Custom {

// False when it looks so already.
static bool CoatFruit(TYDraggableObject& fruit, const std::vector<Ref<Sprite>>& pictures) {
  auto food = fruit.GetComponent<Extensions::TYEFoodItem>();
  // Comparing the lists keeps a second dip of the same fruit silent.
  if (!food || pictures.empty() || food->foodSprites == pictures) return false;
  food->foodSprites = pictures;
  food->UpdateSprite();
  RefitToPicture(fruit);
  return true;
}

void TYCStoresForkForChocolateFruit::OnStarted() { fruitSocket = GetComponentBelow<TYSocket>(); }

void TYCStoresForkForChocolateFruit::OnOverHoverEnter(TYDraggableObject&, TYHovering& region) {
  if (region.hoverTag.name != "change\\change234" || !Needs(fruitSocket, "a socket") || fruitSocket->FirstToy()) return;
  auto fruit = region.GetComponentAbove<TYDraggableObject>();
  // A fruit in motion, or one whose tags don't fit the fork, stays where it is.
  if (!fruit || fruit->IsMoving() || !fruit->ContainsSocketTag(fruitSocket->socketTag)) return;
  // It leaves its old socket and stops falling before the fork receives it, so that nothing else
  // still holds or moves it.
  if (auto place = fruit->HoldingSocket()) place->Remove(fruit);
  fruit->StopFalling();
  fruitSocket->Receive(fruit);
}

void TYCStoresForkForChocolateFruit::OnOverSocketEnter(TYDraggableObject&, TYSocket&) { CallLater("ChangeToBlob", 1); }

void TYCStoresForkForChocolateFruit::OnOverSocketExit(TYDraggableObject&, TYSocket&) { CancelCalls(); }

void TYCStoresForkForChocolateFruit::ChangeToBlob() {
  // Looked up anew, because the fruit may have gone during the second of waiting.
  auto fruit = fruitSocket ? fruitSocket->FirstToy() : nullptr;
  if (fruit && CoatFruit(*fruit, chocolateBlob)) dip.Play();
}

void TYCStoresFountainFruitsReset::OnStarted() {
  auto spawner = GetComponent<TYConstantSpawner>();
  if (!Needs(spawner, "TYConstantSpawner")) return;
  spawner->OnDraggableSpawned.Add(*this, &TYCStoresFountainFruitsReset::HandleSpawned);
}

void TYCStoresFountainFruitsReset::HandleSpawned(Sender, TYDraggableObject& fruit) { CoatFruit(fruit, origFruit); }

}
