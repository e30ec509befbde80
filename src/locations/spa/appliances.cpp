/*
 * Drives the machines and fixtures of the spa, mostly by starting a routine for what moves and
 * stopping it before another takes over. The smoothie maker is the most involved: a tap starts one
 * long routine that uses up the fruit, fills the bottle, may splash, and tells its listeners when
 * the motor's time is over. Taking the jug out or saving breaks that off through EndBlend, which
 * restores the buttons and colliders without reporting a smoothie. The fish start again after each
 * save and load, because saving stops their routines.
 */
#include "locations/spa/appliances.h"

#include "core/listen_once.h"
#include "core/lower_case.h"
#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/sensitive_target.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/food/bottle.h"
#include "save/sharing.h"

namespace Tillory::Custom {

using Extensions::TYEInstantiateParticleSystem;

// ---- TYCSpaFan

void TYCSpaFan::Show() {
  PlayOrStop(GetComponentBelow<TYEInstantiateParticleSystem>(), isOn);
  StopRoutine(spinning);
  // Stopping can catch the fan in the middle of a round, so it is set straight both before it
  // spins and when it rests.
  transform.SetLocalAngle(0);
  if (isOn) spinning = StartRoutine(Spin());
}

Routine TYCSpaFan::Spin() {
  while (true) co_await TurnBy(*this, -360, 1);
}

// ---- TYCSpaAirConditioner

void TYCSpaAirConditioner::OnStarted() {
  auto flap = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (!Needs(flap, "its flap")) return;
  flap->onEndAnimReached.Add(*this, &TYCSpaAirConditioner::ObjAnim_onEndAnimReached);
  flap->onStartAnimReached.Add(*this, &TYCSpaAirConditioner::ObjAnim_onStartAnimReached);
  // A flap that is open already has no end to reach, so the listeners above wouldn't start the
  // air.
  if (flap->IsOpen()) Blow(true);
}

void TYCSpaAirConditioner::Blow(bool blows) {
  blows ? sound.KeepPlaying() : sound.Stop();
  PlayOrStop(GetComponentBelow<TYEInstantiateParticleSystem>(), blows);
}

// ---- TYCSpaRadio

void TYCSpaRadio::Show() {
  sound.SetVolume(isOn ? 1.f : 0.f);
  sound.KeepPlaying();
  PlayOrStop(part, isOn);
}

// ---- TYCSpaSmoothieMaker

void TYCSpaSmoothieMaker::OnStarted() {
  socket->OnRemovedObject.Add(*this, &TYCSpaSmoothieMaker::Socket_OnRemovedObject);
}

void TYCSpaSmoothieMaker::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  // What it throws out keeps clear of what can be touched: so its buttons stay that while it works.
  if (blending.IsRunning() || !socket->FirstToy() || !socket->GetComponentBelow<TYEDataHolder>()) return;
  ShowWorking(true);
  auto lid = socket->GetComponentBelow<TYSimpleSensitiveTarget>();
  // The lid counts only if a toy lies below the sensitive target. That is settled here, once, so
  // what happens to the lid later doesn't change this blend.
  blending = StartRoutine(WorkingBlender(lid && lid->GetComponentBelow<TYDraggableObject>()));
}

Routine TYCSpaSmoothieMaker::WorkingBlender(bool hascap) {
  motor.Play();
  auto jug = socket->FirstToy();
  SwitchOff(*jug->Physics()->DraggableCollider());

  auto holder = socket->GetComponentBelow<TYEDataHolder>();
  // Number and colour are copied out now, because the fruit that carries them is destroyed below,
  // before either is used.
  int32_t animNum = holder->ints;
  Color juice = holder->colors;
  Ref fruit = holder->GetComponent<TYDraggableObject>();
  if (auto hollow = fruit ? fruit->HoldingSocket() : nullptr) {
    constexpr float aside = 1.6f;  // what is too much lands beside the buttons, where the fruit lay
    for (auto& spare : hollow->Toys()) {
      // They are moved before DiscardAll lets them go. With the maker at x = 10 they land at 8.4.
      if (spare != fruit) spare->SetWorldPositionX(WorldPositionX() - aside);
    }
    hollow->DiscardAll();
  }
  if (fruit) fruit->DestroyMe();

  if (auto bottle = socket->GetComponentBelow<Extensions::TYEBottle>()) {
    bottle->color = bottle->waterSprite->color = juice;
    if (bottle->particle) bottle->particle->color = juice;
    bottle->FillAll(0.3f);
  }
  // A lid, or a number outside anims, leaves out both the frames and the coloured drops. With
  // three splashes, 0 to 2 are good and 3 or -1 show nothing.
  if (!hascap && animNum >= 0 && animNum < static_cast<int32_t>(anims.size())) {
    if (auto splashing = anims[static_cast<size_t>(animNum)].Target()) {
      splashing->SetActive(true);
      if (auto frames = splashing->GetComponent<Extensions::TYEObjectAnimation>()) frames->PlayTheAnimation();
    }
    if (auto drops = splash.Target() ? splash.Target()->GetComponent<SpriteRenderer>() : nullptr) {
      drops->color = juice;
      // Otherwise the old routine would go on lowering the alpha of the new drops.
      StopRoutine(fading);  // of the last splash
      fading = StartRoutine(ResetSplashAlpha());
    }
  }
  co_await Seconds(motor.Length());
  // The jug can be held and the buttons are at rest again before the listeners hear that it is
  // done.
  ResetAndEnableColliders();
  OnBlenderDone();
}

