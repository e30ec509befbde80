/*
 * Takes toy photographs that a printer hands out as posters, and previews held posters on a wall.
 * A camera that hovers in the region while somebody is on the stand sets off a flash and a spawn;
 * the spawner's event then starts Move, which dresses the poster, captures the picture and slides
 * it out. A shot clears canShoot, and the end of Move sets it again. The wall works apart from
 * this: it gathers the held posters at the end of a frame and fills its places from the latest
 * one.
 */
#include "locations/beauty_contest/posters.h"

#include "core/lower_case.h"
#include "core/pool/click_spawner.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/coming_and_going.h"
#include "core/sockets/hovering.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/props/over_head.h"
#include "extensions/toys/refit.h"
#include "locations/beauty_contest/computer_screen.h"

namespace Tillory::Custom::BeautyContest {

// The values are child indexes below the poster's sprites, so their order must match the order of
// those children.
enum PartOfPoster { Photograph, Frame, Rolled };

static Ref<SpriteRenderer> Picture(const Ref<TYDraggableObject>& poster, PartOfPoster part) {
  auto sprites = poster ? poster->Sprites() : nullptr;
  // Rolled is 2 and so needs at least three children. A poster without the part gives null, which
  // the callers check for.
  if (!sprites || sprites->NumOfChilds() <= part) return nullptr;
  return sprites->transform.Child(part).GetComponent<SpriteRenderer>();
}

static bool IsCalled(const TYDraggableObject& toy, std::string_view name) { return HasWord(toy.object.name, name); }

// ---- The photo corner

void TYCBeautyContestPhotoCapture::OnStarted() {
  using Corner = TYCBeautyContestPhotoCapture;
  TYCMallPhoto::OnStarted();
  auto stand = charStandArea.GetTarget<TYSocket>();
  auto hover = rHoverArea.GetTarget<TYHovering>();
  auto printer = spawner.GetTarget<TYClickSpawner>();
  // Unless all three are found, no event is heard and canShoot stays false.
  if (!Needs(stand, "charStandArea") || !Needs(hover, "rHoverArea") || !Needs(printer, "spawner")) return;
  canShoot = true;
  hover->OnDraggableEnterRegion.Add(*this, &Corner::HandleDraggableHover);
  HearComingAndGoing(*stand, *this, &Corner::CharStandArea_OnReceivedObject, &Corner::CharStandArea_OnRemovedObject);
  printer->OnDraggableSpawned.Add(*this, &Corner::Spawner_OnDraggableSpawned);
}

void TYCBeautyContestPhotoCapture::HandleDraggableHover(Sender, TYDraggableObject& toy, Vector2) {
  if (!canShoot || !IsCalled(toy, "photo_camera_bc")) return;
  // Flash and later Move work on this camera, so it must be set before either of them runs.
  photoCamera = toy;
  auto stand = charStandArea.GetTarget<TYSocket>();
  if (!stand || !stand->FirstToy()) return;
  Flash();
  TakePhoto();
  canShoot = false;
}

void TYCBeautyContestPhotoCapture::Flash() {
  if (auto flash = photoCamera->GetComponentBelow<Extensions::TYEInstantiateParticleSystem>()) {
    // Stopping first lets an effect that is still playing begin again.
    flash->Stop();
    flash->Play();
  }
  if (auto camera = photoCamera->GetComponent<Extensions::TYEOnOverHeadFlippingObjects>()) PlaySound(camera->sound);
}

void TYCBeautyContestPhotoCapture::TakePhoto() {
  auto printer = spawner.GetTarget<TYClickSpawner>();
  // While an earlier sheet is still in progress, no new one is asked for.
  if (!inProgressPhoto.Sheet() && printer && printer->GenerateNewItem()) generatedPoster = printer->SpawnedDraggable();
}

void TYCBeautyContestPhotoCapture::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& poster) {
  // The orders run from 1 to 100 and then begin again: a counter of 99 gives 100 and goes back to
  // 0.
  poster.SetSortingOrder(counter + 1);
  counter = (counter + 1) % 100;
  // No finger may take the poster before Move has captured and slid it out.
  SetWithinReach(poster.object, false);
  StartRoutine(Move(poster));
}

Routine TYCBeautyContestPhotoCapture::Move(Ref<TYDraggableObject> poster) {
  co_await NextFrame();
  // The poster can vanish during a wait, so it is checked after each one before it is used.
  if (poster) {
    ShowScene(*poster);
    // ShowScene changes the sprites and the active parts, so the refit has to follow it.
    Extensions::RefitToPictures(*poster);
    auto picture = photoCamera && photoCamera->Sprites() ? photoCamera->Sprites()->MainSprite() : nullptr;
    // The camera's main picture is hidden just for the capture, so that it does not cover the
    // person in the photograph.
    if (picture) picture->SetEnabled(false);
    Capture(poster, 3);
    if (picture) picture->SetEnabled(true);
    // The goal is counted from where the poster lies now: at (5, 3), a movePosterBy of (0, -2)
    // takes it to (5, 1).
    co_await inProgressPhoto.SlideOut(
        *poster, {.goal = poster->WorldPosition() + Vector2(movePosterBy),
                  .delay = photoDelay,
                  .seconds = duration,
                  .begins = [this] { PlaySound(printerSound, {.is3D = true, .target = transform}); }});
  }
  if (poster) SetWithinReach(poster->object, true);
  // This stands outside the check above, so the corner opens again even if the poster is gone.
  canShoot = true;
  photoCamera = nullptr;
}

