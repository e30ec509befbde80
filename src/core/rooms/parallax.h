#pragma once
#include "core/start/general_game_manager.h"

namespace Tillory::Core {

// Moves the layers of the start room's backdrop to the side when the device is tilted: the nearer, the further.
class TYParalax : public Behaviour {
 public:
  std::vector<Ref<SceneObject>> layers;  // the farthest first, which stays

 private:
  void OnCreated();
  void OnFrame();
  void OnDestroyed();
  void HandleRoomChanged(TYGeneralGameManager::RoomInformations& room);

  float acceleration = 0;  // -1 to 1
  bool update = true;
};

}
