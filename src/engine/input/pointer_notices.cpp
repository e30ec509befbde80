/*
 * Remembers which finger pressed which object, so that the release reaches the same object
 * wherever the finger lifts. Releases are sent before new presses. Without a main camera nothing
 * is sent, and the presses wait until there is one.
 */
#include "engine/input/pointer_notices.h"

#include "engine/drawing/camera.h"
#include "engine/input/touches.h"
#include "engine/physics/queries.h"

namespace Tillory {

namespace {
struct ColliderPress {
  int finger;
  Ref<SceneObject> object;
};
}

static std::vector<ColliderPress> colliderPresses;  // in the order in which they began

static bool ListensToPointer(const SceneObject& object) {
  // Hearing one of both is enough, so an object that wants only the release is pressed as well.
  return std::ranges::any_of(object.Components(), [](auto& component) {
    return component->Class().Hears(Notice::OnPointerPressed) || component->Class().Hears(Notice::OnPointerReleased);
  });
}

static void ReleaseColliders(const Camera& camera) {
  for (size_t i = 0; i < colliderPresses.size();) {
    const Touch* touch = Touches::Find(colliderPresses[i].finger);
    // A touch that has just begun is a new one with the same number, so the old press is over.
    if (touch && touch->phase != TouchPhase::Began && touch->phase < TouchPhase::Ended) {
      ++i;
      continue;
    }
    Vector2 place = camera.ScreenToWorld(touch ? touch->position : Touches::Pointer());
    auto object = colliderPresses[i].object;
    // Gone before the notice is sent, so that FindPressing() no longer finds it from within.
    colliderPresses.erase(colliderPresses.begin() + static_cast<std::ptrdiff_t>(i));
    if (object) object->Send(Notice::OnPointerReleased, Value::Borrow(place));
  }
}

static void PressCollider(const Touch& touch, Vector2 place) {
  for (auto& collider : Physics::OverlapPointAll(place)) {
    if (!ListensToPointer(collider->object)) continue;
    // Noted before the notice, so the object can already ask FindPressing() in it.
    colliderPresses.push_back({touch.fingerId, collider->object});
    collider->object.Send(Notice::OnPointerPressed, Value::Borrow(place));
    return;
  }
}

void SendPointerNotices() {
  if (Touches::All().empty() && colliderPresses.empty()) return;
  auto camera = Camera::Main();
  if (!camera) return;
  ReleaseColliders(*camera);
  for (const Touch& touch : Touches::All()) {
    if (touch.phase != TouchPhase::Began || Touches::IsOverInterface(touch.fingerId)) continue;
    PressCollider(touch, camera->ScreenToWorld(touch.position));
    // The notice runs game code, after which the camera may be gone.
    if (!camera) return;
  }
}

const Touch* FindPressing(const SceneObject& object) {
  for (size_t i = colliderPresses.size(); i-- > 0;) {
    if (colliderPresses[i].object.Get() == &object) return Touches::Find(colliderPresses[i].finger);
  }
  return nullptr;
}

}
