#include "engine/input/pointer_notices.h"

#include "engine/drawing/camera.h"
#include "engine/input/touches.h"
#include "engine/physics/queries.h"

namespace Tillory {

static Ref<SceneObject> pressedObject;
static int pressingFinger = 0;

static bool ListensToPointer(const SceneObject& object) {
  return std::ranges::any_of(object.Components(), [](auto& component) {
    return component->Class().Hears(Notice::OnPointerPressed) || component->Class().Hears(Notice::OnPointerReleased);
  });
}

void SendPointerNotices() {
  if (Touches::All().empty()) return;
  auto camera = Camera::Main();
  if (!camera) return;

  const Touch* pressing = Touches::Find(pressingFinger);
  if (pressedObject && (!pressing || pressing->phase >= TouchPhase::Ended)) {
    Vector2 place = camera->ScreenToWorld(pressing ? pressing->position : Touches::Pointer());
    if (auto object = std::exchange(pressedObject, nullptr))
      object->Send(Notice::OnPointerReleased, Value::Borrow(place));
  }

  auto pointer =
      std::ranges::find_if(Touches::All(), [](const Touch& touch) { return touch.phase < TouchPhase::Ended; });
  if (pointer == Touches::All().end() || pointer->phase != TouchPhase::Began) return;
  if (Touches::IsOverInterface(pointer->fingerId)) return;
  Vector2 place = camera->ScreenToWorld(pointer->position);
  for (auto& collider : Physics::OverlapPointAll(place)) {
    if (!ListensToPointer(collider->object)) continue;
    pressedObject = collider->object;
    pressingFinger = pointer->fingerId;
    collider->object.Send(Notice::OnPointerPressed, Value::Borrow(place));
    return;
  }
}

}
