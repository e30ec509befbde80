#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite.h"

namespace Tillory::Extensions {

// Beside a food item: a slice of bread, which starts the toaster that it is put into. No socket keeps a bitten one.
class TYEToast : public TYInteractive {
 public:
  std::vector<Ref<Sprite>> toastedStates;  // one for each picture of the food item
  std::string animationName;               // only stored
  TYSocketTag toastSocket;
  // What the food item had before it was toasted; empty while it is bread.
  std::vector<Ref<Sprite>> freshStates;
  Ref<Sprite> freshBite;

  void ChangeSprites();  // into toast

 protected:
  void OnCreated() override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void HandleLeavingPlay();
};

// Keeps the slices in the socket below it until five seconds after the last one came, and pops them up as toast.
class TYEToaster : public TYBehaviour {
 public:
  Ref<AudioClip> toasterOff;     // only stored
  Ref<AudioClip> toasterOn;      // as it pops
  std::string animName;          // the state of its animator that pops, and calls ChangeStates
  std::string toastingAnimName;  // the one before that, if it has any

  void StartAnimation();
  void CancelAnimation() { CancelCalls("PlayAnimation"); }
  void PlayOffSound() {}

 private:
  void PlayAnimation();
  void ChangeStates();
};

}
