#pragma once
#include <array>

#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"

// The pictures and the slots of a doll. People and mannequins have both.
namespace Tillory::Extensions {

class TYEClothing;
class TYEGloves;
class TYEHat;
class TYEMask;
class TYEShoes;
class TYEWig;

struct CharacterVisualData {
  Ref<Sprite> standSprite, sitSprite;  // the data asset sets them
  Ref<Sprite> hairSprite;
  Ref<Sprite> hairSafeSprite;         // short, for under hats
  Ref<SpriteRenderer> hairRenderer;   // what lies right below it goes with the normal hair
  Ref<SpriteRenderer> hairRenderer2;  // behind the body
  Ref<SpriteRenderer> headRenderer;
  Ref<SpriteRenderer> rightShoe, leftShoe;  // only while the data asset places shoes
  Ref<SpriteRenderer> eyesCloseRenderer, eyesOpenRenderer, eyesLaughRenderer;
  Ref<SpriteRenderer> makeupRenderer;
  Color originalLipsColor{1, 0, 0, 1}, originalHairColor{0, 1, 1, 1};
  bool isMakeupChanged = false, isLipsColorChanged = false, isHairColorChanged = false;
  Ref<SpriteRenderer> bodyRenderer;

  // Laughing eyes neither open nor close, and the end of a laugh doesn't open closed ones.
  void OpenEyes();
  void CloseEyes();
  void LaughingEyes(bool laughing);
  bool AreEyesOpen() const;
  bool IsLaughing() const;

  void ChangeToStand();
  void ChangeToSit();
  void ChangeToSleep();  // only the head is left

  void NormalHair();
  void SafeHair(bool showSecondaryHair);
  // The hair that the hat asks for, or else the wig. Each may be none.
  void SortHead(const Ref<TYEHat>& hat, const Ref<TYEMask>& mask, const Ref<TYEWig>& wig);
};

// Left is the side of greater x.
struct CharacterSocketData {
  static constexpr int beforeHair = 320;  // and wigs, but behind masks and hats

  Ref<TYSocket> leftHand, rightHand, hat;
  Ref<TYHovering> mouth;
  Ref<TYSocket> shoes, outfit, wig, neck, mask, glasses, accesory, gloveLeft, gloveRight;

  std::array<Ref<TYSocket>, 12> Sockets() const {
    return {accesory, glasses, hat, gloveLeft, gloveRight, mask, neck, rightHand, leftHand, wig, outfit, shoes};
  }
  std::vector<Ref<TYSocket>> Hands() const;  // those that are there
  // What a slot holds first, if that is a T or has one below it: Worn<TYEHat>(socketData.hat).
  template <class T>
  static Ref<T> Worn(const Ref<TYSocket>& slot) {
    auto item = slot ? slot->FirstChild() : nullptr;
    if (!item) return nullptr;
    auto own = item->template GetComponent<T>();  // also in a slot that is switched off
    return own ? own : item->template GetComponentBelow<T>();
  }

  // Puts hat and mask before or behind one another, and shuts the mouth behind a mask that asks for it.
  void SortHead(const Ref<TYEHat>& wornHat, const Ref<TYEMask>& wornMask);
  // Puts shoes and gloves before or behind the outfit. For none, what the slot holds counts.
  void SortShoesAndGloves(Ref<TYEClothing> clothing = {}, Ref<TYEShoes> wornShoes = {}, Ref<TYEGloves> left = {},
                          Ref<TYEGloves> right = {});
};

}
