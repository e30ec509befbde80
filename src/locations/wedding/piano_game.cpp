/*
 * Runs a piano game from opening to closing. The starter switches it on and calls Reset, which
 * clears the last game and has StartGame choose a song. Each black tile pressed plays a note and
 * lowers the board, and MoveBackBlack later reuses the tiles that left below. A wrong press blinks
 * for a second before GameOver. The active dummyClickable is what marks a game as over, and
 * delayed calls must be cancelled whenever one phase gives way to another.
 */
#include "locations/wedding/piano_game.h"

#include "core/motions.h"
#include "core/reports/analytics.h"
#include "core/rooms/camera_manager.h"
#include "core/touch/busy_fingers.h"
#include "core/touch/clickable.h"
#include "engine/input/touches.h"
#include "engine/physics/collider.h"
#include "engine/services/preferences.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sounds/room_music.h"
#include "save/sharing.h"

namespace Tillory::Custom {

static constexpr float rowHeight = 2.93f;
static constexpr Vector2 boardStart{-2.46f, -3.66f};
static constexpr float closedScale = 0.12f;
// The same red, opaque and fully clear, so a cell shows only when it is marked.
static constexpr Color markedWrong{0.93f, 0.35f, 0.27f, 1}, unmarked{0.93f, 0.35f, 0.27f, 0};

void TYCWeddingPianoMiniGameStarter::OnPointerDown(Sender, Vector2) {
  // It is still active while it shrinks, so a tap then does nothing.
  if (!miniGame->object.IsActiveSelf()) StartRoutine(StartGameFoRealThisTime());
}

Routine TYCWeddingPianoMiniGameStarter::StartGameFoRealThisTime() {
  miniGame->object.SetActive(true);
  co_await NextFrame();
  // It may have gone during the frame.
  if (miniGame) miniGame->Reset();
}

// ---- A game begins

void TYCWeddingPianoMain::OnStarted() {
  for (auto& tile : tilesParent->GetComponentsBelow<TYClickableObject>())
    tile->OnPointerDown.Add(*this, &TYCWeddingPianoMain::Tile_OnPointerDown);
  for (auto& cell : wrongTiles->GetComponentsBelow<TYClickableObject>())
    cell->OnPointerDown.Add(*this, &TYCWeddingPianoMain::Wrong_OnPointerDown);
  resetButton->OnPointerDown.Add(*this, &TYCWeddingPianoMain::Reset);
  exitGameBtn->OnPointerDown.Add(*this, &TYCWeddingPianoMain::ExitGame);
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCWeddingPianoMain::OnRoomChanged);
  TYSharing::Instance().onSaved.Add(*this, &TYCWeddingPianoMain::TakeView);
}

void TYCWeddingPianoMain::Reset() {
  // A late GameOver or MoveBackBlack would otherwise strike the new game.
  CancelCalls();  // of the last game
  StopRoutine(moving);
  whiteTile = nullptr;
  // Otherwise a wrong press right after a restart could pass for a second tap of the last game.
  lastPressTime = 0;
  StartGame();
  currentScore = 0;
  scoreText->text = "0";
  tilesParent->object.SetActive(true);
  tilesParent->SetLocalPosition(boardStart);
  parentY = boardStart.y;
  for (auto& cell : wrongTiles->GetComponentsBelow<SpriteRenderer>()) cell->color = unmarked;
  // Heights are fixed and only the columns are drawn anew. A tile without a height stays as it is.
  for (size_t i = 0; i < std::min(blackTiles.size(), positions.size()); ++i) {
    if (!blackTiles[i]) continue;
    Vector3 place = blackTiles[i]->LocalPosition();
    blackTiles[i]->SetLocalPosition({place.x, positions[i], place.z});
    SetBlackTilePosition(*blackTiles[i]);
  }
  startText->SetActive(true);
  startClickable->SetActive(true);
  dummyClickable->SetActive(false);
  endScreen->SetActive(false);
}

void TYCWeddingPianoMain::StartGame() {
  if (auto reports = FBManager::Instance()) reports->Analytics()->LogRoom("PianoTilesMinigame");
  const std::pair<const char*, const std::vector<Ref<AudioClip>>&> songs[] = {
      {"jingleBells", jingleBells}, {"lullabyTtls", lullabyTtls}, {"weddingMarch", weddingMarch}};
  auto& [name, notes] = songs[Random::Range(0, 3)];
  // Also the key of the stored best score: with another name the old score is no longer found.
  currentMusicName = name;
  currentMusic = notes;
  maxScore = static_cast<int32_t>(notes.size());
  isPlaying = true;
  object.SetActive(true);
  // A closing still under way would end by switching the game off.
  StopRoutine(zooming);
  zooming = StartRoutine(ScaleUp());
  PlaysMusic(*this, true);
  TakeView();
}

