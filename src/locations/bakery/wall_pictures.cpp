/*
 * Changes pictures on the wall: one frame swells at a tap, swaps its picture and shrinks again,
 * the other picks a random picture at its start.
 */
#include "locations/bakery/wall_pictures.h"

#include "core/motions.h"
#include "core/pick.h"

namespace Tillory::Custom {

void TYCBakeryMemories::OnPointerDown(Sender, Vector2) {
  // A second routine would fight over the scale and skip a picture.
  if (memory.IsRunning()) return;
  memory = StartRoutine(ChangeWallpaper());
  _audio.Play();
}

Routine TYCBakeryMemories::ChangeWallpaper() {
  SetScale({1, 1});
  co_await ScaleTo(transform, {1.2f, 1.2f}, 0.1f);
  // The swap comes at the largest size, halfway through the 0.2 seconds. With three sprites, 2 is
  // followed by 0.
  auto picture = GetComponentBelow<SpriteRenderer>();
  if (picture && !sprites.empty()) {
    currInt = (currInt + 1) % static_cast<int32_t>(sprites.size());
    picture->sprite = sprites[static_cast<size_t>(currInt)];
  }
  co_await ScaleTo(transform, {1, 1}, 0.1f);
}

void TYCBakeryMemories::OnBeforeSave() {
  // Otherwise a save in mid-swell could keep a scale such as 1.1.
  if (memory.IsRunning()) SetScale({1, 1});
}

}

namespace Tillory::Custom::Bakery {

void TYCDisplayRandomImage::OnStarted() {
  auto picture = GetComponent<SpriteRenderer>();
  if (picture && !imageList.empty()) picture->sprite = Pick(imageList);
}

}
