/*
 * Runs the bolted door of a dog house and a carousel started by a button. The door goes round in a
 * fixed order: the bolt is drawn, a tap starts the frames, and their end and start events tell
 * when it is open or shut again. Show turns the two flags, doorOpened and beforeOpen, into
 * pictures, colliders and reach, so they are set before it is called. The carousel locks its
 * button and seat for one ride of the beam, during which KeepLevel holds the seat upright, and
 * OnComplete gives both back.
 */
#include "locations/police/dog_yard.h"

#include "core/rest.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Police {

// ---- TYCPoliceDogHouse

static constexpr float drawn = 2.508f;  // the bolt's local x; it begins at 0

void TYCPoliceDogHouse::OnStarted() {
  anim = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (!Needs(anim, "its frames")) return;
  anim->onEndAnimReached.Add(*this, &TYCPoliceDogHouse::Anim_onEndAnimReached);
  anim->onStartAnimReached.Add(*this, &TYCPoliceDogHouse::Anim_onStartAnimReached);
  unlock->OnPointerDown.Add(*this, &TYCPoliceDogHouse::Unlock_OnPointerDown);
  doorOpened = anim->IsOpen();
  // An open door has used up its drawn bolt; a shut one keeps the flag, so a bolt that was drawn
  // before stays drawn.
  if (doorOpened) beforeOpen = false;
  Show(!doorOpened);
}

void TYCPoliceDogHouse::Show(bool isShut) {
  screw->transform.SetLocalPosition({beforeOpen ? drawn : 0, screw->transform.LocalPosition().y});
  for (auto& part : {screw, locker}) {
    if (auto picture = part->GetComponent<SpriteRenderer>()) picture->SetEnabled(isShut);
  }
  bool isBolted = isShut && !beforeOpen;
  // A tap goes either to the door or to the bolt: shut and bolted, only unlock has its collider;
  // with the bolt drawn or the door in motion, only the door has.
  if (auto box = GetComponent<BoxCollider>()) box->SetEnabled(!isBolted);
  if (auto box = unlock->GetComponent<BoxCollider>()) box->SetEnabled(isBolted);
  // This one follows doorOpened and not isShut, so it stays while the door is still opening and
  // goes at the last frame.
  if (doorBoxCl) doorBoxCl->SetEnabled(!doorOpened);
  if (transform.ChildCount() > 2) SetWithinReach(transform.Child(2).object, doorOpened);
}

void TYCPoliceDogHouse::Unlock_OnPointerDown() {
  PlaySound(unlockSound);
  // The door can't be tapped until the bolt has arrived: its collider comes on in BeforeOpen,
  // which the tween calls by name.
  Tween::MoveTo(*screw, {.x = drawn,
                         .speed = 4,
                         .easetype = Ease::easeInSine,
                         .islocal = true,
                         .oncomplete = "BeforeOpen",
                         .oncompletetarget = object.Handle<SceneObject>()});
}

void TYCPoliceDogHouse::BeforeOpen() {
  beforeOpen = true;
  Show(true);
}

void TYCPoliceDogHouse::OnPointerDown(Sender, Vector2) {
  // The bolt goes back to 0 while it is hidden, so the door is bolted as soon as its first frame
  // is reached again.
  beforeOpen = false;
  Show(false);
}

void TYCPoliceDogHouse::Anim_onEndAnimReached() {
  doorOpened = true;
  Show(false);
}

void TYCPoliceDogHouse::Anim_onStartAnimReached() {
  // Set before Show, which reads it. With beforeOpen cleared by the tap, the unlock collider comes
  // back on here.
  doorOpened = false;
  PlaySound(lockSound);
  Show(true);
}

// ---- TYCPoliceCarousel

static constexpr float rideSeconds = 18;

void TYCPoliceCarousel::OnStarted() {
  auto anim = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (!Needs(anim, "its frames") || !Needs(rotatingBeam.Target(), "rotatingBeam")) return;
  RestsHere(rotatingBeam.Target()->transform);
  if (auto hanger = Hanger()) RestsHere(*hanger);
  anim->onEndAnimReached.Add(*this, &TYCPoliceCarousel::Anim_onEndAnimReached);
  if (anim->IsOpen()) anim->ResetAnimation();  // it was left as it was pressed
}

void TYCPoliceCarousel::Anim_onEndAnimReached() {
  // The button springs back as soon as it is fully pressed, long before the ride ends.
  GetComponent<Extensions::TYEClickObjectAnimation>()->ResetAnimation();
}

void TYCPoliceCarousel::OnPointerDown(Sender, Vector2) {
  if (!rotatingBeam.Target()) return;
  // Off until OnComplete, or a second tap would start another ride on top of this one.
  if (auto box = GetComponent<BoxCollider>()) SwitchOff(*box);
  ac.Play();
  if (socket.Target()) SetWithinReach(*socket.Target(), false);
  PutAtRest(rotatingBeam.Target()->transform);
  // RotateBy counts in whole turns: -9 is nine of them, two seconds each on average. The easing
  // swings back a little first and overshoots at the end.
  Tween::RotateBy(*rotatingBeam.Target(), {.z = -9,
                                           .time = rideSeconds,
                                           .easetype = Ease::easeInOutBack,
                                           .onupdate = "KeepLevel",
                                           .onupdatetarget = object.Handle<SceneObject>(),
                                           .oncomplete = "OnComplete",
                                           .oncompletetarget = object.Handle<SceneObject>()});
}

// What the seat lies on, between it and the beam.
Ref<Transform> TYCPoliceCarousel::Hanger() const {
  auto holder = socket.Target() ? socket.Target()->transform.Parent() : nullptr;
  // A seat fixed right to the beam has no hanger; turning its parent against the beam would turn
  // the beam itself. The beam is used unchecked, so callers make sure of it first.
  return holder == rotatingBeam.Target()->transform ? nullptr : holder;
}

void TYCPoliceCarousel::KeepLevel() {
  // With the beam at 30 degrees the hanger is set to -30, and the two cancel out.
  if (auto hanger = Hanger()) hanger->SetLocalAngle(-rotatingBeam.Target()->transform.LocalAngle());
}

void TYCPoliceCarousel::OnComplete() {
  if (auto box = GetComponent<BoxCollider>()) SwitchOn(*box);
  // Once more for the angle at which the beam has come to rest.
  KeepLevel();
  if (socket.Target()) SetWithinReach(*socket.Target(), true);
}

}
