/*
 * Declares a neck piece that picks one of its looks by where it is. The three setters and the
 * handlers share the private Show, which reads hatStates and singleState.
 */
#pragma once
#include "extensions/characters/wearables/cloth_item.h"

namespace Tillory::Extensions {

// A necklace, or whatever else goes around the neck.
class TYENeck : public TYEClothItem {
 public:
  using NeckState = ClothLooks;

  NeckState hatStates;
  bool singleState = false;  // it always looks normal

  void SetBase() { Show(BaseClothState::NORMAL); }
  void SetFolded() { Show(BaseClothState::FOLDED); }
  void SetHanged() { Show(BaseClothState::HANGED); }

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
  // With singleState set, a request for FOLDED or HANGED still shows the NORMAL look.
  void Show(BaseClothState state);
};

}
