#pragma once
#include "core/behaviour.h"
#include "core/toys/tags.h"

// Some of what somebody wears or holds is hidden while they sit in a certain place, or wear a certain thing.
namespace Tillory::Extensions {

class TYECharacterController;

// Read as flags. The last one means the shoes to a socket, and the mouth to a toy.
enum class HideTag : int32_t {
  None = 0,
  CharacterGloves = 1,
  CharacterHair = 2,  // is cut short
  CharacterWig = 4,
  CharacterHat = 8,
  CharacterItems = 16,
  CharacterAccessory = 32,
  CharacterGlasses = 64,
  CharacterMask = 128,
  CharacterShoes = 256,
  CharacterMouth = 256
};

// Beside a socket: no hat sticks through the roof of a car.
class TYESocketContentManager : public TYBehaviour {
 public:
  HideTag hideTags = HideTag::None;
  bool discard = false;  // what is in those slots falls down

  void ShowHideObjects(bool show);

 private:
  void OnStarted();
  void OnSocketReceive(TYSocket& socket, TYDraggableObject& toy);
  void OnSocketRemove();
  void OnCharacterMenuEnter();
  void OnCharacterMenuExit();
  void OnBeforeSave() { ShowHideObjects(true); }
  void AfterSave() { ShowHideObjects(false); }

  Ref<TYSocket> socket;
  Ref<TYECharacterController> character;
};

// Beside a toy: a hood leaves no room for hat and hair.
class TYEDraggableContentManager : public Behaviour {
 public:
  HideTag hideTags = HideTag::None;
  std::vector<TYTagsDefinitions::SensitiveType> socketTags;  // in which it does that
  bool showHiddenObjectsInMenu = false;

  void ShowHideObjects(bool show);

 private:
  void OnStarted();
  void OnSocketReceive(TYDraggableObject& toy, TYSocket& socket);
  void OnRemovedFromSocket(TYDraggableObject& toy, TYSocket& socket);
  void OnCharacterMenuEnter() { ShowHideObjects(showHiddenObjectsInMenu); }
  void OnCharacterMenuExit() { ShowHideObjects(false); }

  Ref<TYECharacterController> character;
};

}
