/*
 * Shows one shelf of sweets and one page by moving the others far up instead of switching them
 * off. The buttons and a newly allocated gift both end in ChangeCategory; a gift also holds off
 * the buttons for half a second, so that its shelf stays in front. Whether the closed sign hangs
 * is worked out from where the sweets are, so pages must be moved before the sign is decided.
 */
#include "locations/school/gift_shop.h"

#include <cmath>

#include "core/lower_case.h"
#include "core/optional_parts.h"
#include "core/pool/constant_spawner.h"
#include "core/rewards/gifts.h"
#include "core/touch/clickable.h"
#include "core/utilities.h"
#include "extensions/behaviours/sockets/data_holder.h"

namespace Tillory::Custom {

using Extensions::TYEDataHolder;

static std::string KindIn(const std::string& text, const std::string& otherwise) {
  // The order decides when several fit: a text with both "doughnut" and "cone" gives "doughnut".
  // Capitals do not match.
  for (auto* kind : {"stick", "doughnut", "cone"}) {
    if (text.find(kind) != std::string::npos) return kind;
  }
  return otherwise;
}

Routine TYCSchoolGiftsManager::OnStarted() {
  co_await EndOfFrame();
  stickIceCream->OnPointerDown.Add(*this, &TYCSchoolGiftsManager::StickIceCream_OnPointerDown);
  doughnut->OnPointerDown.Add(*this, &TYCSchoolGiftsManager::Doughnut_OnPointerDown);
  coneIceCream->OnPointerDown.Add(*this, &TYCSchoolGiftsManager::ConeIceCream_OnPointerDown);
  leftArrow->OnPointerDown.Add(*this, &TYCSchoolGiftsManager::LeftArrow_OnPointerDown);
  rightArrow->OnPointerDown.Add(*this, &TYCSchoolGiftsManager::RightArrow_OnPointerDown);
  for (auto& gift : TYUtilities::FindAllComponentsOfType<TYGiftItem>())
    gift->onGiftAllocated.Add(*this, &TYCSchoolGiftsManager::HandleGiftAllocated);
  co_await Seconds(1);
  ShowPage(index);
  // The stored kind is brought down to one of the three known words; anything else becomes the
  // doughnuts.
  ChangeCategory(KindIn(ToLower(presentCategory), "doughnut"), false);
}

// ---- Kinds

// A sweet that flies in is put where the shelf in front is: that one stays until then.
void TYCSchoolGiftsManager::Choose(const std::string& category) {
  if (!arriving.IsOn()) ChangeCategory(category, false);
}

void TYCSchoolGiftsManager::ChangeCategory(const std::string& str, bool fromAllocate) {
  constexpr float putAway = 20;
  presentCategory = str;
  for (auto& shelf : categoryParents) {
    if (!shelf) continue;
    for (auto& sweet : shelf->GetComponentsBelow<TYConstantSpawner>()) SpreadOut(*sweet);
    bool isShown = HasWord(shelf->object.name, str);
    shelf->SetLocalPosition({0, isShown ? 0 : putAway});
    // For a gift the sign is left as HandleGiftAllocated set it, since the sweet may not be near
    // the shelf yet and would not be counted.
    if (isShown && !fromAllocate) ShowSign(*shelf);
  }
}

// It hangs there while nothing is to be seen, also on a page that is still empty.
void TYCSchoolGiftsManager::ShowSign(const Transform& shelf) {
  bool isEmpty = std::ranges::none_of(shelf.GetComponentsBelow<TYEDataHolder>(), [&](auto& sweet) {
    // Only sweets within 10 of the shelf's height count. Those on a page that is put away are 9999
    // higher and so do not keep the sign off.
    return std::abs(sweet->transform.Position().y - shelf.Position().y) < 10;
  });
  ShowThing(closedSign, isEmpty);
}

// In the bubble of the gift screen all three are one.
void TYCSchoolGiftsManager::SpreadOut(TYConstantSpawner& sweet) {
  auto& places = sweet.spawnTargets;
  if (places.size() > 1 && places[1]) places[1]->SetLocalPosition({0.69f, 0});
  if (places.size() > 2 && places[2]) places[2]->SetLocalPosition({1.35f, 0});
}

// ---- Pages

void TYCSchoolGiftsManager::Turn(int pages) {
  int count = objectsParent->ChildCount();
  // Without pages the remainder below would divide by zero.
  if (arriving.IsOn() || count == 0) return;
  // Adding count keeps the index from going negative: on page 0 of 3, the left arrow gives (0 - 1
  // + 3) % 3 = 2.
  index = (index + pages + count) % count;
  ShowPage(index);
  // The pages belong to the stick shelf, so that comes to the front, and the sign is decided anew
  // for the page just shown.
  ChangeCategory("stick", false);
}

void TYCSchoolGiftsManager::ShowPage(int pageIndex) {
  constexpr float putAway = 9999;
  for (int page = 0; page < objectsParent->ChildCount(); ++page)
    objectsParent->Child(page).SetLocalPosition({0, page == pageIndex ? 0 : putAway});
}

// ---- Gifts

void TYCSchoolGiftsManager::HandleGiftAllocated(Sender sender) {
  auto gift = sender.As<SceneObject>();
  auto holder = gift ? gift->GetComponent<TYEDataHolder>() : nullptr;
  auto sweet = gift ? gift->GetComponent<TYConstantSpawner>() : nullptr;
  if (!holder || !sweet) return;  // a gift of another place
  ShowThing(closedSign, false);
  SpreadOut(*sweet);
  std::string kind = KindIn(holder->strings, "");
  if (kind.empty()) return;
  arriving.For(0.5f);
  ChangeCategory(kind, true);
  // Number 1 is the first page and any other number the second. index stays as it is, so the
  // arrows go on from the page they last chose.
  if (kind == "stick") ShowPage(holder->ints == 1 ? 0 : 1);
}

}
