/*
 * Serves coffee one cup at a time: a press on the button throws out the old cup and asks the
 * spawner for a new one, whose arrival starts the machine. StartMachine then lowers the socket
 * with the cup, lowers the tap, pours and sets the cup free. isPouring spans all of that and keeps
 * further presses out. Taking the cup brings socket and tap back up for the next round.
 */
#include "locations/police/coffee_machine.h"

#include "core/motions.h"
#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Police {

static constexpr float tapUp = -0.084f, tapDown = -0.392f;

void TYCPoliceCoffeeMachine::OnStarted() {
  ac.SetVolume(0.65f);
  clickSpawner->OnPointerDown.Add(*this, &TYCPoliceCoffeeMachine::ClickSpawner_OnPointerDown);
  spawner->OnDraggableSpawned.Add(*this, &TYCPoliceCoffeeMachine::Spawner_OnDraggableSpawned);
  socketMachine->OnRemovedObject.Add(*this, &TYCPoliceCoffeeMachine::SocketMachine_OnRemovedObject);
  socketMachine->SetCollider(false);
  // The game may have been left in the middle of a pour: the cup stands ready, and can be taken.
  isPouring = false;
  bool holdsCup = static_cast<bool>(socketMachine->FirstToy());
  socketMachine->SetLocalPositionY(holdsCup ? socketMachineAfterPos : socketMachineCurrentPos);
  if (!Needs(tap.Target(), "tap")) return;
  Vector3 place = tap.Target()->transform.LocalPosition();
  tap.Target()->transform.SetLocalPosition({place.x, holdsCup ? tapDown : tapUp, place.z});
}

void TYCPoliceCoffeeMachine::ClickSpawner_OnPointerDown() {
  if (isPouring) return;
  // The socket must be free before the new cup comes, as the spawn handler puts it in there.
  socketMachine->DiscardAll();
  spawner->GenerateNewItem();  // with all cups out nothing pours
}

void TYCPoliceCoffeeMachine::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& cup) {
  // A cup that the socket doesn't take simply falls, and the machine stays idle.
  if (!socketMachine->Receive(cup)) return cup.BeginDrop();
  cup.SetLocalPosition({});
  SetPouring(true);
  ac.Play();
  // The sound loops, so it has to be stopped; it doesn't last for the whole pour.
  CallLater("StopSound", 2);
  StartRoutine(StartMachine());
}

Routine TYCPoliceCoffeeMachine::StartMachine() {
  constexpr float speed = 1.3f;
  // MoveLocalTo wants a time, so it is worked out from the way: 12.65 to 11.896 is 0.754, which
  // takes about 0.58 seconds at 1.3. From the lower height it takes none.
  float way = std::abs(socketMachine->LocalPositionY() - socketMachineAfterPos);
  co_await MoveLocalTo(socketMachine, {socketMachine->LocalPositionX(), socketMachineAfterPos}, way / speed,
                       Ease::easeInSine);
  // Nobody waits for the tap itself: its way of 0.308 at speed 0.5 takes about 0.6 seconds, well
  // within the pause that follows.
  MoveTap(tapDown, 0.5f);
  co_await Seconds(1.5f);
  // The cup may be gone after the waits; then nothing pours, and the machine is ready at once.
  if (socketMachine->FirstToy()) {
    clickMachine->SimulatePointerDown(clickMachine->WorldPosition());
    co_await Seconds(2);
  }
  SetPouring(false);
}

void TYCPoliceCoffeeMachine::SetPouring(bool value) {
  isPouring = value;
  // The cup can't be taken and the button can't be pressed for as long as the flag is set. The
  // three must change together, or the machine would stay locked or be disturbed.
  SetWithinReach(socketMachine->object, !value);
  for (auto& collider : clickSpawner->GetComponents<BoxCollider>()) SwitchOnOrOff(collider, !value);
}

void TYCPoliceCoffeeMachine::SocketMachine_OnRemovedObject() {
  // The socket jumps back at once, so that the next cup has its way down again.
  socketMachine->SetLocalPositionY(socketMachineCurrentPos);
  MoveTap(tapUp, 1.5f);
  CallLater("ParticlePos", 0.15f);
}

void TYCPoliceCoffeeMachine::MoveTap(float height, float speed) {
  if (tap.Target())
    Tween::MoveTo(*tap.Target(), {.y = height, .speed = speed, .easetype = Ease::easeInSine, .islocal = true});
}

void TYCPoliceCoffeeMachine::ParticlePos() {
  if (auto effect = socketMachine->GetComponentBelow<Extensions::TYEInstantiateParticleSystem>())
    effect->transform.SetLocalPosition({0.002014f, 0.175f, 0});
}

}
