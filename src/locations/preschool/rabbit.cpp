/*
 * Shows a rabbit that peeks out at a tap, or eats food put into its socket. Both ways begin with
 * Appear, play rows of pictures and end with Hide, and isAnimating keeps them from overlapping.
 * Hide looks for food again, so what was put in during a run is found after it.
 */
#include "locations/preschool/rabbit.h"

#include "core/lower_case.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/drawing/sorting_group.h"
#include "extensions/behaviours/pictures/picture_row.h"
#include "extensions/food/food_item.h"

namespace Tillory::Custom {

static constexpr int lastOfComing = 2, firstOfCarrot = 3, lastOfCarrot = 5, firstOfTurnip = 7;

void TYCPreschoolSpawnRabbit::OnStarted() {
  // Without a picture no tap is heard, and LookForFood gives up at its own check.
  if (!Needs(sprRenderer = rabbit->GetComponent<SpriteRenderer>(), "the rabbit's picture")) return;
  sprRenderer->SetEnabled(false);
  if (clickable) clickable->OnPointerDown.Add(*this, &TYCPreschoolSpawnRabbit::HandlePointerDown);
}

// ---- Peeking

void TYCPreschoolSpawnRabbit::HandlePointerDown(Sender, Vector2 position) {
  if (isAnimating) return;
  Appear(position);
  StartRoutine(PeakABoo());
}

Routine TYCPreschoolSpawnRabbit::PeakABoo() {
  co_await Show(0, lastOfComing);
  co_await Seconds(0.5f);
  co_await Show(lastOfComing, 0);
  Hide();
}

// ---- Eating

void TYCPreschoolSpawnRabbit::LookForFood() {
  auto food = Socket() ? Socket()->FirstToy() : nullptr;
  if (isAnimating || !sprRenderer || !food || !food->GetComponent<Extensions::TYEFoodItem>()) return;
  isTurnip = HasWord(food->object.name, "food_001");
  isCarrot = !isTurnip && HasWord(food->object.name, "food_002");
  if (!isTurnip && !isCarrot) return;
  food->SetScale({0.5f, 0.5f});  // it lies deep in the hole
  Appear(food->WorldPosition() + Vector2{0.1f, 0.1f});
  ac.Play();
  StartRoutine(PlayAnimation(food));
}

Routine TYCPreschoolSpawnRabbit::PlayAnimation(Ref<TYDraggableObject> food) {
  co_await Show(0, lastOfComing);
  // The food can be taken out while the rabbit is coming up, so it is checked again before it is
  // eaten.
  if (food && food->HoldingSocket() == Socket()) {
    food->DestroyMe();
    int last = static_cast<int>(frames.size()) - 1;
    // With 12 pictures the last is 11: a turnip runs from 7 to 10, and then 11 is shown by itself.
    co_await (isCarrot ? Show(firstOfCarrot, lastOfCarrot) : Show(firstOfTurnip, last - 1));
    co_await Show(last, last);
  } else {  // snatched away
    ac.Stop();
    co_await Show(lastOfComing, 0);
  }
  Hide();
}

// ---- The rabbit

Routine TYCPreschoolSpawnRabbit::Show(int from, int to) {
  return ShowRow(sprRenderer, frames, from, to, animationSpeed);
}

void TYCPreschoolSpawnRabbit::Appear(Vector2 place) {
  isAnimating = true;
  rabbit->SetPosition({place, 0});
  if (auto group = rabbit->GetComponent<SortingGroup>()) group->sortingOrder = TYUtilities::GetOrderByY(place.y);
  // The first picture is set before the renderer is enabled, or the last one of the previous run
  // would show.
  if (!frames.empty()) sprRenderer->sprite = frames.front();
  sprRenderer->SetEnabled(true);
}

void TYCPreschoolSpawnRabbit::Hide() {
  // This must be cleared before LookForFood, which turns back while it is set.
  isAnimating = false;
  if (sprRenderer) sprRenderer->SetEnabled(false);
  LookForFood();
}

}
