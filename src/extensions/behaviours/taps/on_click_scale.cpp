/*
 * Scales an object between two sizes, one direction per tap. A tap flips increase and starts
 * StartScale, which waits, works out what an interrupted run had left, and hands over to Run. A
 * nonzero endTime is the mark of an unfinished run, so EndRun must clear it.
 */
#include "extensions/behaviours/taps/on_click_scale.h"

namespace Tillory::Custom {

void TYCHomeOnClickScale::OnStarted() {
  if (myPurpose != purpose::Both || !scalable || !scalable->object.IsActiveSelf()) return;
  // What was left large shrinks with the next tap.
  float size = scalable->LocalScale().x;
  // With an intervall of 0.2 to 1, a size of 0.9 sets increase, and the first tap flips it to
  // shrinking.
  increase = std::abs(size - intervall.y) < std::abs(size - intervall.x);
}

void TYCHomeOnClickScale::OnPointerDown(Sender, Vector2) {
  increase = !increase;
  StopAllRoutines();
  Scale();
}

void TYCHomeOnClickScale::Scale() { StartRoutine(StartScale(delay)); }

Routine TYCHomeOnClickScale::StartScale(float seconds) {
  co_await Seconds(seconds);
  bool wasBrokenOff = endTime != 0;
  // Without a delay, a run of 2 seconds broken off after 0.5 has 1.5 left, so Run takes 0.5
  // seconds for the way back.
  if (wasBrokenOff) lastTime = Clamp(static_cast<float>(endTime - Clock::Now()), 0.f, std::max(duration, 0.f));
  StopAllRoutines();
  if (myPurpose != purpose::Both && myPurpose != (increase ? purpose::Increase : purpose::Decrease)) co_return;
  if (!scalable) {
    Destroy(this);
    co_return;
  }
  float from = increase ? intervall.x : intervall.y, to = increase ? intervall.y : intervall.x;
  endScale = {to, to, to};
  run = StartRoutine(Run(wasBrokenOff ? scalable->LocalScale() : Vector3{from, from, from}));
}

Routine TYCHomeOnClickScale::Run(Vector3 startScale) {
  co_await NextFrame();
  float seconds = duration - lastTime;
  endTime = Clock::Now() + seconds;
  if (scalable) scalable->object.SetActive(true);
  while (scalable && Clock::Now() < endTime) {
    scalable->SetLocalScale(Lerp(startScale, endScale, 1 - static_cast<float>(endTime - Clock::Now()) / seconds));
    co_await NextFrame();
  }
  EndRun();
}

void TYCHomeOnClickScale::EndRun() {
  endTime = lastTime = 0;
  if (scalable) scalable->object.SetActive(scalable->LocalScale().x > 0.1f);
}

void TYCHomeOnClickScale::OnBeforeSave() {
  if (!run.IsRunning() || !scalable) return;
  StopRoutine(run);
  scalable->SetLocalScale(endScale);
  EndRun();
}

}
