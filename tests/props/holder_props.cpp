/*
 * Components that record or disturb what happens around sockets and saving. StartWitness runs the
 * base OnCreated once, either at creation or at the start, and adds what it hears to the shared
 * story.
 */
#include "tests/props/holder_props.h"

#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Test {

void StartWitness::OnCreated() {
  if (!subscribesLate) TYResponse::OnCreated();
}

void StartWitness::OnStarted() {
  if (subscribesLate) TYResponse::OnCreated();
}

void StartWitness::OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  story += Text(object.name, socket.IsPlayingSoundThisReceive() ? " gets " : " has ", toy.object.name, "; ");
}

void StartWitness::OnFrame() {
  // The exchange lets this check run in the first frame only.
  if (!std::exchange(hasLooked, true) && Socket()->Count() != std::ssize(Socket()->Toys())) story += "too late; ";
}

void Tidier::OnBeforeSave() { GetComponent<TYDraggableObject>()->DestroyMe(); }

void Pendulum::OnStarted() {
  RestsHere(transform);
  restingAngle = LocalRotation();
}
// Runs between 10 and 30 degrees above restingAngle, which OnStarted must have read first.
void Pendulum::OnFrame() { SetLocalRotation(restingAngle + 20 + 10 * std::sin(static_cast<float>(Clock::Now()))); }

}
