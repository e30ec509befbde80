#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/characters/beds.h"

namespace Tillory {
class BoxCollider;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::Bakery {

// A cupboard with two doors whose back folds down into a bed. A tap brings that out, and the next one folds it up
// unless somebody lies in it. Its first two children hold the boxes by which it is touched: as a bed, and as a
// cupboard.
class TYCBakeryFoldableBedWithCabinet : public TYInteractive {
 public:
  RSceneObject cabinetBgWithBed;               // its frames fold the bed down; the last one is the bed
  RSceneObject cabinetLeft, cabinetRight;      // the doors: gone while the bed is down
  std::vector<Ref<Transform>> cabinetSockets;  // on its boards: out of reach then
  [[needed]] Ref<TYSocket> bedSocket;
  bool isOpen = false;  // changes when it is done

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine DoJob();
  void BedAnimation_onStartAnimReached() { bedSocket->DiscardAll(); }
  void Stand(bool asBed);
  void ShowDoors(bool areThere);
  void ShutDoors();
  static Ref<Extensions::TYEClickObjectAnimation> FramesOf(const RSceneObject& part);

  Ref<BoxCollider> ownBoxcol;
};

// Beside a socket: the blanket of who lies there.
class TYCBakeryBlanket : public Extensions::SleepersBlanket {
 public:
  RSceneObject blanket;

 private:
  Ref<SceneObject> Blanket() const override { return blanket; }
};

}
