/*
 * A press on the button checks the cup, sets the machine pouring and starts a routine that fills
 * the cup step by step and ends the pouring. startCoffee is what they share: while it is set,
 * further presses are turned away, and if it is still set at the start, the cup is filled at once.
 * Reset takes what is missing from a cup, so 0 makes it full and WholeState() empty.
 */
#include "locations/hotel/coffee_machine.h"

#include "core/optional_parts.h"
#include "core/pool/constant_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/food_item.h"

namespace Tillory::Custom::Hotel {

void TYCCoffeemachine::OnStarted() {
  button->OnPointerUp.Add(*this, &TYCCoffeemachine::HandleClick);
  if (auto cup = Cup(); std::exchange(startCoffee, false) && cup) cup->Reset(0);  // the game was left meanwhile
}

Ref<TYEFoodItem> TYCCoffeemachine::Cup() const {
  auto cup = cupSocket->FirstToy();
  return cup ? cup->GetComponent<TYEFoodItem>() : nullptr;
}

void TYCCoffeemachine::HandleClick() {
  constexpr float silentSeconds = 0.2f;
  auto cup = Cup();
  if (startCoffee || !cup || cup->currentState >= cup->WholeState()) return;
  PlaySound(coffeeSound, 1);
  SetPouring(true);
  StartRoutine(YMakeCoffee(coffeeSound ? coffeeSound->Length() : silentSeconds, cup));
}

void TYCCoffeemachine::SetPouring(bool pours) {
  startCoffee = pours;
  SetWithinReach(cupSocket->object, !pours);
  SwitchOnOrOff(GetComponent<Collider>(), !pours);
  PlayOrStop(ps, pours);
}

Routine TYCCoffeemachine::YMakeCoffee(float delay, Ref<TYEFoodItem> coffee) {
  // HandleClick has turned full cups away, so this is at least 1 and the division below holds.
  // With 3 missing, Reset gets 3, 2, 1 and 0.
  int missing = std::min(coffee->WholeState() - coffee->currentState, coffee->WholeState());
  for (int left = missing; left >= 0; --left) {
    co_await Seconds(delay / static_cast<float>(missing));
    // The steps go on without the cup, so that SetPouring(false) still comes and frees the
    // machine.
    if (coffee && coffee == Cup()) coffee->Reset(left);
  }
  SetPouring(false);
}

// ---- Its cups

static void Empty(const Ref<TYEFoodItem>& cup) {
  if (cup) cup->Reset(cup->WholeState());
}

void TYCCoffeecupSpawner::OnStarted() {
  auto spawner = GetComponent<TYConstantSpawner>();
  if (!Needs(spawner, "its spawner")) return;
  spawner->OnDraggableAdded.Add(*this, &TYCCoffeecupSpawner::HandleAdd);
  if (spawner->poolTransform) Empty(spawner->poolTransform->GetComponentBelow<TYEFoodItem>(true));
}

void TYCCoffeecupSpawner::HandleAdd(Sender, TYBehaviour& cup) { Empty(cup.GetComponent<TYEFoodItem>()); }

}
