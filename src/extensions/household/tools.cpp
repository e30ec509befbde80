#include "extensions/household/tools.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/queries.h"

namespace Tillory::Extensions {

std::vector<Ref<Collider>> AllUnderTip(Vector2 tip, std::string_view layer) {
  return Physics::OverlapPointAll(tip, Layers::Mask(layer));
}

std::vector<Ref<Collider>> AllUnderTool(const TYDraggableObject& tool, Vector2 tip, std::string_view layer) {
  auto grip = tool.Physics() ? tool.Physics()->DraggableCollider() : nullptr;
  if (!grip) return AllUnderTip(tip, layer);
  Bounds box = grip->Bounds();
  Vector2 least{std::min(box.Min().x, tip.x), std::min(box.Min().y, tip.y)};
  Vector2 most{std::max(box.Max().x, tip.x), std::max(box.Max().y, tip.y)};
  std::vector<Ref<Collider>> found;
  for (auto& hit : Physics::BoxCastAll((least + most) / 2, most - least, 0, {}, 0, Layers::Mask(layer))) {
    if (!hit.collider->transform.IsBelow(tool.transform)) found.push_back(hit.collider);
  }
  return found;
}

Ref<TYSocket> SocketFor(const TYTagsDefinitions::SensitiveType& tag, const std::vector<Ref<Collider>>& found) {
  for (auto& collider : found) {
    auto socket = collider->GetComponent<TYSocket>();
    if (socket && socket->HasTag(tag)) return socket;
  }
  return nullptr;
}

bool IsFloorAt(Vector2 point) { return static_cast<bool>(Physics::OverlapPoint(point, Layers::Mask("L_FLOOR"))); }

}
