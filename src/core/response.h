#pragma once
#include "core/behaviour.h"

namespace Tillory {

// The base of props that do something with what is put into them. It hears what happens at the socket on its own
// object, as long as it is enabled: override what you care for.
//
//   void TYCToaster::OnReceivedObject(TYSocket&, TYDraggableObject& bread) { StartRoutine(Brown(bread)); }
class TYResponse : public TYBehaviour {
 public:
  Ref<TYSocket> Socket();

 protected:
  TYResponse() = default;
  // Whoever overrides it calls this one first.
  virtual void OnCreated();

  // A toy is held over it, moved there and let go. Places are the finger's, in the world.
  virtual void OnDraggableEnterOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position);
  virtual void OnDraggableHoldOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position);
  virtual void OnDraggableOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position);
  virtual void OnDraggableExitOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position);
  virtual void OnDraggableDropOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position);

  // To refuse it: sender.RemoveOnBeforeRecieveObject(draggable).
  virtual void OnBeforeReceivedObject(TYSocket& sender, TYDraggableObject& draggable);
  virtual void OnReceivedObject(TYSocket& sender, TYDraggableObject& draggable);  // it sits in its place
  virtual void OnRemovedObject(TYSocket& sender, TYDraggableObject& draggable);

  // The socket lets it fall: before it removes it, and when it falls.
  virtual void OnBeforeDiscardObject(TYSocket& sender, TYDraggableObject& draggable);
  virtual void OnDiscardObject(TYSocket& sender, TYDraggableObject& draggable);

  virtual void OnBeforeDestroyEvent(TYSocket& sender);  // the socket itself leaves play

 private:
  template <auto hook, class... Arguments>
  void Relay(Sender sender, Arguments... arguments);
  template <auto hook, class... Arguments>
  void Listen(Event<Sender, Arguments...>& event);

  Ref<TYSocket> eventsObject;
};

}
