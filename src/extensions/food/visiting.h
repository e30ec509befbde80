#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {

// A tool that does something once each time it is held over a socket: a pan, a fork or a shaker over a plate.
class TYESocketVisitor : public TYInteractive {
 protected:
  TYESocketVisitor() = default;
  virtual bool HasBusinessAt(TYSocket& socket) = 0;  // asked each frame until it has
  virtual void BeginVisit(TYSocket& socket) = 0;
  virtual void EndVisit() = 0;  // it has moved on, or was let go

  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject&, TYSocket&) override { Leave(); }
  // A socket that only notices a toy doesn't tell it that it has left when it is let go.
  void OnPointerUp(Sender, Vector2) override { Leave(); }

  Ref<TYSocket> VisitedSocket() const { return visited; }

 private:
  void Leave();

  Ref<TYSocket> visited;
  bool isVisiting = false;
};

}
