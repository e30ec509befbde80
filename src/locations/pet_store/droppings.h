#pragma once
#include "core/response.h"
#include "extensions/behaviours/sockets/cyclic_spawner.h"

namespace Tillory::Core {

class TYClickSpawner;

// A place on a lawn. A pet that is set down there squats, and soon leaves a heap beside it.
class TYCPetstorePetsPoop : public TYResponse {
 public:
  [[needed]] Ref<TYClickSpawner> spawner;
  Ref<AudioClip> poopSound;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& pet) override;

 private:
  Routine Poop(Ref<TYDraggableObject> pet);

  std::vector<Ref<TYDraggableObject>> squatting;
};

}

namespace Tillory::Custom::Petstore {

// Beside the spawner of the heaps: the oldest one goes when the last one comes.
class TYCPetStoreHeapManager : public TYCMallCyclicSpawner {};

}
