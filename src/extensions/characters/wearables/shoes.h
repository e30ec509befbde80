#pragma once
#include "core/interactive.h"
#include "extensions/characters/wearables/wearing.h"

namespace Tillory::Extensions {

// A pair of shoes. It comes off somebody only for another pair; from a mannequin it can be taken.
class TYEShoes : public TYInteractive {
 public:
  // Both pictures have their toe to the left. The data asset places them on the feet.
  struct ShoesStates {
    Ref<SpriteRenderer> LeftRenderer, RightRenderer;

    void DragSetup();    // side by side, on the floor and in the hand
    void NormalSetup();  // worn by somebody who is awake
    void SleepSetup();
    bool IsDragSetup() const { return !LeftRenderer || (!LeftRenderer->flipX && !LeftRenderer->flipY); }
  };

  Delegate OnEquip, OnUnequip;

  ShoesStates shoesStates;
  bool behindClothing = false;

  Ref<TYECharacterController> Character() const { return character; }  // who wears them
  Ref<TYECharacterMannequin> Mannequin() const { return mannequin; }   // the last one that wore them

  void UpdateColliders();
  void ToCharacterState();
  void AddToSocket(TYDraggableObject& sender, TYSocket& socket) { OnOverSocketRecieve(sender, socket); }
  void ResetAll(bool fadeIn);  // ends a preview
  void ActAsPreview(TYSocket& socket, bool active);

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;

  Ref<TYECharacterController> character;

 private:
  void OnEnabled() { fade.Opaque(); }
  void OnDisabled() { preview.End(); }
  void PutOn(const Wearer& wearer);
  void HandleOnRemovedObject(TYSocket& slot, TYDraggableObject& removed);

  Ref<TYECharacterMannequin> mannequin;
  WearFade fade{*this, {.out = 2}};
  WearPreview preview{*this};
};

// Beside a pair that needs to sit a little differently on some people: tall boots on who sits, say.
class TYEShoesPositionHandler : public Behaviour {
 public:
  struct ShoeModule {
    CharacterBodyType bodyType = CharacterBodyType::Adult;
    CharacterGender gender = CharacterGender::Male;  // counts for grown-ups alone
    CharState state = CharState::Standing;
    Vector2 rightOffset, leftOffset;
    float rightRotation = 0, leftRotation = 0;
  };

  std::vector<ShoeModule> shoeModules;  // those that match add up

 private:
  struct Foot {
    Vector2 position;
    Quaternion rotation;
  };

  void OnStarted();
  void OnEquip();
  void SetProperties();
  Routine IE_SetProperties();
  void AddModules();
  void OnUnequip();
  Routine IE_ResetProperties();

  Ref<TYEShoes> shoes;
  Ref<TYECharacterController> character;
  Foot left, right;  // without the corrections
};

bool IsShoeSlot(const TYSocket& socket);

}
