#pragma once
#include "extensions/characters/wearables/cloth_item.h"

namespace Tillory::Extensions {

// A wig, or a hair extension. That takes the colour of the hair, and is taken off by its decoration: a picture with a
// collider, called "sprite_decor", which shows only on a head.
class TYEWig : public TYEClothItem {
 public:
  Ref<Sprite> headSprite, holdSprite, idleSprite;
  bool actAsHairExtension = false;  // it stays under a hat
  bool goBehindHair = true;
  WigEffect effect = WigEffect::None;

  // Sorts the head of the slot's owner: as if it wore this, or else by what it does wear.
  void ShowHideHeadStuff(TYSocket& socket, bool isPreview);
  // It has the colour of somebody's hair, or its own. None means who wears it.
  void ActAsHairExtension(bool active, Ref<TYECharacterController> character = {});

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;
  void OnGroundPlaced(TYDraggableObject&, Collider&) override { Land(); }
  void toggleExtensionVisibilty(bool show);

 private:
  void OnContactBegan(const Contact&) { Land(); }
  void Land();
  void ChangeSprite(const Ref<Sprite>& sprite);
  void PutBehindHair(TYSocket& slot, bool isBehind);

  Ref<SpriteRenderer> _extensionSR;
};

}
