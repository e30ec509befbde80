#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/sockets/socket_closer.h"

// Props that make others let go.
namespace Tillory::Custom {

// Beside a socket, such as a bed: who lies there drops what they hold, and takes nothing until they leave.
class TYCHomeDiscard : public Extensions::SocketCloser {
 public:
  std::vector<TYTagsDefinitions::SensitiveType> sockets;  // the kinds of the toy's own sockets that it closes
  std::vector<Ref<TYSocket>> draggableSockets;            // those that are closed

 private:
  void OnStarted() { CloseFor(GetComponent<TYSocket>()); }
  std::vector<Ref<TYSocket>> SocketsOf(TYDraggableObject& toy) const override;
  std::vector<Ref<TYSocket>>& Closed() override { return draggableSockets; }
};

// A boo: when it is pressed, every finger lets go of its toy.
class TYCHomeDiscardHoldObjects : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
