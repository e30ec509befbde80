#include "locations/preschool/printer.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/picture_row.h"

namespace Tillory::Custom {

Routine TYCPreschoolPrinter::OnStarted() {
  auto tray = rSocket.GetTarget<TYSocket>();
  if (tray) tray->OnRemovedObject.Add(*this, &TYCPreschoolPrinter::TakePrint);
  co_await EndOfStart();
  if (frames.empty() || animation.IsRunning()) co_return;
  // It may have been left in the middle of a run.
  if (auto shown = Shown()) shown->sprite = tray && tray->FirstToy() ? frames.back() : frames.front();
}

Ref<SpriteRenderer> TYCPreschoolPrinter::Shown() const {
  return rPrinter.IsAssigned() ? rPrinter.Target()->GetComponent<SpriteRenderer>() : nullptr;
}

void TYCPreschoolPrinter::Spawn(int32_t index) {
  PlaySound(sound);
  bool isKnown = index >= 0 && index < std::ssize(rPrintSpawners);
  auto button = isKnown ? rPrintSpawners[static_cast<size_t>(index)].GetTarget<TYClickableObject>() : nullptr;
  auto spawner = button ? button->GetComponent<TYClickSpawner>() : nullptr;
  bool hasSheet = spawner && spawner->poolTransform && spawner->poolTransform->ChildCount() > 0;

  auto tray = rSocket.GetTarget<TYSocket>();
  if (auto old = tray ? tray->FirstToy() : nullptr) {
    tray->Discard(old);
  } else if (tray && hasSheet) {
    PlayAnim(true);
  }
  // Nobody touches the button, so it may be one that waits for a finger to rest.
  if (hasSheet) button->SimulatePointerDown(button->WorldPosition());
}

// The last of two that come one upon the other counts.
void TYCPreschoolPrinter::PlayAnim(bool first) {
  if (!Needs(frames, "its row of pictures")) return;
  int last = static_cast<int>(frames.size()) - 1;
  StopRoutine(animation);
  animation = StartRoutine(Extensions::ShowRow(Shown(), frames, first ? 0 : last, first ? last : 0, animationSpeed));
}

}
