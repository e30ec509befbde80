/*
 * Steams teapots and cooks food on a hob. LetTeapotSteam tells its caller whether the toy was a
 * teapot, even when it only stops the steam.
 */
#include "extensions/food/hob.h"

#include "core/lower_case.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/food_item.h"

namespace Tillory::Extensions {

static bool IsTeapot(const TYDraggableObject& toy) { return HasWord(toy.object.name, "teapot"); }

bool LetTeapotSteam(const Ref<TYDraggableObject>& toy, bool isHot) {
  if (!toy || !IsTeapot(*toy)) return false;
  PlayOrStop(toy->GetComponentBelow<TYEInstantiateParticleSystem>(), isHot);
  return true;
}

Routine CookAllOn(Ref<TYSocket> hob) {
  if (!hob) co_return;
  for (auto& food : hob->GetComponentsBelow<TYEFoodItem>()) {
    auto isWhole = [&] {
      auto toy = food ? food->GetComponent<TYDraggableObject>() : nullptr;
      // Food that vanished, or has no pictures, counts as whole; otherwise the wait below would
      // never end. The check after the loop then skips vanished food.
      return !toy || !toy->Sprites() || toy->Sprites()->transform.LocalScale().x >= 0.99f;
    };
    while (!isWhole()) co_await NextFrame();
    if (food) food->CookFood(true);
  }
}

}
