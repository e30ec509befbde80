#pragma once
#include "core/toys/draggable.h"

namespace Tillory::Extensions {

// A toy that picks up another, as a rod does a fish: carried into a hover region of one of its tags, it takes what lies
// two objects above that region into its socket.
class TYEObjectPicker : public TYDraggableObject {
 protected:
  void OnStarted() override;

 private:
  void onOverHoverEnter(Sender sender, TYHovering& hover);

  Ref<TYSocket> _socket;
};

}
