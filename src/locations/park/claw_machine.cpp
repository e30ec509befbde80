/*
 * Runs a claw machine from press to prize. The joystick slides the claw along its rail, and the
 * button starts Take, which lowers the rod until something is touched, shuts the hooks, lifts, and
 * carries a held item to the chute. The chute's floor reports the contact to HandOut, which has a
 * spawner hand out a toy with the same picture and hides the item; ShowPrizes then fills the box
 * by the spawner's count. isPushed, hasPrize and wayHome settle what may move the claw.
 * ResetMachine restores the resting state at the start and after a load.
 */
#include "locations/park/claw_machine.h"

#include "core/listen_once.h"
#include "core/motions.h"
#include "core/pick.h"
#include "core/pool/click_spawner.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/placement.h"
#include "core/toys/sprites.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "locations/park/detector.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// ---- TYCFrosk1ClawMachine

void TYCFrosk1ClawMachine::OnStarted() {
  // Nothing listens unless these are set, so the other methods use them without asking again. The
  // two speeds are divisors in Take and SecondsTo.
  if (!Needs(joystick.clickable, "joystick") || !Needs(takeButton.clickable, "takeButton") ||
      !Needs(claw.claw, "claw") || !Needs(claw.leftLimit, "leftLimit") || !Needs(claw.rightLimit, "rightLimit") ||
      !Needs(claw.scaleTarget, "scaleTarget") || !Needs(claw.prizeDropPosition, "prizeDropPosition") ||
      !Needs(claw.speed, "speed") || !Needs(claw.moveToPrizeDropPositionSpeed, "moveToPrizeDropPositionSpeed")) {
    return;
  }
  joystick.clickable->OnPointerDown.Add(*this, &TYCFrosk1ClawMachine::HoldJoystick);
  joystick.clickable->OnPointerHold.Add(*this, &TYCFrosk1ClawMachine::PushJoystick);
  joystick.clickable->OnPointerUp.Add(*this, &TYCFrosk1ClawMachine::LetGoOfJoystick);
  takeButton.clickable->OnPointerDown.Add(*this, &TYCFrosk1ClawMachine::Take);
  std::erase_if(claw.hooks, [](auto& hook) { return !hook; });
  std::erase_if(claw.takeDetectors, [](auto& detector) { return !detector; });
  for (auto& detector : claw.takeDetectors) {
    detector->onContactEnter.Add(*this, &TYCFrosk1ClawMachine::FeelContact);
  }
  if (output.place) output.place->OnCollision.Add(*this, &TYCFrosk1ClawMachine::HandOut);
  clawMachineItems = GetComponentsBelow<TYCFrosk1ClawMachineItem>(true);
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCFrosk1ClawMachine::HandleAfterLoad);
  HandleAfterLoad();
}

// A load has put another spawner into the place of the one that it knew.
void TYCFrosk1ClawMachine::HandleAfterLoad() {
  if (auto spawner = output.rSpawner.GetTarget<TYClickSpawner>()) {
    ListenOnce(spawner->OnDraggableAdded, *this, &TYCFrosk1ClawMachine::ShowPrizes);
  }
  ResetMachine();
}

// The routines stop first, or a Take that is under way would go on moving the claw after the
// reset. The items are hidden before ShowPrizes, which counts those still in sight and fills up
// only the difference.
void TYCFrosk1ClawMachine::ResetMachine() {
  StopAllRoutines();
  isPushed = hasPrize = false;
  claw.scaleTarget->SetLocalScale(claw.scaleFrom);
  claw.claw->SetPosition(claw.leftLimit->Position());
  OpenHooks(true);
  LetGoOfJoystick();
  for (auto& item : clawMachineItems) item->Disable();
  ShowPrizes();
}

// ---- The joystick

void TYCFrosk1ClawMachine::PushJoystick(Sender, Vector2 position) {
  float way = position.x - pointerDownPositionX;
  // With angleLimit 60 this is sin 30° = 0.5, so at sensitivity 30 the stick leans 15 degrees at
  // most. Only the lean is limited here; MoveBy gets the whole way and has its own limit.
  float limit = std::sin(joystick.angleLimit / 2 * degreesToRadians);
  if (joystick.spriteRendererPivot) {
    joystick.spriteRendererPivot->SetLocalEulerAngles({0, 0, -Clamp(way, -limit, limit) * joystick.sensitivity});
  }
  MoveBy(way);
}

void TYCFrosk1ClawMachine::LetGoOfJoystick() {
  if (joystick.spriteRendererPivot) joystick.spriteRendererPivot->SetLocalEulerAngles({});
  // Pushed out of its way home, it still stands over the chute.
  if (!isPushed && !wayHome.IsRunning() && claw.claw->Position().x < claw.leftLimit->Position().x) {
    wayHome = StartRoutine(MoveToLimitLeft(0));
  }
}

