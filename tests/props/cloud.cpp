#include "tests/props/cloud.h"

namespace Tillory::Test {

void Cloud::OnStarted() {
  start = transform.LocalPosition();
  startTime = Clock::Now();
}

void Cloud::OnFrame() {
  if (seconds <= 0) return;
  double turns = (Clock::Now() - startTime) / seconds;
  auto share = static_cast<float>(turns - std::floor(turns)) * 2;
  transform.SetLocalPosition(start + Vector3(distance * (share < 1 ? share : 2 - share)));
  if (std::exchange(isOnWayBack, share >= 1) != isOnWayBack) OnTurned(*this);
}

void Cloud::MoveBy(float x) { start.x += x; }

Routine Cloud::Burst() {
  co_await Seconds(0.1f);
  rain->SetActive(true);
  Destroy(&object);
}

}
