/*
 * Sorts what is laid on the plate: a suitcase is sent through the hatch to a socket in another
 * room, anything else is discarded after a short picture on the monitor. SocketReceive notes the
 * suitcase and starts the trip, and TPToOtherRoom ends it, be it at the end of the slide, on a tap
 * on the arrow or before a save. While draggableObject is set, a suitcase is on its way, and the
 * monitor belongs to it.
 */
#include "locations/airport/check_in_scale.h"

#include "core/motions.h"
#include "core/rooms/room_navigator.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom::Airport {

// Counted from the scale itself, and turned into a world position when the slide starts.
static constexpr Vector2 behindHatch{1.5f, 2.2f};

void TYCAirportWeightMachine::OnStarted() {
  monitor = GetComponentBelow<SpriteRenderer>(true);
  doorAnim = GetComponentBelow<TYEObjectAnimation>(true);
  doorAnimReversed = NumOfChilds() > 3 ? transform.Child(3).GetComponent<TYEObjectAnimation>() : nullptr;
  socket = GetComponentBelow<TYSocket>(true);
  if (!Needs(monitor, "a monitor") || !Needs(socket, "a plate") || !Needs(doorAnim, "a hatch that opens") ||
      !Needs(doorAnimReversed, "a hatch that shuts, as its fourth child"))
    return;
  monitor->sprite = nullptr;
  socket->OnReceivedObject.Add(*this, &TYCAirportWeightMachine::SocketReceive);
  for (auto& other : GetComponentsBelow<TYSocket>(true)) {
    if (other != socket) other->OnDraggableEnterOverMe.Add(*this, &TYCAirportWeightMachine::SomebodyCame);
  }
  if (arrowClickable) arrowClickable->OnPointerDown.Add(*this, &TYCAirportWeightMachine::TPToOtherRoom);
}

void TYCAirportWeightMachine::SomebodyCame(Sender, TYDraggableObject&, Vector2) {
  // Without this, a passer-by would stop the routines that carry the suitcase.
  if (draggableObject) return;
  // Drops a blanking that is still waiting, so the new picture gets its full two seconds.
  StopAllRoutines();
  monitor->sprite = okSprite;
  StartRoutine(NullifyPicture());
}

void TYCAirportWeightMachine::SocketReceive(TYSocket& plate, TYDraggableObject& thing) {
  const std::string& name = thing.object.name;
  // The search minds case, hence the two spellings.
  bool isSuitcase = name.find("Suitcase") != std::string::npos || name.find("suitcase") != std::string::npos;
  StopAllRoutines();
  monitor->sprite = isSuitcase ? notOkSprite : okSprite;
  if (!isSuitcase) {
    plate.Discard(thing.Handle<TYDraggableObject>());
    StartRoutine(NullifyPicture());
    return;
  }
  plate.Remove(thing.Handle<TYDraggableObject>());
  draggableObject = thing.Handle<TYDraggableObject>();
  // Noted after the plate has let go, as the number to compare with on arrival.
  handovers = thing.Handovers();
  StartRoutine(AfterSocketReceive());
}

Routine TYCAirportWeightMachine::AfterSocketReceive() {
  auto suitcase = draggableObject;
  // With both colliders off, neither the plate nor the moving suitcase can be touched until
  // TPToOtherRoom switches them on.
  SwitchOff(*socket->Collider());
  if (auto hold = suitcase->Physics()->DraggableCollider()) SwitchOff(*hold);
  suitcase->SetWorldRotation(-90);
  suitcase->UpdateSorting(socket->SortingOrder(), SpriteLayer::S_INTERACTIVE);
  aud.KeepPlaying();
  MoveHatch(true);
  // The slide takes two seconds beside this routine: the hatch opens at 0 and shuts at 1, and at 2
  // the suitcase is moved on.
  StartRoutine(MoveTo(suitcase, transform.ToWorld(behindHatch), 2, Ease::easeInSine));
  co_await Seconds(1);
  MoveHatch(false);
  co_await Seconds(1);
  TPToOtherRoom();
}

void TYCAirportWeightMachine::TPToOtherRoom() {
  // Emptied at once, so a second call for the same trip does nothing.
  auto suitcase = std::exchange(draggableObject, nullptr);
  if (!suitcase) return;
  StopAllRoutines();
  SwitchOn(*socket->Collider());
  monitor->sprite = nullptr;
  aud.Stop();
  if (auto hold = suitcase->Physics()->DraggableCollider()) SwitchOn(*hold);
  // Checked only after plate, monitor and sound are back to rest, which is needed even if somebody
  // has taken the suitcase.
  if (suitcase->Handovers() != handovers) return;
  auto goal = socketSecurityRoom.GetTarget<TYSocket>();
  if (goal && goal->Receive(suitcase)) {
    auto covers = [&](auto& other) {
      return other != suitcase && Distance(other->WorldPosition(), suitcase->WorldPosition()) < 1;
    };
    // Moves right in steps of 1.6 until no other toy is nearer than 1. With others at 0 and 1.6, a
    // suitcase that lands at 0 ends at 3.2.
    while (std::ranges::any_of(goal->Toys(), covers))
      suitcase->SetWorldPosition(suitcase->WorldPosition() + Vector2(1.6f, 0));
    return;
  }
  suitcase->SetWorldRotation(0);  // there is no room for it: it comes back
  suitcase->SetWorldPosition(socket->WorldPosition());
  suitcase->BeginDrop();
}

void TYCAirportWeightMachine::MoveHatch(bool opens) {
  doorAnim->SetActive(opens);
  doorAnimReversed->SetActive(!opens);
  auto& hatch = opens ? doorAnim : doorAnimReversed;
  // Rewound first, so the film runs from its beginning each time.
  hatch->ResetAnimation();
  hatch->PlayTheAnimation();
}

Routine TYCAirportWeightMachine::NullifyPicture() {
  co_await Seconds(2);
  monitor->sprite = nullptr;
}

}
