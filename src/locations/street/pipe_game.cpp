/*
 * Runs the pipe minigame around its board: the view, the countdown, the score and the flood. A tap
 * leads to StartGame, which resets the parts before the spawner lays a board and calls back
 * DecrementTimeInvoker. The board later reports GameOver or WonGame, and both lead to
 * GameOverRoutine, which raises the water and only then shows the exit button. Leave ends the
 * routines, calls and sounds that may still be running at that moment.
 */
#include "locations/street/pipe_game.h"

#include <cmath>

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/reports/analytics.h"
#include "core/rooms/camera_manager.h"
#include "engine/services/preferences.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "locations/street/pipe_board.h"

namespace Tillory::Custom::Street {

void TYCStreetEndButtonAnimate::Animate() {
  Tween::ScaleTo(
      object,
      {.value = Vector3(0.7f, 0.7f, 1), .speed = speed, .easetype = Ease::easeInOutSine, .looptype = Loop::pingPong});
}

void TYCStreetEndButtonAnimate::StopAnimating() {
  Tween::Stop(object);
  // Stopping can catch it at any size between 0.7 and 1.
  transform.SetLocalScale({1, 1, 1});
}

void TYCStreetPipeLeak::StartParticles() { Show(true); }

void TYCStreetPipeLeak::StopParticles() {
  Show(false);
  // A second call starts the wait afresh instead of adding another. StartParticles is called by
  // its name as text, so a new name has to be written here too.
  CancelCalls("StartParticles");
  CallLater("StartParticles", waitTime);
}

void TYCStreetPipeLeak::Show(bool isDripping) {
  PlayOrStop(inst, isDripping);
  crack->SetActive(isDripping);
  plaster->SetActive(!isDripping);
}

void TYCStreetWaterWave::StartWaving() {
  StopWaving();
  StartRoutine(StartWave());
}

Routine TYCStreetWaterWave::StartWave() {
  constexpr float speed = 90;
  while (true) {
    // The two pictures follow each other at a distance of maxPos. With maxPos 600, x at 590 and a
    // frame of 0.2 seconds, 608 wraps to 8 and the second one stands at -592.
    float x = std::fmod(waterOne->LocalPosition().x + speed * Clock::FrameSeconds(), maxPos);
    waterOne->SetLocalPosition({x, 0, 0});
    waterTwo->SetLocalPosition({x - maxPos, 0, 0});
    co_await NextFrame();
  }
}

// ---- TYCStreetPipeGameScoreManager

static void ShowNumber(const Ref<InterfaceText>& text, int32_t number) {
  if (text) text->text = Text(number);
}

void TYCStreetPipeGameScoreManager::ResetScore() {
  ShowNumber(scoreText, score = 0);
  ShowNumber(highScoreText, Preferences::GetInt("HighScore"));
  DisablePlusOne();
}

void TYCStreetPipeGameScoreManager::IncrementScore(Vector2 startPos, bool endTile, int32_t bonus) {
  if (endTile) {
    if (timesTwoText) {
      timesTwoText->transform.SetPosition({startPos, 0});
      timesTwoText->transform.SetLocalScale({1, 1, 1});
      timesTwoText->SetActive(true);
      Tween::ScaleTo(*timesTwoText, {.value = Vector3(2, 2, 2),
                                     .speed = flySpeed * 0.5f,
                                     .easetype = Ease::easeOutSine,
                                     .oncomplete = "DisablePlusOne",
                                     .oncompletetarget = object});
    }
    // Doubled before the bonus is added, so the bonus itself counts once: 12 points with a bonus
    // of 1 give 25.
    score *= 2;
  } else if (bonus == 1 || bonus == 5) {
    // Other bonuses count too, but have no label to fly.
    Fly(bonus == 5 ? plusFiveFlyingText : flyingText, startPos);
  }
  ShowNumber(scoreText, score += bonus);
  // An equal score is no new record. A higher one is saved at once, so leaving in the middle of a
  // game keeps it.
  if (score <= Preferences::GetInt("HighScore")) return;
  Preferences::SetInt("HighScore", score);
  Preferences::Save();
  ShowNumber(highScoreText, score);
}

void TYCStreetPipeGameScoreManager::Fly(const Ref<SceneObject>& label, Vector2 startPos) {
  if (!label) return;
  // A copy flies and the label stays behind as its pattern, so several can be in the air together.
  SceneObject& copy = Copy(*label, Vector3(startPos, -1), {}, label->transform.ParentPointer());
  copy.SetActive(true);
  Tween::MoveTo(
      copy, {.value = Vector3(startPos.x, startPos.y + 0.4f, -1), .speed = flySpeed, .easetype = Ease::easeOutSine});
  Tween::ScaleTo(copy, {.value = Vector3(0.2f, 0.2f, 0.2f), .speed = flySpeed * 0.5f, .easetype = Ease::easeOutSine});
  if (auto end = copy.GetComponent<TYCStreetFlyingTextDestroyer>()) end->DestroyAfter(1.5f);
}

void TYCStreetPipeGameScoreManager::DisablePlusOne() {
  if (!timesTwoText) return;
  Tween::Stop(*timesTwoText);
  timesTwoText->SetActive(false);
}

// ---- TYCStreetPipeGameManager

static constexpr float drainedHeight = -496, floodedHeight = 215;  // of the water on the canvas

void TYCStreetPipeGameManager::OnPointerDown(Sender, Vector2) {
  if (!view.IsOn()) StartGame();
}

void TYCStreetPipeGameManager::StartGame() {
  view.Begin({.camera = transform.Parent()->ToWorld(camPos), .canvas = gameUI});
  if (!view.IsOn()) return;
  if (auto reports = FBManager::Instance()) reports->Analytics()->LogRoom("PipeMinigame");
  view.PlayMusic(music);
  gameUI->SetEnabled(true);
  board->SetActive(true);
  ResetGame();
  spawner->StartSpawn(waitTime);
}

void TYCStreetPipeGameManager::ResetGame() {
  hasToEndGame = true;
  unPause = false;
  pauseScreen->SetActive(false);
  scoreManager->ResetScore();
  endTileHandler->GetComponent<TYCStreetEndTileHandler>()->ScaleDown();
  buttonAnimation->StopAnimating();
  // At zero size it can't be seen until GameOverRoutine lets it grow.
  exitButton->transform.SetLocalScale({});
  waterObject->transform.SetLocalPosition({waterObject->transform.LocalPosition().x, drainedHeight, 0});
}

void TYCStreetPipeGameManager::PauseGame() {
  if (!view.IsOn()) return;
  // True is the paused state here: the clock stands at 0 and the pause screen shows.
  unPause = !unPause;
  Clock::SetScale(unPause ? 0 : 1);
  pauseScreen->SetActive(unPause);
}

// ---- Until the water comes

void TYCStreetPipeGameManager::DecrementTimeInvoker(float waitFor) {
  // One more than is shown, because the first call comes a second later. A wait of 10 becomes 11
  // and shows 10; the first call shows 10 again, the tenth turns the valve at 1, and the eleventh
  // reaches 0 as SpawnTiles lets the water in.
  dynamicWaitTime = static_cast<int>(std::lround(waitFor)) + 1;
  ShowNumber(timeText, dynamicWaitTime - 1);
  CancelCalls("DecrementTime");
  CallRepeatedly("DecrementTime", 1, 1);
}

void TYCStreetPipeGameManager::DecrementTime() {
  ShowNumber(timeText, --dynamicWaitTime);
  Core::PlaySound(countdownTimerSound);
  if (dynamicWaitTime == 1) {
    Core::PlaySound(valveOpeningSound);
    startTileHandle->GetComponent<TYCStreetStartTileHandle>()->Rotate();
  } else if (dynamicWaitTime <= 0) {
    CancelCalls("DecrementTime");
    Core::PlaySound(countdownFinishedTimerSound);
    waterFlowInPipeAC.Play();
    waterOverflowAC.Play();
  }
}

// ---- Its end

void TYCStreetPipeGameManager::GameOver() {
  // GameOverRoutine clears hasToEndGame, so a leak reported after the flood has begun doesn't
  // start a second one.
  if (hasToEndGame) StartRoutine(GameOverRoutine());
}

void TYCStreetPipeGameManager::WonGame() {
  waterFlowInPipeAC.Stop();
  leakScript->StopParticles();
  StartRoutine(WonGameRoutine());
}

Routine TYCStreetPipeGameManager::WonGameRoutine() {
  inst->Play();
  co_await Seconds(1);
  StartRoutine(GameOverRoutine());
}

// The flood. It comes over who wins, too.
Routine TYCStreetPipeGameManager::GameOverRoutine() {
  hasToEndGame = false;
  Core::PlaySound(waterRiseSound);
  waterFlowInPipeAC.Stop();
  waterObject->GetComponent<TYCStreetWaterWave>()->StartWaving();
  if (hasToPlayPS) bubblePS->Play();
  co_await MoveLocalTo(waterObject, {waterObject->transform.LocalPosition().x, floodedHeight}, 2.5f,
                       Ease::easeInOutSine);
  // The leak runs on until the water has risen over the board.
  spawner->StopParticles();
  co_await ScaleTo(exitButton, {1, 1}, 1, Ease::easeOutBack);
  buttonAnimation->Animate();
}

// However it ends: by its button, the back key, another room or a save.
void TYCStreetPipeGameManager::Leave() {
  StopAllRoutines();
  CancelCalls();
  waterFlowInPipeAC.Stop();
  waterOverflowAC.Stop();
  // SpawnTiles may still be waiting to open the valve, and would send water through a board that
  // has been left.
  spawner->StopAllRoutines();
  board->SetActive(false);
  gameUI->SetEnabled(false);
  waterObject->GetComponent<TYCStreetWaterWave>()->StopWaving();
  auto cameras = TYCameraManager::Instance();
  auto* room = cameras ? cameras->CurrentRoom() : nullptr;
  if (auto reports = FBManager::Instance(); reports && room) reports->Analytics()->LogRoom(room->RoomName);
}

}
