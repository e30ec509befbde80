#pragma once
#include "core/pool/references.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::Hotel {

// The lock of a guest's room. Every key that it knows fits and shows its sign there, and one of them opens the door for
// good: from then on a tap works the leaf. Keys have their numbers in a TYEDataHolder.
class TYCHotelDoor : public Extensions::TYESocketVeto {
 public:
  [[needed]] Ref<TYSocket> socket;
  std::vector<RSceneObject> keySprite1, keySprite2, keySprite3;  // the signs of the first three keys
  std::vector<RSceneObject> cardSprite;
  int32_t keytype = 0;          // opens it
  bool foreceUnlock = false;    // only stored
  std::vector<int32_t> keyIDs;  // fit into it
  int32_t cardtype = 0;         // does, too
  RSceneObject rdoor;           // the leaf

  // The first three are keys, the next two the card; from the sixth on it means all of them.
  void SetSprites(int look, bool isShown);

 private:
  Routine OnStarted();
  void HandleRecieve(Sender sender, TYDraggableObject& toy);
  void HandleRemove(Sender sender, TYDraggableObject& toy);
  void HandleOpen() { SlideLock(-1); }
  void HandleClosed() { SlideLock(0); }
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
  void SlideLock(float x);
  int LookOf(int number) const;

  Ref<Collider> click;  // of the leaf
};

// A safe for play money alone.
class TYCHotelSafe : public Extensions::TYESocketVeto {
 private:
  void OnStarted();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

}
