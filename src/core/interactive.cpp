/*
 * Connects a prop to the toy or button on its own object. OnCreated finds which of the two it is
 * and subscribes to its events; each event then runs through Relay or RelayOfToy, which check that
 * the prop is enabled and call the matching virtual hook. Taps take a detour through RelayTap,
 * which keeps their place. The ForceOn methods lead to the same hooks without an event, for
 * callers that hold the arguments themselves.
 */
#include "core/interactive.h"

#include "core/touch/clickable.h"
#include "core/toys/draggable.h"

namespace Tillory::Core {

const Ref<IInput>& TYInteractive::EventsObject() {
  // Found on first use and kept. As long as nothing is found, each call searches again.
  if (!eventsObject) eventsObject = GetComponent<IInput>();
  return eventsObject;
}
Ref<TYDraggableObject> TYInteractive::Draggable() { return GetObject<TYDraggableObject>(); }
Ref<TYClickableObject> TYInteractive::Clickable() { return GetObject<TYClickableObject>(); }

// The hook is a template argument, so every hook gets its own instance of this method, which an
// event can take as a listener. A call through a pointer to a virtual method still reaches the
// override. Whether the prop is enabled is asked at each event, so switching it on or off needs no
// new subscription.
template <auto hook, class... Arguments>
void TYInteractive::Relay(Sender sender, Arguments... arguments) {
  if (IsEnabled()) (this->*hook)(sender, arguments...);
}

template <auto hook, class... Arguments>
void TYInteractive::RelayOfToy(Sender sender, Arguments... arguments) {
  // A sender that is no toy is replaced by the prop's own. OnCreated subscribes this method only
  // after it has found one.
  auto toy = sender.As<TYDraggableObject>();
  if (IsEnabled()) (this->*hook)(toy ? *toy : *Draggable(), arguments...);
}

void TYInteractive::RelayTap(Sender sender, Vector2 position) {
  // Kept before the hook runs, since OnTapped gets no position and has to ask TapPosition() for
  // it. It is kept while the prop is disabled too.
  tapPosition = position;
  RelayOfToy<&TYInteractive::OnTapped>(sender);
}

// A template, because all it needs of a toy or a button is four events by these names.
template <class Touched>
void TYInteractive::ListenToPointer(Touched& touched) {
  touched.OnPointerDown.Add(*this, &TYInteractive::Relay<&TYInteractive::OnPointerDown, Vector2>);
  touched.OnPointerHold.Add(*this, &TYInteractive::Relay<&TYInteractive::OnPointerHold, Vector2>);
  touched.OnPointerDrag.Add(*this, &TYInteractive::Relay<&TYInteractive::OnPointerDrag, Vector2>);
  touched.OnPointerUp.Add(*this, &TYInteractive::Relay<&TYInteractive::OnPointerUp, Vector2>);
}

template <auto hook, class... Arguments>
void TYInteractive::Listen(Event<Sender, Arguments...>& event) {
  event.Add(*this, &TYInteractive::RelayOfToy<hook, Arguments...>);
}

void TYInteractive::OnCreated() {
  // Both lookups cast the same component. With a button the work ends here, as the socket, hover
  // and ground events below are taken from a toy.
  if (auto button = Clickable()) return ListenToPointer(*button);
  auto toy = Draggable();
  if (!toy) return;
  ListenToPointer(*toy);
  toy->OnTapped.Add(*this, &TYInteractive::RelayTap);
  Listen<&TYInteractive::OnOverSocketEnter>(toy->OnOverSocketEnter);
  Listen<&TYInteractive::OnOverSocketHold>(toy->OnOverSocketHold);
  Listen<&TYInteractive::OnOverSocketDrag>(toy->OnOverSocketDrag);
  Listen<&TYInteractive::OnOverSocketExit>(toy->OnOverSocketExit);
  Listen<&TYInteractive::OnOverSocketUp>(toy->OnOverSocketUp);
  Listen<&TYInteractive::OnBeforeSocketReceive>(toy->OnBeforeSocketReceieve);
  Listen<&TYInteractive::OnOverSocketRecieve>(toy->OnOverSocketRecieve);
  Listen<&TYInteractive::OnRemovedFromSocket>(toy->OnRemovedFromSocket);
  Listen<&TYInteractive::OnOverHoverEnter>(toy->OnOverHoverEnter);
  Listen<&TYInteractive::OnOverHoverHold>(toy->OnOverHoverHold);
  Listen<&TYInteractive::OnOverHoverDrag>(toy->OnOverHoverDrag);
  Listen<&TYInteractive::OnOverHoverExit>(toy->OnOverHoverExit);
  Listen<&TYInteractive::OnOverHoverUp>(toy->OnOverHoverUp);
  Listen<&TYInteractive::OnAir>(toy->OnAir);
  Listen<&TYInteractive::OnGroundDroped>(toy->OnGroundDroped);
  Listen<&TYInteractive::OnGroundPlaced>(toy->OnGroundPlaced);
}

// Forced skips the question whether the prop is enabled, and nothing else. The hook is called
// directly and not through the event, and the sender arrives as given, without the exchange that
// RelayOfToy makes.
void TYInteractive::ForceOnPointerDown(Sender sender, Vector2 position, bool forced) {
  if (forced || IsEnabled()) OnPointerDown(sender, position);
}
void TYInteractive::ForceOnPointerDragHandler(Sender sender, Vector2 position, bool forced) {
  if (forced || IsEnabled()) OnPointerDrag(sender, position);
}
void TYInteractive::ForceOnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket, bool forced) {
  if (forced || IsEnabled()) OnOverSocketRecieve(sender, socket);
}
void TYInteractive::ForceOnOverSocketExit(TYDraggableObject& sender, TYSocket& socket, bool forced) {
  if (forced || IsEnabled()) OnOverSocketExit(sender, socket);
}
void TYInteractive::ForceOnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket, bool forced) {
  if (forced || IsEnabled()) OnOverSocketEnter(sender, socket);
}
void TYInteractive::ForceOnBeforeSocketReceive(TYDraggableObject& sender, TYSocket& socket, bool forced) {
  if (forced || IsEnabled()) OnBeforeSocketReceive(sender, socket);
}
void TYInteractive::ForceOnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket, bool forced) {
  if (forced || IsEnabled()) OnRemovedFromSocket(sender, socket);
}

