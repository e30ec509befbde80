#pragma once
#include "core/interactive.h"
#include "core/toys/draggable.h"
#include "extensions/characters/wearables/wearing.h"

namespace Tillory::Extensions {

class TYEStackable;

enum class ClothType : int32_t {
  NONE = 0,
  SHOE = 1,
  CLOTH = 2,
  WIG = 4,
  HAT = 8,
  NECK = 16,
  MASK = 32,
  GLOVE = 64,
  GLASSES = 128,
  ACCESORY = 256
};
enum class BaseClothState : int32_t { NORMAL, FOLDED, HANGED };

// How much of the wearer's own hair shows under a hat or a wig. Read as flags; without any, it is cut short in front.
enum class HairEffect : uint8_t { None = 0, HideMainHair = 2, HideAllHair = 4, HideNothing = 8 };
using HatEffect = HairEffect;
using WigEffect = HairEffect;
inline bool HasEffect(HairEffect effect, HairEffect flag) {
  return (static_cast<int>(effect) & static_cast<int>(flag)) != 0;
}

// The three pictures of a hat, a mask or a necklace. The normal one stands in for those that are missing; without that,
// it is the one that the thing begins with.
struct ClothLooks {
  Ref<Sprite> normal, folded, hanged;
};

// The base of what goes into a slot of somebody, or of a mannequin. Held over its slot it turns pale, and a copy shows
// how it would look there.
class TYEClothItem : public TYInteractive {
 public:
  ClothType type = ClothType::NONE;
  BaseClothState dragState = BaseClothState::HANGED;  // how a mask or a necklace looks in the hand
  [[not_saved]] bool overrideSocketTagCheck = false;  // it is previewed in every socket

  Ref<TYDraggableObject> DraggableObject() const { return draggableObject; }
  void SetDraggableObject(const Ref<TYDraggableObject>& value) { draggableObject = value; }
  Ref<SpriteRenderer> GetSpriteRenderer() const { return spriteRenderer; }
  void SetSpriteRenderer(const Ref<SpriteRenderer>& value) { spriteRenderer = value; }
  // It is a form of a thing whose preview has come into a slot, or leaves it.
  virtual void ActAsPreview(TYSocket& socket, bool active);

 protected:
  // Whoever overrides one of these four calls this one first.
  void OnCreated() override;
  virtual void OnStarted() {}
  virtual void OnEnabled() { fade.Opaque(); }
  virtual void OnDisabled() { preview.End(); }

  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;  // leaves it untouchable in its slot
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

  bool CheckSocket(const TYSocket& socket) const;  // it is a slot for its type
  bool IsWorn() const;                             // it lies in such a one
  virtual void GeneratePreview(TYSocket& socket) { ShowCopy(preview, socket); }
  void ShowCopy(WearPreview& shown, TYSocket& socket);
  void ComeOff();  // it can be touched and stands again, and has no wearer

  void ShowLook(ClothLooks& looks, BaseClothState state);
  void Refit() { RefitToyColliders(*draggableObject); }
  void MakeTouchable();
  void RefitOnNamedSlot();
  void AllowStacking(bool isAllowed);

  Ref<TYECharacterController> currentCharacter;  // who wears it
  Ref<TYECharacterMannequin> currentMannequin;
  Ref<TYDraggableObject> draggableObject;
  Ref<SpriteRenderer> spriteRenderer;
  WearFade fade{*this, {}};
  WearPreview preview{*this};

 private:
  Ref<TYEStackable> Stackable();
  bool CarriesStack(TYSocket& socket);
  void RemovedFromSocket(TYSocket& socket, TYDraggableObject& removed);

  Ref<TYEStackable> stackable;
};

}
