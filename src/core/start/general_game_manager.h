#pragma once
#include "core/start/manager.h"

namespace Tillory::Core {

class TYRoom;

// Knows all rooms, makes hearts appear from time to time, and answers the back key.
class [[not_saved]] TYGeneralGameManager : public ManagerSingleton<TYGeneralGameManager> {
 public:
  // A stretch of the world in which the camera moves. Those in the manager's table are the real ones, made of the
  // scene's TYRooms; all others only name a room: ReturnReferencedRoom finds the real one.
  struct RoomInformations {
    std::string RoomName;
    bool DisableSliderInThisRoom = false;  // the camera stands still in it
    float leftLimit = 0, rightLimit = 0;  // in the world; a TYRoom's own tag counts from its place
    float navigator = 0;  // where the camera stood there last
    Ref<TYRoom> room;
  };

  RoomInformations startRoom;  // the first one unless set
  float generateHeartsFirstTime = 60;
  float generateHeartsTime = 180;
  std::vector<RoomInformations> rooms;  // the first one is the menu, where each pause leads

  // The table's own record, or nullptr.
  RoomInformations* ReturnReferencedRoom(std::string_view name);
  RoomInformations* ReturnReferencedRoom(const RoomInformations& info) { return ReturnReferencedRoom(info.RoomName); }
  bool IsStartRoom(const RoomInformations* room) const;
  bool IsStartRoom(const RoomInformations& room) const { return IsStartRoom(&room); }

  void HandleAwake() override;
  void HandleStart() override;
  void HandleUpdate() override;
  void HandleDisable() override;

 private:
  void FindRooms();
  void GenerateHearts();
  void AfterFocus();
  void OnBeforeReset();
  void GoBack();
};

}
