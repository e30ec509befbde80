#pragma once
#include "core/behaviour.h"
#include "core/start/general_game_manager.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYAudioController;
class TYClickableObject;
}

namespace Tillory::Custom {

class TYCFrosk1GamePrize;
class TYCFrosk1HighScore;
class TYCFrosk1Points;
class TYCFrosk1Timer;
class TYCMallAnim;

// The base of the booths' games: a play button starts one, the clock or leaving the room ends it, and the points win a
// ticket. Its settings are those of the prefab "booth", beside the room's SaveHierarchy, since no save holds them.
//
// A game derives from it, overrides what it needs, and calls the base's there. It tells of hits by AddPoint and
// AddTime; they count only while it is played.
class TYCFrosk1Game : public TYBehaviour {
 public:
  using RoomInformations = TYGeneralGameManager::RoomInformations;

  struct Sound {
    Ref<AudioClip> clip;
    bool lockController = false;  // it plays for nobody else
    bool is3D = false;
    Ref<Transform> target;  // then it is heard from there
    [[not_saved]] Ref<TYAudioController> controller;

    void Init();
    void Play() const;
    void Stop() const;
  };
  struct Sounds {
    Sound score, gameOver;

    void InitSounds() { score.Init(), gameOver.Init(); }
    void PlayScore() const { score.Play(); }
    void PlayGameOver() const { gameOver.Play(); }
  };

  [[not_saved]] RoomInformations room;         // its own, by name
  [[not_saved]] Ref<SceneObject> playScreen;   // shows when the room is entered
  [[not_saved]] Ref<SceneObject> resetScreen;  // shows after a game
  [[not_saved]] std::vector<Ref<TYClickableObject>> playButtons;
  [[not_saved]] std::vector<Ref<TYClickableObject>> ticketButtons;  // hand out what the last game has won
  [[not_saved]] Ref<TYCFrosk1Timer> timer;
  [[not_saved]] float gameDuration = 30;
  [[not_saved]] Ref<TYCFrosk1Points> points;
  [[not_saved]] Ref<TYCFrosk1HighScore> highScore;
  [[not_saved]] Ref<TYCFrosk1GamePrize> prize;
  [[not_saved]] std::vector<Ref<TYCMallAnim>> animations;  // in their default state during a game, or else interactive
  [[not_saved]] Sounds sounds;

  Delegate OnStartGame, OnStopGame;

  bool IsPlaying() const { return isPlaying; }
  virtual void StartGame();
  virtual void StopGame();
  // At once, or as a text that flies from a place in the world to the counter.
  virtual void AddPoint(int32_t value);
  virtual void AddPoint(int32_t value, Vector3 moveFrom);
  virtual void ResetPoints();
  virtual void AddTime(int32_t value);  // seconds
  virtual void AddTime(int32_t value, Vector3 moveFrom);

 protected:
  virtual void OnStarted();
  virtual void PlayButton_OnPointerDown(Sender sender, Vector2 position);

  bool isPlaying = false;

 private:
  void ListenToButtons(bool listens);
  void HandleTicketButton();
  void HandleTimerFinish() { StopGame(); }
  void HandleRoomChanged(RoomInformations& entered);
};

}
