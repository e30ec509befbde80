#pragma once
#include "core/pool/references.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Core {
class TYClickSpawner;
class TYConstantSpawner;
}

// What fills places, and what keeps things out of them.
namespace Tillory::Custom::Hotel {

// Its socket takes no bags, suitcases, gift boxes or huge cakes.
class TYCIgnoreBag : public Extensions::TYESocketVeto {
 private:
  void OnStarted();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

// Shows what is left in the spawner on its object. With one that hands out at a press it is all or nothing; with one
// that fills a socket, a picture for each thing in there.
class TYCSpawnerContent : public TYBehaviour {
 public:
  RSceneObject states;  // with the pictures below it
  RSceneObject empty;

  int32_t spawnerCount() const;   // left in the pool, or -1 without a spawner
  int32_t spawner2Count() const;  // likewise, of the one that hands out at a press

  void Refresh();

 private:
  void OnStarted();
  void HandleRefresh1(TYSocket& place, TYDraggableObject& toy);
  void HandleRefresh2(TYSocket& place, TYDraggableObject& toy);

  Ref<TYConstantSpawner> spawner;
  Ref<TYClickSpawner> spawner2;
  Ref<TYSocket> socket;  // which the first of them fills
};

// Beside a spawner: presents that it hands out are wrapped again.
class TYCRevertGiftBox : public TYBehaviour {
 private:
  void OnStarted();
  void HandleSpawn(Sender sender, TYDraggableObject& present);
};

}
