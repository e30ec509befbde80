#include "locations/wedding/balloons_and_mirrors.h"

#include "core/pool/constant_spawner.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/services/device.h"

namespace Tillory::Custom {

void TYCWeddingBalloonSpawner::OnStarted() {
  auto spwner = GetComponent<TYConstantSpawner>();
  if (Needs(spwner, "the spawner beside it"))
    spwner->OnDraggableSpawned.Add(*this, &TYCWeddingBalloonSpawner::Spwner_OnDraggableSpawned);
}

void TYCWeddingBalloonSpawner::Spwner_OnDraggableSpawned(Sender, TYDraggableObject& balloon) {
  balloon.Physics()->Rigidbody2D()->SetGravityScale(-0.5f);
  StartRoutine(LetGo(balloon.Handle<TYDraggableObject>()));
}

// Its place is taken for a moment. All would leave the box at once otherwise, and none be left for a tap.
Routine TYCWeddingBalloonSpawner::LetGo(Ref<TYDraggableObject> balloon) {
  co_await NextFrame();
  if (balloon && !balloon->IsMoving()) balloon->BeginDrop();
}

void TYCWeddingMirrorLowEndDevice::OnStarted() {
  if (Device::MemorySize() >= 600) return;
  for (auto& mirror : {leftMirror, rightMirror}) {
    if (mirror) Destroy(&*mirror);
  }
}

}
