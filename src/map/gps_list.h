#pragma once
#include "core/start/general_game_manager.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory {
class StateMachine;
}

namespace Tillory::Custom {

class GPSMapSlider;

// The column of buildings beside the town's map. The entries that buildings bring along move into it.
class GPSList : public Behaviour {
 public:
  // As they are while no building is hidden; taken from the scene unless they are set.
  std::vector<Ref<SpriteRenderer>> childs;
  std::vector<Vector3> defaultPositions;
  Vector2 defaultSliderSize;

  void UpdateSize(int hiddenCount);

 private:
  void OnCreated();
  void TakeEntriesOfBuildings();
  Transform& EntryOf(SpriteRenderer& picture) const;  // what stands right below the list
  void RoomChanged(Core::TYGeneralGameManager::RoomInformations& Info);

  Ref<GPSMapSlider> slider;
  Ref<StateMachine> listClickable;  // opens and closes it
};

// Keeps its object at an edge of the screen, however wide that is. Its parent stands in the middle.
class [[not_saved]] GPSScreenEdge : public Behaviour {
 public:
  float side = 1;  // -1 is the left one

 private:
  void OnFrame();
};

}
