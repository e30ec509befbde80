#include "locations/haunted_house/activation_switches.h"

#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/time/clock.h"
#include "engine/time/timed.h"

namespace Tillory::Custom {

void TYCHomeOnEnableObject::OnStarted() {
  if (objects.empty()) SetEnabled(false);
}

void TYCHomeOnEnableObject::Switch(bool on) {
  for (auto& each : objects) {
    ShowThing(each, on);
  }
}

// It starts only once, so the waits go on while it is switched off.
void TYCHomeInvokeEnable::OnStarted() {
  for (auto& item : items) Timed::Start(ShowLater(item));
}

Routine TYCHomeInvokeEnable::ShowLater(Ref<SceneObject> item) {
  co_await Seconds(Random::Range(time.x, time.y));
  ShowThing(item, true);
}

void TYCHomeOnEnableDiscard::OnEnabled() {
  for (auto& toy : GetComponentsBelow<TYDraggableObject>()) {
    if (auto body = toy->GetComponent<RigidBody>(); body && !toy->HoldingSocket()) {
      body->SetType(BodyType::Dynamic);
      StartRoutine(LetFall(toy));
    }
  }
}

// A body that only falls would go on belonging to the shelf, wherever it lands. The toy may not have started yet.
Routine TYCHomeOnEnableDiscard::LetFall(Ref<TYDraggableObject> toy) {
  co_await NextFrame();
  if (toy && toy->object.IsActive() && toy->Physics() && !toy->IsMoving() && !toy->HoldingSocket()) toy->BeginDrop();
}

}