Routine TYCSpaSmoothieMaker::ResetSplashAlpha() {
  co_await Seconds(1);
  co_await Over(5, [self = Ref(*this)](float share) {
    // Stays at 1 until share is 0.76, then falls evenly: at 0.88 it is 5 * 0.12 / 1.2 = 0.5, and
    // at 1 it is 0. The Ref is there because the maker may be gone before the fade is over.
    if (self) self->SetSplashAlpha(std::min(5 * (1 - share) / 1.2f, 1.f));
  });
}

void TYCSpaSmoothieMaker::SetSplashAlpha(float alpha) {
  if (auto drops = splash.Target() ? splash.Target()->GetComponent<SpriteRenderer>() : nullptr) drops->color.a = alpha;
}

void TYCSpaSmoothieMaker::ResetAndEnableColliders() {
  for (auto& anim : anims) {
    auto splashing = anim.Target();
    if (!splashing) continue;
    // Rewound while it is still active, and hidden after that.
    Rewind(splashing->GetComponent<Extensions::TYEObjectAnimation>());
    splashing->SetActive(false);
  }
  if (auto jug = socket->FirstToy()) SwitchOn(*jug->Physics()->DraggableCollider());
  ShowWorking(false);
}

void TYCSpaSmoothieMaker::ShowWorking(bool works) {
  for (auto* looks : {&onButtons, &offButtons}) {
    // At rest onButtons show their first look and offButtons their second; while it works it is
    // the other way round. Lists shorter than two are allowed, and looks beyond the second aren't
    // touched.
    bool isFirst = (looks == &offButtons) == works;
    for (size_t i = 0; i < 2 && i < looks->size(); ++i) {
      if (auto look = (*looks)[i].Target()) look->SetActive((i == 0) == isFirst);
    }
  }
}

// A finger that lay on the jug before takes it away all the same.
void TYCSpaSmoothieMaker::Socket_OnRemovedObject(Sender, TYDraggableObject& jug) {
  if (!blending.IsRunning()) return;
  // Switched on here by hand, since the jug has left the socket and ResetAndEnableColliders looks
  // only at what stands in it.
  SwitchOn(*jug.Physics()->DraggableCollider());
  EndBlend();
}

void TYCSpaSmoothieMaker::EndBlend() {
  StopAllRoutines();
  motor.Stop();
  // The fade has just been stopped with the other routines, so the drops must be made invisible
  // directly.
  SetSplashAlpha(0);
  ResetAndEnableColliders();
}

// ---- TYCSpaFishtank

void TYCSpaFishtank::OnStarted() {
  auto& sharing = TYSharing::Instance();
  ListenOnce(sharing.onSaved, *this, &TYCSpaFishtank::SetOff);
  ListenOnce(sharing.onAfterLoad, *this, &TYCSpaFishtank::SetOff);
  SetOff();
}

void TYCSpaFishtank::SetOff() {
  // Without this a second call would leave two patrols pulling at the same fish.
  StopAllRoutines();
  for (auto& fish : fishes) {
    auto picture = fish ? fish->GetComponent<SpriteRenderer>() : nullptr;
    if (picture) StartRoutine(YPatrol(fish, picture->flipX));
  }
}

Routine TYCSpaFishtank::YPatrol(Ref<Transform> fish, bool goingLeft) {
  while (fish) {
    auto seconds = static_cast<float>(Random::Range(2, 6));
    // The time is drawn without regard to the distance, so speeds differ from crossing to
    // crossing. The height is drawn anew each time too.
    float height = Random::Range(rightLimit.y, leftLimit.y);
    if (!co_await MoveTo(fish, {(goingLeft ? leftLimit : rightLimit).x, height}, seconds)) co_return;
    // Turns the picture and the course together, so that flipX keeps telling SetOff which way to
    // send the fish after a restart.
    fish->GetComponent<SpriteRenderer>()->flipX = goingLeft = !goingLeft;
  }
}

// ---- TYCSpaFlowersColliders

void TYCSpaFlowersColliders::OnStarted() {
  if (auto earth = GetComponent<TYPlacementCollider>())
    earth->OnCollision.Add(*this, &TYCSpaFlowersColliders::HandleContact);
}

void TYCSpaFlowersColliders::HandleContact(Sender, const Contact& contact) {
  if (!contact.otherObject || HasWord(contact.otherObject->name, "flowerpiecetemplate")) return;
  auto toy = contact.otherObject->GetComponent<TYDraggableObject>();
  if (!toy || !toy->Physics() || !toy->Physics()->SupportCollider()) return;
  drag = toy;
  // With its support gone for a fifth of a second the toy drops through the earth, and can stand
  // on other things afterwards.
  SwitchOffFor(*toy->Physics()->SupportCollider(), 0.2f);
}

}
