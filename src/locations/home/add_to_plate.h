#pragma once
#include "core/interactive.h"
#include "core/toys/tags.h"

namespace Tillory::Custom {

// A laid table: what the socket on its object takes goes on to the nearest plate with room, or else falls out.
class TYCHomeAddToPlate : public TYInteractive {
 public:
  std::vector<Ref<Transform>> positions;                    // the plates are on or below these
  std::vector<TYTagsDefinitions::SensitiveType> plateTags;  // of their sockets

 private:
  void OnStarted();
  void Me_OnReceivedObject(TYSocket& me, TYDraggableObject& food);
  Ref<TYSocket> NearestPlate(TYDraggableObject& food) const;
};

}
