/*
 * Turns a flying ghost along its path, plays the flight that a tap sets off, and moves a pair of
 * eyes. A tap leaves two delayed calls behind, one that ends the cooldown and one that hides
 * ghostAnim and stops the laugh. The eyes have one named tween, which a change of room pauses or
 * resumes.
 */
#include "locations/grandparents/ghosts.h"

#include <cmath>

#include "core/optional_parts.h"
#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "engine/animation/animator.h"
#include "engine/time/tween.h"

namespace Tillory::Custom {

// Without this the first frame would measure from an old place.
void TYCGrandparentsGhostBodyAngle::OnEnabled() { lastPosition = transform.Position(); }

void TYCGrandparentsGhostBodyAngle::OnFrame() {
  Vector2 position = transform.Position();
  // Points from the new place to the old one: going from x = 2 to x = 1 gives (1, 0) and 0
  // degrees, a flight to the right 180.
  Vector2 back = std::exchange(lastPosition, position) - position;
  transform.SetLocalEulerAngles({0, 0, std::atan2(back.y, back.x) * 180 / pi});
}

}

namespace Tillory::Custom::Grandparents {

// ---- The head

void TYCGrandparentsGhost::OnStarted() {
  SetActiveFalse();
  EnableAnimator();
}

void TYCGrandparentsGhost::OnPointerDown(Sender, Vector2) {
  if (cooldown) return;
  // A hide call left from the last flight would cut this one short when disableTime is longer than
  // cooldownSec.
  CancelCalls();
  Play("Default");
  cooldown = true;
  CallLater("EnableAnimator", static_cast<float>(cooldownSec));
  ghostAnim->SetActive(true);
  if (auto animator = ghostAnim->GetComponent<Animator>(); Needs(animator, "an animator on ghostAnim"))
    animator->Play(animName);
  laugh.Play();
  CallLater("SetActiveFalse", disableTime);
}

void TYCGrandparentsGhost::EnableAnimator() {
  cooldown = false;
  Play("ghostHead");
}

void TYCGrandparentsGhost::Play(const char* state) {
  if (auto head = GetComponent<Animator>(); Needs(head, "an animator")) head->Play(state);
}

void TYCGrandparentsGhost::SetActiveFalse() {
  ShowThing(ghostAnim, false);
  laugh.Stop();
}

// ---- The eyes

// They go between two places that stay the same. While nobody is there they stand still, and go on later.
void TYCGrandparentsEyes::OnStarted() {
  RestsHere(targetGO->transform);
  Tween::MoveTo(
      *targetGO,
      {.x = 0.04f, .time = 5, .easetype = Ease::linear, .looptype = Loop::pingPong, .islocal = true, .name = "eyes"});
  Tween::Pause(*targetGO, {.name = "eyes"});
  auto cameras = TYCameraManager::Instance();
  cameras->onRoomChanged.Add(*this, &TYCGrandparentsEyes::HandleOnRoomChanged);
  // The room may have been entered before this began to listen.
  if (auto* room = cameras->CurrentRoom()) HandleOnRoomChanged(*room);
}

void TYCGrandparentsEyes::HandleOnRoomChanged(TYGeneralGameManager::RoomInformations& room) {
  if (!targetGO) return;
  room.RoomName == "BedRoom" ? Tween::Resume(*targetGO, {.name = "eyes"}) : Tween::Pause(*targetGO, {.name = "eyes"});
}

}
