#pragma once
#include "core/interactive.h"
#include "extensions/characters/wearables/wearing.h"

namespace Tillory::Extensions {

class TYEShoes;

// A cast for one leg. It is dropped on the shoe slot, and goes on the foot of that side. It doesn't stay in the slot,
// but hangs beside it, so the shoes stay on: its picture covers one.
class TYELegCast : public TYInteractive {
 public:
  float leftRotationStanding = 0, rightRotationStanding = 0, leftRotationSitting = 0, rightRotationSitting = 0;
  bool left = false;  // the foot of greater x; for the other one its picture is mirrored

  Ref<TYECharacterController> Character() const { return character; }  // who wears it
  Ref<SpriteRenderer> GetRenderer() const { return spriteRenderer; }
  void SetRenderer(const Ref<SpriteRenderer>& value) { spriteRenderer = value; }

  void SetVisuals();  // poses it on its foot
  void ToggleShoes(bool show);
  void Discard();

  // For things of many forms, which make their previews themselves.
  void Preview_Set(TYSocket& socket);
  void Preview_Update(Vector2) { SetVisuals(); }
  void Preview_Reset() { ToggleShoes(false); }
  void SetPreview(const Ref<TYELegCast>& cast);
  void ChooseFoot(const TYSocket& socket);  // by the side on which it is held; its preview goes there

 protected:
  void OnCreated() override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketDrag(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted();
  void OnEnabled() { fade.Opaque(); }
  void OnDisabled() { preview.End(); }
  void KeepShoesIn(TYSocket& slot);
  void ResetSocketSettings();
  void Follow(TYECharacterController& wearer, const Ref<TYSocket>& slot);
  void SubscribeUnsubscribe(bool subscribe);
  void ChangeState();
  void ChangeShoesPreview(TYSocket& slot, TYDraggableObject& held, Vector2 position);
  void ChangeShoes(TYSocket& slot, TYDraggableObject& toy);
  void ChangeShoesOnExit(TYSocket& slot, TYDraggableObject& toy, Vector2) { ChangeShoes(slot, toy); }
  void ComeOff();
  void BeforeSave();

  Ref<TYECharacterController> character;
  Ref<TYSocket> theSocket;   // their shoe slot
  Ref<TYSocket> liftedSlot;  // pushes nothing out, for a frame
  Ref<SpriteRenderer> spriteRenderer;
  Ref<TYEShoes> shoes;  // of which it hides one
  Ref<TYELegCast> previewCast;
  WearFade fade{*this, {.out = 2}};
  WearPreview preview{*this};
};

}
