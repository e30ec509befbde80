#pragma once
#include "core/response.h"

// Each stands beside a socket, and says what stays in it or how that sits there.
namespace Tillory::Custom::Airport {

// ---- What it takes, by the toy's name

// Refuses what is called otherwise.
class TYCAirportFakeSocketTag : public TYBehaviour {
 public:
  std::string Tooltip = "Make sure to only use lower case names in the 'names' array!";  // only stored
  std::vector<std::string> names;  // it takes everything while there are none

 private:
  void OnStarted();
  void BeforeReceive(TYSocket& socket, TYDraggableObject& toy);
};

// Some toys may be larger than the socket.
class TYCAirportOnBeforeReceiveByName : public TYBehaviour {
 public:
  std::string nameToReceive;

 private:
  void OnStarted();
  void SocketEnter(Sender, TYDraggableObject& toy, Vector2) { AskForSize(toy, false); }
  void SocketExit(Sender, TYDraggableObject& toy, Vector2) { AskForSize(toy, true); }
  void AskForSize(const TYDraggableObject& toy, bool asks);
};

// A stand for glasses: everything else falls out again.
class TYCAirportGlassesSocket : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
};

// Turns each as its name says; what has no name here falls out again.
class TYCAirportRotateInSocketByName : public TYBehaviour {
 public:
  std::vector<std::string> namesList;  // the last one that fits counts
  std::vector<float> rotateList;       // degrees, for each name

 private:
  void OnStarted();
  void Receieved(TYSocket& socket, TYDraggableObject& toy);
};

// ---- How it sits

// Puts what comes aside, as far as the socket doesn't take it to its middle.
class TYCAirportBeforeReceivePosition : public TYResponse {
 public:
  Vector2 position;  // from the socket

 protected:
  void OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
};

// What lies there has another size.
class TYCAirportScaleInSocket : public TYResponse {
 public:
  Vector2 scale;
  bool beforeReceive = false;  // already on its way there

 protected:
  void OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& toy) override;

 private:
  void Resize(TYDraggableObject& toy);
};

// The pictures of what lies there lean.
class TYCAirportRotateInSocket : public TYBehaviour {
 public:
  float rotation = 0;
  bool beforeReceive = false;  // already on its way there

 private:
  void OnStarted();
  void Socket_OnBeforeReceivedObject(TYSocket&, TYDraggableObject& toy);
  void Socket_OnReceivedObject(TYSocket&, TYDraggableObject& toy);
  void Socket_OnRemovedObject(TYSocket&, TYDraggableObject& toy);
  Routine Lean(Ref<TYDraggableObject> toy);
};

}
