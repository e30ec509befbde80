/*
 * Runs the ways out of the basement: a lever that slides a cover apart and lets down a ladder, a
 * rope, and cracks whose filling conceals a brick. The lever's animation leads: reaching its end
 * starts Open, coming back to its start starts Close. Both are timed routines that share isMoving,
 * which keeps the lever out of reach until they are through. Ladder and rope hand whoever is put
 * on them to the same Climb.
 */
#include "locations/police/manhole.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/placement.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/carried.h"
#include "locations/police/cell.h"

namespace Tillory::Custom::Police {

using RoomInformations = TYGeneralGameManager::RoomInformations;

// Up a ladder or a rope, out in another room, and the camera along with them.
static Routine Climb(Ref<TYSocket> way, Ref<TYDraggableObject> who, Ref<Transform> top, Ref<Transform> exit,
                     RoomInformations room) {
  Extensions::Carried ride(*who, way->WorldPosition());
  // The way and the exit are looked at again after the wait, as either may be gone by the time the
  // climb ends.
  if (!co_await MoveTo(who, top->Position(), 1) || !way || !exit) co_return;
  who->SetWorldPosition(exit->Position());
  if (auto here = way->GetComponentAbove<TYRoom>()) TYCameraManager::Instance()->TakeAlong(here->RoomTag, room, 1);
  // Where the exit lies above no floor, the way simply lets go of the climber, who by then is
  // already at the exit.
  if (auto floor = exit->GetComponentAbove<TYPlacementCollider>())
    DropOnto(*floor, *way, *who);
  else
    way->Discard(who);
}

// ---- TYCPoliceManHole

void TYCPoliceManHole::OnStarted() {
  leverAnim = GetComponent<Extensions::TYEClickObjectAnimation>();
  leverClick = GetComponent<TYClickableObject>();
  // Without either part nothing below is set up, which is why OnFrame tests both again.
  if (!Needs(leverAnim, "its frames") || !Needs(leverClick, "a button")) return;
  leverAnim->onEndAnimReached.Add(*this, &TYCPoliceManHole::LeverAnim_onEndAnimReached);
  leverAnim->onStartAnimReached.Add(*this, &TYCPoliceManHole::LeverAnim_onStartAnimReached);
  ledder->onEndAnimReached.Add(*this, &TYCPoliceManHole::Ledder_onEndAnimReached);
  ledderSocket->OnReceivedObject.Add(*this, &TYCPoliceManHole::LedderSocket_OnReceivedObject);

  // Only x differs between shut and open; each half keeps the height it has in the scene.
  auto add = [&](const Ref<SpriteRenderer>& half, float shut, float open) {
    float y = half->transform.LocalPosition().y;
    cover.Add(half->object, {shut, y}, {open, y});
  };
  // The left half opens by 0.981 to the left, the right one by 0.843 to the right.
  add(left, 3.781f, 2.8f);
  add(right, 4.407f, 5.25f);
  if (holeOutside->transform.ChildCount() > 1) {
    Transform &leftHalf = holeOutside->transform.Child(0), &rightHalf = holeOutside->transform.Child(1);
    // This is a distance and not a place: a half that stands at x -2 gets 0.635, which leads to
    // -1.365.
    coverOutside.AddShut(leftHalf.object, {-1.365f - leftHalf.LocalPosition().x, 0});
    coverOutside.AddShut(rightHalf.object, {1.377f - rightHalf.LocalPosition().x, 0});
  }
  // One that was left on its way goes on, and tells when it is there.
  Stand(leverAnim->IsOpen() != leverAnim->isPlaying);
}

// Puts everything straight into the given state, without the waits of Open and Close. At the start
// a resting lever counts as its IsOpen says, and one still playing as the opposite, so that the
// routine its animation sets off at the end still finds its work undone.
void TYCPoliceManHole::Stand(bool isOpen) {
  cover.Stand(isOpen);
  coverOutside.Stand(isOpen);
  ledderSocket->SetCollider(isOpen);
  // Playing turns the ladder to its other state, so it may only be played when the two differ.
  if (ledder->IsOpen() != isOpen) ledder->PlayTheAnimation();
  ShowThing(arrow, isOpen);
  ShowThing(goToBasement, isOpen);
}

// Bricks come and go in many ways: also from a bin, a while later.
void TYCPoliceManHole::OnFrame() {
  if (!leverAnim || !leverClick) return;
  // An empty place doesn't block the lever, nor does a brick whose sprites are inactive.
  auto isStuck = [](const Ref<SceneObject>& place) {
    auto socket = place->GetComponent<TYSocket>();
    auto brick = socket ? socket->FirstToy() : nullptr;
    return brick && brick->Sprites() && brick->Sprites()->object.IsActive();
  };
  // Set anew each frame, so a collider state given to the lever elsewhere doesn't last. One
  // visible brick of the two is enough to block it.
  leverClick->SetCollider(!isMoving && !leverAnim->isPlaying && !isStuck(brickSocket) && !isStuck(brickSocket1));
}

// The ladder waits 1.2 seconds for the cover, and the event follows 0.7 later, so 1.9 seconds
// after the lever. The arrow isn't shown here but when the ladder's own animation ends.
Routine TYCPoliceManHole::Open() {
  isMoving = true;
  ac2.Play();
  cover.Slide(true, {.speed = 2, .easetype = Ease::easeInSine});
  coverOutside.Stand(true);
  ShowThing(goToBasement, true);
  co_await Seconds(1.2f);
  MoveLadder(true);
  co_await Seconds(0.7f);
  isMoving = false;
  OnLadderActivated();
}

// Goes the other way round: the ladder leaves first, and the cover follows after 1.2 seconds so as
// not to shut on it. The lever is free again after 1.2 + 0.45 + 0.7 = 2.35 seconds.
Routine TYCPoliceManHole::Close() {
  isMoving = true;
  ShowThing(arrow, false);
  ShowThing(goToBasement, false);
  MoveLadder(false);
  coverOutside.Stand(false);
  co_await Seconds(1.2f);
  cover.Slide(false, {.speed = 2, .easetype = Ease::easeInSine});
  co_await Seconds(0.45f);
  ac.Play();
  co_await Seconds(0.7f);
  isMoving = false;
}

void TYCPoliceManHole::MoveLadder(bool isDown) {
  ac3.Play();
  // Switched before the ladder moves, so nobody can be put on one that is going up.
  ledderSocket->SetCollider(isDown);
  if (ledder->IsOpen() != isDown) ledder->PlayTheAnimation();
}

void TYCPoliceManHole::Ledder_onEndAnimReached() { ShowThing(arrow, true); }

void TYCPoliceManHole::LedderSocket_OnReceivedObject(TYSocket& ladder, TYDraggableObject& climber) {
  // A receipt without sound is somebody put back at the start, who must not climb off unasked.
  if (ladder.IsPlayingSoundThisReceive()) StartRoutine(Climb(ladder, climber, charUp, charRoomPos, room));
}

// ---- TYCPoliceRope

void TYCPoliceRope::OnStarted() {
  auto rope = ropeSocket.Target() ? ropeSocket.Target()->GetComponent<TYSocket>() : nullptr;
  if (Needs(rope, "ropeSocket")) rope->OnReceivedObject.Add(*this, &TYCPoliceRope::OnReceive);
}

void TYCPoliceRope::OnReceive(TYSocket& rope, TYDraggableObject& climber) {
  if (rope.IsPlayingSoundThisReceive()) StartRoutine(Climb(rope, climber, charUp, charRoomPos, room));
}

// ---- TYCPoliceInsideBrickSockets

void TYCPoliceInsideBrickSockets::OnStarted() {
  if (!Needs(socket = GetComponent<TYSocket>(), "a socket")) return;
  socket->OnReceivedObject.Add(*this, &TYCPoliceInsideBrickSockets::SocketReceive);
  socket->OnRemovedObject.Add(*this, &TYCPoliceInsideBrickSockets::Stand);
  socketBrick->OnReceivedObject.Add(*this, &TYCPoliceInsideBrickSockets::Stand);
  // Bricks and fillings may be in place already, with no event to tell of it.
  Stand();
}

void TYCPoliceInsideBrickSockets::SocketReceive(TYSocket& crack, TYDraggableObject&) {
  if (particle && crack.IsPlayingSoundThisReceive()) {
    particle->SetWorldPosition(crack.WorldPosition());
    particle->Play();
  }
  Stand();
}

// Listens to both sockets, so a brick that arrives while the crack is filled is concealed too.
void TYCPoliceInsideBrickSockets::Stand() { SetConcealed(*socketBrick, static_cast<bool>(socket->FirstToy())); }

}
