/*
 * Begin clears the view and records in before what has to come back, and GiveBack restores it from
 * there, whichever way the view ends. The static current points to the one view that is on, and
 * nearly every method checks it through IsOn(). A TYFullViewEnd on the owner's object turns its
 * switching off, or a save, into Interrupt. End restores first and calls the handler afterwards.
 */
#include "core/rooms/full_view.h"

#include "core/drawer/bottom_menu.h"
#include "core/interface/button_list_popup.h"
#include "core/interface/user_interface.h"
#include "core/rewards/gift_screen.h"
#include "core/rooms/camera_manager.h"
#include "core/start/game_manager.h"
#include "engine/interface/canvas.h"
#include "engine/objects/boundary.h"
#include "save/sharing.h"

namespace Tillory::Core {

// Sets the goal of sliding too, or the next slide would set out from the old place.
static void PutCameraAt(const Vector3& place) {
  TYCameraManager::Instance()->CameraTransform().SetPosition(place);
  TYCameraManager::Instance()->SetCameraXPosition(place.x);
}

void FullView::Begin(const Look& look) {
  TYCameraManager& cameras = *TYCameraManager::Instance();
  auto* room = cameras.CurrentRoom();
  if (!owner.object.IsActive() || !room) return;
  if (!IsOn()) {
    // Before anything is recorded, or before would hold the state of the other view instead of the
    // room's own.
    Interrupt();
    if (!look.keepsHeld) cameras.DropAllObjects();
    if (auto gifts = TYGiftSystem::Instance()) gifts->HideGiftScreen();
    if (auto drawer = BottomMenu::Instance()) drawer->HideMenu(true);
    for (auto& popup : Scene::Current().FindAll<TYButtonListPopup>()) popup->HideInstant();
    // Reads the slider's flag and sets it in one step. UpdateCrop below already needs it set, as
    // it crops a still room differently.
    before = {cameras.CameraTransform().Position(), std::exchange(room->DisableSliderInThisRoom, true), Clock::Scale(),
              room->room, {}, {}};
    cameras.UpdateCrop();
    PutCameraAt({cameras.ClampToRoom(*room, before.camera.x), before.camera.y, before.camera.z});  // it may see more
    if (before.room) before.music = before.room->backgroundAudioInterpolation;
    before.hidden = TYUserInterface::HideAll(look.canvas ? look.canvas->GetComponent<TYUserInterface>().Get() : nullptr);
    // Made once and kept for later views, so its handler is added only once.
    if (!end) {
      end = owner.object.AddComponent<TYFullViewEnd>();
      end->SetDoNotSave(neverSaved);
      TYSharing::Instance().onBeforeSave.Add(*end, &TYFullViewEnd::OnDisabled);
    }
    // MoveCamera below does nothing until this is set.
    current = this;
  }
  if (look.camera) MoveCamera(*look.camera);
}

void FullView::MoveCamera(const Vector3& place) {
  if (IsOn()) PutCameraAt(place);
}

// ---- Music

void FullView::SetMusicVolume(float share) {
  if (!IsOn() || !before.room) return;
  // Reckoned from the recorded volume, so calls don't build up: 0.5 of 0.8 is 0.4, however often
  // it is asked for.
  before.room->backgroundAudioInterpolation.SetVolume(before.music.Volume() * share);
  UpdateMusic();
}

void FullView::PlayMusic(const Ref<AudioClip>& tune) {
  if (!IsOn() || !before.room) return;
  before.room->backgroundAudioInterpolation.soundData = {{tune}};
  UpdateMusic();
}

void FullView::UpdateMusic() {
  auto* room = TYCameraManager::Instance()->CurrentRoom();
  // Uses the place from before the view, so the game's camera doesn't affect the music.
  if (room) before.room->UpdateBackgroundMusic(TYCameraManager::PlaceInRoom(*room, before.camera.x));
}

// ---- Its end

bool FullView::Interrupt() {
  if (!current) return false;
  current->End(true);
  return true;
}

void TYFullViewEnd::OnDisabled() {
  // A prop that is switched off while another one's view is on must not end that one.
  if (FullView::current && FullView::current->end == this) FullView::Interrupt();
}

void FullView::End(bool isInterrupted) {
  if (!IsOn()) return;
  // Clears current, so the handler may begin a new view, and a further End() from it does nothing.
  GiveBack();
  Guard(&owner, [&] {
    if (ended.IsAlive()) ended(isInterrupted);
  });
}

void FullView::GiveBack() {
  current = nullptr;
  Clock::SetScale(before.timeScale);
  TYUserInterface::Show(std::exchange(before.hidden, {}));
  auto game = TYGameManager::Instance();
  auto cameras = TYCameraManager::Instance();
  if (!game || !game->gameCamera || !cameras || !cameras->CurrentRoom()) return;  // the whole scene goes
  cameras->CurrentRoom()->DisableSliderInThisRoom = before.isSliderOff;
  // After the flag is back, since both the crop and SlideTo below go by it.
  cameras->UpdateCrop();
  PutCameraAt(before.camera);
  cameras->SlideTo(before.camera.x);  // or it would glide on
  if (!before.room) return;
  before.room->backgroundAudioInterpolation = before.music;
  UpdateMusic();
}

// Without its object: there is nobody left to tell.
FullView::~FullView() {
  if (IsOn()) GiveBack();
  Destroy(end);
}

}
