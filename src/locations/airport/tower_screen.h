#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom::Airport {

class TYCAirportBgAirplane;
class TYCAirportSpeedLever;

// The screen of the tower shows the plane take off into the sky and land again. It has an "in the air" of its own: only
// the tower's buttons and its lever change that. All places are local ones.
class TYCAirportControlRoomPlaneManager : public TYBehaviour {
 public:
  [[needed]] Ref<TYCAirportBgAirplane> otherPlanes;
  [[needed]] Ref<Transform> clouds;
  [[needed]] Ref<SpriteRenderer> topScreenBG;  // stands still
  Ref<Sprite> landSpr, skySpr;
  [[needed]] Ref<SpriteRenderer> topScreenDynamic;  // runs past
  Ref<Sprite> landLoopSpr, skyLoopSpr;
  float lerpPosA = 0, lerpPosB = 0;  // from where to where it runs
  [[needed]] Ref<SceneObject> landLight, flyLight;
  [[needed]] Ref<Transform> airplane;  // children 1 to 5 are its stickers, and those of the small one
  [[needed]] Ref<SpriteRenderer> airplaneSpr;
  [[needed]] Ref<Transform> miniplane;
  [[needed]] Ref<SpriteRenderer> miniplaneSpr;
  Vector2 landingPos1, flyPos1;  // near the ground
  float animationTime = 1;
  Vector2 landingPos2, flyPos2;  // in the sky
  float animationTime2 = 1;
  int32_t currentSticker = 7;
  bool isTransitioning = false;
  bool inAir = false;
  float scrollDownTopPos = 0.91f, scrollDownBotPos = -0.904f, centerY = 0;  // heights of what stands and runs
  float cloudPosA = 0, cloudPosB = 0;
  // The throttle of the cockpit.
  [[property(plane, Plane, SetPlane)]] Ref<TYCAirportSpeedLever> Plane() const;
  void SetPlane(const Ref<TYCAirportSpeedLever>& lever) { plane = lever; }

  static Ref<TYCAirportControlRoomPlaneManager> Instance() { return instance; }

  void TakeAction();
  void TakePlaneAlong();  // the same, and the cockpit and its engine follow if they aren't there yet
  void PreActionStuff(bool willTakeOff);
  void ShowLights(bool takesOff);
  void SetSticker(int index);
  void RemoveSticker();
  static void SetColor(Color color);

 private:
  void OnCreated() { instance = *this; }
  void OnStarted();
  Routine TakeActionButWait();
  Routine TakeOff();
  Routine Land();
  Routine TopScreenLandingState2();
  Routine CloudGecci();
  void ShowSticker(bool isShown);
  void Pose(Vector2 place, float degrees);

  static inline Ref<TYCAirportControlRoomPlaneManager> instance;
  mutable Ref<TYCAirportSpeedLever> plane;
  RoutineHandle actionCoroutine, landingState, drift;
};

// "Take off" works while the screen shows the ground, "land" while it shows the air.
class TYCAirportControlRoomPlaneButton : public TYInteractive {
 public:
  bool isTakeOffButton = false;
  Ref<AudioClip> actionSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// Moves the screen alone.
class TYCAirportControlRoomPlaneLever : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// How the plane is painted.
class TYCAirportPlaneSkinSaver : public TYBehaviour {
 public:
  Color paintColor{1, 1, 1, 1};
  int32_t stickerIndex = 0;

  static Ref<TYCAirportPlaneSkinSaver> Instance() { return instance; }
  static void SetColor(Color color);

 private:
  void OnCreated() { instance = *this; }

  static inline Ref<TYCAirportPlaneSkinSaver> instance;
};

}
