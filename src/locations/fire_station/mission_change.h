#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

// A screen between two arrows, which step through the four missions.
class TYCFireStationMissionChange : public TYInteractive {
 public:
  RComponent LeftButton [[needed]], RightButton [[needed]];  // the first object below is at rest, the second pressed
  RComponent PicturesRenderer [[needed]];
  std::vector<Ref<Sprite>> missions, missionsRed;                    // those in red are only stored
  std::vector<Ref<Sprite>> missionsGarage, missionsRedGarage;        // for the panel in the garage
  std::vector<TYGeneralGameManager::RoomInformations> missionRooms;  // where each one leads
  int32_t numerator = 0;                                             // the one on the screen
  RComponent GaragePanel;
  int32_t garagePanelNumerator = 0;  // the one on the panel, which the next vehicle drives to

  Ref<SpriteRenderer> garagePanel() const { return GaragePanel.GetTarget<SpriteRenderer>(); }
  void ShowOnPanel();
  std::string_view PanelRoom() const;

 private:
  void OnStarted();
  void HandleOnPointerDownLeft() { Step(LeftButton, -1); }
  void HandleOnPointerDownRight() { Step(RightButton, 1); }
  void Step(const RComponent& arrow, int by);
  Routine Wait(Ref<TYClickableObject> arrow);
};

// Missions that a scene describes. Nobody reads them yet.
class TYCFireStationMissionControl : public TYBehaviour {
 public:
  enum class VehicleType { Chopper, Firetruck, Ambulance };
  struct Missions {
    std::vector<Ref<Sprite>> blinkingSprites;
    Ref<Transform> vehicle;
    TYGeneralGameManager::RoomInformations startingRoom, goToScene;
    Ref<Sprite> houseSprite;
    Vector2 housePosition;
  };

  VehicleType currentVehicle = VehicleType::Chopper;
  std::vector<Missions> missions;
};

}
