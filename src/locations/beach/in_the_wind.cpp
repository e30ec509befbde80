#include "locations/beach/in_the_wind.h"

#include "core/motions.h"
#include "core/reports/logging.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

// ---- TYCBeachPlane

void TYCBeachPlane::OnStarted() {
  if (Needs(speed > 0, "speed") && Needs(GetComponent<Extensions::TYEObjectAnimation>(), "its propeller"))
    StartRoutine(Fly());
}

Routine TYCBeachPlane::Fly() {
  auto propeller = GetComponent<Extensions::TYEObjectAnimation>();
  while (true) {
    Vector2 start = left ? leftPosition : rightPosition;
    Vector2 end{left ? rightPosition.x : leftPosition.x, start.y};
    transform.SetLocalScale({left ? -1.f : 1.f, 1, 1});
    transform.SetLocalPosition({start, 0});
    left = !left;
    propeller->StopAnimation();
    co_await Seconds(Random::Range(startTime, endTime + 1));
    propeller->PlayTheAnimation();
    PlaySound(planeSound, {.volume = volume, .delay = 0.5f, .is3D = true, .target = transform});
    co_await MoveLocalTo(transform, end, Distance(start, end) / speed);
  }
}

// ---- TYCBeachFlag

constexpr float topPos = 1.7f, bottomPos = -1.5f, hoistSeconds = 2;

void TYCBeachFlag::OnStarted() {
  for (size_t i = 1; i < flags.size(); ++i) {
    flags[i]->transform.SetLocalPosition({flags[i]->transform.LocalPosition().x, bottomPos, 0});
    flags[i]->transform.SetLocalScale({0, 0, 1});
  }
  RiseFlag(*flags[0]);
}

void TYCBeachFlag::OnPointerUp(Sender, Vector2) {
  StopAllRoutines();
  flagIndex = (flagIndex + 1) % flags.size();
  TYCDebugLogDisplayer::OwnPrinter("index: ", flagIndex);
  for (auto& flag : flags) flag == flags[flagIndex] ? RiseFlag(*flag) : LowerFlag(*flag);
}

void TYCBeachFlag::Hoist(SceneObject& flag, bool isUp) {
  float x = flag.transform.LocalPosition().x;
  StartRoutine(MoveLocalTo(flag, {x, isUp ? topPos : bottomPos}, hoistSeconds));
  StartRoutine(ScaleTo(flag, isUp ? Vector2{1, 1} : Vector2{}, hoistSeconds));
}

}
