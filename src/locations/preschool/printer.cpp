#include "locations/preschool/printer.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/picture_row.h"

namespace Tillory::Custom {

void TYCPreschoolPrinter::OnStarted() {
  if (auto tray = rSocket.GetTarget<TYSocket>()) tray->OnRemovedObject.Add(*this, &TYCPreschoolPrinter::TakePrint);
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
  auto shown = rPrinter.IsAssigned() ? rPrinter.Target()->GetComponent<SpriteRenderer>() : nullptr;
  if (!Needs(frames, "its row of pictures")) return;
  int last = static_cast<int>(frames.size()) - 1;
  StopRoutine(animation);
  animation = StartRoutine(Extensions::ShowRow(shown, frames, first ? 0 : last, first ? last : 0, animationSpeed));
}

}
