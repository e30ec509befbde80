/*
 * Lets a workbench, a punching bag and a hoop answer to toys and fingers. The bench and the hoop
 * listen to the socket on their own object from OnStarted() on. The hoop hands a ball from that
 * socket to exitSocket, which lets go of it at once. gravityScale carries the ball's own gravity
 * across both steps.
 */
#include "locations/grandparents/garage.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/body.h"

namespace Tillory::Custom::Grandparents {

// ---- The workbench

void TYCCarpentryDesk::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) return;
  socket->OnBeforeReceivedObject.Add(*this, &TYCCarpentryDesk::HandleOnBeforeReceivedObject);
}

void TYCCarpentryDesk::HandleOnBeforeReceivedObject(Sender, TYDraggableObject& log) {
  currentLogFSM = log.GetComponent<StateMachine>();
}

// ---- The punching bag

void TYCFireStationPunchingBag::OnStarted() {
  if (dent) dent->SetEnabled(false);
  RestsHere(transform);
}

void TYCFireStationPunchingBag::OnPointerDown(Sender, Vector2 position) {
  // A fade still running from the last press would dim the new dent.
  StopAllRoutines();
  ac.Play();
  if (auto body = GetComponent<RigidBody>(); Needs(body, "a body")) {
    // A press at x = 2 on a bag at x = 3 pushes right, one at 3 or beyond pushes left.
    float push = Random::Range(0.05f, 1.f);
    body->AddForce({position.x < WorldPositionX() ? push : -push, 0}, ForceMode::Impulse);
  }
  if (!dent) return;
  dent->transform.SetPosition(position);
  dent->color.a = 1;
  dent->SetEnabled(true);
  StartRoutine(Fade());
}

Routine TYCFireStationPunchingBag::Fade() {
  co_await Seconds(1);
  // After a second at alpha 1 it drops to about half and fades from there: share 0.5 gives 0.25.
  co_await Over(dent, 1, [this](float share) { dent->color.a = (1 - share) / 2; });
  if (dent) dent->SetEnabled(false);
}

// ---- The hoop

void TYCGranparentsBasketballNet::OnStarted() {
  auto hoop = GetComponent<TYSocket>();
  if (!Needs(hoop, "its socket")) return;
  hoop->OnBeforeReceivedObject.Add(*this, &TYCGranparentsBasketballNet::HandleOnBeforeReceivedObject);
  hoop->OnReceivedObject.Add(*this, &TYCGranparentsBasketballNet::HandleOnReceivedObject);
  exitSocket->OnReceivedObject.Add(*this, &TYCGranparentsBasketballNet::HandleExitOnReceivedObject);
}

void TYCGranparentsBasketballNet::HandleOnBeforeReceivedObject(Sender, TYDraggableObject& ball) {
  // Read before the socket takes the ball, since HandleExitOnReceivedObject() puts this value
  // back.
  gravityScale = ball.Physics()->Rigidbody2D()->GravityScale();
}

void TYCGranparentsBasketballNet::HandleOnReceivedObject(TYSocket& hoop, TYDraggableObject& ball) {
  auto rim = RCollider.Target() ? RCollider.Target()->GetComponent<Collider>() : nullptr;
  if (rim) SwitchOffFor(*rim, colliderEnableDelay);
  hoop.DiscardAll();
  exitSocket->Receive(ball);
}

void TYCGranparentsBasketballNet::HandleExitOnReceivedObject(Sender, TYDraggableObject& ball) {
  exitSocket->DiscardAll();
  ball.Physics()->Rigidbody2D()->SetGravityScale(gravityScale);
}

}
