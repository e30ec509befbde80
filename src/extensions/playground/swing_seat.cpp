/*
 * Swings an object while its socket holds a toy. Receiving starts the sound and the endless
 * routine Rotate; removal stops both and sets the object straight. If the toy is a character, its
 * hands are emptied and closed for the ride, and RemoveCharacter opens them again when it leaves
 * or the seat is destroyed.
 */
#include "extensions/playground/swing_seat.h"

#include "core/motions.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

static constexpr int32_t itemsInAFreeHand = 2;

void TYCHomeSwingSeat::OnStarted() {
  character = nullptr;  // the seat tells who is still there
  if (!myObject || !mySocket) return;
  soundController = creak.Controller();
  HearComingAndGoing(*mySocket, *this, &TYCHomeSwingSeat::MySocket_OnReceivedObject,
                     &TYCHomeSwingSeat::MySocket_OnRemovedObject);
  auto seated = mySocket->FirstToy();
  // An empty seat goes through the removal too, which undoes a slant it may have been saved with.
  seated ? MySocket_OnReceivedObject(*mySocket, *seated) : MySocket_OnRemovedObject();
}

void TYCHomeSwingSeat::MySocket_OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  ReceiveCharacter(toy);
  creak.KeepPlaying();
  // Otherwise a second arrival would leave two routines turning the same object.
  StopAllRoutines();
  if (Needs(myDuration > 0, "myDuration")) StartRoutine(Rotate());
}

void TYCHomeSwingSeat::MySocket_OnRemovedObject() {
  RemoveCharacter();
  StopAllRoutines();
  myObject->SetLocalRotation({});
  creak.Stop();
}

void TYCHomeSwingSeat::ReceiveCharacter(TYDraggableObject& toy) {
  // A toy that is no character still swings, but has no hands to shut.
  if (character || !toy.Fill(character)) return;
  character->OnBecameVisible.Add(*this, &TYCHomeSwingSeat::HandleBecomeVisible);
  // Emptied while there is still room, then closed.
  for (auto& hand : character->socketData.Hands()) hand->DiscardAll();
  ShutHands();
}

void TYCHomeSwingSeat::RemoveCharacter() {
  if (character) character->OnBecameVisible.Remove(*this, &TYCHomeSwingSeat::HandleBecomeVisible);
  // Needs character, so it comes before that is cleared.
  SetRoomInHands(itemsInAFreeHand);
  character = nullptr;
}

Routine TYCHomeSwingSeat::Rotate() {
  // From the middle to one side is half the way and gets half the time: 30 degrees in 0.5 seconds,
  // then 60 in each full second.
  co_await TurnTo(myObject, myAngle, myDuration / 2);
  for (float direction = -1; myObject; direction = -direction)
    co_await TurnTo(myObject, direction * myAngle, myDuration);
}

void TYCHomeSwingSeat::HandleBecomeVisible() { character->SetLocalRotation(0); }

// What is saved of somebody travels to other apps, where no swing would give them their hands back.
void TYCHomeSwingSeat::OnBeforeSave() {
  SetRoomInHands(itemsInAFreeHand);
  CallLater("ShutHands", 0);  // also after a save that failed
}

void TYCHomeSwingSeat::SetRoomInHands(int32_t items) {
  if (!character) return;
  for (auto& hand : character->socketData.Hands()) hand->maxAcceptedItems = items;
}

}
