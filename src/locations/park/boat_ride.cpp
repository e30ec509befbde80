/*
 * Chooses a ride's noise by whether somebody sits in it, and moves the camera to a set place on a
 * press.
 */
#include "locations/park/boat_ride.h"

#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

void TYCFrosk1RollerCoasterLoopSound::PlaySound() {
  // The choice is made once, at the start of the noise; a change of riders does not switch it
  // until the next call.
  if (auto& sound = HasCharacter() ? characterSoundManager : emptySoundManager) sound->Play(0);
}

// Somebody may have got on or off on the way.
void TYCFrosk1RollerCoasterLoopSound::StopSound() {
  for (auto& sound : {emptySoundManager, characterSoundManager}) {
    if (sound) sound->Stop(0);
  }
}

bool TYCFrosk1RollerCoasterLoopSound::HasCharacter() const {
  if (sockets.empty()) return static_cast<bool>(GetComponentBelow<TYECharacterController>(true));
  // Empty entries in the list count as free seats, and one taken seat is enough.
  return std::ranges::any_of(
      sockets, [](auto& seat) { return seat && seat->template GetComponentBelow<TYECharacterController>(true); });
}

void TYCFrosk1CameraOnClick::OnPointerDown(Sender, Vector2) { GoToPosition(); }

void TYCFrosk1CameraOnClick::GoToPosition() {
  auto& cameras = *TYCameraManager::Instance();
  if (dropObjects) cameras.DropAllObjects();
  // The place has just x and y, so the camera keeps its own z. SetCameraXPosition then gets the
  // same x.
  cameras.CameraTransform().SetPosition({goToPosition, cameras.CameraTransform().Position().z});
  cameras.SetCameraXPosition(goToPosition.x);
}

}