// Steers by one step for each call. With the defaults the step is half the finger's way, but no
// more than 0.05, so 0.1 units already give full speed. The claw can still be steered while the
// rod goes down, until it has a prize.
void TYCFrosk1ClawMachine::MoveBy(float value) {
  Vector3 place = claw.claw->Position();
  float left = claw.leftLimit->Position().x, right = claw.rightLimit->Position().x;
  float step = Clamp(claw.sensitivity * value, -claw.speedLimit, claw.speedLimit);
  // Left of its limit, over the chute, the claw mustn't jump back to the limit when pushed left.
  // With the limit at 10 and the claw at 8, a step of -0.05 gives max(7.95, 8), and it stays.
  float x = step < 0 ? std::max(place.x + step, std::min(left, place.x)) : std::min(place.x + step, right);
  // Comes before the stop of wayHome, so that a push without effect doesn't strand the claw on its
  // way.
  if (hasPrize || x == place.x) return;
  StopRoutine(wayHome);
  claw.claw->SetPosition({x, place.y, place.z});
  motion.KeepPlaying();
}

// ---- The claw

Routine TYCFrosk1ClawMachine::Take() {
  // A second press is ignored while one is under way, and so is one while the claw is still left
  // of its limit. The 0.01 forgives a small rest of the way home.
  if (isPushed || claw.claw->Position().x < claw.leftLimit->Position().x - 0.01f) co_return;
  isPushed = canBite = true;
  float seconds = (claw.scaleTo - claw.scaleFrom).Length() / claw.speed;
  // FeelContact clears canBite at the first touch, and the descent ends early.
  co_await ScaleTo(claw.scaleTarget, claw.scaleTo, seconds, claw.pushPullEaseType).While([this] { return canBite; });

  OpenHooks(false);
  StartRoutine(TellOfCatch());
  PlaySound(sounds.clawOpenClose, {.delay = claw.pullDelay + 0.2f});
  co_await Seconds(claw.pullDelay);
  // The way up takes the full time even if the descent was cut short, so a claw stopped halfway
  // rises more slowly.
  co_await ScaleTo(claw.scaleTarget, claw.scaleFrom, seconds, claw.pushPullEaseType);

  co_await Over(0.5f, [](float) {}).While([this] { return !CaughtItem(); });  // it may still hop in the hooks
  auto item = CaughtItem();
  if (item) {
    hasPrize = true;
    // A press within the 0.01 may have come while the way home was still running, and two moves
    // would pull at the claw.
    StopRoutine(wayHome);
    item->HangOn(*claw.claw);
    co_await MoveTo(claw.claw, claw.prizeDropPosition->Position(), SecondsTo(*claw.prizeDropPosition),
                    claw.moveToDropEaseType);
    hasPrize = false;
    // The item may be gone after the long move, so it is asked for again.
    if (item) item->DropOut();
  }
  OpenHooks(true);
  PlaySound(sounds.clawOpenClose);
  isPushed = false;
  if (item) wayHome = StartRoutine(MoveToLimitLeft(0.5f));  // the hooks are open by then
}

// Runs beside Take to sound at the moment of the catch, not at the end of the lift. It also ends
// when Take does, so an empty grab stays silent.
Routine TYCFrosk1ClawMachine::TellOfCatch() {
  co_await Until([this] { return CaughtItem() || !isPushed; });
  if (isPushed) PlaySound(sounds.grabToy);
}

// Hooks left and right of their common middle turn against each other. With hooks at x 4 and 6 the
// middle is 5: opening drives the first at +5 and the second at -5, closing the reverse. The
// motors stay on, which keeps the grip.
void TYCFrosk1ClawMachine::OpenHooks(bool areOpen) {
  float middle = 0;
  for (auto& hook : claw.hooks) middle += hook->transform.Position().x / static_cast<float>(claw.hooks.size());
  for (auto& hook : claw.hooks) {
    bool turnsLeft = (hook->transform.Position().x < middle) != areOpen;
    hook->useMotor = true;
    hook->motor = {turnsLeft ? -claw.hooksMotorSpeed : claw.hooksMotorSpeed, claw.hooksMaxMotorForce};
  }
}

Ref<TYCFrosk1ClawMachineItem> TYCFrosk1ClawMachine::CaughtItem() const {
  for (auto& detector : claw.takeDetectors) {
    for (auto& touched : detector->Touched()) {
      if (auto item = touched->GetComponentAbove<TYCFrosk1ClawMachineItem>()) return item;
    }
  }
  return nullptr;
}

