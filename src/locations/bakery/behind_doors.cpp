/*
 * Puts the boards behind doors within reach or out of it, by switching their colliders together
 * with their reach. One class sits on the doors and follows their taps, the other listens to the
 * ends of the door's animation. Both set the state once at the start too, because doors may
 * already stand open then.
 */
#include "locations/bakery/behind_doors.h"

#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Bakery {

using Extensions::TYEClickObjectAnimation;

static void LetReach(const Ref<Collider>& board, bool isOpen) {
  if (!board) return;
  SwitchOnOrOff(board, isOpen);
  SetWithinReach(board->object, isOpen);
}

// ---- TYCBakeryShelves

void TYCBakeryShelves::OnStarted() {
  if (auto doors = GetComponent<TYEClickObjectAnimation>()) isOpen = doors->IsOpen();
  Follow();
}

void TYCBakeryShelves::OnPointerDown(Sender, Vector2) {
  auto doors = GetComponent<TYEClickObjectAnimation>();
  // The doors' own answer counts where there are any; without them each tap simply turns the flag.
  isOpen = doors ? doors->IsOpen() : !isOpen;  // they ignore taps while they move
  Follow();
}

void TYCBakeryShelves::Follow() {
  for (auto& board : socketList) {
    if (board) LetReach(board->Collider(), isOpen);
  }
}

// ---- TYCBakeryDisableSocketObjectAnim

void TYCBakeryDisableSocketObjectAnim::OnStarted() {
  auto frames = door.found ? door.found->GetComponent<TYEClickObjectAnimation>() : nullptr;
  if (!Needs(frames, "door")) return;
  frames->onStartAnimReached.Add(*this, &TYCBakeryDisableSocketObjectAnim::Door_onStartAnimReached);
  frames->onEndAnimReached.Add(*this, &TYCBakeryDisableSocketObjectAnim::Door_onEndAnimReached);
  // The events come only at the ends of the animation: opening doors free the boards at the last
  // frame, closing ones shut them off at the first.
  Open(frames->IsOpen());
}

void TYCBakeryDisableSocketObjectAnim::Open(bool isOpen) {
  for (auto& board : socketsBxcl) LetReach(board, isOpen);
}

}
