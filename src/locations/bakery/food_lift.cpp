/*
 * Runs a lift for food between two hatches, and the wire that can stop it. A tap on the button
 * starts Lift only if there is food, neither lift runs, the door is at rest and the wire is whole.
 * Lift shuts both doors, lights the lamps and shoots the socket off; HandOver then puts the socket
 * back and gives its toys to the other hatch, whose lamps blink. Before a save a running lift and
 * a moving door are brought to their end at once.
 */
#include "locations/bakery/food_lift.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/light_patterns.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

// ---- TYCBakeryWire

void TYCBakeryWire::OnStarted() {
  Show();
  if (!isBroken) CallLater("RandomlyBreak", breakDelay);
}

// A roll below 6 waits another breakDelay, a higher one breaks the wire. No timer runs while it is
// broken; the tap that mends it starts the next.
void TYCBakeryWire::RandomlyBreak() { Random::Range(1, 10) < 6 ? CallLater("RandomlyBreak", breakDelay) : BreakWire(); }

void TYCBakeryWire::BreakWire() {
  isBroken = true;
  Show();
}

void TYCBakeryWire::OnPointerDown(Sender, Vector2) {
  // Reads and clears the flag in one go. A tap on a whole wire ends here, or it would start a
  // second timer beside the first.
  if (!std::exchange(isBroken, false)) return;
  Show();
  PlaySound(fixSound, {.is3D = true, .target = transform});
  CallLater("RandomlyBreak", breakDelay);
}

void TYCBakeryWire::Show() {
  if (NumOfChilds() >= 2) {
    transform.Child(0).object.SetActive(!isBroken);
    transform.Child(1).object.SetActive(isBroken);
  }
  PlayOrStop(psInst, isBroken);
  isBroken ? hum.KeepPlaying() : hum.Stop();
}

// ---- TYCBakeryBlueMachine

void TYCBakeryBlueMachine::OnStarted() {
  if (!Needs(click = GetComponentBelow<TYClickableObject>(), "a button")) return;
  click->OnPointerDown.Add(*this, &TYCBakeryBlueMachine::Click_OnPointerDown);
  door->OnPointerDown.Add(*this, &TYCBakeryBlueMachine::Door_OnPointerDown);
  sock->OnRemovedObject.Add(*this, &TYCBakeryBlueMachine::Sock_OnRemovedObject);
  // Every position in Lift is measured from this one, and HandOver returns to it, so it is read
  // before anything moves the socket.
  shelf = sock->LocalPosition();
  std::vector<Ref<SceneObject>> pictures;
  for (Transform* picture : door->transform.Children()) pictures.push_back(picture->object);
  doorway.Hang(std::move(pictures), sock, isOpen);
  MoveDoor(isOpen);
  SetLightsOff();
}

// ---- Its door

void TYCBakeryBlueMachine::Door_OnPointerDown() {
  if (doorway.IsMoving() || lift.IsRunning()) return;
  PlaySound(isOpen ? closeDoor : openDoor);
  MoveDoor(!isOpen);
}

// OnStarted calls it with the state that the door already has, for the sake of the sorting order:
// with the door at 10 the socket gets 11 when open and 9 when shut.
void TYCBakeryBlueMachine::MoveDoor(bool opens) {
  isOpen = opens;
  doorway.Move(opens);
  // Fingers find the food before an open door, and a shut one before the food.
  sock->SetSortingOrder(door->SortingOrder() + (opens ? 1 : -1));
}

// ---- The lift

void TYCBakeryBlueMachine::Click_OnPointerDown() {
  auto other = Other();
  if (doorway.IsMoving() || lift.IsRunning() || (other && other->lift.IsRunning())) return;
  if (wire && wire->isBroken) {
    // Opening the lid shows why the lift doesn't start.
    if (wiresDoor && !wiresDoor->IsOpen()) wiresDoor->PlayAnimation();
    return;
  }
  StopRoutine(botLightRoutine);
  SetLightsOff();
  if (!sock->FirstToy()) return;
  PlaySound(clickAnimationSound, {.is3D = true, .target = transform});
  lift = StartRoutine(Lift());
}

Routine TYCBakeryBlueMachine::Lift() {
  MoveDoor(false);
  if (auto other = Other()) other->MoveDoor(false);
  for (auto& light : topLights) {
    if (light) light->SetEnabled(true);
    co_await Seconds(0.1f);
  }
  // All that lies in the socket is squeezed with it, and shoots off.
  if (anim) anim->PlayTheAnimation();
  // For a shelf at y = 2 without anim, the socket rises to 2.3 while it is stretched to 0.7 by
  // 1.6, then darts to 3.5. With anim it goes down to 1.7 and 0.5.
  Vector2 way{0, anim ? -1.f : 1.f};
  co_await Over(0.3f, [=, this](float share) {
    sock->SetLocalPosition(shelf + way * (0.3f * share));
    sock->SetScale(Lerp(Vector2{1, 1}, Vector2{0.7f, 1.6f}, share));
  });
  co_await MoveLocalTo(sock, shelf + way * 1.5f, 0.1f);
  PlaySound(elevatorSound, {.is3D = true, .target = transform});
  HandOver();
}

// Also called by OnBeforeSave in the middle of a lift, so it first undoes whatever shift and
// stretch the socket has.
void TYCBakeryBlueMachine::HandOver() {
  sock->SetLocalPosition(shelf);
  sock->SetScale({1, 1});
  auto other = Other();
  if (!other || !sock->FirstToy()) return SetLightsOff();  // it has come back, or was taken away
  // What still lies in the other hatch is discarded to make room.
  other->sock->DiscardAll();
  for (auto& food : sock->Toys()) {
    sock->Remove(food);
    if (!other->sock->Receive(food)) food->BeginDrop();
  }
  // Comes last, because Sock_OnRemovedObject, which answers removals from this socket, puts out
  // the lamps of both hatches.
  other->botLightRoutine = other->StartRoutine(other->BotLightAnimation());
}

// Five rounds of 0.4 seconds, two seconds in all, ending with the lamps off.
Routine TYCBakeryBlueMachine::BotLightAnimation() {
  for (int i = 0; i < 5; ++i) {
    for (bool areOn : {true, false}) {
      Extensions::SwitchLights(botLighs, areOn);
      co_await Seconds(0.2f);
    }
  }
}

// Leaves a running lift alone; that one finds the socket empty in HandOver and only puts out the
// lamps.
void TYCBakeryBlueMachine::Sock_OnRemovedObject() {
  StopRoutine(botLightRoutine);
  SetLightsOff();
  if (auto other = Other()) other->SetLightsOff();
}

void TYCBakeryBlueMachine::SetLightsOff() {
  for (auto* row : {&topLights, &botLighs}) Extensions::SwitchLights(*row, false);
}

// What is on its way has arrived.
void TYCBakeryBlueMachine::OnBeforeSave() {
  if (lift.IsRunning()) {
    // Stopped first, or the routine would go on to move the socket and hand over a second time.
    StopRoutine(lift);
    HandOver();
  }
  doorway.Settle();
}

}
