/*
 * Drives the logos, pictures and cabinets of the shops, each type by itself. The logos, the
 * swinging painting and the goods cabinet ignore presses while their motion runs, so two motions
 * do not pull at one object. The goods cabinet keeps the most state: categoryIndex and pageIndex
 * name the page in view, MovePage and MoveCategory change them, and Slide exchanges the two pages.
 * The last type ties a sprite to whether a spawner has items left.
 */
#include "locations/beauty_contest/shops.h"

#include "core/motions.h"
#include "core/pool/click_spawner.h"
#include "core/reports/logging.h"
#include "core/rest.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::BeautyContest {

// ---- The flower shop's logo

void TYCBeautyContestFlowerShopLogo::OnStarted() { YChangeColor(); }

void TYCBeautyContestFlowerShopLogo::OnPointerDown(Sender, Vector2) {
  // The check for an empty list also keeps the remainder below from dividing by zero.
  if (fading.IsOn() || flowerColors.empty()) return;
  currentColorIndex = (currentColorIndex + 1) % flowerColors.size();
  YChangeColor();
}

void TYCBeautyContestFlowerShopLogo::YChangeColor() {
  // Presses are shut out for just as long as the tints take.
  fading.For(fadeTime);
  for (auto& item : itemsToChange) {
    if (item && !flowerColors.empty()) StartRoutine(TintTo(item, flowerColors[currentColorIndex], fadeTime));
  }
}

// ---- The make-up shop's logo

void TYCBeautyContestMakeupStoreLogo::OnStarted() { RestsHere(objectToAnimate->transform); }

void TYCBeautyContestMakeupStoreLogo::OnPointerDown(Sender, Vector2) {
  if (!rocking.IsRunning() && !rotations.empty()) rocking = StartRoutine(Rock());
}

Routine TYCBeautyContestMakeupStoreLogo::Rock() {
  size_t step = 0;
  do {
    // The step moves on before it is used, so three rotations play as 1, 2, 0. Entry 0 comes last
    // and ends the loop.
    step = (step + 1) % rotations.size();
    float angle = rotations[step];
    // Its way back to rest is a mere twitch.
    float lean = objectToAnimate ? objectToAnimate->transform.LocalRotation().z : 0;
    // A turn that gives false ends the rocking at once, without a burst or further steps.
    if (!co_await TurnTo(objectToAnimate, angle, timeBetweenSteps * std::abs(lean - angle))) co_return;
    // A negative angle picks the right burst and a positive one the left; an angle of 0 and the
    // closing step have none.
    auto& burst = angle < 0 ? psInstRight : psInstLeft;
    if (step != 0 && angle != 0 && burst) burst->Play();
  } while (step != 0);
}

// ---- Pictures

void TYCBeautyContestSwingPainting::OnStarted() {
  auto item = itemToSwing.Target();
  if (!Needs(item, "itemToSwing")) return;
  RestsHere(item->transform);
  // Read before the first swing, so that each swing can end at the angle the picture started with.
  originalRotation = item->transform.LocalAngle();
}

void TYCBeautyContestSwingPainting::OnPointerDown(Sender, Vector2) {
  if (auto item = itemToSwing.Target(); item && !swinging.IsRunning()) swinging = StartRoutine(Swing(item));
}

Routine TYCBeautyContestSwingPainting::Swing(Ref<SceneObject> item) {
  co_await TurnTo(item, minimumRotation, totalDuration / 4);
  // This turn crosses the whole range and gets half the time: a total of 2 seconds is split into
  // 0.5, 1 and 0.5.
  co_await TurnTo(item, maximumRotation, totalDuration / 2);
  co_await TurnTo(item, originalRotation, totalDuration / 4);
}

void TYCBeautyContestFadeInOnHold::OnPointerDown(Sender, Vector2) {
  if (!spriteToFade) return;
  float& alpha = spriteToFade->color.a;
  // This is a reference into the sprite's own colour, so a picture that is almost full turns clear
  // at once and fades in anew.
  if (alpha >= 0.95f) alpha = 0;
  // From an alpha of 0.4 the fade takes 0.6 of fadeInTime, which keeps its pace the same from any
  // start.
  StartRoutine(FadeTo(spriteToFade, 1, (1 - alpha) * fadeInTime));
}

// ---- Stickers

void TYCBeautyContestStickerCabinet::OnStarted() {
  // With three pages a start of 5 becomes 2. With no pages the inner max keeps the upper bound at
  // 0, since clamp needs it not to be below the lower one.
  ShowPage(std::clamp(pageToStartOn, 0, std::max(static_cast<int>(pagesToScroll.size()) - 1, 0)));
  if (!leftArrow || !rightArrow)
    return TYCDebugLogDisplayer::OwnPrinterError("Null Reference: Left and Right arrows are not assigned!");
  for (auto& arrow : {leftArrow, rightArrow})
    arrow->OnPointerDown.Add(*this, &TYCBeautyContestStickerCabinet::OnPointerDownHandler);
}

void TYCBeautyContestStickerCabinet::OnPointerDownHandler(Sender sender, Vector2) {
  int pages = static_cast<int>(pagesToScroll.size());
  // Left adds pages - 1 instead of taking 1 away, so the sum never goes negative: with four pages,
  // 0 leads to 3.
  int step = leftArrow == sender.As<TYClickableObject>() ? pages - 1 : 1;
  if (pages > 0) ShowPage((pageIndex + step) % pages);
}

