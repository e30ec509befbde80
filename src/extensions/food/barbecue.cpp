/*
 * Runs a grill as a set of routines. Switch flips the lit state, has ShowFire set sound, smoke and
 * coals by it, and when lit hands what already lies on the grate to Receive, which also hears of
 * new arrivals and starts a Cook for raw food.
 */
#include "extensions/food/barbecue.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/food_item.h"

namespace Tillory::Extensions {

void Barbecue::Begin(const Ref<TYSocket>& socket, const std::vector<Ref<SpriteRenderer>>& glowing,
                     const Ref<TYEInstantiateParticleSystem>& effect) {
  grate = socket;
  coals = glowing;
  smoke = effect;
  grate->OnReceivedObject.Add(*this, &Barbecue::Receive);
  ShowFire();
}

void Barbecue::Switch() {
  IsLit() = !IsLit();
  // ShowFire stops all routines, so it has to come before Receive starts any Cook.
  ShowFire();
  if (!IsLit()) return Say("Light those coals!");
  auto toys = grate->Toys();
  if (toys.empty()) return Say("Put something on the grill!");
  if (CooksOnlyFirst()) toys.resize(1);
  for (auto& toy : toys) Receive(*this, *toy);
}

// What isn't done when it goes out stays raw.
void Barbecue::ShowFire() {
  bool isLit = IsLit();
  isLit ? Crackling().KeepPlaying() : Crackling().Stop();
  PlayOrStop(smoke, isLit);
  StopAllRoutines();
  if (isLit) {
    StartRoutine(Glow());
  } else {
    for (auto& coal : coals) StartRoutine(Fade(coal, 2, true));
  }
}

void Barbecue::Receive(Sender, TYDraggableObject& toy) {
  auto food = toy.GetComponent<TYEFoodItem>();
  if (!food) return grate->DiscardAll();
  if (IsLit() && !food->isCooked) StartRoutine(Cook(toy));
}

// Unless somebody takes it meanwhile. What has just come back grows to its full size first.
Routine Barbecue::Cook(Ref<TYDraggableObject> toy) {
  int handovers = toy->Handovers();
  // Comparing counts also catches a toy that was taken and put back. After a wait this is asked
  // before isWhole, which uses the toy.
  auto isStillHere = [&] { return toy && toy->Handovers() == handovers; };
  auto isWhole = [&] { return !toy->Sprites() || toy->Sprites()->transform.LocalScale().x >= 0.99f; };
  if (!isWhole()) co_await Seconds(1);
  while (isStillHere() && !isWhole()) co_await NextFrame();
  co_await Seconds(CookingSeconds());
  if (isStillHere()) toy->GetComponent<TYEFoodItem>()->CookFood(false);
}

Routine Barbecue::Glow() {
  constexpr float seconds = 4;
  for (size_t turn = 0; !coals.empty(); turn = (turn + 1) % coals.size()) {
    // The coals overlap: the first lights up at 0 seconds, the second at 4, and the first goes out
    // between 7 and 8.
    StartRoutine(Fade(coals[turn], seconds, false));
    co_await Seconds(seconds);
    StartRoutine(Fade(coals[turn], seconds, true));
  }
}

// It changes within the first second, or within the last one.
Routine Barbecue::Fade(Ref<SpriteRenderer> coal, float seconds, bool away) {
  // Here seconds must be at least 1; 2 means a second's wait and then a second's fading.
  if (away) co_await Seconds(seconds - 1);
  co_await FadeTo(coal, away ? 0 : 1, 1);
}

}
