#pragma once
#include <map>

#include "core/behaviour.h"
#include "core/start/general_game_manager.h"
#include "engine/drawing/material.h"
#include "engine/drawing/sprite.h"
#include "engine/physics/collider.h"

namespace Tillory {
class SpriteRenderer;
}
namespace Tillory::Extensions {
class TYECharacterController;
class TYEClickObjectAnimation;
class TYEInstrument;
}

namespace Tillory::Custom {

// A car that takes people to the family's other apps. It stands and drives in the second room of the table, but is
// saved with the map, whose file every app gets. Its passengers are not in that file: they get out for each save and
// travel as all people do, and the car only notes who sat where.
class GPSMapCar : public TYBehaviour {
 public:
  using Cars = std::vector<Ref<GPSMapCar>>;
  struct SocketData {
    int32_t socket = 0;     // the number of the seat's identifier
    int32_t character = 0;  // the number by which all apps know the passenger
  };

  std::vector<SocketData> socketData;  // as of the last save
  Event<bool> onVisibleChanged;        // it has arrived; it begins to leave, or is parked
  Ref<Sprite> mapSprite;               // for the marker on the map; faces left
  Ref<Sprite> uiSprite;                // its whole button
  std::string carID;                   // only stored
  float carSpeed = 4;
  std::string lastGame;  // the package of the app that called it last
  float lastGamePosition = 0;
  std::string targetFrontGame;  // of the app in which it is to arrive
  std::vector<Ref<Transform>> wheels;
  Ref<Collider> blockCollider;                                             // only stored
  Ref<TYDraggableObject> blockDraggable;                                   // only stored
  float rollSpeed = 30;                                                    // degrees a second
  std::vector<Ref<Extensions::TYEClickObjectAnimation>> objectAnimations;  // doors, shut before each drive
  Ref<AudioClip> entering;
  Ref<AudioClip> stopping;  // only stored
  Ref<AudioClip> idle, leaving;
  Ref<Material> maskedMaterial;  // for all of a passenger but the face; may be none

  // ---- Driving

  bool IsVisible() const { return _isVisible; }  // it stands in the arrival room, or drives into it
  void ShowCar(Cars wait = {});                  // drives in when those have left
  void HideCar();
  void HideInstantly();
  Cars HideOthers();  // sends away the other cars below its parent, and tells which have to leave
  void WaitEnter();   // it comes from another app, if the next room that the camera enters is the arrival room
  // Who comes to the map in something that stays in this app changes into a car with seats for them, an empty one if
  // there is one, and it stands in the arrival room at once. Pets go along in free hands. Who finds no place stays.
  static void TakeOver(const std::vector<Ref<TYDraggableObject>>& riders);

  // ---- Passengers: gps_map_car_passengers.cpp

  void AfterLoad();  // seats those of socketData, two frames later
  // What their hands hold is put away, and instruments rest. A second call changes nothing.
  void SetupCharacterInCar(Extensions::TYECharacterController& character);
  void SetupCharacterOutOfCar(Extensions::TYECharacterController& character);

 private:
  // What was changed on one passenger.
  struct CharacterSaveData {
    struct Held {
      Ref<TYSocket> hand;
      Ref<TYDraggableObject> item;
      Vector2 place;
    };
    std::vector<std::pair<Ref<SpriteRenderer>, Ref<Material>>> materials;
    std::vector<Ref<Extensions::TYEInstrument>> instruments;
    std::vector<Ref<TYSocket>> sockets;
    std::vector<Held> held;
  };

  void OnCreated();
  void OnStarted();
  Routine Show(bool reposition, Cars wait);
  float FindStop() const;
  Routine Hide();
  Routine DriveTo(float target);
  void CloseDoors();
  void Park();
  void ShowOnMap();
  void ShowInFront(TYGeneralGameManager::RoomInformations& room);
  Routine CameFromOtherGame();
  float Width() const;
  bool IsInArrivalRoom() const;
  void FixMaterials();

  int FreeSeats() const;
  bool IsEmpty() const;
  void ShowInstantly();
  void WatchSeats();
  bool ShouldIgnoreDraggable(TYDraggableObject& toy, Vector2 position);
  void SocketReceivedObject(TYSocket& seat, TYDraggableObject& toy);
  void SocketRemovedObject(TYSocket& seat, TYDraggableObject& toy);
  void CharacterEnterMenu(Extensions::TYECharacterController& character);
  void CharacterExitMenu(Extensions::TYECharacterController& character);
  Routine LateExecute(Ref<Extensions::TYECharacterController> character);
  void SocketRemoveItem(TYSocket& slot, TYDraggableObject& item);
  void BeforeSave();
  void AfterSave();
  void OnAfterLoad();
  Routine WaitFrameAfterLoad();
  void LetPassengersOut();
  void SeatPassengers(bool haveArrived);

  bool _isVisible = false;
  RoutineHandle showing, hiding, seating;
  OwnSound enterController{*this, entering}, leaveController{*this, leaving};
  OwnSound idleController{*this, idle, {.loop = true}};
  std::vector<Ref<TYSocket>> sockets;
  std::map<int32_t, CharacterSaveData> characterMaterials;
  bool arePassengersOut = true;  // socketData tells who belongs into the seats, and the seats don't
};

}
