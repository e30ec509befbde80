#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/characters/character_kinds.h"

// What all things that are worn have in common: clothes, shoes, casts, things of many forms, and what pets wear.
namespace Tillory::Extensions {

class TYECharacterController;
class TYECharacterMannequin;
class TYEHat;
class TYEMask;
class TYEWig;
struct CharacterSocketData;

// Whose slot this is: somebody's, or else a mannequin's, or nobody's.
struct Wearer {
  explicit Wearer(const Component& slot);
  explicit operator bool() const { return character || mannequin; }

  CharacterSocketData* Slots() const;  // nobody's are nullptr
  CharacterBodyType BodyType() const;  // nobody is grown up
  CharacterGender Gender() const;      // a mannequin has a man's figure
  // As if these were worn. For none, what the slot holds counts.
  void SortHead(const Ref<TYEHat>& hat, const Ref<TYEMask>& mask, const Ref<TYEWig>& wig) const;
  void SortShoesAndGloves() const;  // those that the slots hold

  Ref<TYECharacterController> character;
  Ref<TYECharacterMannequin> mannequin;
};

// A locked hand drops what it holds, and takes nothing. It opens again when the last one who locked it says so.
void LockHand(const Ref<TYSocket>& hand, Component& by, bool isLocked);
// Where a finger takes a toy, and its foot.
void SwitchToyColliders(TYDraggableObject& toy, bool isOn);
void RefitToyColliders(TYDraggableObject& toy);
// What comes off somebody by itself lands beside their feet, where nothing else lies, and not on shelves behind them.
void FallPastWearer(TYDraggableObject& item, TYDraggableObject& wearer);
// A copy that no save holds and that never travels, at its parent's origin.
SceneObject& CopyUnsaved(SceneObject& original, Transform& parent);

// A thing turns pale while it is held over a slot. A private member: WearFade fade{*this, {.out = 2}};
class WearFade {
 public:
  struct Speeds {
    float out = 8, in = 8;  // of opacity, in a second
  };
  WearFade(Component& owner, Speeds speeds) : owner(owner), speeds(speeds) {}

  // Each ends the one before. They mean all pictures below an object, or else below the owner's.
  void Out(const Ref<SceneObject>& pictures = {}) { Start(pictures, 0.4f, speeds.out); }
  void In(const Ref<SceneObject>& pictures = {}) { Start(pictures, 1, speeds.in); }
  void Opaque(const Ref<SceneObject>& pictures = {}) { Start(pictures, 1, 0); }  // at once

 private:
  void Start(const Ref<SceneObject>& pictures, float alpha, float speed);

  Component& owner;
  Speeds speeds;
  RoutineHandle fading;
};

// Shows how a thing would look in a slot: a copy sits there, and what is worn is hidden meanwhile. A private member:
// WearPreview preview{*this}. End it also when the owner is switched off.
class WearPreview {
 public:
  explicit WearPreview(Component& owner) : owner(owner) {}

  // An untouchable copy of the owner's object, at the parent's origin, in place of the last one.
  SceneObject& Show(Transform& parent);
  Ref<SceneObject> Shown() const { return copy; }
  // What the slot holds first. It shows again by itself when another finger takes it out.
  void HideWorn(TYSocket& slot);
  void Hide(const std::vector<Ref<SpriteRenderer>>& pictures);
  void ShowHidden();
  void End();  // the copy goes, and what was hidden is back

  static bool IsCopy(const SceneObject& object) { return object.name.find("(Preview)") != std::string::npos; }
  static void Clear(const TYSocket& slot);  // of all copies, whoever left them

 private:
  Component& owner;
  Ref<SceneObject> copy;
  std::vector<Ref<SpriteRenderer>> hidden;
  RoutineHandle watching;
};

}
