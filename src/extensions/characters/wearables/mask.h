#pragma once
#include "extensions/characters/wearables/cloth_item.h"

namespace Tillory::Extensions {

// A mask. It may push off its wearer's glasses, cover the hair and shut the mouth.
class TYEMask : public TYEClothItem {
 public:
  using MaskState = ClothLooks;

  bool blockMouth = false;  // its wearer neither eats nor drinks
  MaskState maskStates;
  bool maskInFront = false;  // of a hat
  bool singleState = false;  // it always looks normal
  bool keepHairAndWig = true;
  bool discardGlasses = true;
  bool disabledGlassesSocket = false;  // it has locked that slot, and must open it again

  void SetBase() { Show(BaseClothState::NORMAL); }
  void SetFolded() { Show(BaseClothState::FOLDED); }
  void SetHanged() { Show(BaseClothState::HANGED); }
  // Sorts the head of the slot's owner: as if it wore this, or else by what it does wear.
  void ShowHideHeadStuff(TYSocket& socket, bool isPreview);

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void Show(BaseClothState state) { ShowLook(maskStates, singleState ? BaseClothState::NORMAL : state); }
};

// Beside a mask: who puts it on is heard breathing for a while.
class TYEGasMaskSound : public TYInteractive {
 public:
  Ref<AudioClip> snorvSound;

 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject&, TYSocket&) override { DisableSound(); }

 private:
  void DisableSound();

  OwnSound breathing{*this, snorvSound, {.loop = true}};
};

}
