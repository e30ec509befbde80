/*
 * Tips a pot over a cup and fills it while the pot is held there. Each hold event looks for a cup
 * again, and sock remembers which one is being filled so that it can be stopped on a change or on
 * release.
 */
#include "extensions/food/kettle.h"

#include "core/reports/logging.h"
#include "core/sockets/hovering.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "extensions/food/coffee.h"

namespace Tillory::Extensions {

void TYEKettle::OnPointerHold(Sender, Vector2) {
  if (!Needs(NumOfChilds() > 0, "a child that tips")) return;
  auto region = FindCup();
  // The old cup stops before the new one starts, also when there is no new one.
  if (region != sock) StopPouring();
  sock = region;
  transform.Child(0).SetLocalEulerAngles(sock ? rotatePoint : Vector3{});
  if (!sock) return;
  sock->GetComponentAbove<TYECoffeeCup>()->StartGrowingCoffee();  // once more each frame: it fills ever faster
  // Only the child moves to the cup; the spout point stays with the pot, so this doesn't upset the
  // next search.
  transform.Child(0).SetPosition(sock->WorldPosition3() + snapPosition);
}

Ref<TYHovering> TYEKettle::FindCup() const {
  for (auto& collider : Physics::OverlapPointAll(targetPoint->Position(), Layers::Mask("L_SOCKET"))) {
    auto region = collider->GetComponent<TYHovering>();
    auto cup = region && region->hoverTag == hov.hoverTag ? region->GetComponentAbove<TYECoffeeCup>() : nullptr;
    // A cup that has become full is no longer found, which ends the pouring.
    if (cup && cup->TakesCoffee()) return region;
  }
  return nullptr;
}

void TYEKettle::OnPointerUp(Sender, Vector2) {
  StopPouring();
  transform.SetLocalEulerAngles({});
  if (NumOfChilds() == 0) return;
  transform.Child(0).SetLocalPosition({});
  transform.Child(0).SetLocalEulerAngles({});
}

void TYEKettle::StopPouring() {
  auto region = std::exchange(sock, nullptr);
  if (auto cup = region ? region->GetComponentAbove<TYECoffeeCup>() : nullptr) cup->StopGrowingCoffee();
}

}
