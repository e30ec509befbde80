#include "locations/beach/recycle_bin.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "locations/beach/heart.h"

namespace Tillory::Custom {

constexpr int restAngle = 120, completeRadius = 240;
constexpr float turnSeconds = 1;

void TYCBeachRecycleBin::OnStarted() {
  auto trashSocket = GetComponent<TYSocket>();
  if (!Needs(trashSocket, "its socket") || !Needs(trashItems > 0, "trashItems")) return;
  items = trashItems;
  angle = restAngle;
  indicator.Target()->transform.SetLocalAngle(angle);
  trashSocket->OnReceivedObject.Add(*this, &TYCBeachRecycleBin::HandleOnTrashReceived);
}

void TYCBeachRecycleBin::HandleOnTrashReceived(TYSocket& socket, TYDraggableObject& thing) {
  if (!socket.IsPlayingSoundThisReceive()) return;  // it lay there already
  SwitchOffFor(*socket.Collider(), turnSeconds);
  StopAllRoutines();
  auto data = thing.GetComponent<Extensions::TYEDataHolder>();
  if (!data || data->strings != "garbage") {
    StartRoutine(Twitch());
    return;
  }
  int missing = items - 1;
  items = missing > 0 ? missing : trashItems;
  if (missing < std::ssize(sounds))
    PlaySound(sounds[static_cast<size_t>(missing)], {.is3D = true, .target = transform});
  if (missing == 0) CallLater("GiveHeart", turnSeconds);
  StartRoutine(Count(missing));
}

Routine TYCBeachRecycleBin::Count(int missing) {
  co_await MoveIndicator(missing);
  if (missing == 0) co_await MoveIndicator(items);
}

void TYCBeachRecycleBin::GiveHeart() {
  TYCHeart::Give(heartPrefab, GetComponent<TYSocket>()->Collider()->Bounds().center, 0.5f);
}

Routine TYCBeachRecycleBin::Twitch() {
  co_await MoveIndicator(items - 1);
  co_await MoveIndicator(items);
}

Routine TYCBeachRecycleBin::MoveIndicator(int missing) {
  float from = angle, to = static_cast<float>(restAngle - completeRadius / trashItems * (trashItems - missing));
  co_await Over(
      turnSeconds,
      [this, from, to](float share) {
        angle = from + (to - from) * share;
        if (auto needle = indicator.Target()) needle->transform.SetLocalAngle(angle);
      },
      Ease::easeInOutBack);
}

}
