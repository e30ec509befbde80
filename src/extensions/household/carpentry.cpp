/*
 * Lets a held tool work the log that lies below a bench's socket. While the tool hovers there,
 * each hold snaps it into place, but just the first one starts Work, which plays chips, sounds and
 * three strokes and then reports the tool to the log. The log marks that tool in its pairs and
 * takes its final picture once a pair has both marks. Work sleeps between its steps, so whatever
 * it uses afterwards is looked up or checked again.
 */
#include "extensions/household/carpentry.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

// ---- Tools

void TYECarpentry::OnStarted() {
  if (!Needs(FillFromCildren(sprite), "its picture")) return;
  defaultPosition = sprite->transform.LocalPosition();
  defaultRotation = sprite->transform.LocalEulerAngles();
}

// Let go over the bench, it never hears that it has left.
void TYECarpentry::OnPointerHold(Sender, Vector2) {
  if (!Draggable()->CurrentSocketParent()) alreadyCalled = false;
}

void TYECarpentry::OnOverSocketHold(TYDraggableObject&, TYSocket& bench) {
  // An empty bench, or one with another tag, gives no log, and then the tool stays on the finger.
  auto log = bench.HasTag(socket.socketTag) ? bench.GetComponentBelow<TYECarpentryLog>() : nullptr;
  if (!log || !log->CanBeWorked(tool)) return;
  SetWorldPosition(bench.WorldPosition() + socket.offset);
  transform.SetLocalAngle(socket.rotate);
  // The hold comes again and again: exchange returns the old flag, so the first starts the routine
  // and the later ones merely keep the tool in place.
  if (!std::exchange(alreadyCalled, true)) StartRoutine(Work(bench));
}

Routine TYECarpentry::Work(Ref<TYSocket> bench) {
  auto throwChips = [&] {
    if (auto chips = bench ? bench->GetComponent<TYEInstantiateParticleSystem>() : nullptr) chips->Play();
  };
  // What is swung holds still first, and then is quick.
  bool swings = tool == Tools::hammer || tool == Tools::axe || tool == Tools::screwDriver;
  auto hurried = [&](float share, float seconds) {
    // In a stroke of 0.2 seconds the result stays 0 up to share 0.4, is 0.5 at 0.7 and 1 at the
    // end: all the movement lies in the last 0.12 seconds.
    return swings ? Clamp01(1 - (1 - share) * seconds / 0.12f) : share;
  };
  co_await Seconds(1);
  throwChips();
  for (int stroke = 0; stroke < 3; ++stroke) {
    if (tool == Tools::planer) PlaySound(carpentrySound, 1);
    co_await Over(0.2f, [&](float share) { Pose(hurried(share, 0.2f)); });
    // A planer is heard as it sets off, the others as the stroke arrives.
    if (tool != Tools::planer) PlaySound(carpentrySound, 1);
    co_await Over(0.4f, [&](float share) { Pose(1 - hurried(share, 0.4f)); });
  }
  throwChips();
  // The log hears of the tool only after the third stroke. ResetTool stops the routine, so a tool
  // taken away earlier has done nothing to it.
  if (auto log = bench ? bench->GetComponentBelow<TYECarpentryLog>() : nullptr) log->WorkingOnTheLog(tool);
}

// Share 0 is the picture's rest and 1 the far end of the stroke; a hammer at 0.5 is turned by -45
// degrees.
void TYECarpentry::Pose(float share) {
  if (!sprite) return;
  Vector3 way, turn;
  switch (tool) {
    case Tools::hammer:
      turn.z = -90;
      break;
    case Tools::axe:
    case Tools::screwDriver:
      turn.z = 90;
      break;
    case Tools::saw:
    case Tools::handsaw:
      way = {-0.4f, -0.2f, 0};
      break;
    case Tools::planer:
      way.x = -0.4f;
  }
  sprite->transform.SetLocalPosition(defaultPosition + way * share);
  sprite->transform.SetLocalEulerAngles(defaultRotation + turn * share);
}

void TYECarpentry::OnOverSocketExit(TYDraggableObject&, TYSocket& bench) {
  if (bench.HasTag(socket.socketTag)) alreadyCalled = false;
  ResetTool();
}

void TYECarpentry::OnPointerUp(Sender, Vector2) { ResetTool(); }

void TYECarpentry::ResetTool() {
  // The routine has to end first, or its next step would move the picture out of its rest again.
  StopAllRoutines();
  Pose(0);
  if (!Draggable()->HaveASocketParent()) transform.SetLocalAngle(0);
}

// ---- Logs

void TYECarpentryLog::OnStarted() {
  Needs(FillFromCildren(sr), "its picture");
  if (Draggable()) Draggable()->OnDestroyEvent.Add(*this, &TYECarpentryLog::ResetLog);
}

bool TYECarpentryLog::CanBeWorked(Tools tool) const {
  return canBeWorked &&
         std::ranges::any_of(combinations, [&](auto& pair) { return pair.tool1 == tool || pair.tool2 == tool; });
}

void TYECarpentryLog::WorkingOnTheLog(Tools tool) {
  if (!canBeWorked) return;  // another finger's tool has finished it meanwhile
  Show(treatedSprite);
  // One tool can count in several pairs, and a pair that names the same tool twice is complete
  // after a single working.
  for (auto& pair : combinations) {
    if (pair.tool1 == tool) pair.hasBeenWorkedTool1 = true;
    if (pair.tool2 == tool) pair.hasBeenWorkedTool2 = true;
  }
  auto complete =
      std::ranges::find_if(combinations, [](auto& pair) { return pair.hasBeenWorkedTool1 && pair.hasBeenWorkedTool2; });
  if (complete == combinations.end()) return;
  canBeWorked = false;
  // Without a result picture the treated one stays, as Show ignores null.
  Show(complete->result);
}

void TYECarpentryLog::ResetLog() {
  for (auto& pair : combinations) pair.hasBeenWorkedTool1 = pair.hasBeenWorkedTool2 = false;
  canBeWorked = true;
  Show(normalSprite);
}

void TYECarpentryLog::Show(const Ref<Sprite>& look) {
  if (sr && look) sr->sprite = look;
}

void TYECarpentryLog::ShowIfRaw(const Ref<Sprite>& look) {
  // The treated picture itself is the sign of a half-worked log, so going in or out of a socket
  // doesn't make it look raw again.
  if (sr && canBeWorked && sr->sprite != treatedSprite) Show(look);
}

}
