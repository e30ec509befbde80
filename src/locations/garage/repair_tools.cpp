/*
 * Moves the pictures of a tool while it is held over a car. The base class looks for the car and
 * starts InUse, one run at a time; the derived classes supply the motion. Each motion undoes
 * itself, and OnDisabled covers one that was cut short.
 */
#include "locations/garage/repair_tools.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "locations/garage/car.h"
#include "locations/garage/probe.h"

namespace Tillory::Custom {

Ref<Transform> RepairTool::Picture(int number) {
  auto pictures = Draggable() ? Draggable()->Sprites() : nullptr;
  return pictures && pictures->transform.ChildCount() > number ? &pictures->transform.Child(number) : nullptr;
}

void RepairTool::OnStarted() {
  for (int i = 0; auto picture = Picture(i); ++i) RestsHere(*picture);
}

void RepairTool::OnDisabled() {
  for (int i = 0; auto picture = Picture(i); ++i) PutAtRest(*picture);
}

void RepairTool::OnPointerHold(Sender, Vector2 finger) {
  // A hold reports again and again, so a run in progress must end before the next.
  if (use.IsRunning() || !FindBelowTool<TYCGarageCarTire>(*Draggable(), finger, "CarBody")) return;
  sound.KeepPlaying();
  use = StartRoutine(InUse());
}

Routine TYCGarageTool::InUse() {
  co_await TurnBy(Picture(), 36, 0.5f);
  co_await TurnBy(Picture(), -36, 0.25f);
  co_await Seconds(0.25f);
}

Routine TYCGarageScrew::InUse() {
  for (float way : {0.1f, -0.1f}) {
    // Fetched anew for each way, as the picture may have gone during the wait.
    auto bit = Picture();
    if (!bit) co_return;
    co_await MoveLocalTo(bit, Vector2(bit->LocalPosition()) + Vector2{way, 0}, 0.1f);
  }
}

Routine TYCGaragePliers::InUse() {
  for (float angle : {9.f, -9.f}) {
    // Not awaited: both jaws take 0.5 seconds, so waiting for the right one covers the left.
    StartRoutine(TurnBy(left, angle, 0.5f));
    co_await TurnBy(right, -angle, 0.5f);
  }
}

}
