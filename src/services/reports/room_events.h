#pragma once
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"
#include "services/reports/reporter.h"

namespace Tillory::Core {
class TYClickableObject;
class TYDraggableObject;
class TYRoom;
}

namespace Tillory::FB {

using RoomInformations = Core::TYGeneralGameManager::RoomInformations;

enum class RoomsEvents : int32_t { room, room_sessions };

// Reports one kind of use of one prop. FB_RoomClickableEvent shows all that a new one needs.
class [[not_saved]] FB_RoomsEventBase : public FB_Watcher {
 public:
  RoomsEvents eventName = RoomsEvents::room;
  RoomInformations parameterName;  // by its name alone
  std::string parameterValue;

  void SendEvent() override;
};

// Each release of a clickable.
class [[not_saved]] FB_RoomClickableEvent : public FB_RoomsEventBase {
 public:
  Core::RSceneObject clickableReference;
  Ref<Core::TYClickableObject> clickable;

 private:
  void Subscribe() override;
};

// Each time that a toy has been carried.
class [[not_saved]] FB_RoomDraggableEvent : public FB_RoomsEventBase {
 public:
  Core::RSceneObject draggableReference;
  Ref<Core::TYDraggableObject> draggable;

 private:
  void Subscribe() override;
};

struct RoomEventObject {
  Ref<Core::TYRoom> room;
  RoomsEvents eventName = RoomsEvents::room;
  RoomInformations parameterName;
};

// Reports each entry into a room, and how long the stay was. The title counts as no room.
class [[not_saved]] FB_RoomsEventsHelper : public Core::TYBehaviour {
 public:
  std::vector<RoomEventObject> roomInsideObjectsList, roomSessionObjectsList;

  void SetRoomInsideObjects();
  void SetRoomSessionObjects();
  void HandleOnRoomChanged(RoomInformations& Info);
  std::string GetParameterValue();  // the stay, to ten seconds; the next one begins
  int32_t GetTime() const;
  static std::string FormatTimer(int32_t timer) { return Text(timer / 60, "_", timer % 60); }

 private:
  void OnStarted();
  void OnAppFocus(bool focused);

  RoomInformations room;  // that is being timed
  int64_t dateTime = 0;   // since when
  int32_t roomTime = 0;
};

}
