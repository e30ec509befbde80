/*
 * Searches the current scene for characters of a given body type and gender, and can take them out
 * of their sockets. GetAllCharacters does the search and filtering; the other methods turn its
 * result into scene objects or draggables, or narrow it to one. Those that return a single
 * character search without removal first, so nobody else loses their place.
 */
#include "locations/hospital/random_character.h"

#include "core/pick.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/objects/scene.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

// A toy that no socket holds is left as it is. The toy itself must not be null.
static void TakeOut(const Ref<TYDraggableObject>& toy) {
  if (auto socket = toy->HoldingSocket()) socket->Remove(toy);
}

std::vector<Ref<TYCGetRandomCharacter::Character>> TYCGetRandomCharacter::GetAllCharacters(CharacterBodyType type,
                                                                                           int gender,
                                                                                           bool removeSocket) {
  auto found = Scene::Current().FindAll<Character>();
  std::erase_if(found, [&](auto& who) {
    // Male counts as 1 and any other gender as 2, so a request for 3 finds nobody and 0 lets
    // everyone through.
    bool isWanted = gender == 0 || gender == (who->gender == CharacterGender::Male ? 1 : 2);
    // Characters without a draggable are dropped here, which lets TakeOut and the methods below
    // use it without a check.
    return who->bodyType != type || !isWanted || !who->DraggableObject();
  });
  if (removeSocket) {
    for (auto& who : found) TakeOut(who->DraggableObject());
  }
  return found;
}

std::vector<Ref<SceneObject>> TYCGetRandomCharacter::GetAllSceneObjects(CharacterBodyType type, int gender,
                                                                        bool removeSocket) {
  std::vector<Ref<SceneObject>> found;
  for (auto& who : GetAllCharacters(type, gender, removeSocket)) found.push_back(who->object);
  return found;
}

std::vector<Ref<TYDraggableObject>> TYCGetRandomCharacter::GetAllDraggables(CharacterBodyType type, int gender,
                                                                            bool removeSocket) {
  std::vector<Ref<TYDraggableObject>> found;
  for (auto& who : GetAllCharacters(type, gender, removeSocket)) found.push_back(who->DraggableObject());
  return found;
}

// Despite its name this gives one character, the first that the search returns, or null when there
// is none.
Ref<TYCGetRandomCharacter::Character> TYCGetRandomCharacter::GetAllCharacter(CharacterBodyType type, int gender,
                                                                             bool removeSocket) {
  auto found = GetAllCharacters(type, gender, false);
  if (found.empty()) return nullptr;
  // Removal waits until the choice is made, so only the returned character leaves its socket.
  if (removeSocket) TakeOut(found.front()->DraggableObject());
  return found.front();
}

Ref<SceneObject> TYCGetRandomCharacter::GetAllSceneObject(CharacterBodyType type, int gender, bool removeSocket) {
  auto found = GetAllCharacter(type, gender, removeSocket);
  return found ? Ref<SceneObject>(found->object) : nullptr;
}

Ref<TYDraggableObject> TYCGetRandomCharacter::GetAllDraggable(CharacterBodyType type, int gender, bool removeSocket) {
  auto found = GetAllCharacter(type, gender, removeSocket);
  return found ? found->DraggableObject() : nullptr;
}

Ref<TYDraggableObject> TYCGetRandomCharacter::GetRandomDraggable(CharacterBodyType type, int gender,
                                                                 bool removeSocket) {
  auto found = GetAllDraggables(type, gender, false);
  // Toys that are being moved are left out before the pick, so the result is null if all the
  // matching ones are moving.
  std::erase_if(found, [](auto& toy) { return toy->IsMoving(); });
  if (found.empty()) return nullptr;
  auto chosen = Pick(found);
  if (removeSocket) TakeOut(chosen);
  return chosen;
}

}
