/*
 * The chest lets its ghost out and calls it back by turns, fading the picture each time. Outside,
 * the ghost hovers in a routine that a press stops and a release starts again from where it then
 * is. It is put away after its fade, or at once before a save. The owl stands apart from both and
 * plays its animation and calls between rests.
 */
#include "locations/cinema/ghost.h"

#include <algorithm>

#include "core/motions.h"
#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Cinema {

// ---- The ghost

void TYCCinemaGhostHovering::OnStarted() {
  if (!isOut) SetActive(false);
}

void TYCCinemaGhostHovering::LetOut(Vector2 place) {
  isOut = true;
  SetActive(true);
  StayInRoom();
  transform.SetPosition({place, 0});
  // A hover that still runs has to end first, or two routines would set the position in the same
  // frame.
  StopAllRoutines();
  StartRoutine(GhostHover());
}

void TYCCinemaGhostHovering::PutAway(const Vector3& place) {
  auto toy = GetComponent<TYDraggableObject>();
  if (auto camera = TYCameraManager::Instance(); camera && toy) camera->DropDraggable(*toy);
  isOut = hover = false;
  // Comes after the drop, so that a hover which the release may have started ends here too.
  StopAllRoutines();
  StayInRoom();
  transform.SetPosition(place);
  SetActive(false);
}

Routine TYCCinemaGhostHovering::GhostHover() {
  constexpr int order = 32000;
  constexpr float floor = 0.5f;  // or else it sinks out of sight
  hover = true;
  // The sine of 0.5 is about 0.48, so less the 0.5 below, it starts almost where it was let go.
  // From there it moves between 0.5 above and 1.5 below that place.
  float counter = 0.5f;
  Vector2 fromPos = WorldPosition();
  while (hover) {
    StayInRoom();
    transform.SetPosition({fromPos.x, std::max(floor, fromPos.y + std::sin(counter) - 0.5f), 0});
    Draggable()->UpdateSorting(order, SpriteLayer::S_INTERACTIVE);
    counter += 2 * Clock::FrameSeconds();
    co_await NextFrame();
  }
}

void TYCCinemaGhostHovering::StayInRoom() {
  if (auto toy = GetComponent<TYDraggableObject>()) {
    toy->StopFalling();
    toy->Physics()->SetKinematic(true);
  }
  if (auto room = parentForGhost.Target()) TYUtilities::SetParent(*this, room);
}

void TYCCinemaGhostHovering::OnPointerDown(Sender, Vector2) {
  hover = false;
  StopAllRoutines();
}

void TYCCinemaGhostHovering::OnPointerUp(Sender, Vector2) {
  if (isOut) StartRoutine(GhostHover());
}

// ---- Its chest

void TYCCinemaGhostChest::OnStarted() {
  fadeOnce = canChange = true;
  if (!clickAnim) Fill(clickAnim);
}

Ref<TYCCinemaGhostHovering> TYCCinemaGhostChest::Ghost() const {
  return ghost.Target() ? ghost.Target()->GetComponent<TYCCinemaGhostHovering>() : nullptr;
}

void TYCCinemaGhostChest::OnPointerDown(Sender, Vector2) {
  constexpr float restSeconds = 2.7f;
  constexpr Vector2 entry{277.16f, 5.43f};
  auto spook = Ghost();
  if (!canChange || !Needs(spook, "ghost")) return;
  canChange = false;
  CallLater("CanChange", restSeconds);
  if (auto box = GetComponent<BoxCollider>()) SwitchOffFor(*box, restSeconds);
  isFaded = !isFaded;
  if (isFaded) {
    PlaySound(ghostScream);
    spook->LetOut(entry);
  }
  // Otherwise an older fade-out could finish later and put away a ghost that has just been let
  // out.
  StopRoutine(fading);
  fading = StartRoutine(fadeIn(isFaded));
}

Routine TYCCinemaGhostChest::fadeIn(bool FadeIn) {
  co_await FadeTo(Ghost()->Picture(), FadeIn ? 1 : 0, 1);
  // Looked up again, since it may have gone during the fade. Only the way back goes on from here,
  // so the ghost fades where it is and moves afterwards.
  auto spook = Ghost();
  if (FadeIn || !spook) co_return;
  spook->PutAway(backup);
  fadeOnce = true;
}

void TYCCinemaGhostChest::OnBeforeSave() {
  StopRoutine(fading);
  // This also drops the waiting CanChange, which is why canChange is set by hand below.
  CancelCalls();
  fadeOnce = canChange = true;
  isFaded = false;
  if (auto spook = Ghost()) {
    spook->PutAway(backup);
    // As clear as after a fade-out, so the next fade-in starts from nothing.
    if (auto picture = spook->Picture()) picture->color = {1, 1, 1, 0};
  }
  Rewind(clickAnim);
}

// ---- The owl

void TYCCinemaOwl::OnPointerDown(Sender, Vector2) {
  constexpr float restSeconds = 2.2f;
  if (rest.IsOn()) return;
  rest.For(restSeconds);
  Play("Owl");
  Say(wingsClapping);
  Say(Random::Range(0, 2) == 0 ? onClick1 : onClick2);
  // As long as the rest, so the owl is back in its default state about when it takes a tap again.
  CallLater("StopAnim", restSeconds);
}

void TYCCinemaOwl::Play(std::string_view state) {
  if (auto anim = GetComponent<Animator>()) anim->Play(state);
}

void TYCCinemaOwl::Say(const Ref<AudioClip>& call) { PlaySound(call, {.is3D = true, .target = transform}); }

}
