/*
 * Switches a projector on and off in a timed routine that moves screen and remote together, and
 * leafs through slides that go round in a circle. The collider is off during the routine, so
 * whatever cuts it short has to put it back on, as OnBeforeSave does.
 */
#include "locations/school/projector.h"

#include "core/motions.h"

namespace Tillory::Custom {

constexpr float switchSeconds = 1.5f, settleSeconds = 0.5f;
constexpr float unrolled = 13.5f;
constexpr Vector2 remoteHidden{-1.56f, -1.36f}, remoteLeap{1.93f, 1.71f}, remotePlace{1.54f, 1.32f};

void TYCSchoolProjector::OnStarted() {
  leftArrow->OnPointerDown.Add(*this, &TYCSchoolProjector::LeftArrow_OnPointerDown);
  rightArrow->OnPointerDown.Add(*this, &TYCSchoolProjector::RightArrow_OnPointerDown);
  soundClick->OnPointerDown.Add(*this, &TYCSchoolProjector::SoundClick_OnPointerDown);
  slide->object.SetActive(false);
}

Routine TYCSchoolProjector::Switch() {
  SetCollider(false);
  isOn = !isOn;
  ShowState();
  // Going off, the slide vanishes before the screen rolls up; going on, it appears only once the
  // screen is down.
  if (!isOn) slide->object.SetActive(false);
  StartRoutine(MoveLocalTo(projectorController, isOn ? remoteLeap : remoteHidden, switchSeconds));
  if (isOn) StartRoutine(ScaleTo(projectorController, {-1.3f, 1.3f}, switchSeconds));
  // The remote moves over the same 1.5 seconds, so waiting for the screen is enough for both.
  co_await ScaleTo(whiteCanvas, {whiteCanvas->LocalScale().x, isOn ? unrolled : 1}, switchSeconds);
  if (isOn) {
    // The remote shot past its place at 1.3 times its size and now settles; the negative width
    // keeps it mirrored.
    StartRoutine(ScaleTo(projectorController, {-1, 1}, settleSeconds));
    StartRoutine(MoveLocalTo(projectorController, remotePlace, settleSeconds));
  }
  ShowSlide(0);
  slide->object.SetActive(isOn);
  SetCollider(true);
}

void TYCSchoolProjector::ShowState() {
  isOn ? runningContr.KeepPlaying() : runningContr.Stop();
  onState->SetActive(isOn);
  offState->SetActive(!isOn);
}

void TYCSchoolProjector::ShowSlide(int number) {
  int count = static_cast<int>(animals.size());
  // With 5 slides, -1 becomes 4 and 5 becomes 0.
  i = (number + count) % count;
  slide->sprite = animals[i];
}

void TYCSchoolProjector::SoundClick_OnPointerDown() {
  if (i < static_cast<int>(animalSounds.size())) audContr.Play(animalSounds[i]);
}

void TYCSchoolProjector::OnBeforeSave() {
  StopAllRoutines();
  isOn = false;
  ShowState();
  slide->object.SetActive(false);
  whiteCanvas->SetLocalScale({whiteCanvas->LocalScale().x, 1, 1});
  projectorController->transform.SetLocalPosition(Vector3(remoteHidden, 0));
  projectorController->transform.SetLocalScale({-1, 1, 1});
  SetCollider(true);
}

}
