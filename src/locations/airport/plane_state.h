#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"

namespace Tillory::Custom::Airport {

// Lets the cabin take off and land with the cockpit: its door, its signs, its windows, and the music of both rooms.
class TYCAirportPlaneStateSynchManager : public TYBehaviour {
 public:
  using RoomInformations = TYGeneralGameManager::RoomInformations;

  RComponent RAirplaneDoor;
  RComponent movingBGScript;
  RComponent cloudScript;
  RSceneObject onGroundArrow;  // shown on the ground, with both grounds
  RSceneObject groundBg1, groundBg2;
  RSceneObject inAirArrow;
  Ref<AudioClip> landingSound, pilotLandingAnnouncement;  // heard wherever the lever was pulled
  Ref<Transform> soundTarget;                             // only stored
  Ref<AudioClip> cockpitOnGroundAmbient, cockpitInAirAmbient;
  Ref<AudioClip> airplaneOnGroundAmbient, airplaneInAirAmbient;
  RoomInformations cockpitRoomTag, airplaneRoomTag;

  static Ref<TYCAirportPlaneStateSynchManager> Instance() { return instance; }

  void TakeAction(bool takeOff);
  Routine TakeActionButWait(bool takeOff);
  void ChangeAmbient(bool inAir);
  void Stand(bool inAir);  // at once, after a start

 private:
  void OnCreated() { instance = *this; }
  void ShowSigns(bool inAir);

  static inline Ref<TYCAirportPlaneStateSynchManager> instance;
  RoutineHandle action;
};

}
