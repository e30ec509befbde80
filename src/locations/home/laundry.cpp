#include "locations/home/laundry.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "extensions/behaviours/sockets/spawn_listeners.h"
#include "extensions/characters/wearables/clothing.h"

namespace Tillory::Custom {

void TYCHomeBasketBathRoom::OnCreated() {
  TYResponse::OnCreated();
  if (auto socket = Socket()) socket->draggableIgnoreInterogations.Add(*this, &TYCHomeBasketBathRoom::IgnoreDraggable);
}

bool TYCHomeBasketBathRoom::IgnoreDraggable(TYDraggableObject& toy, Vector2) {
  return !toy.GetComponent<Extensions::TYEClothing>();
}

void TYCHomeBasketBathRoom::OnReceivedObject(TYSocket&, TYDraggableObject& piece) {
  draggableList.push_back(piece);
  FreeTopPiece();
  float step = std::max(TYUtilities::CalculateBoundsFromRenderers(piece).height - WorldPositionY(), 0.15f);
  float height = step * static_cast<float>(draggableList.size());
  piece.transform.SetLocalPosition({0, height, 0});
  TYCDebugLogDisplayer::OwnPrinter(height);
}

void TYCHomeBasketBathRoom::OnRemovedObject(TYSocket&, TYDraggableObject& piece) {
  std::erase(draggableList, piece);
  piece.SetCollider(true);  // a prop or the pool may take one from below
  FreeTopPiece();
}

void TYCHomeBasketBathRoom::FreeTopPiece() {
  std::erase(draggableList, nullptr);
  for (auto& piece : draggableList) piece->SetCollider(piece == draggableList.back());
}

void TYCHomeClickActiveStack::OnStarted() {
  for (auto& toy : stackables) {
    if (Needs(toy, "each of stackables")) toy->OnPointerDown.Add(*this, &TYCHomeClickActiveStack::Item_OnPointerDown);
  }
}

void TYCHomeClickActiveStack::Item_OnPointerDown(Sender sender, Vector2) {
  if (auto toy = sender.As<TYDraggableObject>()) OpenForStacking(stackables, *toy);
}

}
