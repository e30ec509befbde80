#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/rooms/full_view.h"
#include "engine/drawing/world_text.h"

namespace Tillory {
class LineRenderer;
class PolygonCollider;
}
namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Custom::Airport {

// Land the planes: a child draws each aircraft a way to its runway. It stands beside the things of the tower, and lies
// before the view while it is played. Two that touch end the game.
class CTYAirportControlRoomMiniGame : public TYInteractive {
 public:
  [[needed]] Ref<Transform> airplanes;  // where they fly
  float secondsTillNextSpawnMin = 2, secondsTillNextSpawnMax = 5;
  [[needed]] Ref<SceneObject> redPlane, bluePlane, helicopter;  // prefabs
  [[needed]] Ref<PolygonCollider> coll;                         // the sky
  Vector2 origin, fullScreenPos;                                // only stored
  float smallScale = 0.12f;
  int32_t maxPlaneCount = 15, minPlaneCount = 5;
  [[needed]] Ref<WorldText> scoreText, finalScoreText, topScoreText;
  [[needed]] Ref<SceneObject> finalSceneObject;
  [[needed]] Ref<TYClickableObject> exitGameBtn, resetGameBtn;
  Ref<AudioClip> miniGameBGSound, gameOverSound, crashSound, crashWarningSound, spawnSound, planeLandingSound,
      heliLandingSound, enterZoomInSound, exitZoomOutSound;
  Ref<SceneObject> navigationArrow;
  TYGeneralGameManager::RoomInformations room;  // in which it is played

  void StartGame();
  void ExitGame();
  void ResetGame();
  void StopGame();  // two have touched
  void StopStopGame(bool playSound);
  void LandedPlane();
  void SetHighScore(bool playSound);
  void PlaySpawnSound();
  void PlayWarningSound();
  void PlayPlaneLandedSound() { Core::PlaySound(planeLandingSound); }
  void PlayHeliLandedSound() { Core::PlaySound(heliLandingSound); }
  bool IsPlaying() const { return isPlaying; }

 private:
  void OnStarted();
  Routine Starting();
  Routine Game();
  Routine StopAndScaleDown();
  void Leave();
  void RemovePlanes();

  int score = 0, planeCount = 5;
  bool isPlaying = false;
  OwnSound acWarningSound{*this, crashWarningSound, {.is3D = false}}, acSpawn{*this, spawnSound, {.is3D = false}};
  FullView view{*this, &CTYAirportControlRoomMiniGame::Leave};
};

// Opens it: the small screen on the wall.
class TYCAirportMiniGameStarter : public TYInteractive {
 public:
  RComponent miniGame;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// Only stands there.
class TYCAirportControlRoomPrinter : public TYBehaviour {};

// A runway or a helipad of the game.
class TYCAirportLandZone : public Behaviour {
 public:
  enum class ZoneType { Helipad, LandingPad };

  static inline std::vector<Ref<TYCAirportLandZone>> LandingZones;

  ZoneType zoneType = ZoneType::Helipad;

  Ref<Collider> MyCollider() const;
  bool CandLand(Vector2 direction) const;  // of an aircraft's wings: a runway is taken lengthwise

 private:
  void OnCreated();
  void OnDestroyed();
};

// An aircraft of the game. It flies straight on until a finger draws it a path, and follows that.
class TYCAirportControlRoomMinigamePlane : public TYInteractive {
 public:
  static inline std::vector<Ref<TYCAirportControlRoomMinigamePlane>> planes;

  Ref<CTYAirportControlRoomMiniGame> game;
  [[needed]] Ref<SceneObject> spawnWarning, crashWarning;
  float speed = 0.1f;  // units a second
  float radius = 0.45f;
  TYCAirportLandZone::ZoneType compatibleLandingZone = TYCAirportLandZone::ZoneType::Helipad;

  void Spawn();
  void UpdateRenderer(const std::vector<Vector3>& path);
  // Cuts the corners of a path so many times; its ends stay.
  static std::vector<Vector3> Chaikin(std::vector<Vector3> pts, int count);
  static Vector2 NearestPointOnFiniteLine(Vector2 start, Vector2 end, Vector2 pnt);

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnDestroyed();
  Routine PreFlight();
  Routine Fly();
  bool HasLeft();
  bool HasCrashed();
  bool FollowPath();  // true when it has landed
  bool Land();
  Vector2 Up() const { return transform.Rotation() * Vector3(0, 1, 0); }

  Ref<LineRenderer> line;
  std::vector<Vector3> TempPoints, points;
  float timeSinceSpawn = 0;
};

// Turns.
class TYCAiportMinigameHeliPropel : public TYBehaviour {
 private:
  void OnFrame() { SetLocalRotation(LocalRotation() + 120 * Clock::FrameSeconds()); }
};

}
