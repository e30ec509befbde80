/*
 * Keeps wearable things in one socket and shows just one of them. Buttons, arrivals and removals
 * all end in ShowCloths, which sets curNum, hides the rest and dresses up the one that is shown.
 * The handlers for coming and going are added only after the start is over, while the guard and
 * the buttons work from the beginning.
 */
#include "locations/hotel/suitcase.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/characters/wearables/clothing.h"
#include "extensions/characters/wearables/shoes.h"

namespace Tillory::Custom::Hotel {

using Extensions::TYEClothing;

Routine TYCSuitcase::OnStarted() {
  if (!Needs(FillFromCildren(clothSocket), "its socket")) co_return;
  Guard(clothSocket);
  leftBtn->OnPointerUp.Add(*this, &TYCSuitcase::HandleLeft);
  rightBtn->OnPointerUp.Add(*this, &TYCSuitcase::HandleRight);
  co_await EndOfStart();  // what lay in it from the beginning changes nothing
  ShowCloths(curNum);
  clothSocket->OnReceivedObject.Add(*this, &TYCSuitcase::HandleAdd);
  clothSocket->OnRemovedObject.Add(*this, &TYCSuitcase::HandleRemove);
}

bool TYCSuitcase::IgnoreThis(TYDraggableObject& toy, Vector2) {
  // True keeps a toy out: it is neither a cloth item nor shoes.
  return !toy.GetComponent<Extensions::TYEClothItem>() && !toy.GetComponent<Extensions::TYEShoes>();
}

void TYCSuitcase::Browse(int step) {
  PlaySound(changeClothes, {.volume = 1, .is3D = true, .target = transform});
  ShowNext(step);
}

void TYCSuitcase::HandleAdd(Sender, TYDraggableObject& toy) { StartRoutine(Added(toy)); }

// Only then is it where it stays.
Routine TYCSuitcase::Added(Ref<TYDraggableObject> toy) {
  co_await EndOfFrame();
  auto& held = clothSocket->DraggablesList();
  // A toy that was taken out again within the frame is not found, and the view stays as it is.
  if (auto found = std::ranges::find(held, toy); found != held.end())
    ShowCloths(static_cast<int>(found - held.begin()));
}

void TYCSuitcase::HandleRemove(Sender, TYDraggableObject& toy) {
  // With two left and curNum at 2, this shows (2 - 1 + 2) % 2 = 1.
  ShowNext(-1);
  if (auto outfit = toy.GetComponent<TYEClothing>()) outfit->ChangeToFolded();
}

void TYCSuitcase::ShowNext(int step) {
  // Adding the count keeps a step back from going below zero: from 0 of 3 it leads to (0 - 1 + 3)
  // % 3 = 2. An empty suitcase is left alone, or this would divide by zero.
  if (int count = clothSocket->Count()) ShowCloths((curNum + step + count) % count);
}

void TYCSuitcase::ShowCloths(int index) {
  // A copy, so that the loop keeps its list even if switching toys on and off changes the socket's
  // own.
  auto held = clothSocket->DraggablesList();
  if (held.empty()) return;
  // curNum can lie beyond the end when things have gone, so it is brought back into the list.
  curNum = std::clamp(index, 0, static_cast<int>(held.size()) - 1);
  for (auto& toy : held) {
    bool isShown = toy == held[static_cast<size_t>(curNum)];
    if (!isShown) toy->StopAllRoutines();
    toy->SetActive(isShown);
    if (!isShown) continue;
    toy->Physics()->SetKinematic(true);
    auto outfit = toy->GetComponent<TYEClothing>();
    if (!outfit) continue;
    outfit->ChangeState(Extensions::ClothStateType::Standing, true);
    // Only a grip that is a box gets this fixed size; others keep their own.
    if (auto grip = toy->Physics()->DraggableCollider().As<BoxCollider>()) {
      grip->SetSize({1.25f, 1.55f});
      grip->SetOffset({0, -0.75f});
    }
    if (!outfit->babySize) toy->SetLocalPositionY(0.5f);
  }
}

}
