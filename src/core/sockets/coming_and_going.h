#pragma once
#include "core/sockets/socket.h"

namespace Tillory::Core {

// Lets a prop hear once of each toy that arrives in a socket, and once of each that leaves it, whether a finger, a prop
// or a discard takes it out. (A discard raises OnRemovedObject too: who also listens to OnDiscardObject hears it
// twice.) The methods take (TYSocket&, TYDraggableObject&), or nothing.
template <class Prop, class Came, class Left>
void HearComingAndGoing(TYSocket& socket, Prop& prop, Came came, Left left) {
  socket.OnReceivedObject.Add(prop, came);
  socket.OnRemovedObject.Add(prop, left);
}

}
