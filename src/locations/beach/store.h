#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// A freezer's shelves, which show only while its door is wide open.
class TYCBeachStoreFreezerShelves : public TYBehaviour {
 public:
  RComponent rAnim [[needed]];  // the door
  std::vector<RSceneObject> shelves;

 private:
  void OnStarted();
  void ShowShelves();
  void HideShelves();
  void Show(bool isShown);
};

// Beside a spawner: what it lays out stands with its foot, and not with its pivot, on the place.
class TYCBeachConstantSpawnerHelper : public Behaviour {
 public:
  bool calculateFromBase = false;  // or else it does nothing

 private:
  void OnStarted();
  void AlterPosition(Sender sender, TYDraggableObject& toy);
};

namespace Beach {

// The store's door closes behind whoever comes in.
class TYCAutoCloseDoor : public TYBehaviour {
 private:
  void OnStarted();
  void HandleOnRoomChanged(TYGeneralGameManager::RoomInformations& info);

  Ref<Extensions::TYEClickObjectAnimation> anim;
};

}
}
