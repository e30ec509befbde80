#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/toys/laboratory.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// Under its open lid there is room for somebody, or for a brush, which scrubs by itself, or else for rubbish. When the
// lid shuts, all of them come out. The lid is the first TYEClickObjectAnimation on its object or below it, from shut to
// open.
class TYCGrandparentsToilet : public TYInteractive {
 public:
  RComponent rSittingSocket [[needed]], rTrashSocket [[needed]], rBrushSocket [[needed]];
  [[needed]] std::string brushAnimation;  // a state of the animator beside the brush's socket

 private:
  void OnStarted();
  void HandleOpenedToilet() { LetThingsIn(); }
  void HandleClosedToilet();
  void HandleOnRemovedSitting(Sender, TYDraggableObject& sitter);
  void HandleOnReceivedBrush(TYSocket& holder, TYDraggableObject&);
  void LetThingsIn();  // or not

  Ref<TYSocket> sittingSocket, trashSocket, brushSocket;
  Ref<Extensions::TYEClickObjectAnimation> toiletLidAnimation;
};

}

namespace Tillory::Custom::Grandparents {

// On its plate.
class TYCBathroomScale : public Extensions::GuessingScale {
 public:
  RComponent rRotateThis [[needed]];  // the needle

 private:
  Ref<SceneObject> Needle() const override { return rRotateThis.found ? Ref(rRotateThis.found->object) : nullptr; }
  float SwingSeconds() const override { return 0.3f; }
};

}