Routine TYCWeddingPianoMain::ScaleUp() {
  co_await NextFrame();
  Core::PlaySound(enterZoomInSound);
  co_await ScaleTo(*this, {1, 1}, 0.5f, Ease::easeOutExpo);
}

// Any column of the four. It can be pressed again.
void TYCWeddingPianoMain::SetBlackTilePosition(Transform& tile) {
  constexpr float columns[] = {0.194f, 1.673f, 3.142f, 4.62f};
  Vector3 place = tile.LocalPosition();
  tile.SetLocalPosition({columns[Random::Range(0, 4)], place.y, place.z});
  // Collider and colour are what a press changes, and both are undone here.
  if (auto collider = tile.GetComponent<BoxCollider>()) collider->SetEnabled(true);
  if (auto picture = tile.GetComponent<SpriteRenderer>()) picture->color = {};
}

// ---- Presses

void TYCWeddingPianoMain::Tile_OnPointerDown(Sender sender, Vector2 position) {
  TYClickableObject& tile = sender;
  if (IsOver()) return;  // a second finger
  // A tile counts once, until SetBlackTilePosition places it again.
  if (auto collider = tile.GetComponent<BoxCollider>()) collider->SetEnabled(false);
  if (auto picture = tile.GetComponent<SpriteRenderer>()) picture->color.a = 0.3f;
  lastPress = position;
  lastPressTime = Clock::Now();
  startText->SetActive(false);
  startClickable->SetActive(false);
  scoreText->text = Text(++currentScore);

  // The score has just gone up, so the first press makes it 1 and plays note 0.
  auto& note = currentMusic[static_cast<size_t>(currentScore) - 1];
  Core::PlaySound(note, {.is3D = true, .target = transform});
  // A missing note takes no time, and the board moves at once.
  const float seconds = note ? note->Length() : 0;
  // Counted from the goal and not from where the board is, so quick presses lose no row: -3.66,
  // -6.59, -9.52, even if the first move is cut short.
  parentY -= rowHeight;
  StopRoutine(moving);
  moving = StartRoutine(MoveLocalTo(tilesParent, {boardStart.x, parentY}, seconds));
  CallLater("MoveBackBlack", seconds);
  // Last, because GameOver cancels the call set just above.
  if (currentScore == maxScore) GameOver();
}

// Tiles that have left the view at the bottom come again at the top. The last notes need no more of them.
void TYCWeddingPianoMain::MoveBackBlack() {
  // In a song of 10 notes this works up to a score of 7 and stops from 8 on.
  if (currentScore + 2 >= maxScore) return;
  // Not in the world: the game may still be growing.
  const float bottom = -transform.Position().y - tilesParent->LocalPosition().y;
  // Heights here are those within the board. Each tile brought back raises the top by a row: with
  // the highest at 11, two tiles go to 13.93 and 16.86, in the order of the list.
  float highest = bottom;
  for (auto& tile : blackTiles) highest = std::max(highest, tile->LocalPosition().y);
  for (auto& tile : blackTiles) {
    Vector3 place = tile->LocalPosition();
    if (place.y >= bottom) continue;
    tile->SetLocalPosition({place.x, highest += rowHeight, place.z});
    SetBlackTilePosition(*tile);
  }
}

void TYCWeddingPianoMain::Wrong_OnPointerDown(Sender sender, Vector2 position) {
  if (IsOver() || IsMeantForTile(position)) return;
  // The board halts, so that the wrong cell stays in sight while it blinks.
  StopRoutine(moving);
  CancelCalls();
  // From here on IsOver is true, and further presses are ignored during the blinking.
  dummyClickable->SetActive(true);
  whiteTile = static_cast<TYClickableObject&>(sender).GetComponent<SpriteRenderer>();
  ToggleRed();
  // The cell is red at 0, 0.4 and 0.8 seconds and clear at 0.2 and 0.6, until GameOver cancels the
  // blinking.
  CallLater("GameOver", 1);
}

