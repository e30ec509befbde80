#pragma once
#include "core/behaviour.h"
#include "extensions/characters/character_kinds.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// Finds people of one size, wherever they are in the app, for props and machines. The gender is 0 for any, 1 for men
// and boys, 2 for women and girls. On request those who are found are taken out of their seats and beds.
class TYCGetRandomCharacter : public TYBehaviour {
 public:
  using Character = Extensions::TYECharacterController;

  // The first one, or none.
  static Ref<Character> GetAllCharacter(CharacterBodyType type, int gender, bool removeSocket);
  static Ref<SceneObject> GetAllSceneObject(CharacterBodyType type, int gender, bool removeSocket);
  static Ref<TYDraggableObject> GetAllDraggable(CharacterBodyType type, int gender, bool removeSocket);

  static std::vector<Ref<Character>> GetAllCharacters(CharacterBodyType type, int gender, bool removeSocket);
  static std::vector<Ref<SceneObject>> GetAllSceneObjects(CharacterBodyType type, int gender, bool removeSocket);
  static std::vector<Ref<TYDraggableObject>> GetAllDraggables(CharacterBodyType type, int gender, bool removeSocket);

  // Any of those whom no finger holds, or none.
  static Ref<TYDraggableObject> GetRandomDraggable(CharacterBodyType type, int gender, bool removeSocket);
};

}
