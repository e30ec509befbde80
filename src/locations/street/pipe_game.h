#pragma once
#include "core/interactive.h"
#include "core/rooms/full_view.h"
#include "engine/interface/canvas.h"
#include "engine/interface/text.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Street {

class TYCStreetPipeGameSpawner;

// The pulse of the button that leads back.
class TYCStreetEndButtonAnimate : public TYBehaviour {
 public:
  float speed = 1;

  void Animate();
  void StopAnimating();
};

// What drips from the pipe on the wall. Who wins has it dry for a while.
class TYCStreetPipeLeak : public Behaviour {
 public:
  float waitTime = 150;
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> inst;
  [[needed]] Ref<SceneObject> crack, plaster;  // while it drips; while it is dry

  void StartParticles();
  void StopParticles();

 private:
  void OnStarted() { StartParticles(); }
  void Show(bool isDripping);
};

// Two strips of waves that follow one another without end.
class TYCStreetWaterWave : public TYBehaviour {
 public:
  [[needed]] Ref<RectTransform> waterOne, waterTwo;
  float maxPos = 964;  // how far a strip goes until it begins anew; as wide as one

  void StartWaving();
  void StopWaving() { StopAllRoutines(); }

 private:
  Routine StartWave();
};

// On a label that flies up.
class TYCStreetFlyingTextDestroyer : public TYBehaviour {
 public:
  void DestroyAfter(float time) { Destroy(&object, time); }
};

// Counts the pieces that the water reaches: 1 for each, 5 for one that it crosses again, and all twice at the end.
class TYCStreetPipeGameScoreManager : public TYBehaviour {
 public:
  Ref<InterfaceText> scoreText, highScoreText;
  Ref<Transform> canvas;                                          // only stored
  Ref<SceneObject> flyingText, plusFiveFlyingText, timesTwoText;  // two to be copied, one to be shown
  float flySpeed = 1;

  void IncrementScore(Vector2 startPos, bool endTile = false, int32_t bonus = 1);
  void ResetScore();
  void DisablePlusOne();  // its last label has grown
  int32_t Score() const { return score; }

 private:
  void Fly(const Ref<SceneObject>& label, Vector2 startPos);

  int32_t score = 0;
};

// Mend the pipes: a child turns the pieces of a board before the water comes, and leads it from the valve to the
// flower. It lies before the view while it is played; a tap on the dripping pipe opens it. It stands beside the things
// of its room, with the board below it.
class TYCStreetPipeGameManager : public TYInteractive {
 public:
  Vector3 camPos;       // where the camera is meanwhile, from the middle of the room
  Vector3 camPosBack;   // only stored: the child is back where they were
  float waitTime = 20;  // whole seconds until the water comes
  [[needed]] Ref<InterfaceText> timeText;
  [[needed]] Ref<SceneObject> waterObject, exitButton;
  [[needed]] Ref<TYCStreetEndButtonAnimate> buttonAnimation;
  [[needed]] Ref<SceneObject> startTileHandle, endTileHandler;
  [[needed]] Ref<TYCStreetPipeLeak> leakScript;
  [[needed]] Ref<Canvas> gameUI;
  Ref<SceneObject> giftBox, charactersButton, dayRewards;  // only stored: the view hides them
  Ref<AudioClip> music, countdownTimerSound, countdownFinishedTimerSound, valveOpeningSound, waterFlowInPipeSound,
      waterRiseSound, waterOverflowSound;
  bool hasToPlayPS = true;  // the flood bubbles
  [[needed]] Ref<SceneObject> board, pauseScreen;
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> bubblePS, inst;  // of the flood; of who wins
  [[needed]] Ref<TYCStreetPipeGameScoreManager> scoreManager;
  [[needed]] Ref<TYCStreetPipeGameSpawner> spawner;

  void StartGame();
  void PauseGame();  // and on again
  void ExitGame() { view.End(); }
  void DecrementTimeInvoker(float waitFor);
  void DecrementTime();
  void GameOver();
  void WonGame();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void ResetGame();
  Routine WonGameRoutine();
  Routine GameOverRoutine();
  void Leave();

  int dynamicWaitTime = 0;
  bool hasToEndGame = false;
  bool unPause = false;  // time stands still
  OwnSound waterFlowInPipeAC{*this, waterFlowInPipeSound, {.loop = true, .is3D = false}},
      waterOverflowAC{*this, waterOverflowSound, {.loop = true, .is3D = false}};
  FullView view{*this, &TYCStreetPipeGameManager::Leave};
};

}
