#pragma once
#include "extensions/characters/wearables/cloth_item.h"

namespace Tillory::Extensions {

// A hat. Hair and wig make room for it as soon as it is held over a head.
class TYEHat : public TYEClothItem {
 public:
  using HatState = ClothLooks;

  HatState hatStates;  // normal on a head and in the hand, folded everywhere else
  HatEffect effect = HatEffect::None;
  bool forceMaskBack = false;  // it lies over a mask that wants to be in front
  bool discardWhenSleeping = true;

  // Sorts the head of the slot's owner: as if it wore this, or else by what it does wear.
  void ShowHideHeadStuff(TYSocket& socket, bool isPreview);
  void ActAsPreview(TYSocket& socket, bool active) override { ShowHideHeadStuff(socket, active); }

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void ChangeState(BaseClothState state);
};

}
