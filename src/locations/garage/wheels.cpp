/*
 * Handles a wheel that goes flat and is pumped up again, and what sockets do to rims and toys in
 * them. A flat wheel changes its picture as it is dragged and put down. A pump held over its
 * socket is locked in place while a routine works the handle; after the last stroke the wheel
 * tells its car, and EndPumping frees the pump.
 */
#include "locations/garage/wheels.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "locations/garage/car.h"

namespace Tillory::Custom {

// ---- Its looks

void TYCGarageCarWheel::Show(const Ref<Sprite>& look) {
  if (!renderer) return;
  renderer->sprite = look;
  renderer->transform.SetLocalScale(look == normal ? Vector3{1, 1, 1} : Vector3{0.7f, 0.7f, 1});
}

void TYCGarageCarWheel::Deflate() {
  isDeflated = true;
  Show(deflated);
  PlaySound(bursting);
}

void TYCGarageCarWheel::Inflate() {
  isDeflated = false;
  Show(normal);
  // A wheel that is on no car has nobody to tell.
  if (auto car = GetComponentAbove<TYCGarageCarTire>()) car->HandleInflated(*this);
}

Ref<Transform> TYCGarageCarWheel::Rim() const {
  if (transform.ChildCount() == 0 || transform.Child(0).ChildCount() < 2) return nullptr;
  return transform.Child(0).Child(1);
}

void TYCGarageCarWheel::OnPointerDrag(Sender, Vector2) {
  // Waits until the wheel really moves, so a mere touch leaves the lying picture. The three
  // handlers below bring that one back.
  if (isDeflated && Draggable()->IsMoving()) Show(deflatedDrag);
}

void TYCGarageCarWheel::OnBeforeSocketReceive(TYDraggableObject&, TYSocket&) {
  if (isDeflated) Show(deflated);
}

void TYCGarageCarWheel::OnGroundDroped(TYDraggableObject&, const Contact&) {
  if (isDeflated) Show(deflated);
}

void TYCGarageCarWheel::OnGroundPlaced(TYDraggableObject&, Collider&) {
  if (isDeflated) Show(deflated);
}

// ---- The pump

// What moves of it: its handle, and the hose that turns to the valve.
static Ref<Transform> PartOfPump(const Ref<TYDraggableObject>& pump, int number) {
  if (!pump || pump->transform.ChildCount() == 0 || pump->transform.Child(0).ChildCount() <= number) return nullptr;
  return pump->transform.Child(0).Child(number);
}
static Ref<Transform> HandleOf(const Ref<TYDraggableObject>& pump) { return PartOfPump(pump, 1); }
static Ref<Transform> HoseOf(const Ref<TYDraggableObject>& pump) { return PartOfPump(pump, 2); }

static constexpr Vector2 handleAtRest{0.019f, 0.263f};

void TYCGarageCarWheel::OnStarted() {
  if (!socket) return;
  socket->OnDraggableEnterOverMe.Add(*this, &TYCGarageCarWheel::Socket_OnDraggableEnterOverMe);
  socket->OnDraggableExitOverMe.Add(*this, &TYCGarageCarWheel::Socket_OnDraggableExitOverMe);
}

void TYCGarageCarWheel::Socket_OnDraggableEnterOverMe(Sender, TYDraggableObject& newPump, Vector2) {
  // A second pump is ignored while one is at work.
  if (!isDeflated || pump) return;
  pump = newPump;
  pump->lockPosition = true;  // or else it follows the finger
  pump->SetWorldPosition(socket->WorldPosition() + Vector2{-0.5f, 0});
  if (auto hose = HoseOf(pump)) hose->SetAngle(-35);
  SoundCtrl.KeepPlaying();
  StartRoutine(Pump(pump));
}

// Five strokes of half a second up and half a second down take five seconds. The count lives in
// this routine, so a pump taken away early starts again from the first stroke.
Routine TYCGarageCarWheel::Pump(Ref<TYDraggableObject> held) {
  constexpr int strokes = 5;
  constexpr float way = 0.25f;
  auto handle = HandleOf(held);
  for (int i = 0; i < strokes && handle; ++i) {
    co_await MoveLocalTo(handle, handleAtRest + Vector2{0, way}, 0.5f);
    co_await MoveLocalTo(handle, handleAtRest, 0.5f);
  }
  // Comes before EndPumping, which stops this very routine.
  Inflate();
  EndPumping();
}

void TYCGarageCarWheel::EndPumping() {
  // Emptied first, so a further call finds no pump to reset. It is called on leaving, on disabling
  // and after the last stroke.
  auto held = std::exchange(pump, nullptr);
  StopAllRoutines();
  SoundCtrl.Stop();
  if (!held) return;
  held->lockPosition = false;
  if (auto handle = HandleOf(held)) handle->SetLocalPosition(handleAtRest);
  if (auto hose = HoseOf(held)) hose->SetAngle(60);
}

// ---- Rims

static Ref<Collider> Grip(const TYDraggableObject& toy) { return toy.Physics()->DraggableCollider(); }

// Without its collider the toy can't be gripped. OnRemovedObject must switch it on again, or a toy
// that was pushed out would stay out of reach.
void TYCGarageRimSocket::OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  if (auto grip = Grip(toy)) SwitchOff(*grip);
}

void TYCGarageRimSocket::OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  if (auto grip = Grip(toy)) SwitchOn(*grip);
}

void TYCGarageScaleInSocket::OnReceivedObject(TYSocket&, TYDraggableObject& toy) { toy.transform.SetLocalScale(scale); }
// The toy leaves at full size; the scale it had before isn't remembered.
void TYCGarageScaleInSocket::OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  toy.transform.SetLocalScale({1, 1, 1});
}

}
