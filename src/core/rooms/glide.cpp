/*
 * Builds a motion that slides the camera from where it stands to the nearest place that shows x,
 * and gives up once nobody watches. Start, goal and whether the thing is in view are settled when
 * it is called; room, fingers and FullView are checked as it runs.
 */
#include "core/rooms/glide.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/full_view.h"
#include "core/rooms/room.h"
#include "engine/input/touches.h"

namespace Tillory::Core {

static bool IsFingerDown() {
  return std::ranges::any_of(Touches::All(), [](auto& touch) {
    return touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled;
  });
}

Motion GlideAlong(const SceneObject& thing, float x, float seconds) {
  constexpr float margin = 5;
  auto cameras = TYCameraManager::Instance();
  float start = cameras->CameraTransform().Position().x, half = cameras->HalfCameraWidth();
  // With a half width of 8 the reach is 3: for x = 20 a camera at 10 goes to 17, while one at 18
  // stays.
  float reach = std::max(half - margin, 0.f), goal = Clamp(start, x - reach, x + reach);
  bool isInView = std::abs(thing.transform.Position().x - start) < half;
  auto isWatched = [cameras, isInView, room = thing.GetComponentAbove<TYRoom>()] {
    auto* shown = cameras->CurrentRoom();
    return isInView && room && shown && shown->RoomName == room->RoomTag.RoomName && !IsFingerDown() &&
           !FullView::IsAnyOn();
  };
  return Over(
             seconds, [cameras, start, goal](float share) { cameras->SlideTo(Lerp(start, goal, share)); },
             Ease::easeInOutSine)
      .While(isWatched);
}

}
