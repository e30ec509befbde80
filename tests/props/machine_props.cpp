/*
 * Sets up household machines from the parts on their objects; the shared helpers then do the
 * moving.
 */
#include "tests/props/machine_props.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"

namespace Tillory::Test {

void DeskDrawer::OnStarted() {
  GetComponent<TYClickableObject>()->OnPointerDown.Add(*this, &DeskDrawer::Tap);
  box.AddShut(transform.Child(0).object, {0, -1});
  box.AddContents(transform.Child(0).object);
  // Only now are the parts known that have to stand open or shut.
  box.Stand(isOpen);
}

void DeskDrawer::Tap() {
  // isOpen flips before the slide begins, so it names the goal and not the present position.
  if (!box.AreSliding()) box.Slide(isOpen = !isOpen, {.speed = 1, .easetype = Ease::linear});
}

void ElephantTrunk::OnStarted() {
  if (Needs(end, "end")) HangTube(transform, *end, {.length = length, .least = {-INFINITY, floor}});
}

void ScrubbedBowl::OnStarted() {
  ScrubIn({.socket = GetComponent<TYSocket>(), .minY = minY, .maxY = maxY, .loop = loop, .inAnyCase = true});
}

}
