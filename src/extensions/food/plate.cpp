/*
 * Turns a socket into a plate that holds toys or soup and can be tipped into a bin. A toy received
 * from a ladle is used up and leaves a copy of the ladle's soup picture, which scaleSoup shrinks
 * spoonful by spoonful. hasSoup decides whether there is soup: at the start and after a load,
 * CheckSoup finds the picture again or clears it to match. Holding the toy two objects above over
 * a bin starts a routine that empties the socket one toy at a time.
 */
#include "extensions/food/plate.h"

#include "core/lower_case.h"
#include "core/toys/draggable.h"
#include "engine/time/timed.h"
#include "extensions/food/food_item.h"
#include "extensions/food/silverware.h"
#include "extensions/food/soup.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

void TYEPlate::OnStarted() {
  if (auto socket = PlateSocket()) {
    socket->OnReceivedObject.Add(*this, &TYEPlate::HandleRecieve);
    socket->draggableIgnoreInterogations.Add(*this, &TYEPlate::IgnoreDraggable);
  }
  CheckSoup();
  TYSharing::Instance().onAfterLoad.Add(*this, &TYEPlate::CheckSoup);
  auto above = transform.Parent() ? transform.Parent()->Parent() : nullptr;
  if (auto toy = above ? above->GetComponent<TYDraggableObject>() : nullptr) {
    toy->OnOverSocketHold.Add(*this, &TYEPlate::HandleHold);
    toy->OnDestroyEvent.Add(*this, &TYEPlate::RemoveSoup);
  }
}

bool TYEPlate::CheckType(CulteryType type, bool take) const {
  return std::ranges::count(take ? canTakeWith : canPutWith, type) > 0;
}

bool TYEPlate::IsBare() const { return !hasSoup && !(PlateSocket() && PlateSocket()->FirstToy()); }

// True keeps a toy off. Cutlery gets past every check; with soup on the plate nothing else but a
// ladle does, and even that is stopped by a first toy that is marked isOnlyFood.
bool TYEPlate::IgnoreDraggable(TYDraggableObject& toy, Vector2) {
  if (toy.GetComponent<TYESilverware>()) return false;
  if (hasSoup && !toy.GetComponent<TYESoupLaddle>()) return true;
  auto first = PlateSocket()->FirstToy();
  auto food = first ? first->GetComponent<TYEFoodItem>() : nullptr;
  return food && food->isOnlyFood;
}

// ---- Soup

void TYEPlate::HandleRecieve(TYSocket& socket, TYDraggableObject& toy) {
  auto ladle = toy.GetComponentAbove<TYESoupLaddle>();
  if (!ladle) return;
  if (ladle->soupSprite) {
    DestroyUnsaved(soupInstance);
    hasSoup = true;
    soupInstance = CopySoup(*ladle->soupSprite, transform, {0.8f, 0.7f, 0});
  }
  socket.Remove(toy);
  Destroy(&toy.object);
}

void TYEPlate::scaleSoup() {
  if (!soupInstance) return;
  // With 5 portions the first four spoonfuls each scale the picture by 0.8, down to about 0.41,
  // and the fifth removes it. A soupPortions of 1 or less ends here at once, so the division below
  // never meets 0.
  if (++_consumedPortions >= soupPortions) return RemoveSoup();
  Transform& soup = soupInstance->transform;
  soup.SetLocalScale(soup.LocalScale() * (1 - 1 / static_cast<float>(soupPortions)));
}

void TYEPlate::RemoveSoup() {
  DestroyUnsaved(std::exchange(soupInstance, nullptr));
  hasSoup = false;
  _consumedPortions = 0;
}

// Soup stays only while hasSoup says so.
void TYEPlate::CheckSoup() {
  if (hasSoup && soupInstance) return;
  for (Transform* child : transform.Children()) {
    // A toy lying here may have "soup" in its name too, and must not be taken for the picture.
    if (soupInstance || child->GetComponent<TYDraggableObject>()) continue;
    if (HasWord(child->object.name, "soup")) soupInstance = child->object;
  }
  if (!hasSoup || !soupInstance) RemoveSoup();
}

// ---- Over a bin

void TYEPlate::HandleHold(TYDraggableObject& plate, TYSocket& socket) {
  if (socket.socketTag.name != trashCanTag || plate.TimeHoverSocket() <= 1.5f) return;
  if (!PlateSocket() || !PlateSocket()->FirstToy()) return;
  // The next tipping needs another 1.5 seconds of hovering. The tag carries the instance's id, so
  // killing it stops this plate's own earlier routine before a new one starts.
  plate.ResetHoverTime();
  std::string tag = Text("platethrow", InstanceId());
  Timed::Kill(tag);
  Timed::Start(YThrowFood(socket), tag);
}

Routine TYEPlate::YThrowFood(Ref<TYSocket> trash) {
  // Bin and plate are looked at again after every pause, as either may be gone by then.
  while (trash && PlateSocket() && PlateSocket()->FirstToy()) {
    auto food = PlateSocket()->FirstToy();
    // It leaves the plate before the bin is asked: a refused toy would otherwise be the first one
    // again in each round. Refused, it drops.
    PlateSocket()->Remove(food);
    if (food && !PutInto(*trash, *food)) food->BeginDrop();
    co_await Seconds(0.5f);
  }
}

}