void TYCBeautyContestStickerCabinet::ShowPage(int page) {
  constexpr float away = 200;
  pageIndex = page;
  for (int i = 0; i < std::ssize(pagesToScroll); ++i) {
    auto target = pagesToScroll[static_cast<size_t>(i)].Target();
    if (!target) continue;
    Vector3 place = target->transform.LocalPosition();
    // Pages are not switched off but moved 200 up, and x and z keep their values.
    target->transform.SetLocalPosition({place.x, i == page ? 0 : away, place.z});
  }
}

// ---- Goods

constexpr Vector3 away{0, 100, 0};

void TYCBeautyContestCategoryCabinetController::OnEnabled() {
  categories = {baskets, wrappings, boxes, bows};
  // Without empty categories, Page() and MoveCategory can rely on each one having a page.
  std::erase_if(categories, [](auto& category) { return category.pages.empty(); });
  for (auto& category : categories) {
    for (auto& page : category.pages) {
      if (page) page->transform.SetLocalPosition(away);
    }
  }
  // All pages have just been put away, so the current one has to be brought back last.
  if (auto page = Page()) page->transform.SetLocalPosition({});
}

void TYCBeautyContestCategoryCabinetController::OnStarted() {
  using Cabinet = TYCBeautyContestCategoryCabinetController;
  // Page() reads the categories that OnEnabled filled. Without a page no button is heard, so the
  // handlers can count on at least one category.
  if (!Needs(Page(), "pages")) return;
  if (auto wheel = categoryWheel.Target()) wheel->transform.SetLocalAngle(0);  // it was saved with another kind
  auto listen = [this](const RComponent& button, auto handler) {
    // A missing button is passed over, and the others still work.
    if (auto clickable = button.GetTarget<TYClickableObject>(); Needs(clickable, "its buttons"))
      clickable->OnPointerDown.Add(*this, handler);
  };
  listen(categoryWheelBttn, &Cabinet::CategoryWheelBttn_OnPointerDown);
  listen(leftButton, &Cabinet::LeftButton_OnPointerDown);
  listen(rightButton, &Cabinet::RightButton_OnPointerDown);
}

void TYCBeautyContestCategoryCabinetController::CategoryWheelBttn_OnPointerDown() {
  if (!sliding.IsRunning()) MoveCategory(MoveDirection::Right);
}

void TYCBeautyContestCategoryCabinetController::LeftButton_OnPointerDown() {
  if (!sliding.IsRunning()) MovePage(MoveDirection::Left);
}

void TYCBeautyContestCategoryCabinetController::RightButton_OnPointerDown() {
  if (!sliding.IsRunning()) MovePage(MoveDirection::Right);
}

Ref<SceneObject> TYCBeautyContestCategoryCabinetController::Page() const {
  return categoryIndex < categories.size() ? categories[categoryIndex].pages[pageIndex] : nullptr;
}

void TYCBeautyContestCategoryCabinetController::MovePage(MoveDirection direction) {
  bool isBack = direction == MoveDirection::Left;
  // At either end of a category the move goes on into its neighbour: with three pages, right from
  // page 2 finds 2 + 1 >= 3.
  if (isBack ? pageIndex == 0 : pageIndex + 1 >= categories[categoryIndex].pages.size()) return MoveCategory(direction);
  // Page() follows the indexes, so the old page must be fetched before they change.
  auto outgoing = Page();
  isBack ? --pageIndex : ++pageIndex;
  sliding = StartRoutine(Slide(outgoing, Page(), direction));
}

void TYCBeautyContestCategoryCabinetController::MoveCategory(MoveDirection direction) {
  bool isBack = direction == MoveDirection::Left;
  PlaySound(wheelRotateSound);
  auto outgoing = Page();
  // Going back adds size - 1 to stay above zero: with four categories, 0 leads to 3.
  categoryIndex = (categoryIndex + (isBack ? categories.size() - 1 : 1)) % categories.size();
  // Going back lands on the last page, so left retraces the pages that right went through.
  pageIndex = isBack ? categories[categoryIndex].pages.size() - 1 : 0;
  float angle = 90 * static_cast<float>(categoryIndex);
  if (auto wheel = categoryWheel.Target()) StartRoutine(TurnTo(wheel, angle, moveDuration));
  // The wheel turns for the same moveDuration, so guarding the slide alone covers both motions.
  sliding = StartRoutine(Slide(outgoing, Page(), direction));
}

Routine TYCBeautyContestCategoryCabinetController::Slide(Ref<SceneObject> outgoing, Ref<SceneObject> incoming,
                                                         MoveDirection direction) {
  float way = moveAmount * static_cast<float>(direction);
  // The new page starts at -way and the old one ends at way, so both travel in the same direction.
  if (incoming) incoming->transform.SetLocalPosition({-way, 0, 0});
  StartRoutine(MoveLocalTo(incoming, {0, 0}, moveDuration));
  // Both moves take equally long, so waiting for the old page is enough.
  co_await MoveLocalTo(outgoing, {way, 0}, moveDuration);
  // With a single page in a single category both are the same object, which must stay in view.
  if (outgoing && outgoing != incoming) outgoing->transform.SetLocalPosition(away);
}

void TYCBeautyContestClickSpawnerEmptySprite::OnStarted() {
  // The events tell only of later changes, so the first state is read from the count.
  spriteToDisable->SetEnabled(spawner->AvailItemsCount() > 0);
  spawner->OnRanOutOfItems.Add(*this, &TYCBeautyContestClickSpawnerEmptySprite::HandleRanOutOfItems);
  spawner->OnHaveItemsAgain.Add(*this, &TYCBeautyContestClickSpawnerEmptySprite::HandleHaveItemsAgain);
}

}
