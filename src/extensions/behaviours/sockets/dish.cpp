/*
 * Ties two sockets together: each change in the lid's socket opens or closes the food's socket,
 * and food that arrives sets off a tinted effect. Either half works without the other.
 */
#include "extensions/behaviours/sockets/dish.h"

#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/food_item.h"

namespace Tillory::Extensions {

void TYEDish::OnStarted() {
  if (cap) {
    cap->OnReceivedObject.Add(*this, &TYEDish::FollowLid);
    cap->OnRemovedObject.Add(*this, &TYEDish::FollowLid);
    cap->OnDiscardObject.Add(*this, &TYEDish::FollowLid);
    // A lid may lie there from the start, so the state is worked out once without an event.
    FollowLid();
  }
  if (food && particle) food->OnReceivedObject.Add(*this, &TYEDish::HandleFood);
}

void TYEDish::FollowLid() {
  if (!food) return;
  bool isCovered = static_cast<bool>(cap->FirstToy());
  food->SetCollider(!isCovered);
  SetWithinReach(food->object, !isCovered);
}

void TYEDish::HandleFood(Sender, TYDraggableObject& served) {
  auto effect = particle ? particle->ParticleSystem() : nullptr;
  if (!Needs(effect, "the template of its particle")) return;
  // Set before Play, so that the first particles have it too.
  if (auto item = served.GetComponent<TYEFoodItem>()) effect->main.startColor.SetUpperColor(item->eatParticleColor);
  effect->Play();
}

}
