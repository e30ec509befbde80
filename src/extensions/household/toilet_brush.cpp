#include "extensions/household/toilet_brush.h"

#include "core/lower_case.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"

namespace Tillory::Extensions {

void BrushBowl::ScrubIn(const Bowl& settings) {
  bowl = settings;
  if (!Needs(bowl.socket, "a socket for the brush")) return;
  bowl.socket->OnDraggableHoldOverMe.Add(*this, &BrushBowl::Lead);
  bowl.socket->OnDraggableExitOverMe.Add(*this, &BrushBowl::Release);
}

bool BrushBowl::IsBrush(const TYDraggableObject& toy) const {
  const std::string& name = toy.object.name;
  return (bowl.inAnyCase ? ToLower(name) : name).find("toiletbrush") != std::string::npos;
}

void BrushBowl::Lead(Sender, TYDraggableObject& toy, Vector2) {
  if (!IsBrush(toy) || !TakesBrushes()) return;
  toy.transform.SetParent(bowl.socket->transform.Parent().Get());
  toy.UpdateSorting(bowl.socket->SortingOrder() - bowl.orderBelow, SpriteLayer::S_INTERACTIVE);
  toy.SetWorldPosition({bowl.socket->WorldPositionX(), Clamp(toy.WorldPositionY(), bowl.minY, bowl.maxY)});
  isLed = true;
  if (!scrubbing.IsRunning()) scrubbing = StartRoutine(Scrub());
}

// What a socket has taken meanwhile lies there.
void BrushBowl::Release(Sender, TYDraggableObject& toy, Vector2) {
  if (!IsBrush(toy) || toy.HaveASocketParent()) return;
  TYUtilities::FreeTransform(toy);
  toy.UpdateSorting(heldOrder, SpriteLayer::S_DRAGGABLE);
}

// The brush may also vanish from the hand, and a second one may scrub on.
Routine BrushBowl::Scrub() {
  sound.Play();
  while (std::exchange(isLed, false)) co_await NextFrame();
  sound.Stop();
}

}
