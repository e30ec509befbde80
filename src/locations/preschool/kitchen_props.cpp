/*
 * Holds the behaviour of separate kitchen props that react to taps, sockets and a spawner. The
 * juice machine fills a cup step by step while its stream runs, and a response on the cup's place
 * switches its collider on and off. The candy bowl swaps two sets of pictures when its spawner
 * runs out or has items again. The cabinet gives a thing its place by its socket tags, both to
 * refuse a second one and to set down what it receives.
 */
#include "locations/preschool/kitchen_props.h"

#include "core/pool/click_spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/eating.h"
#include "extensions/food/liquid_item.h"

namespace Tillory::Custom {

// ---- Juice

void TYCPreschoolJuiceMachine::OnPointerDown(Sender, Vector2) {
  auto stream = particle->ParticleSystem();
  if (!stream || stream->IsPlaying() || !cupSocket->FirstToy()) return;
  stream->Play();
  StartRoutine(Pour());
}

// Every 0.1 seconds it adds 0.05, so half a unit in a second. The cup is looked up afresh at each
// step: one that is swapped gets the rest, and an empty place stops the stream.
Routine TYCPreschoolJuiceMachine::Pour() {
  while (particle && particle->ParticleSystem() && particle->ParticleSystem()->IsEmitting()) {
    auto cup = cupSocket ? cupSocket->FirstToy() : nullptr;
    if (!cup) co_return particle->Stop();
    auto drink = cup->GetComponent<Extensions::TYELiquidItem>();
    if (drink && drink->IsEmpty()) drink->color = particle->color;  // what was in it before doesn't tint the juice
    // A full cup takes no more, but the stream runs on to its end.
    if (drink && !drink->IsFilled()) drink->Fill(0.05f, particle->color);
    co_await Seconds(0.1f);
  }
}

void TYCPreschoolJuiceMachineStopper::OnReceivedObject(TYSocket&, TYDraggableObject&) {
  if (auto touch = rJuiceMachine.GetTarget<Collider>()) touch->SetEnabled(true);
}

void TYCPreschoolJuiceMachineStopper::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  if (auto touch = rJuiceMachine.GetTarget<Collider>()) touch->SetEnabled(false);
}

// ---- Sweets

Routine TYCPreschoolCandyBowlSpriteManager::OnStarted() {
  auto spawner = GetComponent<TYClickSpawner>();
  if (!Needs(spawner, "the spawner beside it")) co_return;
  spawner->OnRanOutOfItems.Add(*this, &TYCPreschoolCandyBowlSpriteManager::HandleEmpty);
  spawner->OnHaveItemsAgain.Add(*this, &TYCPreschoolCandyBowlSpriteManager::HandleFull);
  co_await NextFrame();  // the spawner has hidden its pool
  if (spawner) Show(spawner->AvailItemsCount() > 0);
}

void TYCPreschoolCandyBowlSpriteManager::Show(bool isFull) {
  auto show = [](auto& looks, bool isShown) {
    for (auto& look : looks) {
      if (look) look->object.SetActive(isShown);
    }
  };
  show(fullSprites, isFull);
  show(emptySprites, !isFull);
}

// ---- The cabinet

void TYCPreschoolEatRoomCabinet::OnStarted() {
  if (Needs(Socket(), "its socket"))
    Socket()->draggableIgnoreInterogations.Add(*this, &TYCPreschoolEatRoomCabinet::IsTaken);
}

// By the last of its tags that has a place here.
const Vector3* TYCPreschoolEatRoomCabinet::PlaceOf(const TYDraggableObject& thing) const {
  // The result points at one of the three members, so callers compare places by address, and two
  // places stay distinct even with equal coordinates. Null means that no tag has a place here.
  const Vector3* place = nullptr;
  for (auto& entry : thing.socketTags) {
    if (entry.socketTag.name == Extensions::plateTag) place = &dish;
    if (entry.socketTag.name == "Kitchen\\Silverware") place = &spoon;
    if (entry.socketTag.name == "Kitchen\\CupGlassHolder") place = &cup;
  }
  return place;
}

bool TYCPreschoolEatRoomCabinet::IsTaken(TYDraggableObject& thing, Vector2) {
  auto place = PlaceOf(thing);
  // The thing itself is left out, or it would block its own place once it stands in the cabinet. A
  // thing without a place is never refused here.
  return place && std::ranges::any_of(Socket()->Toys(), [&](auto& other) {
           return other && other != Ref(thing) && PlaceOf(*other) == place;
         });
}

void TYCPreschoolEatRoomCabinet::OnReceivedObject(TYSocket&, TYDraggableObject& thing) {
  auto place = PlaceOf(thing);
  // Without a matching tag the thing stays where it was received.
  if (!place) return;
  bool isDish = place == &dish;
  if (isDish) {
    TYCDebugLogDisplayer::OwnPrinter("Dish inserted!");
    TYCDebugLogDisplayer::OwnPrinter("Dish received!");
  }
  thing.transform.SetLocalPosition(*place);
  if (isDish) TYCDebugLogDisplayer::OwnPrinter("Dish position set!");
}

}
