#include "extensions/behaviours/sockets/pouring_place.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

void PouringPlace::OnDraggableEnterOverMe(TYSocket& place, TYDraggableObject& jug, Vector2) {
  if (drag || !CanPour()) return;
  drag = jug;
  jug.lockPosition = true;
  jug.transform.SetPosition({place.WorldPosition(), 0});
  jug.SetLocalRotation(TippedDegrees());
  if (auto stream = jug.GetComponentBelow<TYEInstantiateParticleSystem>()) stream->Play();
  jug.OnPointerUp.Add(*this, &PouringPlace::PutUpright);
  BeginPouring(jug);
}

void PouringPlace::OnDraggableHoldOverMe(TYSocket&, TYDraggableObject& jug, Vector2 finger) {
  constexpr float holdingDistance = 1.2f;
  Vector2 pulled = jug.WorldPosition() - finger;
  if (drag == jug && std::max(std::abs(pulled.x), std::abs(pulled.y)) > holdingDistance) PutUpright();
}

void PouringPlace::OnDraggableExitOverMe(TYSocket&, TYDraggableObject& jug, Vector2) {
  if (drag == jug) PutUpright();
}

void PouringPlace::PutUpright() {
  auto jug = std::exchange(drag, nullptr);
  if (!jug) return;
  jug->OnPointerUp.Remove(*this, &PouringPlace::PutUpright);
  jug->SetLocalRotation(0);
  jug->lockPosition = false;
  if (auto stream = jug->GetComponentBelow<TYEInstantiateParticleSystem>()) stream->Stop();
  EndPouring(*jug);
}

}
