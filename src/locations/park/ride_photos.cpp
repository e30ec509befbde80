/*
 * Takes pictures of riders, shows them on a booth's screen and prints them. A press only makes the
 * spawner produce a print; the picture is put on it when the spawner reports it, and the screen is
 * cleared in the same step. The wheel's booth adds a list of pictures to leaf through, and drops
 * each one as it is printed. Beside a spawner, the saver waits until the frame ends and then
 * stores the print's picture as text in its data holder.
 */
#include "locations/park/ride_photos.h"

#include "core/listen_once.h"
#include "core/pool/click_spawner.h"
#include "core/reports/logging.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "locations/park/wheel.h"
#include "save/sharing.h"

namespace Tillory::Custom {

static Ref<SpriteRenderer> PictureOf(const TYDraggableObject& print) {
  auto sprites = print.Sprites();
  return sprites ? sprites->MainSprite() : nullptr;
}

// ---- Cameras

Ref<Sprite> RideCamera::TakePicture() {
  // The multipliers stretch the template's size, and fractions are cut off: 300 by 200 with 1.5
  // and 1 gives 450 by 200.
  if (!Needs(templateSprite, "templateSprite")) return nullptr;
  int width = 0, height = 0;
  GetSpriteSizes(*templateSprite, width, height);
  return Capture(static_cast<int>(widthMultiplier * static_cast<float>(width)),
                 static_cast<int>(heightMultiplier * static_cast<float>(height)), static_cast<float>(quality));
}

void TYCFrosk1SurfUpCapture::Capture() {
  auto picture = TakePicture();
  auto booth = photoBooth.GetTarget<TYCFrosk1SurfUpPhotoBooth>();
  if (picture && Needs(booth, "photoBooth")) booth->SetScreen(picture);
}

// ---- The boat's booth

void TYCFrosk1SurfUpPhotoBooth::OnStarted() {
  // Listening again after a load is harmless, since Listen removes a handler before adding it. It
  // is needed because the spawner is looked up anew and may be another one by then.
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCFrosk1SurfUpPhotoBooth::OnAfterLoad);
  SetListeners(true);
}

void TYCFrosk1SurfUpPhotoBooth::SetListeners(bool value) {
  if (trigger) Listen(value, trigger->OnPointerDown, *this, &TYCFrosk1SurfUpPhotoBooth::PrintPhoto);
  if (auto spawner = rSpawner.GetTarget<TYSpawnerBase>())
    Listen(value, spawner->OnDraggableSpawned, *this, &TYCFrosk1SurfUpPhotoBooth::Spawner_OnDraggableSpawned);
}

void TYCFrosk1SurfUpPhotoBooth::SetScreen(const Ref<Sprite>& sprite) {
  if (screen) screen->sprite = sprite;
}

void TYCFrosk1SurfUpPhotoBooth::PrintPhoto() {
  auto spawner = rSpawner.GetTarget<TYClickSpawner>();
  // A sprite with "transparent" in its name counts as an empty screen.
  if (screen && screen->sprite && spawner && screen->sprite->name.find("transparent") == std::string::npos)
    spawner->GenerateNewItem();
}

void TYCFrosk1SurfUpPhotoBooth::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& print) {
  if (auto picture = PictureOf(print); picture && screen) picture->sprite = screen->sprite;
  // With the screen empty, PrintPhoto refuses the next press, so each picture is printed once.
  SetScreen(nullptr);
}

// ---- The wheel's booth

void TYCFrosk1WheelRoomPhotoBooth::SetListeners(bool value) {
  using Booth = TYCFrosk1WheelRoomPhotoBooth;
  TYCFrosk1SurfUpPhotoBooth::SetListeners(value);
  if (getCapturesTrigger)
    Listen(value, getCapturesTrigger->OnPointerDown, *this, &Booth::GetCapturesTrigger_OnPointerDown);
  if (buttonToLeft) Listen(value, buttonToLeft->OnPointerDown, *this, &Booth::ButtonToLeft_OnPointerDown);
  if (buttonToRight) Listen(value, buttonToRight->OnPointerDown, *this, &Booth::ButtonToRight_OnPointerDown);
}