// Place and time are read after the delay, as the claw may have been moved meanwhile. It keeps its
// height.
Routine TYCFrosk1ClawMachine::MoveToLimitLeft(float delay) {
  co_await Seconds(delay);
  Vector2 home{claw.leftLimit->Position().x, claw.claw->Position().y};
  co_await MoveTo(claw.claw, home, SecondsTo(*claw.leftLimit), claw.moveToDropEaseType);
}

float TYCFrosk1ClawMachine::SecondsTo(const Transform& place) const {
  return std::abs(place.Position().x - claw.claw->Position().x) / claw.moveToPrizeDropPositionSpeed;
}

// ---- The prizes

void TYCFrosk1ClawMachine::HandOut(Sender, const Contact& contact) {
  // Other things that land in the chute have no item and are ignored.
  auto item = contact.otherObject ? contact.otherObject->GetComponentBelow<TYCFrosk1ClawMachineItem>(true) : nullptr;
  if (!item) return;
  auto spawner = output.rSpawner.GetTarget<TYClickSpawner>();
  if (spawner && spawner->GenerateNewItem()) {
    auto pictures = spawner->SpawnedDraggable()->Sprites();
    if (auto picture = pictures ? pictures->MainSprite() : nullptr) picture->sprite = item->GetSprite();
  }
  auto here = GetComponentAbove<TYRoom>(), prizeRoom = spawner ? spawner->GetComponentAbove<TYRoom>() : nullptr;
  if (here && prizeRoom) {
    TYCameraManager::Instance()->TakeAlong(here->RoomTag, prizeRoom->RoomTag, output.startLocation, output.delay);
  }
  // Hidden first, so that ShowPrizes no longer counts it and may use it again.
  item->Disable();
  ShowPrizes();
}

// With 5 toys left and 3 items in sight, 2 are missing, and the first two hidden ones appear.
// Without a spawner nothing is added, and a surplus isn't taken away.
void TYCFrosk1ClawMachine::ShowPrizes() {
  auto spawner = output.rSpawner.GetTarget<TYClickSpawner>();
  int32_t missing = spawner ? spawner->AvailItemsCount() : 0;
  for (auto& item : clawMachineItems) missing -= item->IsActive();
  for (auto& item : clawMachineItems) {
    if (missing <= 0) return;
    if (item->IsActive()) continue;
    item->Appear(Pick(itemSprites));
    --missing;
  }
}

// ---- TYCFrosk1ClawMachineItem

void TYCFrosk1ClawMachineItem::OnCreated() {
  // Remembered because HangOn puts the item below the claw, and it has to find its way back.
  box = transform.Parent();
  if (startPositionAsDefault) defaultPosition = WorldPosition();
}

void TYCFrosk1ClawMachineItem::Appear(const Ref<Sprite>& look) {
  if (auto picture = GetComponentBelow<SpriteRenderer>(true)) picture->sprite = look;
  transform.SetParent(box);
  // Set after the change of parent, so the world position holds whatever the parent, and before
  // the body can fall.
  SetWorldPosition(defaultPosition);
  Switch(true);
}

void TYCFrosk1ClawMachineItem::Disable() {
  Switch(false);
  if (auto picture = GetComponentBelow<SpriteRenderer>(true)) picture->SetEnabled(false);
}

// Without physics the item can't fall or push at the hooks. Its picture stays on, so it still
// counts as active and ShowPrizes leaves it alone.
void TYCFrosk1ClawMachineItem::HangOn(Transform& claw) {
  Switch(false);
  transform.SetParent(claw);
}

void TYCFrosk1ClawMachineItem::DropOut() {
  transform.SetParent(box);
  Switch(true);
  // Has to follow Switch, which turns the collider on.
  if (auto collider = GetComponentBelow<Collider>(true)) SwitchOffFor(*collider, 0.5f);  // free of the hooks
}

// The picture is only ever switched on here; hiding it is left to Disable, as a hanging item must
// stay in sight.
void TYCFrosk1ClawMachineItem::Switch(bool isOn) {
  if (auto body = GetComponentBelow<RigidBody>(true)) body->SetType(isOn ? BodyType::Dynamic : BodyType::Static);
  if (auto collider = GetComponentBelow<Collider>(true)) collider->SetEnabled(isOn);
  if (auto picture = GetComponentBelow<SpriteRenderer>(true); picture && isOn) picture->SetEnabled(true);
}

Ref<Sprite> TYCFrosk1ClawMachineItem::GetSprite() const {
  auto picture = GetComponentBelow<SpriteRenderer>(true);
  return picture ? picture->sprite : nullptr;
}

bool TYCFrosk1ClawMachineItem::IsActive() const {
  auto picture = GetComponentBelow<SpriteRenderer>(true);
  return picture && picture->IsEnabled();
}

}
