#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class Button;
}
namespace Tillory::Core {
class TYClickableObject;
class TYRoomNavigator;
}
namespace Tillory::Extensions {
class TYECharacterController;
class TYEPetController;
}

namespace Tillory::Custom {

class TYCFireStationAllAlarmButton;
class TYCFireStationFireAmbulanceTruck;
class TYCFireStationInteriorDoor;
class TYCFireStationMissionChange;
class TYCFireStationOpenLadder;
class TYCFireStationSpeakerSound;

namespace FireStation {

// Sends the crew out, and brings it home: to a patient, a burning house or a pet in a tree. One vehicle stands in the
// garage or where it is needed, the other one on the street. The alarm is on the same object.
//
// While a vehicle drives, no other mission begins or ends. It is where the camera finds it: before the house when that
// is in view, and at home as soon as any other room is.
class TYCFireStationMissionButton : public TYBehaviour {
 public:
  using RoomInformations = TYGeneralGameManager::RoomInformations;

  bool teston = false;  // with testChar, they are always the patient
  Ref<Extensions::TYECharacterController> testChar;
  Ref<SceneObject> missionOn, missionOff;  // only stored
  RComponent ScreenChanger [[needed]];
  RComponent FireTruck [[needed]], AmbulanceTruck [[needed]];
  RComponent mainBut;                               // only stored
  RSceneObject mudSpot;                             // where the vehicle gets dirty
  int32_t mudChance = 0;                            // of 1000 missions
  RSceneObject fireTruckOutside, ambulanceOutside;  // what the street sees of the one in the garage
  RSceneObject garageParking [[needed]], outsideParking [[needed]];
  Vector2 fireLimitsInGarage{14.67999f, 3.35f}, ambuLimitsInGarage{14.67999f, 3.35f};  // only stored
  RComponent AllAlarmButton;
  std::vector<RoomInformations> room;       // only stored
  RComponent StartButton [[needed]];        // drives off
  [[needed]] Ref<TYClickableObject> click;  // the mission button
  RComponent Lever [[needed]];              // of the garage door
  RComponent Lace;                          // the ladder to the helipad
  RComponent Lamps;
  RoomInformations missionRoom, garageRoom;
  std::vector<RSceneObject> houses;         // one shows at a time, and the second one burns
  RSceneObject missionStartPos [[needed]];  // the vehicle drives on from here by 28
  RComponent BackButton [[needed]];
  std::vector<RComponent> fires;
  std::vector<RSceneObject> petPositions;  // branches: what holds them all is raised out of sight
  RComponent Speaker;
  std::vector<RSceneObject> equipment;        // one shows beside a patient
  RSceneObject characterPosition [[needed]];  // the stretcher, with its socket
  RSceneObject blanket;
  RComponent rbutton;         // can't be pressed while a vehicle drives
  bool wasInMission = false;  // as inMission was at the last save
  RComponent helicopter;
  int32_t housePos = 0;
  RSceneObject garageMask;
  Ref<AudioClip> goSound, arriveSound;
  RSceneObject mainMenuRoom;  // only stored
  bool inMission = false;     // the vehicle is, or is on the way back
  bool isanim = false;        // one drives

  Ref<TYCFireStationMissionChange> screenChanger() const;
  Ref<TYCFireStationFireAmbulanceTruck> fireTruck() const, ambulanceTruck() const;
  Ref<TYClickableObject> startButton() const;
  Ref<TYCFireStationInteriorDoor> lever() const;
  Ref<TYCFireStationAllAlarmButton> allAlarmButton() const;
  Ref<TYCFireStationOpenLadder> lace() const;
  [[not_saved, property(SetMask, IsMaskOn, ShowMask)]] bool IsMaskOn() const;
  void ShowMask(bool isShown);

  // 0 a patient, 1 a fire, 2 a pet, 3 the helicopter: what the garage's panel shows.
  int missionNum() const;
  void ChangeCar();        // the vehicle of the mission into the garage, the other one outside
  void ResetMissionCar();  // the same, but it stands where it is needed

  void SetBlanket(bool isSet);
  void SetButton(bool isOn);
  bool IsMud() const;
  bool ShowMud();  // perhaps
  void HideMud();
  void PlaySound(const Ref<AudioClip>& sound, const Ref<SceneObject>& place);

  void OpenEyes();  // of who lies on the stretcher
  void SetPosInSocket(Extensions::TYECharacterController& patient);
  void ChangeToStand(Extensions::TYECharacterController& patient);
  void PutToSleep(Extensions::TYECharacterController& patient);
  void CleanAllPets();
  void CleanPet();                                                 // the one in the tree
  void SetPetDirty(const Ref<Extensions::TYEPetController>& pet);  // and no other

  // None when nobody is free, or somebody lies there already.
  Ref<Extensions::TYECharacterController> GetRandomCharacter() const;
  Ref<Extensions::TYEPetController> GetRandomPet();  // puts it into the tree
  void SetCharacterPos(bool hide);
  void SetPetPos(bool hide);

 private:
  Routine OnStarted();
  void OnBeforeSave();
  void HandleRoom(RoomInformations& room);

  void ClickOnPointerDown();
  void HandleStart();
  void HandleBack();
  void SoundAlarm();
  void EndAlarm();  // and the vehicle's lights, as it comes home
  void UpdateButtons();

  // ---- The way out and back: mission_drives.cpp

  Routine YStartMission();
  Routine YBackMission();
  void BeginDrive();
  void EndDrive(TYCFireStationFireAmbulanceTruck& vehicle);
  void CallOff();
  void PrepareHouse(int mission);
  void PrepareSpots(int mission);
  void PreparePatient();
  void LowerLadder();

  Ref<TYCFireStationFireAmbulanceTruck> MissionVehicle() const;
  Ref<TYCFireStationFireAmbulanceTruck> OtherVehicle() const;
  void SetLights(bool on);
  void ShowHouse();
  void HandleRecieve(TYSocket& socket, TYDraggableObject& toy);
  void HandleRemoved(TYSocket& socket, TYDraggableObject& toy);
  void HandleVisible(Extensions::TYECharacterController& patient);

  Ref<TYSocket> charSocket;
  Ref<Extensions::TYEPetController> tempPet;
  RoutineHandle drive;
};

}

}
