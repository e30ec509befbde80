#include "core/rooms/camera_bounds.h"

#include "engine/drawing/camera.h"

namespace Tillory::Core {

Camera& TYCameraBounds::GameCamera() {
  if (!gameCamera) gameCamera = GetComponent<Camera>();
  return *gameCamera;
}

const Rectangle& TYCameraBounds::Rect() {
  Camera& camera = GameCamera();
  // A room that is narrower than the screen changes the view in the middle of a frame.
  if (frameIndex == Clock::Frame() && viewport == camera.viewport) return rect;
  frameIndex = Clock::Frame();
  viewport = camera.viewport;
  float height = camera.size * 2;
  return rect = {WorldPositionX(), WorldPositionY(), height * camera.Aspect(), height};
}

void TYCameraBounds::Shake() {
  if (!shaking.IsRunning()) shaking = StartRoutine(YShake());
}

Routine TYCameraBounds::YShake() {
  constexpr float duration = 0.25f, magnitude = 0.3f;
  Vector3 position = transform.Position();
  float size = GameCamera().size, shownX = position.x;
  Vector2 jitter;
  for (float elapsed = 0;;) {
    // Somebody may have led it on meanwhile, even into another room.
    if (WorldPositionX() != shownX) position.x = WorldPositionX();
    if (elapsed >= duration) break;
    elapsed += Clock::FrameSeconds();
    // Full strength for three quarters of the time.
    float strength = magnitude * (1 - Clamp01(4 * elapsed / duration - 3));
    GameCamera().size = size - strength;
    Vector2 goal{Random::Range(-strength, strength), Random::Range(-strength, strength)};
    jitter = Lerp(jitter, goal, Clamp01(Clock::FrameSeconds() * 10));
    transform.SetPosition(position + Vector3(jitter));
    shownX = WorldPositionX();
    co_await NextFrame();
  }
  transform.SetPosition(position);
}

}
