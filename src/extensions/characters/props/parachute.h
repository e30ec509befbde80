#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Extensions {

// The looks of a parachute: packed, strapped on, open in the air and spread on the ground. After a restart it is
// packed.
class TYEParachuteFixer : public TYBehaviour {
 public:
  RComponent dragCollider;
  RSceneObject offCharState;  // the first child of its first child, or it takes itself for a broken copy and goes
  RSceneObject onCharState, groundOpenState, openState;

  void OpenParachute();  // the canopy is sorted by itself from now on, until the parachute is taken off
  void LetDownParachute() { Show(Look::Landed); }

 private:
  enum class Look { Packed, Worn, Open, Landed };

  void OnEnabled();
  void OnDisabled();
  Routine YFixParachute();
  void HandleSocketReceive(TYDraggableObject& sender, TYSocket& socket);
  void HandleSocketRemove(TYDraggableObject& sender, TYSocket& socket);
  void Show(Look look);
  void Pack(bool isWorn);
  void SwitchSortingGroups(bool areOn);

  Ref<TYDraggableObject> draggable;
  Ref<TYSocket> accessorySocket;
};

}
