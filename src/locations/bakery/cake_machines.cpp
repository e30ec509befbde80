/*
 * Turns batter into baked goods: a mould held over the funnel is emptied, a kind and a variety are
 * chosen, baking takes its time, and a spawner hands the product out. hasAccepted and
 * isPreparingFood carry the stage, and Show draws the machine from them. The base class pours,
 * chooses and delivers; the two machines add their buttons, decide which half of a selector means
 * next, and time the baking. A baking cut short by switching off or a restart is delivered once
 * the machine is back.
 */
#include "locations/bakery/cake_machines.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/food/crafting.h"
#include "extensions/food/sliced_cake.h"

namespace Tillory::Custom {

using Extensions::TYECrafting;

Routine BatterMachine::OnStarted() {
  // An empty list would break Result, which needs an element to return, and Step, which divides by
  // the count.
  bool hasAll = std::ranges::none_of(breads, [](auto& type) { return type.breadSpawnerAndSprite.empty(); });
  if (!Needs(hasAll, "a variety of each kind")) co_return;
  sock->draggableIgnoreInterogations.Add(*this, &BatterMachine::IsNoMould);
  sock->OnDraggableHoldOverMe.Add(*this, &BatterMachine::HoldMould);
  sock->OnDraggableExitOverMe.Add(*this, &BatterMachine::LeaveFunnel);
  changeBread->OnPointerDown.Add(*this, &BatterMachine::ChooseType);
  changeBreadResults->OnPointerDown.Add(*this, &BatterMachine::ChooseResult);
  for (auto& picture : {breadTypeSR, breadResultSR}) RestsHere(picture->transform);
  Show();
  // OnEnabled must not deliver before this wait is over, hence hasStarted. A baking found under
  // way here is handed out at once, without the delay.
  co_await EndOfStart();
  hasStarted = true;
  if (isPreparingFood) Deliver();
}

// It was switched off while it baked.
void BatterMachine::OnEnabled() {
  if (hasStarted && isPreparingFood) Deliver();
}

void BatterMachine::OnDisabled() {
  EndPouring(true);
  for (auto& picture : {breadTypeSR, breadResultSR}) {
    if (picture) PutAtRest(picture->transform);
  }
}

BatterMachine::BreadTypes& BatterMachine::Type() {
  return breads[static_cast<size_t>(std::clamp<int>(currentBreadIndex, 0, std::ssize(breads) - 1))];
}

BatterMachine::BreadResults& BatterMachine::Result() {
  auto& results = Type().breadSpawnerAndSprite;
  return results[static_cast<size_t>(std::clamp<int>(Type().currentBreadResultIndex, 0, std::ssize(results) - 1))];
}

void BatterMachine::Show() {
  breadTypeSR->sprite = Type().breadType;
  breadResultSR->sprite = Result().breadResult;
  if (!readySwitch || readySwitch->ChildCount() < 2) return;
  readySwitch->Child(0).object.SetActive(!isPreparingFood);
  readySwitch->Child(1).object.SetActive(isPreparingFood);
}

void BatterMachine::Grow(const Ref<SpriteRenderer>& picture) {
  for (auto& selector : {changeBread, changeBreadResults}) {
    auto collider = selector->EventCollider();
    if (collider && collider->IsEnabled()) SwitchOffFor(*collider, 0.4f);
  }
  // Swells from 0.2 to 1.1 within 0.3 s and settles at 1 in the last 0.1 s. The selectors are off
  // for the same 0.4 s, so a second tap on them can't start another growth meanwhile.
  StartRoutine(Over(picture, 0.4f, [picture](float share) {
    float size = share < 0.75f ? Lerp(0.2f, 1.1f, share / 0.75f) : Lerp(1.1f, 1.f, (share - 0.75f) * 4);
    picture->transform.SetLocalScale({size, size, 1});
  }));
}

// ---- Pouring

bool BatterMachine::IsNoMould(TYDraggableObject& toy, Vector2) { return !toy.GetComponent<TYECrafting>(); }

void BatterMachine::HoldMould(Sender, TYDraggableObject& toy, Vector2) {
  auto batter = toy.GetComponent<TYECrafting>();
  // Runs again while the mould is held there: mould keeps the pouring from starting twice, and
  // hasAccepted keeps out more batter until delivery.
  if (hasAccepted || mould || !batter || !batter->GetLastRecipe()) return;
  // Must come before tilted changes, since it puts the previous mould's pictures upright.
  Straighten();
  mould = toy;
  tilted = toy.Sprites()->transform;
  pouring = StartRoutine(Pour(batter));
}

Routine BatterMachine::Pour(Ref<TYECrafting> batter) {
  mould->lockPosition = true;
  mould->SetWorldPosition(sock->WorldPosition() + Vector2{0.4f, 0});
  tilting = StartRoutine(TurnTo(tilted, 30, 1.2f, Ease::easeOutExpo));
  auto liquid = batter->fillObject ? batter->fillObject->GetComponentBelow<SpriteRenderer>() : nullptr;
  co_await Seconds(1);
  if (auto stream = psInst ? psInst->ParticleSystem() : nullptr) {
    if (liquid) stream->main.startColor = liquid->color;
    stream->Play();
  }
  pouringSound.Play();
  co_await Seconds(1);
  // Two seconds in, the mould gives up its batter; taken away earlier, it keeps all of it. It is
  // checked again because it may have gone during the waits.
  if (batter) {
    batter->ResetAll();
    batter->ResetLastRecipe();
    hasAccepted = true;
    // Before Show, because the cake machine clears disableRightButton here and Show reads it.
    Accept();
    Show();
    Grow(breadTypeSR);
  }
  EndPouring(false);
}

void BatterMachine::LeaveFunnel(Sender, TYDraggableObject& toy, Vector2) {
  if (mould != toy) return;
  StopRoutine(pouring);
  EndPouring(false);
}

void BatterMachine::EndPouring(bool atOnce) {
  // tilted outlives mould, so pictures still turning back are caught here even when nothing is
  // being poured.
  if (atOnce) Straighten();
  if (!mould) return;
  // In the other case the pouring has been stopped by LeaveFunnel, or is the very routine that
  // calls this.
  if (atOnce) StopRoutine(pouring);
  if (psInst) psInst->Stop();
  pouringSound.Stop();
  std::exchange(mould, nullptr)->lockPosition = false;
  if (atOnce) return;
  StopRoutine(tilting);
  tilting = StartRoutine(TurnTo(tilted, 0, 0.4f));
}

void BatterMachine::Straighten() {
  StopRoutine(tilting);
  if (tilted) tilted->SetLocalAngle(0);
}

// ---- Choosing

static void Step(int32_t& index, size_t count, bool isNext) {
  auto all = static_cast<int32_t>(count);
  // Going back adds all - 1 instead of taking 1 off, which keeps the remainder from turning
  // negative: of 4, index 0 goes back to 3, and 3 goes on to 0.
  index = (index + (isNext ? 1 : all - 1)) % all;
}

void BatterMachine::ChooseType(Sender, Vector2 finger) {
  if (!CanChooseType()) return;
  Step(currentBreadIndex, breads.size(), IsNext(*changeBread, finger));
  Show();
  Grow(breadTypeSR);
  if (breadResultSR->IsEnabled()) Grow(breadResultSR);
}

void BatterMachine::ChooseResult(Sender, Vector2 finger) {
  if (!CanChooseResult()) return;
  Step(Type().currentBreadResultIndex, Type().breadSpawnerAndSprite.size(), IsNext(*changeBreadResults, finger));
  Show();
  Grow(breadResultSR);
}

// ---- Baking

void BatterMachine::BeginBaking() {
  isPreparingFood = true;
  Show();
  StartRoutine(Bake());
}

void BatterMachine::Deliver() {
  isPreparingFood = hasAccepted = false;
  if (auto target = targetSock.GetTarget<TYSocket>()) target->DiscardAll();
  // When all of a kind are about, the next one comes in its place.
  auto& results = Type().breadSpawnerAndSprite;
  // Result has clamped the index, so it is read back from the element's position. With 3 varieties
  // and the last one chosen, the loop tries 2, 0, 1 and stops at the first that hands something
  // out.
  auto chosen = static_cast<size_t>(&Result() - results.data());
  for (size_t i = 0; i < results.size(); ++i) {
    auto source = results[(chosen + i) % results.size()].clickSpawner.Target();
    auto spawner = source ? source->GetComponent<TYClickSpawner>() : nullptr;
    if (spawner && Extensions::HandOutWholeCake(*spawner)) break;
  }
  Show();
  if (puffInst) puffInst->Play();
}

// ---- TYCBakeyCakeMachinev2

Routine TYCBakeyCakeMachinev2::OnStarted() {
  finishedChangeBread->OnPointerDown.Add(*this, &TYCBakeyCakeMachinev2::ConfirmType);
  finishedChangeBreadResults->OnPointerDown.Add(*this, &TYCBakeyCakeMachinev2::Process);
  doorHandler->OnPointerDown.Add(*this, &TYCBakeyCakeMachinev2::TapDoor);
  hatch.Hang(door, targetSock.GetTarget<TYSocket>(), isOpen);
  return BatterMachine::OnStarted();
}

bool TYCBakeyCakeMachinev2::IsNext(const TYClickableObject& selector, Vector2 finger) const {
  return finger.x > selector.WorldPositionX();
}

void TYCBakeyCakeMachinev2::Show() {
  BatterMachine::Show();
  breadTypeSR->SetEnabled(hasAccepted);
  // disableRightButton is set both before there is batter and after the shape is confirmed; only
  // together with hasAccepted does it mean that the colour's turn has come.
  breadResultSR->SetEnabled(hasAccepted && disableRightButton);
}

void TYCBakeyCakeMachinev2::ConfirmType() {
  if (!CanChooseType()) return;
  disableRightButton = true;
  disableLeftButton = false;
  Show();
  Grow(breadResultSR);
}

void TYCBakeyCakeMachinev2::Process() {
  if (!CanChooseResult()) return;
  disableLeftButton = true;
  PlaySound(workingSound, {.is3D = true, .target = transform});
  OnProductBaked();
  BeginBaking();
}

Routine TYCBakeyCakeMachinev2::Bake() {
  auto target = targetSock.GetTarget<TYSocket>();
  // The waits add up to delay. With 3 seconds, an old cake is discarded after 1, the door shuts at
  // 1.5 and the new cake comes at 3; with 1 second, discarding and shutting both fall at 0.5.
  float pushesOut = std::min(1.f, delay / 2);
  if (target && target->FirstToy()) MoveDoor(true);
  co_await Seconds(pushesOut);
  if (target) target->DiscardAll();
  co_await Seconds(delay / 2 - pushesOut);
  MoveDoor(false);
  co_await Seconds(delay / 2);
  Deliver();
}

void TYCBakeyCakeMachinev2::TapDoor() {
  if (!hatch.IsMoving()) MoveDoor(!isOpen);
}

void TYCBakeyCakeMachinev2::MoveDoor(bool opens) {
  if (std::exchange(isOpen, opens) == opens) return;
  PlaySound(opens ? openSound : closeSound);
  hatch.Move(opens);
}

void TYCBakeyCakeMachinev2::OnBeforeSave() {
  BatterMachine::OnBeforeSave();
  if (isPreparingFood) MoveDoor(false);  // the cake that it finishes after a restart comes out behind it
  hatch.Settle();
}

// ---- TYCBakeryCakeMachine

Routine TYCBakeryCakeMachine::OnStarted() {
  prepareFood->OnPointerDown.Add(*this, &TYCBakeryCakeMachine::Process);
  return BatterMachine::OnStarted();
}

bool TYCBakeryCakeMachine::IsNext(const TYClickableObject& selector, Vector2 finger) const {
  return finger.y > selector.WorldPositionY();
}

void TYCBakeryCakeMachine::Show() {
  BatterMachine::Show();
  for (auto& picture : {breadTypeSR, breadResultSR}) picture->SetEnabled(hasAccepted);
  if (prepareFood->NumOfChilds() >= 2) {
    prepareFood->transform.Child(0).object.SetActive(isPreparingFood);
    prepareFood->transform.Child(1).object.SetActive(!isPreparingFood);
  }
  bool waits = hasAccepted && !isPreparingFood;
  if (!waits) EndPulse();
  // Show runs at every choice, so a pulse under way is left alone instead of starting over.
  if (waits && !pulse.IsRunning()) pulse = StartRoutine(Pulse());
}

void TYCBakeryCakeMachine::Process() {
  if (hasAccepted && !isPreparingFood) BeginBaking();
}

Routine TYCBakeryCakeMachine::Bake() {
  co_await Seconds(delay);
  Deliver();
}

static void ShowHint(const Ref<Transform>& hint, float share) {
  if (!hint) return;
  for (auto& picture : hint->GetComponentsBelow<SpriteRenderer>()) {
    // At share 0 a hint is opaque and at scale 1, at share 1 it has alpha 0.6 and scale 1.3; so 0
    // also serves as the reset.
    picture->color = picture->color.WithAlpha(1 - 0.4f * share);
    picture->transform.SetLocalScale({1 + 0.3f * share, 1 + 0.3f * share, 1});
  }
}

Routine TYCBakeryCakeMachine::Pulse() {
  for (;;) {
    co_await Seconds(2);
    co_await Over(0.6f, [this](float share) {
      for (auto& hint : {leftButtonAnimation, rightButtonAnimation, processButtonAnimatio}) ShowHint(hint, share);
    });
    for (auto& hint : {leftButtonAnimation, rightButtonAnimation, processButtonAnimatio}) ShowHint(hint, 0);
  }
}

void TYCBakeryCakeMachine::EndPulse() {
  StopRoutine(pulse);
  for (auto& hint : {leftButtonAnimation, rightButtonAnimation, processButtonAnimatio}) ShowHint(hint, 0);
}

}
