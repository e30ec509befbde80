#pragma once
#include "core/pool/references.h"
#include "core/response.h"
#include "core/start/general_game_manager.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom::Airport {

// The reader at the gate. A ticket in its socket is scanned twice; then a screen comes up and says where it leads, and
// so does the monitor above the gate. As long as its room is shown, arrows point there. Heights are local ones.
class TYCAirportWaitingRoomTicketScanner : public TYResponse {
 public:
  RComponent RscanLaser [[needed]];
  float botCoordinate = 0, topCoordinate = 0;  // of the laser
  RComponent RticketResultScreen [[needed]];   // its children are the places
  float screenTopCoord = 0, screenBotCoord = 0;
  std::vector<RSceneObject> arrows;
  RComponent goldenTicket;
  RComponent Rmonitor [[needed]];  // the same places, in the same order
  Ref<AudioClip> scanSound, printSound;
  TYGeneralGameManager::RoomInformations room;
  bool animating = false;

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& draggable) override;
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& draggable) override;

 private:
  void OnStarted();
  void TYCameraManager_Instance_onRoomChanged(TYGeneralGameManager::RoomInformations& shown);
  Routine StartArrowAnimations();
  Routine Scan();
  void ShowCountry(int country);  // below 0: none

  float readerHeight = 0;
  RoutineHandle scan, pointing;
};

}
