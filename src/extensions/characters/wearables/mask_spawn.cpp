/*
 * Brings a waiting mask into play when the food beside it is eaten. Hovering over a mouth notes
 * the eater first; the consumed event then frees the mask from hand, socket and parent, switches
 * it on and drops it past that eater.
 */
#include "extensions/characters/wearables/mask_spawn.h"

#include "core/rooms/camera_manager.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/wearables/wearing.h"
#include "extensions/food/food_item.h"

namespace Tillory::Extensions {

void TYEMaskSpawn::OnStarted() {
  if (auto food = GetComponent<TYEFoodItem>()) food->OnConsumed.Add(*this, &TYEMaskSpawn::HandleConsumed);
  if (auto toy = GetComponent<TYDraggableObject>()) toy->OnOverHoverEnter.Add(*this, &TYEMaskSpawn::NoticeEater);
}

void TYEMaskSpawn::NoticeEater(Sender, TYHovering& mouth) { eater = mouth.GetComponentAbove<TYDraggableObject>(); }

// From the second time on the mask is somewhere in play.
void TYEMaskSpawn::HandleConsumed() {
  if (!maskToSpawn) return;
  if (maskToSpawn->IsMoving()) TYCameraManager::Instance()->DropDraggable(*maskToSpawn);
  // The socket lets go before the parent is cleared, so it does not go on holding a mask that
  // falls.
  if (auto socket = maskToSpawn->HoldingSocket()) socket->Remove(maskToSpawn);
  maskToSpawn->transform.SetParent(nullptr);
  maskToSpawn->transform.SetPosition(WorldPosition3());
  maskToSpawn->SetActive(true);
  if (eater) FallPastWearer(*maskToSpawn, *eater);  // or else it would lie behind them
  maskToSpawn->BeginDrop();
}

}
