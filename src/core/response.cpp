/*
 * Passes the events of a socket on to virtual methods that props override. OnCreated finds the
 * socket on the same object and subscribes one Relay for each hook; Relay then calls the hook if
 * the component is enabled at that moment.
 */
#include "core/response.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory {

Ref<TYSocket> TYResponse::Socket() {
  // Looked up at the first call and kept; while there is none, each call looks again.
  if (!eventsObject) eventsObject = GetComponent<TYSocket>();
  return eventsObject;
}

template <auto hook, class... Arguments>
void TYResponse::Relay(Sender sender, Arguments... arguments) {
  // The subscription stays while the component is switched off; the event is dropped here, and
  // isn't made up for later. The call through the member pointer is virtual, so it reaches the
  // override.
  if (IsEnabled()) (this->*hook)(sender, arguments...);
}
template <auto hook, class... Arguments>
void TYResponse::Listen(Event<Sender, Arguments...>& event) {
  // The hook is a template argument, so each one gets a Relay of its own and the event needs to
  // know nothing but that method.
  event.Add(*this, &TYResponse::Relay<hook, Arguments...>);
}

void TYResponse::OnCreated() {
  auto socket = Socket();
  // Without a socket nothing is subscribed, and none of the hooks will be called by it.
  if (!Needs(socket, "its socket")) return;
  Listen<&TYResponse::OnDraggableEnterOverMe>(socket->OnDraggableEnterOverMe);
  Listen<&TYResponse::OnDraggableHoldOverMe>(socket->OnDraggableHoldOverMe);
  Listen<&TYResponse::OnDraggableOverMe>(socket->OnDraggableDragOverMe);
  Listen<&TYResponse::OnDraggableExitOverMe>(socket->OnDraggableExitOverMe);
  Listen<&TYResponse::OnDraggableDropOverMe>(socket->OnDraggableDropOverMe);
  Listen<&TYResponse::OnBeforeReceivedObject>(socket->OnBeforeReceivedObject);
  Listen<&TYResponse::OnReceivedObject>(socket->OnReceivedObject);
  Listen<&TYResponse::OnRemovedObject>(socket->OnRemovedObject);
  Listen<&TYResponse::OnBeforeDiscardObject>(socket->OnBeforeDiscardObject);
  Listen<&TYResponse::OnDiscardObject>(socket->OnDiscardObject);
  // The socket's OnDestroyEvent arrives under another name here, as OnDraggableDragOverMe does
  // above.
  Listen<&TYResponse::OnBeforeDestroyEvent>(socket->OnDestroyEvent);
}

// Nothing happens unless a prop says what.
void TYResponse::OnDraggableEnterOverMe(TYSocket&, TYDraggableObject&, Vector2) {}
void TYResponse::OnDraggableHoldOverMe(TYSocket&, TYDraggableObject&, Vector2) {}
void TYResponse::OnDraggableOverMe(TYSocket&, TYDraggableObject&, Vector2) {}
void TYResponse::OnDraggableExitOverMe(TYSocket&, TYDraggableObject&, Vector2) {}
void TYResponse::OnDraggableDropOverMe(TYSocket&, TYDraggableObject&, Vector2) {}
void TYResponse::OnBeforeReceivedObject(TYSocket&, TYDraggableObject&) {}
void TYResponse::OnReceivedObject(TYSocket&, TYDraggableObject&) {}
void TYResponse::OnRemovedObject(TYSocket&, TYDraggableObject&) {}
void TYResponse::OnBeforeDiscardObject(TYSocket&, TYDraggableObject&) {}
void TYResponse::OnDiscardObject(TYSocket&, TYDraggableObject&) {}
void TYResponse::OnBeforeDestroyEvent(TYSocket&) {}

}
