/*
 * Runs an endless round of gift boxes, and the gifts that come out of them. StartDropping puts the
 * box at its height, picks a kind and brings it down; a tap then runs ClickedBox, which gives the
 * gift and starts the next drop. A gift hovers until it is tapped, and then unlocks its choice
 * with the savers and flies away.
 */
#include "locations/airport/parachute_gifts.h"

#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/rest.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/rewards/hearts.h"
#include "locations/airport/paint.h"

namespace Tillory::Custom::Airport {

// ---- TYCAirportGiftParachute

void TYCAirportGiftParachute::OnStarted() {
  if (transform.ChildCount() < 2) return ComplainOnce("its second child should be its parachute");
  StartRoutine(StartDropping());
}

std::vector<Ref<SceneObject>>* TYCAirportGiftParachute::Gifts() {
  return kind == Kind::Colour ? &colourUnlockables : kind == Kind::Sticker ? &stickerUnlockables : nullptr;
}

Routine TYCAirportGiftParachute::StartDropping() {
  auto& parachute = transform.Child(1).object;
  // The box can't be tapped until it has landed, since kind and the landing belong to this drop.
  SetCollider(false);
  transform.SetLocalPosition({0, height, 0});
  transform.SetLocalAngle(0);
  parachute.SetActive(true);
  co_await Seconds(waitTime);

  kind = static_cast<Kind>(Random::Range(0, 3));
  // When a list has run out the box turns into a heart, so that its picture matches what GiveGift
  // will do.
  if (Gifts() && Gifts()->empty()) kind = Kind::Heart;
  for (size_t i = 0; i < blankUnlockables.size(); ++i) blankUnlockables[i]->SetActive(i == static_cast<size_t>(kind));
  auto swinging = StartRoutine(Swing());
  StartRoutine(MoveLocalTo(transform, {0, 0}, timeToMoveDown, Ease::easeOutSine));
  // The sound starts a little before the box has landed. With rotateToTime 2 and timeToMoveDown 5
  // this waits 4.1 seconds; short times give 0, not a negative wait.
  co_await Seconds(std::max(rotateToTime / 2 + timeToMoveDown - 1.9f, 0.f));
  landingAud.Play();
  co_await Seconds(1.5f);
  while (LocalPositionY() > 0.01f) co_await NextFrame();
  // The swing has no end of its own and would fight the turn to upright.
  StopRoutine(swinging);
  co_await TurnTo(transform, 0, rotateToTime / 2, Ease::easeOutSine);
  transform.Child(1).object.SetActive(false);
  SetCollider(true);
}

Routine TYCAirportGiftParachute::Swing() {
  if (rotateToTime <= 0) co_return;
  // From upright to one side is half a swing, so it gets half the time.
  co_await TurnTo(transform, rotateToLeft, rotateToTime / 2, Ease::easeInOutSine);
  for (bool toLeft = false;; toLeft = !toLeft)
    co_await TurnTo(transform, toLeft ? rotateToLeft : rotateToRight, rotateToTime, Ease::easeInOutSine);
}

void TYCAirportGiftParachute::OnPointerDown(Sender, Vector2) {
  poofAud.Play();
  StartRoutine(ClickedBox());
}

Routine TYCAirportGiftParachute::ClickedBox() {
  // Off before the gift is given, so that a second tap can't take another one from the same box.
  SetCollider(false);
  GiveGift();
  Tween::ShakeRotation(object, {.z = 10, .time = 1});
  co_await Seconds(1);
  if (particleInst) particleInst->Play();
  co_await Seconds(0.3f);
  StartRoutine(StartDropping());
}

void TYCAirportGiftParachute::GiveGift() {
  if (auto* gifts = Gifts(); gifts && !gifts->empty()) {
    if (auto gift = gifts->front()) gift->SetActive(true);
    gifts->erase(gifts->begin());
  } else if (auto heart = heartTemplate.GetTarget<Extensions::TYEHeart>()) {
    heart->EnableMe();
  }
}

// ---- TYCAirportGiftFromParachute

void TYCAirportGiftFromParachute::OnStarted() {
  if (IsGiven()) return SetActive(false);  // the game was left while it flew away
  RestsHere(transform);
  StartRoutine(Fly());
}

// The place among its siblings is the number under which the savers know the choice.
int TYCAirportGiftFromParachute::Number() const { return stuffToUnlock->transform.SiblingIndex(); }

bool TYCAirportGiftFromParachute::IsGiven() const {
  return (paintSaver && paintSaver->IsUnlocked(Number())) || (stickerSaver && stickerSaver->IsUnlocked(Number()));
}

Routine TYCAirportGiftFromParachute::Fly() {
  Vector2 low = LocalPosition(), high = low + Vector2(0, 0.4f);
  co_await Seconds(1);
  for (bool rises = true;; rises = !rises) co_await MoveLocalTo(transform, rises ? high : low, 2, Ease::easeInOutSine);
}

void TYCAirportGiftFromParachute::OnPointerDown(Sender, Vector2) {
  if (IsGiven()) return;  // it is on its way
  auto& unlocked = stuffToUnlock->transform;
  // The first look is hidden and the second shown.
  for (int look = 0; look < std::min(unlocked.ChildCount(), 2); ++look)
    unlocked.Child(look).object.SetActive(look == 1);
  TYCDebugLogDisplayer::OwnPrinter("Unlocked item: ", stuffToUnlock->name, " (", Number(), ")");
  // Unlocking comes before the flight: IsGiven then turns further taps away, and hides the gift at
  // the next start.
  if (paintSaver) paintSaver->Unlock(Number());
  if (stickerSaver) stickerSaver->Unlock(Number());
  // The hovering has to stop, or it would pull against the flight.
  StopAllRoutines();
  StartRoutine(FlyAway());
}

Routine TYCAirportGiftFromParachute::FlyAway() {
  StartRoutine(ScaleTo(transform, {0, 0}, 1, Ease::easeInSine));
  co_await MoveLocalTo(transform, pos, 1, Ease::easeInSine);
  SetActive(false);
}

}