// Nothing happens unless a prop says what.
void TYInteractive::OnPointerDown(Sender, Vector2) {}
void TYInteractive::OnPointerHold(Sender, Vector2) {}
void TYInteractive::OnPointerDrag(Sender, Vector2) {}
void TYInteractive::OnPointerUp(Sender, Vector2) {}
void TYInteractive::OnTapped(TYDraggableObject&) {}
void TYInteractive::OnOverSocketEnter(TYDraggableObject&, TYSocket&) {}
void TYInteractive::OnOverSocketHold(TYDraggableObject&, TYSocket&) {}
void TYInteractive::OnOverSocketDrag(TYDraggableObject&, TYSocket&) {}
void TYInteractive::OnOverSocketExit(TYDraggableObject&, TYSocket&) {}
void TYInteractive::OnOverSocketUp(TYDraggableObject&, TYSocket&) {}
void TYInteractive::OnBeforeSocketReceive(TYDraggableObject&, TYSocket&) {}
void TYInteractive::OnOverSocketRecieve(TYDraggableObject&, TYSocket&) {}
void TYInteractive::OnRemovedFromSocket(TYDraggableObject&, TYSocket&) {}
void TYInteractive::OnOverHoverEnter(TYDraggableObject&, TYHovering&) {}
void TYInteractive::OnOverHoverHold(TYDraggableObject&, TYHovering&) {}
void TYInteractive::OnOverHoverDrag(TYDraggableObject&, TYHovering&) {}
void TYInteractive::OnOverHoverExit(TYDraggableObject&, TYHovering&) {}
void TYInteractive::OnOverHoverUp(TYDraggableObject&, TYHovering&) {}
void TYInteractive::OnAir(TYDraggableObject&) {}
void TYInteractive::OnGroundDroped(TYDraggableObject&, const Contact&) {}
void TYInteractive::OnGroundPlaced(TYDraggableObject&, Tillory::Collider&) {}

}
