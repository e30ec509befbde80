#pragma once
#include "core/interactive.h"
#include "core/rooms/full_view.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/world_text.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// A song for one finger: each press on a black tile plays its next note and moves the board down a row, and a press
// beside them ends the game. Nothing hurries the child. It lies in front of its room, beside what is saved there, and
// is off while nobody plays it.
class TYCWeddingPianoMain : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> wrongTiles;   // holds the white cells
  [[needed]] Ref<Transform> tilesParent;  // the board, which holds the black tiles
  [[needed]] Ref<TYClickableObject> resetButton, exitGameBtn;
  [[needed]] Ref<SceneObject> endScreen;
  [[needed]] Ref<WorldText> scoreText, highscoreText, currentScoreText;
  int32_t highscore = 0;
  [[needed]] Ref<SceneObject> startText, startClickable;  // until the first note
  [[needed]] Ref<SceneObject> dummyClickable;             // in front of all tiles when a game is over
  [[needed]] std::vector<Ref<Transform>> blackTiles;
  [[needed]] std::vector<float> positions;  // the height at which each of them begins
  [[needed]] std::vector<Ref<AudioClip>> jingleBells, lullabyTtls, weddingMarch;  // songs, note by note
  Ref<AudioClip> enterZoomInSound, exitZoomOutSound;
  TYRoom::RoomInformations room;
  // For a whole song.
  Ref<Extensions::TYEInstantiateParticleSystem> praise;
  Ref<AudioClip> praiseSound;

  void StartGame();
  void Reset();

 private:
  void OnStarted();
  void Tile_OnPointerDown(Sender sender, Vector2 position);
  void Wrong_OnPointerDown(Sender sender, Vector2 position);
  void MoveBackBlack();
  void SetBlackTilePosition(Transform& tile);
  void ToggleRed();
  void ToggleWhite();
  void GameOver();
  void ExitGame();
  Routine ScaleUp();
  Routine StopAndScaleDown();

  bool IsOver() const { return dummyClickable->IsActiveSelf(); }
  bool IsMeantForTile(Vector2 position) const;
  void TakeView();
  Routine TakeViewAgain();
  void HandleViewTaken();
  void OnRoomChanged(TYRoom::RoomInformations& info);

  Ref<SpriteRenderer> whiteTile;  // the one that was pressed
  int32_t currentScore = 0, maxScore = 10;
  bool isPlaying = false;  // it is open
  std::vector<Ref<AudioClip>> currentMusic;
  std::string currentMusicName;  // its best score is kept by it
  float parentY = 0;             // where the board is or goes
  Vector2 lastPress;             // on a black tile
  double lastPressTime = 0;
  RoutineHandle moving, zooming;
  FullView view{*this, &TYCWeddingPianoMain::HandleViewTaken};
};

// What opens it.
class TYCWeddingPianoMiniGameStarter : public TYInteractive {
 public:
  [[needed]] Ref<TYCWeddingPianoMain> miniGame;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine StartGameFoRealThisTime();
};

}
