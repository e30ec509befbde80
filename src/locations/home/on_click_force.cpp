#include "locations/home/on_click_force.h"

#include "core/motions.h"
#include "core/sockets/socket.h"

namespace Tillory::Custom {

void TYCHomeOnClickForce::OnStarted() {
  if (!rotateThis) rotateThis = transform;
  transform.SetLocalAngle(0);
  Rest();
  if (!mySocket) return;
  mySocket->OnBeforeReceivedObject.Add(*this, &TYCHomeOnClickForce::Block);
  mySocket->OnRemovedObject.Add(*this, &TYCHomeOnClickForce::Unblock);
}

void TYCHomeOnClickForce::OnDisabled() {
  if (isRocking) Rest();
}

void TYCHomeOnClickForce::OnPointerDown(Sender, Vector2 position) {
  if (!rotateThis || !Needs(myBounceCount > 0, "myBounceCount")) return;
  if (setCollider) SetCollider(false);
  StopAllRoutines();
  StartRoutine(MyMove(WorldPositionX() < position.x ? -1 : 1));
}

Routine TYCHomeOnClickForce::MyMove(float direction) {
  isRocking = true;
  co_await TurnBy(rotateThis, myAngle * direction, myDuration);
  for (int left = myBounceCount - 1; left > 1; --left) {
    direction = -direction;
    float angle = 2 * myAngle * static_cast<float>(left) / static_cast<float>(myBounceCount);
    co_await TurnBy(rotateThis, angle * direction, 2 * myDuration);
  }
  if (myBounceCount > 1) co_await TurnTo(rotateThis, 0, 2 * myDuration);
  isRocking = false;
  Unblock();
}

void TYCHomeOnClickForce::Block() {
  StopAllRoutines();
  isRocking = false;
  transform.SetLocalAngle(0);
  if (setCollider) SetCollider(false);
  CallLater("UnblockIfRefused", 0);
}

void TYCHomeOnClickForce::Unblock() {
  if (setCollider) SetCollider(true);
}

void TYCHomeOnClickForce::UnblockIfRefused() {
  if (mySocket && mySocket->Count() == 0 && !isRocking) Unblock();
}

void TYCHomeOnClickForce::Rest() {
  StopAllRoutines();
  isRocking = false;
  if (rotateThis) rotateThis->SetLocalAngle(0);
  Unblock();
}

}
