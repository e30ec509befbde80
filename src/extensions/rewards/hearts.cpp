/*
 * Moves reward hearts to the next slot of the hearts bar. A sent heart pops, leaves a fading copy
 * behind, flies and is counted on arrival. The hearts in the rooms are kept in two shared lists,
 * active and inactive: GenereateHearts draws from the inactive ones, and a counted heart goes back
 * there to be shown again. The heart of the day has its own flight and is destroyed at the end.
 */
#include "extensions/rewards/hearts.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/rewards/gifts.h"
#include "core/rewards/presenting.h"
#include "core/rooms/camera_bounds.h"
#include "core/utilities.h"
#include "extensions/rewards/hearts_bar.h"

namespace Tillory::Extensions {

// ---- Both kinds

static Motion PopHeartTo(Transform& heart, float size) { return ScaleTo(heart, {size, size}, 1 / 6.f); }

static float DistanceToSlot(const Transform& heart) {
  auto slot = TYHeartsUI::Instance() ? TYHeartsUI::Instance()->GetNextPosition() : nullptr;
  // Without a bar or a slot the distance is 0, which FlyToSlot takes for arrival.
  return slot ? Distance(Vector2(heart.Position()), Vector2(slot->Position())) : 0;
}

// It shrinks as it comes closer, and gives up when the slot has got too far away.
static Routine FlyToSlot(Ref<Transform> heart, float speed, float firstDistance, float tooFar, float largest) {
  // The distance is measured anew in each frame, since the slot may move. The loop body can rely
  // on a slot, as a missing one gives 0 and ends the flight.
  for (float left = DistanceToSlot(*heart); left > 0.05f && left < tooFar && speed > 0; left = DistanceToSlot(*heart)) {
    Vector2 slot = TYHeartsUI::Instance()->GetNextPosition()->Position();
    Vector3 place = heart->Position();
    heart->SetPosition({TYUtilities::MoveTowards(place, slot, speed * Clock::FrameSeconds()), place.z});
    // Halfway there the size is 0.5. The lower bound keeps a very short first distance from
    // dividing by zero.
    float size = std::min(DistanceToSlot(*heart) / std::max(firstDistance, 0.05f), largest);
    heart->SetLocalScale({size, size, size});
    co_await NextFrame();
  }
}

// ---- To the bar

void FlyingHeart::SendToMenu() {
  StopAllRoutines();
  // A heart on its way must not be picked a second time.
  SetCollider(false);
  PlayRewardSound("PickHeart");
  StartRoutine(YGoToMenu());
}

Routine FlyingHeart::YGoToMenu() {
  Ref<TYHeartsUI> bar = TYHeartsUI::Instance();
  if (bar) bar->OpenHeartBar();
  float initialDistance = DistanceToSlot(transform);
  co_await PopHeartTo(transform, 1.5f);
  // Made while the heart is at 1.5, the size at which the fade begins, so the copy grows out of it
  // without a jump.
  Copy(*this, transform.ParentPointer()).Fade(6);
  co_await PopHeartTo(transform, 1);
  // With no bar in reach the heart shrinks away where it is, and isn't counted.
  if (!bar || bar->WorldPositionY() > 100) {  // parked
    co_await PopHeartTo(transform, 0);
    Leave(false);
    co_return;
  }
  for (auto& picture : GetComponents<SpriteRenderer>()) picture->sortingOrder = frontmostOrder;
  for (auto& group : GetComponents<SortingGroup>()) group->sortingOrder = frontmostOrder;
  // It gives up once the slot is one unit farther off than at first. The heart is counted in
  // either case.
  co_await FlyToSlot(transform, animationSpeed, initialDistance, initialDistance + 1, INFINITY);
  AddHearts(1);
  Leave(true);
}

void FlyingHeart::Fade(float speed) {
  object.SetDoNotSave(neverSaved);
  StopAllRoutines();
  StartRoutine(IE_Fade(speed));
}

Routine FlyingHeart::IE_Fade(float speed) {
  ShowSprites();
  // A speed of 6 takes a sixth of a second, and 0 or less takes no time.
  co_await Over(speed > 0 ? 1 / speed : 0, [this](float share) {
    transform.SetLocalScale(Vector3{1, 1, 1} * Lerp(1.5f, 3, share));
    for (auto& picture : GetComponents<SpriteRenderer>()) picture->color.a = 1 - share;
  });
  Destroy(&object);
}

void FlyingHeart::SwitchSprites(bool shown) {
  for (auto& picture : GetComponents<SpriteRenderer>()) picture->SetEnabled(shown);
}

// ---- In the rooms

void TYEHeart::OnCreated() {
  FlyingHeart::OnCreated();
  // Noted before any flight, for EnableMe to put the heart back there.
  _startPosition = LocalPosition3();
  PutOnLayer(object, SpriteLayer::S_INTERACTIVE);
  Enlist(&innactiveHearts);
  SetCollider(false);
  HideSprites();
}

void TYEHeart::GenereateHearts() {
  if (!TYGiftsManager::IsAnyLeft()) return;
  // Adds three at most and stops at five active: with four showing, one more comes. EnableMe moves
  // the picked heart to the other list, so both sizes change with each pass.
  for (int more = 0; more < 3 && activeHearts.size() < 5 && !innactiveHearts.empty(); ++more) {
    auto heart = Pick(innactiveHearts);
    heart->EnableMe();
  }
}

void TYEHeart::Disable() {
  for (auto* list : {&innactiveHearts, &activeHearts}) {
    // Both lists end up empty, so GenereateHearts finds nothing to show afterwards.
    for (auto& heart : std::exchange(*list, {})) {
      if (heart) heart->SetActive(false);
    }
  }
}

void TYEHeart::EnableMe() {
  // Ends what is left of an earlier flight, which would go on moving the heart.
  StopAllRoutines();
  transform.SetLocalPosition(_startPosition);
  transform.SetLocalScale({1, 1, 1});
  Enlist(&activeHearts);
  SetCollider(true);
  ShowSprites();
}

void TYEHeart::Leave(bool isCounted) {
  if (isCounted) Enlist(&innactiveHearts);
  HideSprites();
}

void TYEHeart::Fade(float speed) {
  Enlist(nullptr);  // or it might be picked to show, and stay
  FlyingHeart::Fade(speed);
}

void TYEHeart::Enlist(std::vector<Ref<TYEHeart>>* list) {
  // Taken out of both lists before it is added to one, a heart is never listed twice. Entries
  // whose heart is gone are dropped on the way.
  for (auto* each : {&activeHearts, &innactiveHearts})
    std::erase_if(*each, [this](auto& heart) { return !heart || heart.Get() == this; });
  if (list) list->push_back(*this);
}

// ---- Of the day

Routine TYEDayHeart::YGoToMenu() {
  if (TYHeartsUI::Instance()) TYHeartsUI::Instance()->OpenHeartBar();
  for (auto& picture : GetComponents<SpriteRenderer>()) {
    picture->SetSortingLayerName("S_DRAGGABLE");
    picture->sortingOrder = frontmostOrder;
  }
  co_await PopHeartTo(transform, 0.2f);
  co_await PopHeartTo(transform, 1);
  // From here on it moves with the camera, so the distance is measured after this.
  TYUtilities::SetParent(*this, TYCameraBounds::Instance());
  float initialDistance = DistanceToSlot(transform);
  // The size is capped at 1, and the flight is given up at twice the first distance. No heart is
  // added here.
  co_await FlyToSlot(transform, animationSpeed, initialDistance, 2 * initialDistance, 1);
  Destroy(&object);
}

}
