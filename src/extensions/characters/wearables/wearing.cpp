/*
 * Gives worn things their common tools. A Wearer finds out from a slot whose it is, and the
 * sorting calls go on to that character or mannequin. The free functions shut hands, switch a
 * toy's colliders and drop what comes off beside its wearer. WearFade and WearPreview run routines
 * on their owner and keep the handle, so that a new one can replace the old; a preview also lists
 * the pictures it hid, to give back just those.
 */
#include "extensions/characters/wearables/wearing.h"

#include "core/rooms/camera_manager.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/mannequin.h"
#include "save/travel/share_item.h"

namespace Tillory::Extensions {

// The mannequin is looked for only when there is no character, so at most one of the two is set,
// and at most one branch of SortHead runs.
Wearer::Wearer(const Component& slot) : character(slot.GetComponentAbove<TYECharacterController>()) {
  if (!character) mannequin = slot.GetComponentAbove<TYECharacterMannequin>();
}

CharacterSocketData* Wearer::Slots() const {
  return character ? &character->socketData : mannequin ? &mannequin->socketData : nullptr;
}

CharacterBodyType Wearer::BodyType() const {
  return character ? character->bodyType : mannequin ? mannequin->bodyType : CharacterBodyType::Adult;
}

CharacterGender Wearer::Gender() const { return character ? character->gender : CharacterGender::Male; }

void Wearer::SortHead(const Ref<TYEHat>& hat, const Ref<TYEMask>& mask, const Ref<TYEWig>& wig) const {
  if (character) character->SortHatMaskAndWig(hat, mask, wig);
  if (mannequin) mannequin->SortHatAndMask(hat, mask, wig);
}

void Wearer::SortShoesAndGloves() const {
  if (auto* slots = Slots()) slots->SortShoesAndGloves();
}

// Several may lock the same hand. If A and B have both locked it, A's unlocking leaves B's pair in
// the list and the hand still takes 0 items; when B unlocks too, it takes 2 again.
void LockHand(const Ref<TYSocket>& hand, Component& by, bool isLocked) {
  static std::vector<std::pair<Ref<TYSocket>, Ref<Component>>> locks;
  if (!hand) return;
  if (isLocked) hand->DiscardAll();
  // The caller's old pair goes first, so locking twice counts once. Pairs whose hand or locker is
  // gone go as well, or a vanished locker would keep the hand shut.
  std::erase_if(locks,
                [&](auto& lock) { return !lock.first || !lock.second || (lock.first == hand && lock.second == by); });
  if (isLocked) locks.emplace_back(hand, by);
  hand->maxAcceptedItems = std::ranges::any_of(locks, [&](auto& lock) { return lock.first == hand; }) ? 0 : 2;
}

void SwitchToyColliders(TYDraggableObject& toy, bool isOn) {
  for (auto& collider : {toy.Physics()->DraggableCollider(), toy.Physics()->SupportCollider()}) {
    if (collider) collider->SetEnabled(isOn);
  }
}

void RefitToyColliders(TYDraggableObject& toy) {
  toy.Physics()->UpdateDragCollider();
  toy.Physics()->UpdateSupportCollider();
}

// To the right, to the left, further to the right ...
static void StepAside(TYDraggableObject& item, TYDraggableObject& wearer, float top, float bottom) {
  constexpr float step = 0.9f;
  auto* room = TYCameraManager::Instance()->CurrentRoom();
  for (int place = 0; place < 6; ++place) {
    // The six places are 0.9, -0.9, 1.8, -1.8, 2.7 and -2.7 from the wearer. The first free one
    // wins; if there is none, the item keeps its x.
    float x = wearer.WorldPositionX() + step * static_cast<float>(1 + place / 2) * (place % 2 ? -1.f : 1.f);
    if (room && (x < room->leftLimit + step || x > room->rightLimit - step)) continue;
    // Also what is still falling there.
    auto hits = Physics::BoxCastAll({x, (top + bottom) / 2}, {step / 2, top - bottom}, 0, {}, 0,
                                    TYCameraManager::Instance()->interactiveLayer);
    bool isFree = std::ranges::none_of(hits, [&](auto& hit) {
      auto toy = hit.object->template GetComponentAbove<TYDraggableObject>();
      return toy && toy != item && !toy->transform.IsBelow(wearer.transform);
    });
    if (isFree) return item.SetWorldPositionX(x);
  }
}

// Half beside a chair's board it would hang in the air.
static void ClearBoard(TYDraggableObject& item) {
  constexpr float gap = 0.05f;
  auto ground = item.Physics()->PlacementHit();
  auto support = item.Physics()->SupportCollider();
  if (!ground || !support) return;
  const Bounds board = ground->Collider()->Bounds(), own = support->Bounds();
  const float way = (board.size.x + own.size.x) / 2 + gap;
  // With its centre over the board it stays. Otherwise it moves clear of the edge: for a board 1
  // wide and an item 0.5 wide, way is 0.8, so one at 0.6 from the middle goes to 0.8.
  if (std::abs(own.center.x - board.center.x) < board.size.x / 2) return;
  item.SetWorldPositionX(board.center.x + (own.center.x < board.center.x ? -way : way));
}

void FallPastWearer(TYDraggableObject& item, TYDraggableObject& wearer) {
  // These start the wrong way round, so that without any collider top stays below bottom and
  // nothing moves.
  float top = -INFINITY, bottom = INFINITY;
  for (auto& collider : {wearer.Physics()->DraggableCollider(), wearer.Physics()->SupportCollider()}) {
    if (!collider) continue;
    top = std::max(top, collider->Bounds().Max().y);
    bottom = std::min(bottom, collider->Bounds().Min().y);
  }
  if (top < bottom) return;
  StepAside(item, wearer, top, bottom);
  ClearBoard(item);
  item.IgnoreHeightInterval(top, bottom - 0.01f, wearer);
}

SceneObject& CopyUnsaved(SceneObject& original, Transform& parent) {
  SceneObject& copy = Copy(original, &parent);
  copy.SetDoNotSave(neverSaved);
  copy.transform.SetLocalPosition({});
  copy.transform.SetLocalRotation({});
  for (auto& share : copy.GetComponentsBelow<TYShareItem>(true)) DestroyNow(share);
  return copy;
}

// ---- Fading

// True when all of them are there.
static bool StepOpacity(const std::vector<Ref<SpriteRenderer>>& pictures, float alpha, float step) {
  bool isThere = true;
  for (auto& picture : pictures) {
    if (!picture) continue;
    // At a speed of 8 and 60 frames a second a step is about 0.13, so going from 1 to 0.4 takes
    // five. The last step gives alpha itself, which is why the exact comparison below works; an
    // infinite step gets there at once.
    picture->color.a = Clamp(alpha, picture->color.a - step, picture->color.a + step);
    isThere &= picture->color.a == alpha;
  }
  return isThere;
}

static Routine FadeWorn(std::vector<Ref<SpriteRenderer>> pictures, float alpha, float speed) {
  while (!StepOpacity(pictures, alpha, speed * Clock::FrameSeconds())) co_await NextFrame();
}

void WearFade::Start(const Ref<SceneObject>& pictures, float alpha, float speed) {
  // Otherwise two fades could pull the same pictures in opposite directions.
  owner.StopRoutine(std::exchange(fading, {}));
  auto all = (pictures ? *pictures : owner.object).GetComponentsBelow<SpriteRenderer>(true);
  if (speed > 0 && owner.object.IsActive()) {
    fading = owner.StartRoutine(FadeWorn(std::move(all), alpha, speed));
  } else {
    StepOpacity(all, alpha, INFINITY);
  }
}

// ---- The preview

// It is out of sight at once, and of the way of whoever looks for what is worn.
static void RemovePreviewCopy(const Ref<SceneObject>& copy) {
  if (!copy) return;
  copy->SetActive(false);
  Destroy(copy);
}

SceneObject& WearPreview::Show(Transform& parent) {
  RemovePreviewCopy(copy);
  // The copy is made from the owner as it is at this moment, so its sprites and colours must be
  // set before.
  copy = CopyUnsaved(owner.object, parent);
  // "Wig(Clone)" becomes "Wig(Preview)", and a name without "(Clone)" is kept whole. IsCopy knows
  // copies by this mark.
  copy->name = copy->name.substr(0, copy->name.find("(Clone)")) + "(Preview)";
  if (auto toy = copy->GetComponent<TYDraggableObject>()) SwitchToyColliders(*toy, false);
  return *copy;
}

static void ShowWornAgain(const std::vector<Ref<SpriteRenderer>>& pictures) {
  for (auto& picture : pictures) {
    if (picture) picture->SetEnabled(true);
  }
}

static Routine ShowWhenTakenOut(Ref<TYDraggableObject> worn, std::vector<Ref<SpriteRenderer>> pictures) {
  for (int handovers = worn->Handovers(); worn && worn->Handovers() == handovers;) co_await NextFrame();
  ShowWornAgain(pictures);
}

void WearPreview::HideWorn(TYSocket& slot) {
  slot.RemoveNulls();
  auto worn = slot.FirstChild();
  if (!worn) return;
  Hide(worn->GetComponentsBelow<SpriteRenderer>(true));
  owner.StopRoutine(watching);
  // The routine gets its own copy of the list, so pictures that Hide adds later wait for
  // ShowHidden.
  watching = owner.StartRoutine(ShowWhenTakenOut(worn, hidden));
}

void WearPreview::Hide(const std::vector<Ref<SpriteRenderer>>& pictures) {
  for (auto& picture : pictures) {
    // What was already off isn't remembered, so ShowHidden doesn't turn it on.
    if (!picture || !picture->IsEnabled()) continue;
    picture->SetEnabled(false);
    hidden.push_back(picture);
  }
}

void WearPreview::ShowHidden() {
  owner.StopRoutine(std::exchange(watching, {}));
  ShowWornAgain(std::exchange(hidden, {}));
}

void WearPreview::End() {
  RemovePreviewCopy(std::exchange(copy, nullptr));
  ShowHidden();
}

// Goes by the names of the slot's direct children, so it also finds copies that no WearPreview
// holds any more.
void WearPreview::Clear(const TYSocket& slot) {
  for (Transform* child : slot.transform.Children()) {
    if (IsCopy(child->object)) RemovePreviewCopy(child->object);
  }
}

}
