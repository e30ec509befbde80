#pragma once
#include "extensions/behaviours/sockets/occupied_sounds.h"
#include "extensions/behaviours/sockets/on_receive_object.h"
#include "extensions/behaviours/sockets/receive_reactions.h"
#include "extensions/behaviours/sockets/spawner_add_ons.h"
#include "extensions/characters/body_slots.h"

// What sockets do beside holding things: they take them away, show something, or are heard.
namespace Tillory::Custom::Airport {

// ---- Away with it

// The base of what swallows things: a while later they leave play, unless somebody has taken them out.
class Swallowing : public TYResponse {
 public:
  float delay = 0;  // seconds; with -1 it swallows nothing

 protected:
  Swallowing() = default;
  void SwallowLater(TYDraggableObject& toy);

 private:
  Routine DestroyDraggable(Ref<TYDraggableObject> toy);
};

class TYCAirportAfterReceiveDelete : public Swallowing {
 protected:
  void OnReceivedObject(TYSocket&, TYDraggableObject& toy) override { SwallowLater(toy); }
};

class TYCAirportReceiveDelete : public Swallowing {
 public:
  bool beforeReceive = false;  // the time begins as it sets out for its place

 protected:
  void OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
};

// Beside a spawner: the newest thing pushes out the last one.
class TYCAirportDiscardLast : public TYCMallSpawnerDiscardLast {};

// Who is about to come lets go of all in these slots, and gets nothing into them until they leave.
class TYCAirportDiscardSockets : public Extensions::BodySlots {
 protected:
  void OnBeforeReceivedObject(TYSocket&, TYDraggableObject& toy) override { EmptyAndShut(toy); }
  void OnRemovedObject(TYSocket&, TYDraggableObject& toy) override { Open(toy); }
};

class TYCAirportDisableOnReceiving : public TYCHomeDisableOnReceiving {};

// Does nothing; old saves name it.
class TYCAirportOnReceiveDiscardFromHands : public TYBehaviour {};

// ---- Seen and heard

class TYCAirportOnReceiveEffect : public TYCHomeOnReceiveEffect {};

class TYCAirportOnReceiveObject : public TYCHomeOnReceiveObject {};

class TYCAirportReceiveSound : public Extensions::NearbySounds {};

}
