/*
 * Runs the work of a machine as one routine: Begin starts Run, which locks the door, lets the
 * derived Work take its time, then rests and finishes. Losing the load or being disabled leads to
 * End, which stops that routine and skips Finish. Around a save only the display changes, while
 * the work itself stays under way.
 */
#include "extensions/household/door_machine.h"

#include "core/touch/reach.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

void DoorMachine::OnStarted() {
  Shelf()->draggableIgnoreInterogations.Add(*this, &DoorMachine::IsShut);
  Shelf()->OnRemovedObject.Add(*this, &DoorMachine::EndUnlessLoaded);
  TYSharing::Instance().onBeforeSave.Add(*this, &DoorMachine::RestForSave);
  TYSharing::Instance().onSaved.Add(*this, &DoorMachine::GoOn);
  Rest();
}

bool DoorMachine::IsLoaded() const { return !!Shelf()->FirstToy(); }

void DoorMachine::Begin() {
  if (isAtWork || IsOpen() || !IsLoaded()) return;
  isAtWork = true;
  run = StartRoutine(Run());
}

Routine DoorMachine::Run() {
  Turn(0);
  co_await Seconds(0.2f);
  if (IsOpen()) co_return Rest();
  Lock(true);
  if (Hum()) Hum()->KeepPlaying();
  co_await Work();
  // Rest clears isAtWork and the lock first, so Finish may open the door, and an End called from
  // there does nothing.
  Rest();
  Finish();
}

void DoorMachine::EndUnlessLoaded() {
  if (!IsLoaded()) End();
}

void DoorMachine::End() {
  if (!isAtWork) return;
  StopRoutine(run);
  Rest();
}

void DoorMachine::Rest() {
  isAtWork = false;
  Lock(false);
  if (Hum()) Hum()->Stop();
  Turn(idle);
}

void DoorMachine::Turn(int nextStep) {
  step = nextStep;
  Show(step);
}

void DoorMachine::Lock(bool isLocked) {
  if (!LocksDoor()) return;
  if (auto shelf = Shelf()) SetWithinReach(shelf->object, !isLocked);
  if (auto door = Door()) SetWithinReach(*door, !isLocked);
}

void DoorMachine::RestForSave() {
  // Uses Show, not Turn, so that step keeps its value for GoOn to bring back.
  if (isAtWork) Show(idle);
}

void DoorMachine::GoOn() {
  if (isAtWork) Show(step);
}

}
