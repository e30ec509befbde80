#pragma once
#include "core/pool/references.h"
#include "core/rooms/full_view.h"
#include "core/sockets/socket.h"
#include "engine/drawing/sprite.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Custom::BeautyContest {

// A platform on which one of the three stands.
struct Stage {
  Ref<SceneObject> stageSceneObject;  // goes up with who has won; its picture tells who still rests
  Ref<SceneObject> lightUnderWinner;
  RSceneObject lightAboveWinner, bottomPosition, topPosition;
  RComponent confettiParticle, smokeParticle;
  Ref<TYSocket> characterHolderSocket;
};

// The points of who stands below it.
struct ScoreBoard {
  RComponent scoreText, boardBackground;
  int32_t Score = 0;
};

// The beauty contest. With somebody on each of the three platforms the show begins: boards come up, points are drawn by
// lot, and who has the most is crowned and lifted up. Afterwards all three rest for a while. Their boards stand beside
// what is saved of the room.
class TYCBeautyContestStageContestManager : public TYBehaviour {
 public:
  RComponent playButton1, playButton2;  // begin the next show while all three stay, or end this one
  float scoreCalculateTime = 0.8f;      // for each board
  float stageAndScoreBoardMovingDuration = 0.7f;
  float characterCooldownTime = 10;
  std::vector<Ref<Transform>> floorsToClear;  // what lies there slides aside
  RSceneObject clearedItemsTargetLeft, clearedItemsTargetRight;
  Stage stageLeft, stageMiddle, stageRight;
  RSceneObject inputDisabler, scoreCanvas, goToHallwayButton;
  Vector3 scoreCanvasOriginalPos;  // of the boards at rest, as found at the start
  ScoreBoard scoreBoardLeft, scoreBoardMiddle, scoreBoardRight;
  Ref<Sprite> defaultScreenSprite, winnerScreenSprite, goldStageSprite, silverStageSprite;
  Ref<TYClickSpawner> flowerBouquetClickSpawner, trophyClickSpawner, crownClickSpawner, ribbonClickSpawnerMale,
      ribbonClickSpawnerFemale;
  Ref<AudioClip> applauseSound;
  float applauseSoundVolume = 1;
  Ref<AudioClip> scoreCountingSound;
  float scoreCountingSoundVolume = 1;
  Ref<AudioClip> winMusicSound;
  float winMusicSoundVolume = 1;
  Ref<AudioClip> smokeSound;
  float smokeSoundVolume = 1;
  Ref<AudioClip> confettiSound;
  float confettiSoundVolume = 1;

  void StartContest();  // unless somebody is missing or rests

 private:
  using Person = Ref<Extensions::TYECharacterController>;

  void OnStarted();
  void HandleSocketReceived(Sender socket, TYDraggableObject& contestant);
  void HandleSocketRemoved();
  void HandleRoomChanged(const TYRoom::RoomInformations& room);
  void HandlePlayPressed();

  std::array<Stage*, 3> Stages() { return {&stageLeft, &stageMiddle, &stageRight}; }
  std::array<ScoreBoard*, 3> Boards() { return {&scoreBoardLeft, &scoreBoardMiddle, &scoreBoardRight}; }
  static Person Contestant(const Stage& stage);
  bool IsReady(const Stage& stage) const;
  void CheckContestAvailability(const TYRoom::RoomInformations& room);
  Routine Nudge(Ref<SceneObject> platform);

  Routine Show();
  void ClearTheStageArea(float seconds);
  void DrawScore(size_t board);
  void EnableWinDecorations(size_t winner);
  void GivePrize(const Ref<TYClickSpawner>& prizes, const Ref<TYSocket>& slot);
  void Leave(bool isInterrupted);
  void PutAtRest();
  void Rest(const Person& contestant);
  void ShowWhoRests();

  std::vector<Person> resting;
  OwnSound applause{*this, applauseSound}, scoreCounting{*this, scoreCountingSound, {.loop = true}},
      winMusic{*this, winMusicSound}, smoke{*this, smokeSound, {.loop = true}},
      confetti{*this, confettiSound, {.loop = true}};
  FullView view{*this, &TYCBeautyContestStageContestManager::Leave};
};

}
