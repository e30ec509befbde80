/*
 * Looks after three paper things that share no state: a pack whose look follows the number of
 * sheets in its spawner's pool, a printer that gives a blank sheet a new picture, and a sticker
 * that grows to its full size. Printing is one routine, begun when a blank sheet comes in and
 * ended early when something is taken out.
 */
#include "locations/airport/paper.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Airport {

static Ref<SpriteRenderer> PictureOf(const TYDraggableObject& sheet) {
  return sheet.Sprites() ? sheet.Sprites()->MainSprite() : nullptr;
}

// ---- TYCAirportPaperPack

void TYCAirportPaperPack::OnStarted() {
  spawner->OnDraggableSpawned.Add(*this, &TYCAirportPaperPack::ChangeSprite);
  spawner->OnDraggableAdded.Add(*this, &TYCAirportPaperPack::ReceivedPaper);
}

void TYCAirportPaperPack::ReceivedPaper(Sender, TYBehaviour& thing) {
  auto sheet = thing.GetComponent<TYDraggableObject>();
  if (auto picture = sheet ? PictureOf(*sheet) : nullptr; picture && blankPaper) picture->sprite = blankPaper;
  ChangeSprite();
}

void TYCAirportPaperPack::ChangeSprite() {
  // Six sheets show the full pack, five down to one the half one, and none, or no pool, the empty
  // one.
  int left = spawner->poolTransform ? spawner->poolTransform->ChildCount() : 0;
  for (auto& [look, isShown] : {std::pair{&unopenedState, false},
                                {&fullState, left > 5},
                                {&halfState, left >= 1 && left <= 5},
                                {&emptyState, left == 0}}) {
    if (auto object = look->Target()) object->SetActive(isShown);
  }
}

// ---- TYCAirportPrinter

void TYCAirportPrinter::OnReceivedObject(TYSocket& slot, TYDraggableObject& sheet) {
  auto picture = PictureOf(sheet);
  // A printed sheet keeps its name, so its picture has to tell that it is no longer blank.
  bool isBlank =
      sheet.object.name.find("Blank_Paper") != std::string::npos && picture && picture->sprite != printedPaper;
  if (isBlank) {
    StartRoutine(PrintingProcess(sheet));  // also when the game was left meanwhile
  } else if (slot.IsPlayingSoundThisReceive()) {
    slot.Discard(sheet);  // or else it lay there at the start
  }
}

Routine TYCAirportPrinter::PrintingProcess(Ref<TYDraggableObject> sheet) {
  if (!printAnimSprites.empty()) printerSpr->sprite = printAnimSprites[0];
  for (int blinks = 0; blinks < 3; ++blinks) {
    led->sprite = ledOff;
    co_await Seconds(0.2f);
    led->sprite = ledOn;
    co_await Seconds(0.3f);
  }
  // The sheet may have gone during the blinking, which takes 1.5 seconds, so it is checked after
  // the waits.
  if (!sheet) co_return;
  auto hold = sheet->Physics()->DraggableCollider();
  // The sheet can't be grabbed until it has its new picture.
  if (hold) SwitchOff(*hold);
  Core::PlaySound(printingSound, {.is3D = true, .target = transform});
  for (auto& frame : printAnimSprites) {
    printerSpr->sprite = frame;
    co_await Seconds(0.4f);
  }
  if (!sheet) co_return;
  PictureOf(*sheet)->sprite = printedPaper;
  if (hold) SwitchOn(*hold);
}

void TYCAirportPrinter::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  // Otherwise the printer would go on working with an empty slot.
  StopAllRoutines();
  printerSpr->sprite = emptySprite;
}

// ---- TYCAirportStickerApplying

static constexpr Vector2 unrolled{5.37f, 4.55f};

void TYCAirportStickerApplying::OnStarted() {
  spriteR = GetComponent<SpriteRenderer>();
  if (!Needs(spriteR, "a picture")) return;
  if (std::exchange(apply, false)) spriteR->SetSize(unrolled);  // it was left on the way
}

Routine TYCAirportStickerApplying::Apply() {
  // A tap while the sticker is still growing ends here.
  if (!spriteR || std::exchange(apply, true)) co_return;
  // Seven squares from 0.6 to 4.2, one a frame, come before the final size.
  for (float size = 0.6f; size < unrolled.y; size += 0.6f) {
    spriteR->SetSize({size, size});
    co_await NextFrame();
  }
  spriteR->SetSize(unrolled);
  apply = false;
}

}
