#pragma once
#include "core/behaviour.h"
#include "core/touch/input.h"

namespace Tillory::Core {

class TYClickableObject;

// The base of props that do something when they are touched. It hears what happens to the toy or the button on its own
// object, as long as it is enabled: override what you care for.
//
//   void TYCKettle::OnTapped(TYDraggableObject&) { StartRoutine(Boil()); }
class TYInteractive : public TYBehaviour {
 public:
  // What it stands on; none when that is the other kind.
  Ref<TYDraggableObject> Draggable();
  Ref<TYClickableObject> Clickable();
  template <class T>
  Ref<T> GetObject() {
    return EventsObject().template As<T>();
  }

  // For props that pass on what they hear: forced, it is heard while this one is disabled.
  void ForceOnPointerDown(Sender sender, Vector2 position, bool forced);
  void ForceOnPointerDragHandler(Sender sender, Vector2 position, bool forced);
  void ForceOnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket, bool forced);
  void ForceOnOverSocketExit(TYDraggableObject& sender, TYSocket& socket, bool forced);
  void ForceOnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket, bool forced);
  void ForceOnBeforeSocketReceive(TYDraggableObject& sender, TYSocket& socket, bool forced);
  void ForceOnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket, bool forced);

 protected:
  TYInteractive() = default;
  // Whoever overrides it calls this one first.
  virtual void OnCreated();

  // ---- A toy or a button. Places are the finger's, in the world.

  virtual void OnPointerDown(Sender sender, Vector2 position);  // pressed; of a toy: picked up
  virtual void OnPointerHold(Sender sender, Vector2 position);  // each frame
  virtual void OnPointerDrag(Sender sender, Vector2 position);  // the finger moved
  virtual void OnPointerUp(Sender sender, Vector2 position);

  // ---- A toy

  virtual void OnTapped(TYDraggableObject& sender);  // at TapPosition()
  Vector2 TapPosition() const { return tapPosition; }

  // Held over a socket that would take it, and let go there.
  virtual void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket);
  virtual void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket);
  virtual void OnOverSocketDrag(TYDraggableObject& sender, TYSocket& socket);
  virtual void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket);
  virtual void OnOverSocketUp(TYDraggableObject& sender, TYSocket& socket);

  virtual void OnBeforeSocketReceive(TYDraggableObject& sender, TYSocket& socket);
  virtual void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket);  // it sits in its place there
  virtual void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket);

  // Held over a hover region that notices it, and let go there.
  virtual void OnOverHoverEnter(TYDraggableObject& sender, TYHovering& hovering);
  virtual void OnOverHoverHold(TYDraggableObject& sender, TYHovering& hovering);
  virtual void OnOverHoverDrag(TYDraggableObject& sender, TYHovering& hovering);
  virtual void OnOverHoverExit(TYDraggableObject& sender, TYHovering& hovering);
  virtual void OnOverHoverUp(TYDraggableObject& sender, TYHovering& hovering);

  virtual void OnAir(TYDraggableObject& sender);  // each step of a fall
  virtual void OnGroundDroped(TYDraggableObject& sender, const Contact& contact);
  virtual void OnGroundPlaced(TYDraggableObject& sender, Collider& ground);  // set down, without a fall

 private:
  const Ref<IInput>& EventsObject();
  // Hooks hear only while it is enabled. Those of toys get the toy, also when somebody passes the event on to it.
  template <auto hook, class... Arguments>
  void Relay(Sender sender, Arguments... arguments);
  template <auto hook, class... Arguments>
  void RelayOfToy(Sender sender, Arguments... arguments);
  void RelayTap(Sender sender, Vector2 position);
  template <class Touched>
  void ListenToPointer(Touched& touched);
  template <auto hook, class... Arguments>
  void Listen(Event<Sender, Arguments...>& event);

  Ref<IInput> eventsObject;
  Vector2 tapPosition;
};

}
