#pragma once
#include "core/interactive.h"
#include "core/toys/tags.h"

// Lids that hide what lies below them.
namespace Tillory::Custom::Hotel {

// Beside the socket of a small table: under its cover nothing is to be seen, and no more goes in. Its things carry
// their numbers in a TYEDataHolder; two kinds have a side of their own.
class TYCHotelSmallTable : public TYBehaviour {
 public:
  int32_t rcapac = 0;  // the cover
  int32_t rleftSpawn = 0, rrightSpawn = 0;
  float offsetX = 0.3f;

 private:
  void OnStarted();
  void HandleRecieve(TYSocket& socket, TYDraggableObject& toy);
  void HandleRemove(TYSocket& socket, TYDraggableObject& toy);

  Ref<TYDraggableObject> capac;  // while it lies there
};

// On a lid that fits on any dish whose socket has this tag.
class TYCCapac : public TYInteractive {
 public:
  TYTagsDefinitions::SensitiveType socketTag;

 protected:
  void OnOverSocketRecieve(TYDraggableObject& lid, TYSocket& dish) override;
  void OnRemovedFromSocket(TYDraggableObject& lid, TYSocket& dish) override;

 private:
  void HandleCame(TYSocket& dish, TYDraggableObject& toy);
  void HandleLeft(Sender, TYDraggableObject& toy);
};

}
