#pragma once
#include "core/interactive.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory {
class Image;
}

namespace Tillory::Custom {

namespace Hospital {

// A toy microphone. It records nothing.
class TYCMicrophone : public TYInteractive {
 public:
  Ref<SceneObject> used, unused;
  Ref<Image> progress;
  float recordingTime = 5;  // seconds
};

}

// Says which events of the toy or the socket beside it are to be looked at. It does nothing of itself.
class TYCTestEvent : public TYBehaviour {
 public:
  bool pointerup = false, pointerdown = false, pointerhold = false;
  bool socketenter = false, socketexit = false, socketrecieve = false, socketremove = false;

  Ref<TYDraggableObject> tyo() const { return GetComponent<TYDraggableObject>(); }
  Ref<TYSocket> socket() const { return GetComponent<TYSocket>(); }
};

}
