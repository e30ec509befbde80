/*
 * Keeps the stickers on a strip that scrolls by columns, and puts their pictures on cars. The
 * strip's socket gives a sticker its place by name, and ShowPage lets fingers reach those in the
 * window. Dropped on a car, a sticker leaves its sprites there and goes back through the strip it
 * remembers. Decorations work apart from this: they only preview themselves on the cars while
 * held.
 */
#include "locations/garage/stickers.h"

#include "core/optional_parts.h"
#include "core/rewards/gifts.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "engine/time/tween.h"
#include "locations/garage/car.h"

namespace Tillory::Custom {

// ---- The strip

static constexpr float columnWidth = 1.3f, scrollSeconds = 0.5f;

Routine TYCGarageStickerScroller::OnStarted() {
  scrollPos = 0;
  scroller->SetLocalPosition(Place());
  Socket()->draggableIgnoreInterogations.Add(*this, &TYCGarageStickerScroller::IgnoreInterogation);
  co_await EndOfStart();
  // Until now OnReceivedObject has left ShowPage alone; this one call makes up for it.
  isReady = true;
  ShowPage();
}

bool TYCGarageStickerScroller::IgnoreInterogation(TYDraggableObject& toy, Vector2) const {
  return std::ranges::none_of(names, [&](auto& name) { return toy.object.name.find(name) != std::string::npos; });
}

void TYCGarageStickerScroller::OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  // An unknown name gives the length of names, so pos must be no longer than names for the check
  // below to skip it.
  auto place = std::ranges::find(names, toy.object.name) - names.begin();
  if (place < std::ssize(pos)) toy.transform.SetLocalPosition(pos[static_cast<size_t>(place)]);
  toy.transform.SetLocalScale({1, 1, 1});  // a save may have met it as it appeared
  if (auto sticker = toy.GetComponent<TYCGarageSticker>()) sticker->strip = *this;
  if (isReady) ShowPage();
}

void TYCGarageStickerScroller::TakeBack(TYDraggableObject& sticker) {
  // Receive comes before the shrinking, because OnReceivedObject sets the scale to 1. A sticker
  // that is refused is left as it is.
  if (!Socket()->Receive(sticker, {.playSound = false})) return;
  sticker.transform.SetLocalScale({0.01f, 0.01f, 1});
  Tween::ScaleTo(sticker.object, {.value = Vector3{1, 1, 1}, .time = 0.4f, .easetype = Ease::easeOutBack});
}

// With two columns hidden, x is -0.04 - 2 * 1.3 = -2.64.
Vector2 TYCGarageStickerScroller::Place() const { return {-0.04f - columnWidth * static_cast<float>(scrollPos), 0}; }

bool TYCGarageStickerScroller::ScrollBy(int columns) {
  // On page 5 a step of 1 is clamped to 5 again, so nothing moves and the button shows no arrow.
  int page = Clamp(scrollPos + columns, 0, lastPage);
  if (page == scrollPos) return false;
  scrollPos = page;
  Tween::MoveTo(scroller->object, {.x = Place().x, .time = scrollSeconds, .easetype = Ease::linear, .islocal = true});
  // Judges by where the strip will be, not by where the tween has got to.
  ShowPage();
  return true;
}

void TYCGarageStickerScroller::ShowLastPage() {
  scrollPos = lastPage;
  // A scroll still running would carry the strip back to its older target.
  Tween::Stop(scroller->object);
  scroller->SetLocalPosition(Place());
  ShowPage();
}

// A mask only hides the others: fingers would still find them.
void TYCGarageStickerScroller::ShowPage() {
  constexpr float halfWindow = 2.6f;
  for (auto& toy : Socket()->DraggablesList()) {
    auto place = toy ? std::ranges::find(names, toy->object.name) - names.begin() : std::ssize(pos);
    if (place >= std::ssize(pos)) continue;
    // On page 0, a sticker at x = 2.5 is 2.46 from the middle and within reach; one at 3.9 is not.
    SetWithinReach(toy->object, std::abs(Place().x + pos[static_cast<size_t>(place)].x) < halfWindow);
  }
}

// ---- Its buttons, and its gift

static Ref<TYCGarageStickerScroller> StripOf(const Transform& scroller) {
  return scroller.GetComponentAbove<TYCGarageStickerScroller>();
}

void TYCGarageScroller::OnPointerDown(Sender, Vector2) {
  auto strip = StripOf(scroller->transform);
  if (!Needs(strip, "its strip") || !strip->ScrollBy(right ? -1 : 1)) return;
  // The ShowArrow of an earlier tap would otherwise hide the arrow too soon.
  StopAllRoutines();
  StartRoutine(ShowArrow());
}

Routine TYCGarageScroller::ShowArrow() {
  arrow->SetActive(true);
  // As long as the strip's tween, so both end together.
  co_await Seconds(scrollSeconds);
  ShowThing(arrow, false);
}

void TYCGarageStickerGiftFixer::OnStarted() {
  if (auto gift = giftItem->GetComponent<TYGiftItem>())
    gift->onGiftAllocated.Add(*this, &TYCGarageStickerGiftFixer::HandleGiftAllocated);
}

void TYCGarageStickerGiftFixer::HandleGiftAllocated() {
  if (auto strip = StripOf(*scroller)) strip->ShowLastPage();
}

// ---- On a car

void TYCGarageStickerSocket::OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  auto sticker = toy.GetComponent<TYCGarageSticker>();
  if (!sticker) return;
  if (stickerClosed) stickerClosed->sprite = sticker->stickerClosedSprite;
  if (stickerOpen) stickerOpen->sprite = sticker->stickerOpenSprite;
  if (!Needs(sticker->strip, "the strip of a sticker")) return socket.Discard(toy);
  // The car's socket gives it up before the strip's socket receives it.
  socket.Remove(toy);
  sticker->strip->TakeBack(toy);
}

void TYCGarageCarDecor::ShowPreview(const Ref<Sprite>& picture, float alpha) const {
  if (!carSpot.IsAssigned()) return;
  for (auto& car : carSpot.Target()->GetComponentsBelow<TYCGarageCarTire>()) {
    if (car->transform.ChildCount() == 0) continue;
    const Transform& places = car->transform.Child(0);
    // Cars may have fewer places than this decoration expects; those are passed over.
    if (placeOfSocketInSprites < 0 || placeOfSocketInSprites >= places.ChildCount()) continue;
    auto place = places.Child(placeOfSocketInSprites).GetComponent<SpriteRenderer>();
    if (!place) continue;
    // A null picture clears the preview, and the alpha of 1 that comes with it undoes the faint
    // 0.4.
    place->sprite = picture;
    place->color = {1, 1, 1, alpha};
  }
}

}
