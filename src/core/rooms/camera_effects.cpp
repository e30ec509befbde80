/*
 * Takes a picture of the view and draws it over the live one while it grows and fades.
 * BeginTransition only leaves a request; OnLateFrame takes the picture, and HandleRenderEnds draws
 * it after each rendering until its opacity reaches 0.
 */
#include "core/rooms/camera_effects.h"

#include "core/interface/user_interface.h"
#include "core/rooms/camera_manager.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"

namespace Tillory::Core {

void TYCameraEffects::BeginTransition(bool useTransparency) {
  auto* room = TYCameraManager::Instance() ? TYCameraManager::Instance()->CurrentRoom() : nullptr;
  if (!instance || instance->transition || instance->tempTexture) return;
  if (room && TYGeneralGameManager::Instance()->IsStartRoom(room)) return;
  instance->useTransparency = useTransparency;
  instance->transition = true;
}

void TYCameraEffects::OnCreated() {
  instance = *this;
  GetComponent<Camera>()->OnRenderEnds.Add(*this, &TYCameraEffects::HandleRenderEnds);
}

void TYCameraEffects::OnLateFrame() {
  if (!std::exchange(transition, false)) return;
  // Hidden before the picture is taken, and until the fade is over.
  disabledInterfaces = TYUserInterface::HideAll();
  tempTexture = Texture::Create(Screen::Width(), Screen::Height());
  Camera& camera = *GetComponent<Camera>();
  // The camera renders into the texture just once, then gets its former target back.
  auto target = std::exchange(camera.targetTexture, tempTexture);
  camera.Render();
  camera.targetTexture = target;
}

void TYCameraEffects::HandleRenderEnds(Camera& camera) {
  // Rendering the picture itself may also end up here, and must not be drawn into itself.
  if (!tempTexture || camera.targetTexture == tempTexture) return;
  opacity -= Clock::FrameSeconds() / 5;
  // An opacity of 0.5 is divided by 1.05 and becomes about 0.476; near 1 the division hardly
  // matters.
  opacity = opacity <= 0 ? 0 : opacity / ((1 - opacity) / 10 + 1);  // faster and faster

  // At half opacity the growth is 0.1, so the picture starts at -0.1 and is 1.2 screens wide.
  float growth = (1 - opacity) / 5;
  Rect place{-growth, -growth, 1 + 2 * growth, 1 + 2 * growth};
  camera.Show(*tempTexture, place, {1, 1, 1, useTransparency ? opacity : 1});
  if (!useTransparency) camera.Show(*tempTexture, place, {opacity, opacity, opacity, 1});
  if (opacity > 0) return;

  // Everything is reset before listeners hear of the end, so they no longer find a transition
  // under way.
  TYUserInterface::Show(std::exchange(disabledInterfaces, {}));
  opacity = 1;
  Texture::Release(tempTexture);
  fadeComplete();
}

void TYCameraEffects::OnDestroyed() { Texture::Release(tempTexture); }

}
