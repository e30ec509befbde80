/*
 * Opens up the sockets of a cabinet along with its doors, and keeps a fish swimming. The cabinet
 * listens to the frames of each door below it and puts the socket behind that door within reach or
 * out of it. The fish goes on by itself, as each stretch names the method for the next.
 */
#include "locations/police/furniture.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Police {

void TYCPoliceCabinet::OnStarted() {
  for (auto& door : GetComponentsBelow<Extensions::TYEClickObjectAnimation>()) {
    door->onEndAnimReached.Add(*this, &TYCPoliceCabinet::Anim_onEndAnimReached);
    door->onStartAnimReached.Add(*this, &TYCPoliceCabinet::Anim_onStartAnimReached);
    SetOpen(door->object, door->IsOpen());
  }
}

void TYCPoliceCabinet::SetOpen(SceneObject& door, bool isOpen) {
  if (auto inside = door.GetComponentBelow<TYSocket>(true)) SetWithinReach(inside->object, isOpen);
}

void TYCPoliceCabinet::Anim_onEndAnimReached(Sender door) {
  PlaySound(openSound);
  // One handler serves all the doors, so the sender tells which of them has moved.
  if (auto leaf = door.As<Component>()) SetOpen(leaf->object, true);
}

void TYCPoliceCabinet::Anim_onStartAnimReached(Sender door) {
  PlaySound(closeSound);
  if (auto leaf = door.As<Component>()) SetOpen(leaf->object, false);
}

void TYCPoliceFish::OnStarted() {
  clickable->OnPointerDown.Add(*this, &TYCPoliceFish::Pressed);
  GoOn();
}

// The facing is the memory of the direction: scale 1 belongs to the way left, so the fish goes on
// as it was heading.
void TYCPoliceFish::GoOn() { transform.LocalScale().x != 1 ? FishRight() : FishLeft(); }

void TYCPoliceFish::Pressed() {
  fast = !fast;
  // The speed is read when a stretch begins, so a new one to the same end must start for the tap
  // to show at once.
  GoOn();
}

void TYCPoliceFish::Swim(float place, float facing, const char* next) {
  transform.SetLocalScale({facing, 1, 1});
  Tween::MoveTo(object, {.x = place,
                         .speed = fast ? fastSpeed : slowSpeed,
                         .easetype = Ease::easeInSine,
                         .islocal = true,
                         .oncomplete = next});
}

}
