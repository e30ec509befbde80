/*
 * Runs a jewellery box, a door bell, a sorting rack and two helpers for an animation and a
 * material, which share no state. Box and rack connect their handlers on start, and stay idle if a
 * part is missing; the bell and the animation answer taps directly. The box goes by its lid, and
 * the rack by two lists that are changed together.
 */
#include "locations/grandparents/small_props.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/stacking/stackable.h"

namespace Tillory::Custom::Grandparents {

using Extensions::TYEStackable;

// ---- The jewellery box

void TYCGrandparentsJewelryBox::OnStarted() {
  auto clickable = GetComponentBelow<TYClickableObject>(true);
  if (!Needs(clickable, "a button") || !Needs(FillFromCildren(lidAnim), "a lid") ||
      !Needs(FillFromCildren(socket), "a tray")) {
    return;
  }
  clickable->OnPointerUp.Add(*this, &TYCGrandparentsJewelryBox::HandleOnPointerUp);
  ac.SetVolume(0.5f);
  FollowLid();
}

void TYCGrandparentsJewelryBox::HandleOnPointerUp() {
  // The lid goes first: FollowLid asks it whether it is open, and the music goes by the isOpen
  // that this leaves.
  lidAnim->PlayTheAnimation();
  FollowLid();
  isOpen ? ac.KeepPlaying() : ac.Stop();
}

// One that is tapped while it moves goes on its way.
void TYCGrandparentsJewelryBox::FollowLid() {
  isOpen = lidAnim->IsOpen();
  socket->SetCollider(isOpen);
  SetWithinReach(socket->object, isOpen);
}

// ---- The door bell

void TYCGrandparentsDoorBell::Light(bool isLit) {
  if (auto activeDoorbell = GetComponent<SpriteRenderer>()) activeDoorbell->SetEnabled(isLit);
}

void TYCGrandparentsDoorBell::OnPointerUp(Sender, Vector2) {
  // An older ring would otherwise put the light out in the middle of a new one.
  StopAllRoutines();
  StartRoutine(RingDoorBell());
}

Routine TYCGrandparentsDoorBell::RingDoorBell() {
  PlaySound(bellSound, {.is3D = true, .target = transform});
  Light(true);
  // Deaf to taps for as long as it rings; both times are 1 second.
  if (auto collider = Clickable()->EventCollider()) SwitchOffFor(*collider, 1);
  co_await Seconds(1);
  Light(false);
}

// ---- The rack

void TYCGrandparentsStackInSocket::OnStarted() {
  if (!Needs(Fill(socket), "its socket")) return;
  socket->OnReceivedObject.Add(*this, &TYCGrandparentsStackInSocket::HandleOnReceivedObject);
  socket->OnRemovedObject.Add(*this, &TYCGrandparentsStackInSocket::HandleOnRemovedObject);
}

void TYCGrandparentsStackInSocket::HandleOnReceivedObject(Sender, TYDraggableObject& item) {
  auto own = item.GetComponent<TYEStackable>();
  if (!own) return;
  if (std::ranges::find(stackIDS, own->ID) == stackIDS.end()) {
    stackIDS.push_back(own->ID);
    parentStackables.push_back(own);
    return;
  }
  // One that brings a pile of its own isn't merged, and is left in the socket.
  if (!own->stack.empty()) return;
  // Goes through a copy, as joining or removing may call HandleOnRemovedObject, which erases from
  // the list.
  for (auto& base : std::vector(parentStackables)) {
    if (!base || base == own || base->ID != own->ID || !own->AddToStackParent(base)) continue;
    return socket->RemoveOnBeforeRecieveObject(item);  // it lies in the pile now
  }
}

void TYCGrandparentsStackInSocket::HandleOnRemovedObject(Sender, TYDraggableObject& item) {
  auto own = item.GetComponent<TYEStackable>();
  // Only the lowest of a pile takes its kind off the lists; the next of that kind to arrive begins
  // a new pile.
  if (own && std::erase(parentStackables, own) > 0) std::erase(stackIDS, own->ID);
}

// ---- What others use

void TYCGrandparentsPlayAnimation::OnPointerUp(Sender, Vector2) {
  auto animator = GetComponent<Animator>();
  // isPlaying is only read here: whoever sets it decides whether taps count.
  if (!isPlaying && Needs(animator, "its animator")) animator->Play("Play");
}

void TYCSetSpritesMaterial::OnStarted() {
  for (auto& thing : templates) {
    if (!thing) continue;
    // Pictures added below a thing after the start keep their own material.
    for (auto& picture : thing->GetComponentsBelow<SpriteRenderer>()) picture->SetSharedMaterial(spriteMat);
  }
}

}
