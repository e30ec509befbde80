/*
 * Rules that hang on a socket's events and decide by the toy's name whether it stays, or change
 * its place, size or angle. Checks before receiving can still turn a toy away with Remove, while
 * those after it use Discard. Size and lean can be set at either moment, chosen by beforeReceive,
 * and are taken back when the toy leaves.
 */
#include "locations/airport/socket_rules.h"

#include "core/lower_case.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"

namespace Tillory::Custom::Airport {

// Case counts, and the text may stand anywhere: "cup" is found in "cupcake", but not in "Cupcake".
static bool Contains(const std::string& name, const std::string& text) { return name.find(text) != std::string::npos; }

// ---- What it takes

void TYCAirportFakeSocketTag::OnStarted() {
  if (auto socket = GetComponent<TYSocket>())
    socket->OnBeforeReceivedObject.Add(*this, &TYCAirportFakeSocketTag::BeforeReceive);
}

void TYCAirportFakeSocketTag::BeforeReceive(TYSocket& socket, TYDraggableObject& toy) {
  if (!names.empty() && !HasWord(toy.object.name, names)) socket.Remove(toy);
}

void TYCAirportOnBeforeReceiveByName::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!socket) return;
  socket->RemoveIfDraggableIsBigger = true;  // the game may have been left while one was held over it
  socket->OnDraggableEnterOverMe.Add(*this, &TYCAirportOnBeforeReceiveByName::SocketEnter);
  socket->OnDraggableExitOverMe.Add(*this, &TYCAirportOnBeforeReceiveByName::SocketExit);
}

void TYCAirportOnBeforeReceiveByName::AskForSize(const TYDraggableObject& toy, bool asks) {
  // Only a toy of the right name moves the switch, so others passing over the socket leave it
  // alone.
  if (Contains(toy.object.name, nameToReceive)) GetComponent<TYSocket>()->RemoveIfDraggableIsBigger = asks;
}

void TYCAirportGlassesSocket::OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  if (!HasWord(toy.object.name, "glasses")) socket.Discard(toy);
}

void TYCAirportRotateInSocketByName::OnStarted() {
  if (auto socket = GetComponent<TYSocket>())
    socket->OnReceivedObject.Add(*this, &TYCAirportRotateInSocketByName::Receieved);
}

void TYCAirportRotateInSocketByName::Receieved(TYSocket& socket, TYDraggableObject& toy) {
  bool hasToDiscard = true;
  for (size_t i = 0; i < namesList.size(); ++i) {
    if (!Contains(toy.object.name, namesList[i])) continue;
    // A fitting name is enough to stay, even if its angle is missing. With "cup" and "cupcake"
    // listed, a cupcake fits both and ends with the second angle.
    hasToDiscard = false;
    if (Needs(i < rotateList.size(), "an angle for each name")) toy.SetWorldRotation(rotateList[i]);
  }
  if (hasToDiscard) socket.Discard(toy);
}

// ---- How it sits

void TYCAirportBeforeReceivePosition::OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  TYResponse::OnBeforeReceivedObject(socket, toy);
  toy.SetWorldPosition(socket.WorldPosition() + position);
}

void TYCAirportScaleInSocket::OnBeforeReceivedObject(TYSocket&, TYDraggableObject& toy) {
  if (beforeReceive) Resize(toy);
}

void TYCAirportScaleInSocket::OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  if (!beforeReceive) Resize(toy);
}

// The size goes back to 1, not to one remembered from before.
void TYCAirportScaleInSocket::OnRemovedObject(TYSocket&, TYDraggableObject& toy) { toy.SetScale({1, 1}); }

void TYCAirportScaleInSocket::Resize(TYDraggableObject& toy) {
  // A scale with a zero in it would flatten the toy out of sight, so it keeps its own.
  if (Needs(scale.x != 0 && scale.y != 0, "its scale")) toy.SetScale(scale);
}

void TYCAirportRotateInSocket::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "the socket beside it")) return;
  socket->OnRemovedObject.Add(*this, &TYCAirportRotateInSocket::Socket_OnRemovedObject);
  socket->OnReceivedObject.Add(*this, &TYCAirportRotateInSocket::Socket_OnReceivedObject);
  socket->OnBeforeReceivedObject.Add(*this, &TYCAirportRotateInSocket::Socket_OnBeforeReceivedObject);
}

void TYCAirportRotateInSocket::Socket_OnBeforeReceivedObject(TYSocket&, TYDraggableObject& toy) {
  if (beforeReceive) StartRoutine(Lean(toy));
}

void TYCAirportRotateInSocket::Socket_OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  if (!beforeReceive) StartRoutine(Lean(toy));
}

void TYCAirportRotateInSocket::Socket_OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  if (auto pictures = toy.Sprites()) pictures->SetLocalRotation(0);
}

// A toy that has just been let go takes its own pose once more.
Routine TYCAirportRotateInSocket::Lean(Ref<TYDraggableObject> toy) {
  if (auto pictures = toy->Sprites()) pictures->SetLocalRotation(rotation);
  co_await EndOfFrame();
  // Within that frame the toy may have gone or been taken out. Its pictures were then set upright
  // on removal, and leaning them again would undo that.
  auto pictures = toy && toy->HoldingSocket() == GetComponent<TYSocket>() ? toy->Sprites() : nullptr;
  if (pictures) pictures->SetLocalRotation(rotation);
}

}
