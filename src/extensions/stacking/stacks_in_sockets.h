#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"

// What sockets do with piles. The first three sit beside their socket.
namespace Tillory::Extensions {

class TYEStackable;

// Piles up whatever its socket takes, as rings on a post: only the top one can be taken off.
class TYEStack : public TYBehaviour {
 public:
  float yPos = 0.1f;  // from one to the next
  int32_t socketSize = 5;

  Ref<TYSocket> Socket() const { return socket; }
  void UpdateInput();

 private:
  void OnCreated();
  bool AimAtTop(Vector2& place);
  void HandleReceived(Sender sender, TYDraggableObject& toy);
  void HandleRemoved(Sender sender, TYDraggableObject& toy);

  Ref<TYSocket> socket;
};

// A rack: what comes joins the pile that is there already, other kinds stay out, and plates lose their food. Its socket
// needs no limit, since a full one refuses before it tells anyone.
class TYEStackInSocket : public TYInteractive {
 public:
  int32_t initialStackCount = 0;  // members of the pile when its plates were last emptied

 protected:
  void OnCreated() override;

 private:
  bool IgnoreObject(TYDraggableObject& item, Vector2 position);
  void OnBeforeReceive(Sender sender, TYDraggableObject& item);
  void HandleRemoved(Sender sender, TYDraggableObject& item);
  void HandleStacked(Sender member);
  Ref<TYEStackable> FirstPile() const;

  Ref<TYSocket> socket;
};

// Keeps piles out of its socket, and lets none grow in there.
class TYEStackSocket : public TYBehaviour {
 public:
  int32_t maxNumberOfStack = 0;  // members that a toy may carry

 private:
  void OnCreated();
  bool ShouldIgnore(TYDraggableObject& item, Vector2 position);
  void HandleReceived(Sender sender, TYDraggableObject& item);
  void HandleRemoved(Sender sender, TYDraggableObject& item);
};

// A bowl doesn't pile up while something lies in it, and takes nothing while it lies under others.
class TYEDisableStackable : public TYBehaviour {
 public:
  RComponent stackable;
  RComponent socket;

 private:
  Routine OnStarted();
  void MySocket_OnBeforeReceivedObject(Sender sender, TYDraggableObject& item);
  void HandleReceivedObject();
  void HandleRemovedObject();

  Ref<TYEStackable> myStackable;
  Ref<TYSocket> mySocket;
};

}
