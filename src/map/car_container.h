#pragma once
#include "core/behaviour.h"

namespace Tillory::Extensions {
class TYECharacterController;
class TYEClickObjectAnimation;
class TYEInstantiateParticleSystem;
}

namespace Tillory::GPS {

// A plain car: it knows who sits where, and can put them all away and bring them back.
class [[not_saved]] CarContainer : public Behaviour {
 public:
  Ref<SceneObject> car;  // its own object
  bool isMoving = false;
  // Pairs by their places, while each seat holds one person.
  std::vector<int32_t> charactersIDs;
  std::vector<std::string> socketNames;
  Ref<Extensions::TYEInstantiateParticleSystem> ps;

  void HandleDoors();  // shuts them at once
  // They leave their seats, so both lists are empty afterwards: who wants the same people back keeps a copy.
  void MoveCharactersOut();
  void MoveCharactersIn();
  static Ref<Extensions::TYECharacterController> GetCharacter(int32_t id);
  Ref<Core::TYSocket> GetSocket(std::string_view name) const;

 private:
  void OnCreated();
  void HandleCarSocketReceive(Core::TYSocket& seat, Core::TYDraggableObject& toy);
  void HandleCarSocketRemove(Core::TYSocket& seat, Core::TYDraggableObject& toy);

  std::vector<Ref<Core::TYSocket>> carSockets;
  std::vector<Ref<Extensions::TYEClickObjectAnimation>> doors;
};

}
