#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite.h"

namespace Tillory::Custom {

// A fork that spears a fruit, and coats it when it is held in the fountain. Any socket that it fits counts as the
// fountain, so it carries no other tag.
class TYCStoresForkForChocolateFruit : public TYInteractive {
 public:
  std::vector<Ref<Sprite>> chocolateBlob;  // a coated fruit, bite by bite
  Ref<AudioClip> dipping;

 protected:
  void OnOverHoverEnter(TYDraggableObject& fork, TYHovering& region) override;
  void OnOverSocketEnter(TYDraggableObject& fork, TYSocket& fountain) override;
  void OnOverSocketExit(TYDraggableObject& fork, TYSocket& fountain) override;

 private:
  void OnStarted();
  void ChangeToBlob();

  OwnSound dip{*this, dipping};
  Ref<TYSocket> fruitSocket;
};

// Beside the spawner of the fruits: each comes out without chocolate.
class TYCStoresFountainFruitsReset : public TYBehaviour {
 public:
  std::vector<Ref<Sprite>> origFruit;

 private:
  void OnStarted();
  void HandleSpawned(Sender spawner, TYDraggableObject& fruit);
};

}
