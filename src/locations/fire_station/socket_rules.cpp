/*
 * Holds two rules for sockets. The first opens a character's mask slot on arrival and again
 * whenever they become visible, until they leave the socket. The second picks out toys that carry
 * a pet controller, to be ignored.
 */
#include "locations/fire_station/socket_rules.h"

#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Custom {

using Extensions::TYECharacterController;

void TYCFireStationCharMask::OnStarted() {
  if (auto socket = GetComponent<TYSocket>(); Needs(socket, "its socket"))
    HearComingAndGoing(*socket, *this, &TYCFireStationCharMask::OnReceivedObject,
                       &TYCFireStationCharMask::OnRemovedObject);
}

void TYCFireStationCharMask::OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  auto sleeper = toy.GetComponent<TYECharacterController>();
  // Things that are no characters have no mask slot to open.
  if (!sleeper) return;
  OpenMaskSlot(*sleeper);
  // Back from the drawer they have fallen asleep anew.
  sleeper->OnBecameVisible.Add(*this, &TYCFireStationCharMask::OpenMaskSlot);
}

void TYCFireStationCharMask::OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  // Undoes what the arrival added; otherwise the slot would go on opening after they had left.
  if (auto sleeper = toy.GetComponent<TYECharacterController>())
    sleeper->OnBecameVisible.Remove(*this, &TYCFireStationCharMask::OpenMaskSlot);
}

void TYCFireStationCharMask::OpenMaskSlot(TYECharacterController& sleeper) {
  if (auto slot = sleeper.socketData.mask) slot->SetCollider(true);
}

void TYCFireStationNoPets::OnStarted() { Guard(GetComponent<TYSocket>()); }

bool TYCFireStationNoPets::IgnoreThis(TYDraggableObject& toy, Vector2) {
  // Only the component counts; the position plays no part.
  return static_cast<bool>(toy.GetComponent<Extensions::TYEPetController>());
}

}
