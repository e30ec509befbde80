/*
 * Sets up two small helpers: one sizes a tiled picture at the start and at each change of room,
 * the other has a socket turn certain toys away.
 */
#include "locations/grandparents/garden_parts.h"

#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/pets/garden/seed_bag.h"
#include "extensions/pets/garden/watering_can.h"

namespace Tillory::Custom::Grandparents {

void TYCGrandparentSpriteTiler::OnStarted() {
  ResetRenderer();
  if (auto camera = TYCameraManager::Instance())
    camera->onRoomChanged.Add(*this, &TYCGrandparentSpriteTiler::ResetRenderer);
}

void TYCGrandparentSpriteTiler::ResetRenderer() {
  auto picture = GetComponent<SpriteRenderer>();
  // A width or height left at 0 keeps the picture's own size, and so does a draw mode other than
  // Tiled.
  if (!picture || picture->drawMode != SpriteDrawMode::Tiled || newWidth == 0 || newHeight == 0) return;
  picture->SetSize({newWidth, newHeight});
}

void TYCGrandparentsIgnoreWateringCan::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) return;
  socket->draggableIgnoreInterogations.Add(*this, &TYCGrandparentsIgnoreWateringCan::IgnoreDraggable);
}

bool TYCGrandparentsIgnoreWateringCan::IgnoreDraggable(TYDraggableObject& draggable, Vector2) {
  // True means that the socket ignores the toy; one of the two components is enough.
  return draggable.GetComponent<Extensions::TYEWateringCan>() || draggable.GetComponent<Extensions::TYESeedBag>();
}

}
