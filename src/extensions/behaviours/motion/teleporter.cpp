/*
 * Lets the player step through the children of sprites and sends the toy in the pod to the chosen
 * one. A press starts PlayAnimation, which locks the toy's grip, shows the frames one by one and
 * ends in Arrive; that moves the toy and then changes the room. A press meanwhile stops this and
 * goes straight to End. The traveller is remembered from start to end, so that the grip that was
 * locked is the one that is freed.
 */
#include "extensions/behaviours/motion/teleporter.h"

#include "core/rooms/room_navigator.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

Routine TYETeleporter::OnStarted() {
  if (left) left->OnPointerDown.Add(*this, &TYETeleporter::HandleLeftDown);
  if (right) right->OnPointerDown.Add(*this, &TYETeleporter::HandleRightDown);
  teleporterClick->OnPointerDown.Add(*this, &TYETeleporter::HandleTeleport);
  // If the flag is already set at the start, the toy goes on to its place without the frames.
  if (!animationIsPlaying) co_return;
  co_await EndOfStart();
  traveller = spacePodInteriorSock->FirstToy();
  Arrive();
}

void TYETeleporter::Choose(int step) {
  auto show = [this](bool isShown) {
    auto picture = Destination() ? Destination()->GetComponent<SpriteRenderer>() : nullptr;
    if (picture) picture->SetEnabled(isShown);
  };
  show(false);
  // Adding count keeps a step back from going below 0: with 4 places, (0 - 1 + 4) % 4 = 3. Without
  // places curr stays, as nothing can be divided by 0.
  if (int count = sprites->ChildCount()) curr = (curr + step + count) % count;
  show(true);
}

void TYETeleporter::HandleTeleport() {
  if (!spacePodInteriorSock->FirstToy()) return;
  if (animationIsPlaying) {
    // The routine has to stop before End, or it would show its next frame and still arrive.
    StopAllRoutines();
    ac.Stop();
    End();
  } else {
    ac.Play();
    StartRoutine(PlayAnimation());
  }
}

Routine TYETeleporter::PlayAnimation() {
  animationIsPlaying = true;
  traveller = spacePodInteriorSock->FirstToy();
  LockTraveller(true);
  animationSprites->object.SetActive(true);
  for (int frame = 0; frame < animationSprites->ChildCount(); ++frame) {
    DisableAllAnimation();
    animationSprites->Child(frame).object.SetActive(true);
    co_await Seconds(animSpeed);
  }
  Arrive();
}

void TYETeleporter::Arrive() {
  // Asked before Transport, which empties the pod; with nobody in it the camera stays.
  bool isFull = static_cast<bool>(spacePodInteriorSock->FirstToy());
  Transport();
  auto navigator = Destination() ? Destination()->GetComponentBelow<TYRoomNavigator>() : nullptr;
  if (isFull && navigator) navigator->ChangeRoom(true, false);
}

// Who finds the place taken steps out of the pod.
void TYETeleporter::Transport() {
  // Comes before the checks, so that the grip is freed and the frames are hidden even when nobody
  // can be sent.
  End();
  auto item = spacePodInteriorSock->FirstToy();
  auto place = Destination();
  if (!item || !Needs(place, "the chosen place")) return;
  spacePodInteriorSock->DiscardAll();
  auto socket = place->GetComponentBelow<TYSocket>();
  if (auto* tag = socket && item ? item->ContainsSocketTag(socket->socketTag) : nullptr)
    socket->Receive(item, {.tagData = tag});
}

void TYETeleporter::End() {
  animationIsPlaying = false;
  // Needs the traveller, so it comes before that is cleared.
  LockTraveller(false);
  traveller = nullptr;
  DisableAllAnimation();
  animationSprites->object.SetActive(false);
}

void TYETeleporter::DisableAllAnimation() {
  if (!animationSprites) return;
  for (Transform* frame : animationSprites->Children()) frame->object.SetActive(false);
}

void TYETeleporter::LockTraveller(bool isLocked) {
  auto physics = traveller ? traveller->Physics() : nullptr;
  if (auto grip = physics ? physics->DraggableCollider() : nullptr) grip->SetEnabled(!isLocked);
}

Ref<Transform> TYETeleporter::Destination() const {
  return curr >= 0 && curr < sprites->ChildCount() ? Ref(sprites->Child(curr)) : nullptr;
}

}
