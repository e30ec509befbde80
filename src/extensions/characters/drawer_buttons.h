#pragma once
#include "core/start/general_game_manager.h"
#include "extensions/characters/character_kinds.h"

namespace Tillory::Core {

// A little head in a popup: it opens the drawer on the people of its kind, and is there only if the app has any.
class [[not_saved]] TYSelectCharacterButton : public Behaviour {
 public:
  CharacterBodyType characterType = CharacterBodyType::Adult;
  CharacterGender characterGender = CharacterGender::Male;

 private:
  void OnCreated();
  void RoomChanged();
  void OnPointerClick();
  std::string Group() const;
};

// Opens the drawer as a bin: whoever is put into it then is gone for good.
class [[not_saved]] TYDeleteCharacterButton : public Behaviour {
 private:
  void OnPointerClick();
};

}
