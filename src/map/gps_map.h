#pragma once
#include <functional>

#include "core/sound/own_sound.h"
#include "core/start/general_game_manager.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TempFileHolder;
class TYClickableObject;
class TYUserInterface;
}

namespace Tillory::Custom {

class GPSList;
class GPSMapGame;
class GPSMapSlider;
class GPSPathFinder;
class GPSPathPoint;

// The town's map, on the room "GPS": a tap on a building draws the road to it, and Go drives there and starts its app.
// What the room saves is the cars, and that file is handed to all apps of the family.
class GPSMap : public Behaviour {
 public:
  using RoomInformations = Core::TYGeneralGameManager::RoomInformations;

  static constexpr std::string_view roomName = "GPS";
  static inline Ref<GPSMap> instance;

  Ref<GPSList> list;
  [[needed]] Ref<SceneObject> linePrefab;  // one stretch of a road; it reaches to the left of its pivot
  Ref<Transform> currentPin, targetPin;
  Ref<Core::TYClickableObject> exitButton, goButton;
  Ref<Transform> car;        // the marker; it faces left
  float animationSpeed = 4;  // of drawing and driving, in tens of units a second
  float lineWidth = 10;
  float lineBonusHeight = 20;  // is added to each stretch, so that bends have no gaps
  Ref<AudioClip> routeCreateClip, exitClip, routeCreatedClip, carStartClip, carDrivingClip, arrivedToDestinationClip;

  // Where the cars stand and drive: the second of the app's rooms. Nullptr when it has no second.
  static RoomInformations* ArrivalRoom();
  static void GoToArrivalRoom();  // to where the camera stood there last

  // Shows the buildings of the apps that can be had, and hides the others.
  void UpdateGamesStatus();
  void HideOtherUI(const Core::TYUserInterface* myInterface);
  void ShowOtherUI();
  void SetCarSprite(const Ref<Sprite>& sprite);
  void CleanLastAnimationData();  // takes the road away
  void EnableGoButton();
  void DisableGoButton();

 private:
  struct Road {
    std::vector<Ref<SpriteRenderer>> segments;  // from each waypoint to the next
    std::vector<Ref<GPSPathPoint>> points;
  };
  struct DrawAnimation {
    RoutineHandle corutine;
    Road data;
    Ref<GPSMapGame> game;
  };

  void OnCreated();
  Routine OnStarted();
  void MapDataObtained();
  void OnBeforeReset();
  static bool IsShown();
  bool ShouldNotShowDayRewards() { return IsShown(); }

  void RoomChanged(RoomInformations& Info);
  Routine Recenter(RoomInformations Info);
  void Back();
  void ResetMarkers();
  void KeepInView(Vector2 point, bool atOnce);

  void PressedOnGame(GPSMapGame& game);
  Road CreatePath(const Ref<GPSPathPoint>& start, const Ref<GPSPathPoint>& end);
  // Tells each frame how far along which segment it has come, and where that is.
  Routine Walk(Road road, std::function<void(SpriteRenderer&, float, Vector2)> step);
  Routine DrawPath(Road road);
  void Navigate();
  Routine MoveCar(Road road);
  void Leave();

  void BeforeRoomSave(Core::TYRoom& room);
  void AfterRoomSave(Core::TYRoom& room);
  void AfterSave(Core::TempFileHolder& fileHolder);
  void BeforeRoomLoad(Core::TYRoom& room);
  void AfterLoad();
  void UnFocused();

  Ref<GPSPathFinder> pathFinder;
  Ref<GPSMapSlider> slider;
  std::optional<DrawAnimation> activeAnimation;  // the road that is being drawn, or ready
  Ref<GPSMapGame> activeGame;                    // this app's building
  RoutineHandle movingCar;
  Core::OwnSound routeClip{*this, routeCreateClip, {.loop = true, .is3D = false}};
  Core::OwnSound drivingAudioController{*this, carDrivingClip, {.loop = true}};
  std::vector<Ref<Core::TYUserInterface>> disabledInterfaces;
  bool isRoomInSave = false;
};

// After a load: an app never comes back into a map that has nothing to show.
class GPSResetCamera : public Behaviour {
 private:
  void OnCreated();
  void TYSharing_OnAfterLoad();
};

}
