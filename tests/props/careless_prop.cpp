#include "tests/props/careless_prop.h"

#include "core/toys/draggable.h"
#include "engine/physics/collider.h"

namespace Tillory::Test {

void CarelessProp::OnStarted() {
  if (mistake != Mistake::LeavesColliderOff) GetComponent<Collider>()->SetEnabled(true);
}

void CarelessProp::OnPointerDown(Sender, Vector2) { StartRoutine(Work()); }

Routine CarelessProp::Work() {
  GetComponent<Collider>()->SetEnabled(false);
  if (mistake == Mistake::DestroysToy) Destroy(toy ? &toy->object : nullptr);
  co_await Seconds(2);
  GetComponent<Collider>()->SetEnabled(true);
}

}
