/*
 * Runs a round of a booth's game. StartGame clears the points, takes the listeners off the buttons
 * and starts the timer; StopGame, reached by the timer's end or by leaving the room, puts the
 * listeners back, hands the points to the high score and the prize, and shows the reset screen.
 * isPlaying guards both: a second start or stop does nothing, and points or time reported outside
 * a round are dropped.
 */
#include "locations/park/game.h"

#include "core/listen_once.h"
#include "core/optional_parts.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/sound/sound_manager.h"
#include "core/touch/busy_fingers.h"
#include "core/touch/clickable.h"
#include "engine/sound/audio_source.h"
#include "extensions/behaviours/motion/anim.h"
#include "locations/park/counters.h"
#include "locations/park/prizes.h"

namespace Tillory::Custom {

void TYCFrosk1Game::Sound::Init() {
  // Without a manager the controller stays empty, and Play and Stop do nothing.
  if (auto manager = TYSoundManager::Instance())
    controller = manager->AllocForCustomUse(clip, lockController, is3D, target);
}
void TYCFrosk1Game::Sound::Play() const {
  if (controller) controller->Play();
}
void TYCFrosk1Game::Sound::Stop() const {
  if (controller) controller->Stop();
}

void TYCFrosk1Game::OnStarted() {
  sounds.InitSounds();
  ListenToButtons(true);
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCFrosk1Game::HandleRoomChanged);
}

void TYCFrosk1Game::ListenToButtons(bool listens) {
  for (auto& button : playButtons) {
    if (!button) continue;
    // Removed even when about to be added, so that repeated calls never leave a button with two
    // listeners.
    button->OnPointerDown.Remove(*this, &TYCFrosk1Game::PlayButton_OnPointerDown);
    if (listens) button->OnPointerDown.Add(*this, &TYCFrosk1Game::PlayButton_OnPointerDown);
  }
  for (auto& button : ticketButtons) {
    if (!button) continue;
    button->OnPointerDown.Remove(*this, &TYCFrosk1Game::HandleTicketButton);
    if (listens) button->OnPointerDown.Add(*this, &TYCFrosk1Game::HandleTicketButton);
  }
}

void TYCFrosk1Game::PlayButton_OnPointerDown(Sender, Vector2) { StartGame(); }

void TYCFrosk1Game::HandleTicketButton() {
  if (prize) prize->GivePrize();
}

void TYCFrosk1Game::StartGame() {
  if (isPlaying) return;
  ResetPoints();
  ListenToButtons(false);
  ShowThing(playScreen, false);
  ShowThing(resetScreen, false);
  isPlaying = true;
  if (timer) {
    // Listener and isPlaying are both set before the clock starts, so that a finish told from
    // within StartTimer still reaches StopGame and is not turned away there.
    ListenOnce(timer->onTimerFinish, *this, &TYCFrosk1Game::HandleTimerFinish);
    timer->StartTimer(gameDuration);
  }
  for (auto& animation : animations) {
    if (animation) animation->PlayDefaultState();
  }
  OnStartGame(*this);
}

void TYCFrosk1Game::StopGame() {
  if (!isPlaying) return;
  ListenToButtons(true);
  isPlaying = false;
  if (timer) {
    // Taken off before StopTimer, which itself tells of a finish. As isPlaying is already false, a
    // call that came back here would return at once.
    timer->onTimerFinish.Remove(*this, &TYCFrosk1Game::HandleTimerFinish);
    timer->StopTimer();
  }
  for (auto& animation : animations) {
    if (animation) animation->PlayInteractiveState();
  }
  // The points are only read here; they stay on the counter until the next StartGame resets them.
  if (highScore && points) highScore->UpdateHighScore(points->CurrentPoints());
  if (prize && points) prize->PlayAnimation(points->CurrentPoints());
  ShowThing(resetScreen, true);  // no sooner, or the tickets of the last game would sound once more
  if (resetScreen) IgnoreBusyFingers(*resetScreen);
  for (auto& button : playButtons) {  // a new game takes the tickets
    if (resetScreen && button && button->transform.IsBelow(resetScreen->transform))
      IgnoreBusyFingers(button->object, 4);
  }
  sounds.PlayGameOver();
  // Told last, so listeners find isPlaying false and the high score and prize already served.
  OnStopGame(*this);
}

void TYCFrosk1Game::AddPoint(int32_t value) {
  if (!isPlaying || !points) return;
  points->Add(value);
  sounds.PlayScore();
}
void TYCFrosk1Game::AddPoint(int32_t value, Vector3 moveFrom) {
  if (!isPlaying || !points) return;
  points->Add(value, moveFrom);
  sounds.PlayScore();
}
void TYCFrosk1Game::ResetPoints() {
  if (points) points->Reset();
}
void TYCFrosk1Game::AddTime(int32_t value) {
  if (isPlaying && timer) timer->Add(value);
}
void TYCFrosk1Game::AddTime(int32_t value, Vector3 moveFrom) {
  if (isPlaying && timer) timer->Add(value, moveFrom);
}

void TYCFrosk1Game::HandleRoomChanged(RoomInformations& entered) {
  // Rooms are compared by name. Leaving while no game runs is harmless, as StopGame then returns
  // at once.
  if (entered.RoomName != room.RoomName) return StopGame();
  if (auto around = GetComponentAbove<TYRoom>()) {
    auto players = around->GetComponents<AudioSource>();
    // Only the first source that holds a clip is started anew; those without one are passed over.
    auto music = std::ranges::find_if(players, [](auto& player) { return !!player->Clip(); });
    if (music != players.end()) (*music)->Stop(), (*music)->Play();
  }
  // Entering leads back to the play screen, even if the reset screen of an earlier game still
  // showed.
  ShowThing(playScreen, true);
  ShowThing(resetScreen, false);
}

}
