#include "locations/beach/beach_water.h"

#include "core/motions.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/utilities.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/contact.h"

namespace Tillory::Custom {

constexpr float sinkShare = 0.75f, bobShare = 0.25f, bobSeconds = 2;

Routine TYCBeachWater::OnStarted() {
  auto placement = GetComponent<TYPlacementCollider>();
  if (!Needs(placement, "its placement")) co_return;
  placement->OnCollision.Add(*this, &TYCBeachWater::HandleCollision);
  co_await EndOfStart();
  for (Transform* child : transform.Children()) {
    auto toy = child->GetComponent<TYDraggableObject>();
    if (toy && toy->Physics()->Kinematic()) AddWaterEffect(*toy, toy->LocalPositionY());  // or else it still falls
  }
}

void TYCBeachWater::HandleCollision(Sender, const Contact& contact) {
  auto toy = contact.otherObject ? contact.otherObject->GetComponent<TYDraggableObject>() : nullptr;
  if (!toy || toy->IsMoving()) return;
  PlaySound(splashSound);
  toy->Physics()->SetKinematic(true);
  toy->StopFalling();
  toy->SetWorldPositionY(toy->WorldPositionY() + WorldPositionY() - toy->Physics()->Bottom());
  TYUtilities::SetParent(*toy, GetComponent<TYPlacementCollider>());
  StartRoutine(YAnimate(toy));
}

Routine TYCBeachWater::YAnimate(Ref<TYDraggableObject> toy) {
  co_await EndOfFrame();
  if (!toy || toy->IsMoving()) co_return;
  float height = TYUtilities::CalculateOwnBounds(*toy).height;  // whatever they hold
  Vector2 place = toy->LocalPosition();
  float sunk = place.y - sinkShare * height, seconds = sinkShare / 2;
  AddWaterEffect(*toy, sunk + bobShare * height);
  if (!co_await MoveLocalTo(toy, {place.x, sunk}, seconds, Ease::easeOutCirc)) co_return;
  co_await MoveLocalTo(toy, {place.x, sunk + bobShare * height}, bobSeconds, Ease::easeOutElastic);
}

void TYCBeachWater::AddWaterEffect(TYDraggableObject& toy, float height) {
  if (!wave || !waterEffectsContainer) return;
  auto& ring = Copy(*wave, waterEffectsContainer.Get());
  ring.SetDoNotSave(neverSaved);
  ring.SetActive(true);
  ring.transform.SetPosition({toy.WorldPositionX(), WorldPositionY(), 0});
  float width = TYUtilities::CalculateBoundsFromRenderers(toy).width + 0.2f;
  for (auto& picture : ring.GetComponentsBelow<SpriteRenderer>(true)) picture->SetSize({width, picture->Size().y});
  rings.push_back({toy, ring, height});
}

bool TYCBeachWater::IsHere(const Ring& ring) const {
  return ring.toy && !ring.toy->IsMoving() && ring.toy->transform.ParentPointer() == &transform;
}

// A ring goes with its thing, however that leaves.
void TYCBeachWater::OnFrame() {
  std::erase_if(rings, [&](auto& each) {
    bool isHere = IsHere(each);
    if (!isHere) Destroy(each.ring);
    return !isHere;
  });
}

void TYCBeachWater::OnBeforeSave() {
  StopAllRoutines();
  for (auto& each : rings) {
    if (IsHere(each)) each.toy->SetLocalPositionY(each.height);
  }
}

}