void TYCBeautyContestPhotoCapture::ShowScene(TYDraggableObject& poster) {
  auto computer = computerScreen.GetTarget<TYCBeautyContestComputerScreen>();
  if (!Needs(computer, "computerScreen")) return;
  // A negative index turns into a huge number here, so the size checks below reject it and the
  // sprites stay as they are.
  auto scene = static_cast<size_t>(computer->currentBackgroundIndex);
  auto frame = Picture(poster, Frame), rolled = Picture(poster, Rolled);
  if (frame && scene < posterOverlays.size()) frame->sprite = posterOverlays[scene];
  if (rolled && scene < posterFolds.size()) rolled->sprite = posterFolds[scene];
  for (auto& part : {Picture(poster, Photograph), frame}) {
    if (part) part->object.SetActive(true);
  }
  if (rolled) rolled->object.SetActive(false);
}

// A poster that is still on its way goes back to the printer.
void TYCBeautyContestPhotoCapture::OnBeforeSave() {
  // Move will not reach its last lines after this, so reach and canShoot are restored here
  // instead.
  StopAllRoutines();
  if (auto poster = inProgressPhoto.Sheet()) {
    SetWithinReach(poster->object, true);
    poster->DestroyMe();
  }
  inProgressPhoto.Finish();
  canShoot = true;
}

// ---- The wall of posters

void TYCBeautycontestPostersPreview::OnStarted() {
  // Nothing is held yet, so this first pass empties the previews.
  StartRoutine(UpdateVis());
  auto cameras = TYCameraManager::Instance();
  if (!cameras) return;
  cameras->onPointerDown.Add(*this, &TYCBeautycontestPostersPreview::HandlePointerDown);
  cameras->onPointerUp.Add(*this, &TYCBeautycontestPostersPreview::HandlePointerUp);
}

static std::vector<Ref<TYDraggableObject>> HeldPosters() {
  std::vector<Ref<TYDraggableObject>> posters;
  for (auto& held : TYCameraManager::Instance()->GetCurrentObjects()) {
    auto* toy = dynamic_cast<TYDraggableObject*>(held.Target());
    if (toy && IsCalled(*toy, "poster_beauty_contest")) posters.emplace_back(*toy);
  }
  return posters;
}

Routine TYCBeautycontestPostersPreview::DelayedDown() {
  // The held objects are read at the end of the frame, after the press itself has been dealt with.
  co_await EndOfFrame();
  for (auto& poster : HeldPosters()) {
    // A second finger's press finds the first poster again, so duplicates are left out. New ones
    // go to the back, where UpdateVis looks.
    if (std::ranges::find(set, poster) == set.end()) set.push_back(poster);
  }
  StartRoutine(UpdateVis());
}

Routine TYCBeautycontestPostersPreview::DelayedUp() {
  co_await EndOfFrame();
  auto held = HeldPosters();
  // If A and then B were picked up and B is let go, A is at the back again and the places show A.
  std::erase_if(set, [&](auto& poster) { return std::ranges::find(held, poster) == held.end(); });
  StartRoutine(UpdateVis());
}

Routine TYCBeautycontestPostersPreview::UpdateVis() {
  co_await EndOfFrame();
  co_await EndOfFrame();
  // With no poster held, photograph and frame are null too, and show() then clears the pictures.
  auto poster = set.empty() ? nullptr : set.back();
  auto photograph = poster && poster->Sprites() ? poster->Sprites()->MainSprite() : nullptr;
  auto frame = Picture(poster, Frame);
  for (Transform* place : transform.Children()) {
    auto socket = place->GetComponentBelow<TYSocket>(true);
    // The previews are children 1 and 2, so a place with fewer than three children is skipped.
    if (!socket || place->ChildCount() < 3) continue;
    auto hanging = socket->FirstToy();  // perhaps the one that has just been pressed there
    // A place where another poster hangs is left alone while one is held. Once none is held, it is
    // cleared like the rest.
    if (poster && hanging && hanging != poster) continue;
    auto show = [&](int child, const Ref<SpriteRenderer>& shown) {
      if (auto preview = place->Child(child).GetComponent<SpriteRenderer>())
        preview->sprite = shown ? shown->sprite : nullptr;
    };
    show(1, photograph);
    show(2, frame);
  }
}

}
