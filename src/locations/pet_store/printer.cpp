/*
 * Hides each new item while the printing sound plays and shows it two seconds later, or sooner if
 * a save or the next item comes first.
 */
#include "locations/pet_store/printer.h"

#include "core/pool/click_spawner.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom::Petstore {

static constexpr float printingSeconds = 2, coolingSeconds = 2;

void TYCPetstoreLaserPrinter::OnStarted() {
  if (!Needs(Fill(spwner), "the spawner beside it")) return;
  // Two seconds of printing and two of cooling make a fixed gap of 4.
  spwner->TimeBetweenSpawnsStart = spwner->TimeBetweenSpawnsEnd = printingSeconds + coolingSeconds;
  spwner->OnDraggableSpawned.Add(*this, &TYCPetstoreLaserPrinter::HandleSpawn);
}

Routine TYCPetstoreLaserPrinter::HandleSpawn(Sender, TYDraggableObject& item) {
  Show();
  auto sheet = printed = item.Handle<TYDraggableObject>();
  item.SetActive(false);
  printing.SetVolume(onSpawnSoundVolume);
  printing.KeepPlaying();
  co_await Seconds(printingSeconds);
  // By now a save may have shown this sheet, or a later one may be inside, which must stay hidden.
  if (printed == sheet) Show();
}

// A save doesn't wait for it: hidden, it would be lost.
void TYCPetstoreLaserPrinter::Show() {
  if (auto sheet = std::exchange(printed, nullptr)) sheet->SetActive(true);
}

}