// Small children tap twice, and by then the tile has moved on a little.
bool TYCWeddingPianoMain::IsMeantForTile(Vector2 position) const {
  constexpr float secondTapSeconds = 0.6f, secondTapDistance = 1;
  // Both must hold. A press 0.3 seconds later and 0.5 away is forgiven; after 0.7 seconds it is
  // forgiven only on a black tile's picture.
  if (Clock::Now() - lastPressTime < secondTapSeconds && Distance(position, lastPress) < secondTapDistance) return true;
  return std::ranges::any_of(blackTiles, [&](auto& tile) {
    auto picture = tile ? tile->template GetComponent<SpriteRenderer>() : nullptr;
    if (!picture) return false;
    const Bounds bounds = picture->Bounds();
    // With the picture's own depth only x and y decide. This asks the picture because a pressed
    // tile has its collider off.
    return bounds.Contains({position.x, position.y, bounds.center.z});
  });
}

void TYCWeddingPianoMain::ToggleRed() {
  if (whiteTile) whiteTile->color = markedWrong;
  CallLater("ToggleWhite", 0.2f);
}

void TYCWeddingPianoMain::ToggleWhite() {
  if (whiteTile) whiteTile->color = unmarked;
  CallLater("ToggleRed", 0.2f);
}

// ---- Its end

void TYCWeddingPianoMain::GameOver() {
  // A wrong press has set this already, but a song played to its end has not.
  dummyClickable->SetActive(true);
  CancelCalls();
  // The blinking may have stopped while the cell was clear. After a whole song there is no such
  // cell.
  if (whiteTile) whiteTile->color = markedWrong;
  highscore = std::max(Preferences::GetInt(currentMusicName, highscore), currentScore);
  Preferences::SetInt(currentMusicName, highscore);
  Preferences::Save();
  highscoreText->text = Text(highscore);
  currentScoreText->text = Text(currentScore);
  endScreen->SetActive(true);
  IgnoreBusyFingers(*endScreen);
  // Praise is for a whole song only.
  if (currentScore < maxScore) return;
  Core::PlaySound(praiseSound, {.delay = 0.4f});
  if (praise) praise->Play();
}

void TYCWeddingPianoMain::ExitGame() {
  // Button, back key and a change of room all lead here, and only the first one counts.
  if (!isPlaying) return;
  auto* shown = TYCameraManager::Instance()->CurrentRoom();
  if (auto reports = FBManager::Instance(); reports && shown) reports->Analytics()->LogRoom(shown->RoomName);
  // From now on TakeView refuses, so a save during the shrinking does not take the view back.
  isPlaying = false;
  CancelCalls();
  PlaysMusic(*this, false);
  StopRoutine(zooming);
  zooming = StartRoutine(StopAndScaleDown());
}

Routine TYCWeddingPianoMain::StopAndScaleDown() {
  tilesParent->object.SetActive(false);
  co_await NextFrame();
  Core::PlaySound(exitZoomOutSound);
  co_await ScaleTo(*this, {closedScale, closedScale}, 0.3f);
  // The view is held until the game has shrunk. Switching off comes last, and only then can the
  // starter open it again.
  view.End();
  object.SetActive(false);
}

// ---- The view

void TYCWeddingPianoMain::TakeView() {
  auto* shown = TYCameraManager::Instance()->CurrentRoom();
  // Saves and room changes call this too, so it checks that the game is open and its room is the
  // one shown.
  if (!isPlaying || !shown || shown->RoomName != room.RoomName) return;
  Vector3 middle = transform.Position();
  // The camera goes to the middle of the game but keeps its own depth.
  view.Begin({.camera = Vector3(middle.x, middle.y, TYCameraManager::Instance()->CameraTransform().Position().z)});
}

// The back key closes the game. After a pause and a look at the title it goes on.
void TYCWeddingPianoMain::HandleViewTaken() {
  if (Touches::BackPressed()) ExitGame();
}

void TYCWeddingPianoMain::OnRoomChanged(TYRoom::RoomInformations& info) {
  if (!isPlaying) return;
  // Back in its own room it takes the view again, the title leaves it open as it is, and any other
  // room closes it.
  if (info.RoomName == room.RoomName)
    StartRoutine(TakeViewAgain());
  else if (info.RoomName != "MainMenu")
    ExitGame();
}

Routine TYCWeddingPianoMain::TakeViewAgain() {
  co_await NextFrame();  // the camera has yet to arrive
  TakeView();
}

}
