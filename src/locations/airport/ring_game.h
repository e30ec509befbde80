#pragma once
#include "core/interactive.h"
#include "core/start/general_game_manager.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/world_text.h"

namespace Tillory {
class RigidBody;
}
namespace Tillory::Custom {
class TYCMallSoundManager;
}

namespace Tillory::Custom::Airport {

// One of the five of a won game: it rises and bursts.
class TYCAirportFirework : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> posToGo;

  Delegate OnExplosion;

  Routine Launch();

 private:
  void OnStarted() { Show(true); }
  void Show(bool isShown);
};

// Ten rings for a small plane: each tap lifts it, and its weight pulls it down. It is hidden in the hall behind its
// poster, lies outside the save, and ends when the room is left.
class TYCAirportPlaneEasterEgg : public TYBehaviour {
 public:
  Ref<TYCMallSoundManager> bgMusic, fireworksSound, tapSound;
  std::vector<Ref<SceneObject>> gosToDisable;  // while it is played: the poster, and what starts it
  [[needed]] Ref<SceneObject> plane;
  [[needed]] Ref<SceneObject> ringPoolGO;  // holds the rings, and drifts to the left
  [[needed]] Ref<SceneObject> bg;          // takes the taps
  [[needed]] Ref<WorldText> scoreText;
  [[needed]] Ref<TYClickableObject> clickable;
  [[needed]] std::vector<Ref<SceneObject>> spawnerPos, ringPool, fireworks;
  Ref<Transform> fireworkGoTo1, fireworkGoTo2, fireworkGoTo3, fireworkGoTo4, fireworkGoTo5;  // only stored
  int32_t counter = 0;                                                                       // bursts

  void StartGame();
  void SpawnCircles();
  void IncrementPoints();
  void ResetAll();
  bool IsPlaying() const { return isPlaying; }

 private:
  void OnStarted();
  void Prepare();
  void ClickedOnBG();
  Routine YClampPlane();
  void EndGame();
  void HandleExplosion();
  void HandleRoomChanged() { ResetAll(); }

  Ref<RigidBody> planeRB;
  Vector2 middle;     // of the plane's way up and down
  Vector3 ringsHome;  // out of sight
  bool isPlaying = false;
  size_t ringIndex = 0;
  int score = 0, endGameCounter = 0;
};

// On the plane: it feels the rings. Each is called "Ring".
class TYCAirportAirplaneTriggerEnter : public TYBehaviour {
 public:
  Ref<TYCAirportPlaneEasterEgg> script;
  Ref<AudioClip> hitSound;

 private:
  void OnTriggerBegan(Collider& other);
};

}
