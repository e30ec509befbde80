/*
 * Runs two kinds of toys that act while they are held. TYELaserGun blinks its LineRenderer: a
 * press starts a repeating showLaser, which schedules resetLaser, and letting go or being disabled
 * ends both. TYELookTo looks for a target during the hold and compares it with currentSocket,
 * which decides whether it enters, stays or exits. Letting go quietens it and, if it had a target,
 * starts the turn back.
 */
#include "extensions/toys/aiming.h"

#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/effects/line_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sockets/data_holder.h"

namespace Tillory::Extensions {

// ---- The beam

void TYELaserGun::OnStarted() {
  TYDraggableObject::OnStarted();
  if (!GetComponent<LineRenderer>()) {
    return TYCDebugLogDisplayer::OwnPrinter("[TYELaserGun] Requires line renderer component to work.");
  }
  resetLaser();
  OnPointerDown.Add(*this, &TYELaserGun::onPointerDown);
  OnPointerUp.Add(*this, &TYELaserGun::onPointerUp);
  OnOverSocketRecieve.Add(*this, &TYELaserGun::onOverSocketRecieve);
}

void TYELaserGun::OnDisabled() {
  TYDraggableObject::OnDisabled();
  onPointerUp();
}

void TYELaserGun::onPointerDown() {
  // A new press restarts the wait instead of adding a second series. By default the beam shows 2 s
  // after the press and then every 2 s, for 0.1 s each time.
  CancelCalls("showLaser");
  CallRepeatedly("showLaser", startShootingAfter, fireInterval);
}

void TYELaserGun::showLaser() {
  // While the beam is still lit, a further call neither replays the sound nor schedules another
  // reset.
  if (std::exchange(isShowingLaser, true)) return;
  _audio.Play();
  GetComponent<LineRenderer>()->SetEnabled(true);
  CallLater("resetLaser", visibleDuration);
}

void TYELaserGun::resetLaser() {
  if (auto beam = GetComponent<LineRenderer>()) beam->SetEnabled(false);
  isShowingLaser = false;
}

void TYELaserGun::onPointerUp() {
  // The beam has to be switched off directly, because CancelCalls also drops a resetLaser that is
  // still waiting.
  resetLaser();
  CancelCalls();
}

void TYELaserGun::onOverSocketRecieve(Sender, TYSocket& socket) {
  using enum TYTagsDefinitions::DefaultSocketTags;
  if (socket.socketTag.IsEqual(CharRightHand)) transform.SetLocalScale({-1, 1, 1});
  if (socket.socketTag.IsEqual(CharLeftHand)) transform.SetLocalScale({1, 1, 1});
}

// ---- Turning towards a socket

void TYELookTo::OnPointerHold(Sender, Vector2 position) {
  if (!Draggable() || !Needs(Draggable()->Sprites(), "its pictures")) return;
  auto target = FindTarget(position);
  // No target before and none now also ends here, with nothing to do.
  if (target == currentSocket) {
    if (target) StayOnTargetArea(*target);
    return;
  }
  // The exit comes first, also when the aim goes straight from one socket to another, because
  // EnterInTargetArea checks whether the turn back is running.
  if (currentSocket) ExitFromTargetArea();
  if (target) EnterInTargetArea(*target);
  currentSocket = target;
}

Ref<TYSocket> TYELookTo::FindTarget(Vector2 pointer) {
  TYDraggableObject& toy = *Draggable();
  Vector2 origin = (circleCastTarget ? *circleCastTarget : transform).Position();
  // The filter is set for this one query; left in place, it would go on excluding sockets with
  // other tags for this toy.
  toy.socketIgnoreInterogations.Add(*this, &TYELookTo::IsOtherSocket);
  auto socket = toy.Physics()->GetSensitiveUnderMe(toy, origin, true, radius.y).As<TYSocket>();
  toy.socketIgnoreInterogations.Remove(*this, &TYELookTo::IsOtherSocket);
  if (!socket || IsOtherSocket(*socket) || Distance(socket->WorldPosition(), origin) < radius.x) return nullptr;

  auto cover = toy.Physics()->IsOverIInput(pointer).As<IRequireOrderAndLayerUpdate>();
  // Something drawn in front of the socket at the pointer normally hides it. It doesn't if it
  // hangs below the socket's parent, or is a toy that sits in a socket itself.
  if (!cover || !TYUtilities::IsAInFront(cover->SortingGroup(), socket->SortingGroup())) return socket;
  auto other = cover.As<TYDraggableObject>();
  auto around = socket->transform.Parent();
  bool belongs = TYUtilities::IsChildOf(*cover, around ? *around : socket->transform);
  return belongs || (other && other->HaveASocketParent()) ? socket : nullptr;
}

void TYELookTo::EnterInTargetArea(TYSocket& socket) {
  if (socket.Count() > 0) return;
  // During the turn back the pictures stand at an angle in between, so the rotation saved earlier
  // is kept. Otherwise each quick return would shift the rest position.
  if (!turningBack.IsRunning()) defaultRotation = Draggable()->Sprites()->LocalRotation();
  startLerp = 0;
  StopRoutine(turningBack);
}

void TYELookTo::StayOnTargetArea(TYSocket& socket) {
  auto data = GetComponent<TYEDataHolder>();
  if (socket.Count() > 0 && !ignoreSocketChilds && !(data && data->bools)) return;
  soundAc.KeepPlaying();
  if (auto effect = partInst ? partInst->ParticleSystem() : nullptr; effect && !effect->IsEmitting()) effect->Play();

  TYSprites& pictures = *Draggable()->Sprites();
  Vector2 way = (socket.WorldPosition() - pictures.WorldPosition()).Normalized();
  auto sine = [](float degrees) { return std::sin(degrees * degreesToRadians); };
  // For a way of length 1, its y is the sine of the rise, so the limits are compared as sines too.
  // With clampRotation (-30, 45), a y of 0.9 is cut to about 0.707, which gives 45 degrees.
  float rise = std::asin(Clamp(way.y, sine(clampRotation.x), sine(clampRotation.y))) * radiansToDegrees;
  float side = way.x < 0 ? -1 : 1;
  // A target on the left mirrors the pictures, and the angle below changes its sign to match.
  pictures.SetScale({side * std::abs(pictures.Scale().x), pictures.Scale().y});
  // Reaches 1 after a quarter of a second. From then on, at animateSpeed 4 and 0.02 s per frame,
  // each frame covers 0.08 of the angle that is left.
  startLerp = Clamp01(startLerp + 4 * Clock::FrameSeconds());
  float share = startLerp * animateSpeed * Clock::FrameSeconds();
  pictures.SetWorldRotation(LerpAngle(pictures.WorldRotation(), side * rise, share));
}

void TYELookTo::ExitFromTargetArea() {
  Quieten();
  TYSprites& pictures = *Draggable()->Sprites();
  pictures.SetScale({std::abs(pictures.Scale().x), pictures.Scale().y});
  StopRoutine(turningBack);
  turningBack = StartRoutine(YResetRotation());
}

Routine TYELookTo::YResetRotation() {
  if (Draggable()->HaveASocketParent()) co_return;
  // The turn stops as soon as the toy is in a socket.
  co_await TurnTo(Draggable()->Sprites(), defaultRotation, 0.1f).While([this] {
    return !Draggable()->HaveASocketParent();
  });
}

void TYELookTo::OnPointerUp(Sender, Vector2) {
  Quieten();
  if (!Draggable() || !Draggable()->Sprites()) return;
  Draggable()->Sprites()->SetLocalRotation(pointerUpRotation);
  // Clearing currentSocket makes the next hold enter its target afresh.
  if (std::exchange(currentSocket, nullptr)) ExitFromTargetArea();
}

void TYELookTo::Quieten() {
  soundAc.Stop();
  if (partInst) partInst->Stop();
}

}
