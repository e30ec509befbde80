#include "extensions/behaviours/sockets/spawner_add_ons.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"

namespace Tillory::Custom {

void TYCMallSpawnAfterDestroy::OnStarted() {
  TYClickSpawner::OnStarted();
  if (spawnAfterOldDestroyed) OnDraggableAdded.Add(*this, &TYCMallSpawnAfterDestroy::HandleCameBack);
  StartRoutine(spawnAfterOldDestroyed ? Generate(0) : GenerateByTime());
}

Routine TYCMallSpawnAfterDestroy::GenerateByTime() {
  do {
    co_await Seconds(Random::Range(TimeBetweenSpawnsStart, TimeBetweenSpawnsEnd));
  } while (GenerateNewItem());
}

void TYCMallSpawnAfterDestroy::HandleCameBack() {
  StartRoutine(Generate(Random::Range(TimeBetweenSpawnsStart, TimeBetweenSpawnsEnd)));
}

Routine TYCMallSpawnAfterDestroy::Generate(float delay) {
  co_await Seconds(delay);
  if (IsPoolFull()) GenerateNewItem();
}

bool TYCMallSpawnAfterDestroy::IsPoolFull() const { return poolTransform && poolTransform->ChildCount() == startCount; }

void TYCMallSpawnerDiscardLast::OnStarted() {
  auto spawner = GetComponent<TYSpawnerBase>();
  if (!spawner) return TYCDebugLogDisplayer::OwnPrinter(*this, " spawner not found.");
  spawner->OnDraggableSpawned.Add(*this, &TYCMallSpawnerDiscardLast::PushOutOthers);
}

void TYCMallSpawnerDiscardLast::PushOutOthers(Sender, TYDraggableObject& newest) {
  auto place = newest.transform.Parent();
  if (!place) return;
  auto socket = place->GetComponent<TYSocket>();
  for (auto& other : place->GetComponentsBelow<TYDraggableObject>()) {
    if (!other || other == Ref(newest)) continue;
    socket ? socket->Discard(other) : other->BeginDrop();
    // A little aside, or each would lie right on top of the one before.
    if (other && !other->HaveASocketParent()) other->Physics()->AddForce({Random::Range(-80.f, 80.f), 0});
  }
}

}
