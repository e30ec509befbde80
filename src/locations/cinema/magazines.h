#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Extensions {

// A rack of magazines, in whose picture there are some as long as it has any.
class TYCCinemaMagazineHolder : public TYBehaviour {
 public:
  RComponent magazineSr;
  [[needed]] Ref<TYClickSpawner> magazineSpawner;
  [[needed]] Ref<TYSocket> deleteMagazinesSocket;  // takes some back

 private:
  void OnStarted();
  void HandleOutOfMagazines() { Show(false); }
  void HandleAgainMagazines() { Show(true); }
  void HandleReceivedObject() { Show(true); }
  void HandleRemovedObject();
  void HandleAfterLoad();
  void Show(bool hasSome);
};

}

namespace Tillory::Custom::Cinema {

// Is read open in a hand, lies flat on a shelf and on the ground, and is rolled up on the way.
class TYEMagazine : public TYInteractive {
 public:
  Ref<Sprite> inHandSprite, onGroundSprite, dragSprite;
  TYSocketTag shelf, cabinet;

 protected:
  void OnPointerDown(Sender, Vector2) override { Show(dragSprite); }
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject&, TYSocket&) override { Show(dragSprite); }
  void OnGroundDroped(TYDraggableObject& sender, const Contact&) override { LieDown(sender); }
  void OnGroundPlaced(TYDraggableObject& sender, Collider&) override { LieDown(sender); }

 private:
  void Show(const Ref<Sprite>& picture);
  void LieDown(TYDraggableObject& magazine);
};

}
