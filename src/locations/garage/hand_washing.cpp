/*
 * Cleans and polishes cars by hand. The tools look for what lies below them while they are held or
 * dragged, and act on the car or the scratches they find; the body and the windows are told by
 * MoveWashParticle where they are rubbed. The rubbed body and the water gun remove mud in the same
 * way: they set mudy to 0 and let the mud fade down to it.
 */
#include "locations/garage/hand_washing.h"

#include "core/optional_parts.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "locations/garage/car.h"
#include "locations/garage/hazards.h"
#include "locations/garage/probe.h"

namespace Tillory::Extensions {

// The foam is optional, and is moved even while it is inactive; bubbles come only when it is
// active.
static void Rub(const Ref<ParticleSystem>& foam, Vector2 point, int bubbles) {
  if (!foam) return;
  foam->transform.SetPosition({point, 0});
  if (foam->object.IsActive()) foam->Emit(bubbles);
}

bool TYEPolygonCar::MoveWashParticle(Vector2 point) {
  if (!Contains(polyDefault, point)) return false;
  Rub(Foam(), point, 3);
  // The first rub starts the time limit; later rubs must not start another while it runs.
  if (!checkRoutine.IsRunning()) checkRoutine = StartRoutine(YCheckParticle());
  // Counts down at double speed: a cleanTime of 6 takes 3 seconds of rubbing, within a limit of
  // 24.
  _cleanTime -= 2 * Clock::FrameSeconds();
  if (_cleanTime <= 0 && !isShowParticle) ShowCleanParticle();
  return false;
}

Routine TYEPolygonCar::YCheckParticle() {
  co_await Seconds(4 * cleanTime);
  // When the limit is over the countdown starts afresh, however far it had come.
  _cleanTime = cleanTime;
}

void TYEPolygonCar::ShowCleanParticle() {
  isShowParticle = true;
  StopWashParticle();
  if (cleanParticle) cleanParticle->Play();
  auto car = GetComponent<Custom::TYCGarageCarTire>();
  // Without a car or mud the body still counts as clean and shows its particles.
  if (!car || !car->carMud) return;
  // Set before the fade starts, because the fade runs down to this value.
  car->carMud->mudy = 0;
  car->carMud->SlowUpdateMud();
}

}

namespace Tillory::Custom {

bool TYCPolygonWindow::MoveWashParticle(Vector2 point) {
  // Unlike the body, a window keeps no countdown here; rubbing just makes foam.
  if (Contains(polyDefault, point)) Extensions::Rub(Foam(), point, 8);
  return false;
}

void TYCPolygonWindow::ShowCleanParticle() {
  isShowParticle = true;
  if (cleanParticle) cleanParticle->Play();
}

// ---- Scratches

void TYCGarageScrech::Fade() {
  // The flag falls one call after the last visible step: from alpha 1, twenty calls reach 0 and
  // the next one clears scrached. The first scratch speaks for both.
  if (scrach1->color.a <= 0) {
    scrached = false;
    return;
  }
  for (auto& scratch : {scrach1, scrach2}) {
    float alpha = scratch->color.a - 0.05f;
    // Below 0.01 counts as 0, so that rounding leaves no faint rest.
    scratch->color.a = alpha < 0.01f ? 0 : alpha;
  }
}

void TYCGarageWax::OnPointerDrag(Sender, Vector2 finger) {
  auto scratches = FindBelowTool<TYCGarageScrech>(*Draggable(), finger, "CarTest");
  if (!scratches) return glassSoundCtrl.Stop();
  glassSoundCtrl.KeepPlaying();
  scratches->Fade();
}

void TYCGarageWaxSocket::OnReceivedObject(TYSocket&, TYDraggableObject&) { SwitchOff(*bc2d); }
void TYCGarageWaxSocket::OnRemovedObject(TYSocket&, TYDraggableObject&) { SwitchOn(*bc2d); }

// ---- The buffer

void TYCGarageBuffer::OnPointerHold(Sender, Vector2 finger) {
  if (!FindBelowTool<TYCGarageCarTire>(*Draggable(), finger, "CarBody")) return Rest();
  SoundCtrl.KeepPlaying();
  if (ps) ps->Play();
  // This runs on each held frame, but a new turn starts only when the last one is over.
  if (!std::exchange(started, true)) StartRoutine(InUse());
}

Routine TYCGarageBuffer::InUse() {
  // One turn takes 0.3 seconds and then clears started, so the next held frame begins another.
  for (auto& pad : {sprite2, sprite1, sprite3}) {
    ShowPad(pad);
    co_await Seconds(0.1f);
  }
  ShowPad(sprite1);
  started = false;
}

void TYCGarageBuffer::Rest() {
  SoundCtrl.Stop();
  StopAllRoutines();
  // A turn that is stopped halfway can't clear this itself; left true, it would keep the pad from
  // ever turning again.
  started = false;
  if (ps) ps->Stop();
  ShowPad(sprite1);
}

void TYCGarageBuffer::ShowPad(const Ref<SceneObject>& shown) {
  for (auto& pad : {sprite1, sprite2, sprite3}) {
    ShowThing(pad, pad == shown);
  }
}

// ---- The water gun

void TYCGarageWaterMachine::OnPointerHold(Sender, Vector2) {
  // Measured from the nozzle and not from the finger.
  auto car = FindBelowTool<TYCGarageCarTire>(*Draggable(), point->transform.Position(), "CarBody");
  if (!car) return ps->Stop();
  ps->Play();
  if (!car->carMud) return;
  car->carMud->mudy = 0;
  // Each held frame starts one more fade, and they add up, so the mud goes faster than with a
  // single call.
  car->carMud->SlowUpdateMud();
}

}
