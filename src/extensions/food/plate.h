#pragma once
#include "core/sockets/socket.h"
#include "extensions/food/eating.h"

namespace Tillory::Extensions {

// Makes the socket on its object a plate: it holds food or soup for cutlery, and is tipped into a bin. The toy that is
// carried lies two objects above it.
class TYEPlate : public TYBehaviour {
 public:
  std::vector<CulteryType> canTakeWith;
  std::vector<CulteryType> canPutWith;  // these may lay on it what they carry
  bool canDropToTrash = true;           // only stored
  int32_t soupPortions = 5;
  int32_t _consumedPortions = 0;
  Ref<SceneObject> soupInstance;
  bool hasSoup = false;

  Ref<TYSocket> PlateSocket() const { return GetComponent<TYSocket>(); }
  bool CheckType(CulteryType type, bool take) const;
  bool IsBare() const;  // of toys and of soup
  void scaleSoup();     // takes a spoonful
  void RemoveSoup();

 private:
  void OnStarted();
  void CheckSoup();
  bool IgnoreDraggable(TYDraggableObject& toy, Vector2 position);
  void HandleRecieve(TYSocket& socket, TYDraggableObject& toy);
  void HandleHold(TYDraggableObject& plate, TYSocket& socket);
  Routine YThrowFood(Ref<TYSocket> trash);
};

}