// Works on a copy of the list, so leafing and printing here don't change what Captures returned.
void TYCFrosk1WheelRoomPhotoBooth::GetCapturesTrigger_OnPointerDown() {
  auto pictures = TYCFrosk1WheelCart::Captures();
  captures.assign(pictures.begin(), pictures.end());
  i = 0;
  ShowCurrent();
}

void TYCFrosk1WheelRoomPhotoBooth::ButtonToLeft_OnPointerDown() {
  if (TryDecreaseIndex()) ShowCurrent();
}

void TYCFrosk1WheelRoomPhotoBooth::ButtonToRight_OnPointerDown() {
  if (TryIncreaseIndex()) ShowCurrent();
}

// An index past the end, as with an empty list, clears the screen with an empty photograph.
void TYCFrosk1WheelRoomPhotoBooth::ShowCurrent() { SetScreen(i < captures.size() ? captures[i] : KeptPhotograph()); }

// Goes round: with 3 pictures, 2 is followed by 0. An empty list gives false and index 0.
bool TYCFrosk1WheelRoomPhotoBooth::TryIncreaseIndex() {
  i = captures.empty() ? 0 : (i + 1) % captures.size();
  return !captures.empty();
}

bool TYCFrosk1WheelRoomPhotoBooth::TryDecreaseIndex() {
  // The size is added first because the index is unsigned and can't go below zero: with 3
  // pictures, 0 becomes (0 + 3 - 1) % 3 = 2.
  i = captures.empty() ? 0 : (i + captures.size() - 1) % captures.size();
  return !captures.empty();
}

void TYCFrosk1WheelRoomPhotoBooth::Spawner_OnDraggableSpawned(Sender sender, TYDraggableObject& print) {
  // Must come first, as it copies the picture from the screen before the list changes.
  TYCFrosk1SurfUpPhotoBooth::Spawner_OnDraggableSpawned(sender, print);
  if (i >= captures.size()) return;
  captures.erase(captures.begin() + static_cast<std::ptrdiff_t>(i));
  if (TryIncreaseIndex()) ShowCurrent();
}

// ---- What prints carry along

void TYCFrosk1SpawnerSpriteSaver::OnStarted() {
  if (!spawner) spawner = GetComponent<TYSpawnerBase>();
  if (Needs(spawner, "a spawner"))
    ListenOnce(spawner->OnDraggableSpawned, *this, &TYCFrosk1SpawnerSpriteSaver::Spawner_OnDraggableSpawned);
}

void TYCFrosk1SpawnerSpriteSaver::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& print) {
  if (object.IsActive()) StartRoutine(SaveTexture(print));
}

Routine TYCFrosk1SpawnerSpriteSaver::SaveTexture(Ref<TYDraggableObject> print) {
  co_await EndOfFrame();  // the booth has put the picture on it by then
  // The print may be gone once the frame has ended.
  auto data = print ? print->GetComponentBelow<Extensions::TYEDataHolder>(true) : nullptr;
  auto picture = data ? PictureOf(*print) : nullptr;
  if (!picture || !picture->sprite) co_return;
  constexpr char digits[] = "0123456789abcdef";
  data->strings.clear();
  // Two digits for each byte, so the text is twice as long as the JPEG: 171 gives 10 and 11,
  // written "ab". The bytes have to be unsigned, or those above 127 would give negative places in
  // digits.
  for (unsigned char each : picture->sprite->texture->EncodeJpg()) {
    data->strings += digits[each / 16];
    data->strings += digits[each % 16];
  }
  TYCDebugLogDisplayer::OwnPrinter(data->strings);
}

}
