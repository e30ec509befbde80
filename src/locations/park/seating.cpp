#include "locations/park/seating.h"

#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

void SeatPeopleBelow(const SceneObject& place) {
  for (auto& person : place.GetComponentsBelow<TYECharacterController>(true)) {
    if (person && !person->IsInMenu()) person->ChangeToSit();
  }
}

}
