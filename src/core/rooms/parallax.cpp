/*
 * Shifts the layers sideways as the device is tilted, each further than the one before it. It runs
 * only while the start room is shown, which it learns from onRoomChanged, and on a weak device it
 * removes itself.
 */
#include "core/rooms/parallax.h"

#include "core/rooms/camera_manager.h"
#include "core/start/game_manager.h"
#include "engine/input/touches.h"

namespace Tillory::Core {

void TYParalax::OnCreated() {
  if (auto camera = TYCameraManager::Instance()) camera->onRoomChanged.Add(*this, &TYParalax::HandleRoomChanged);
  if (TYGameManager::IsLowEndDevice()) {
    update = false;
    Destroy(this);
  }
}

void TYParalax::HandleRoomChanged(TYGeneralGameManager::RoomInformations& room) {
  update = TYGeneralGameManager::Instance()->IsStartRoom(room);
}

void TYParalax::OnFrame() {
  if (!update) return;
  constexpr float distance = 0.2f, speed = 14, fullTilt = 0.4f;
  // A reading of 0.2 is a tilt of 0.5, so the layer at index 3 heads for 3 * 0.2 * 0.5 = 0.3,
  // while the first stays at 0.
  float tilt = Clamp(Touches::Acceleration().x, -fullTilt, fullTilt) / fullTilt;
  acceleration = Lerp(acceleration, tilt, Clamp01(Clock::FrameSeconds() * 6));
  for (size_t i = 0; i < layers.size(); ++i) {
    Vector3 position = layers[i]->transform.LocalPosition();
    float goal = static_cast<float>(i) * distance * acceleration;
    position.x = Lerp(position.x, goal, Clamp01(Clock::FrameSeconds() * speed));
    layers[i]->transform.SetLocalPosition(position);
  }
}

void TYParalax::OnDestroyed() {
  if (auto camera = TYCameraManager::Instance()) camera->onRoomChanged.Remove(*this, &TYParalax::HandleRoomChanged);
}

}
