#pragma once
#include "core/response.h"

namespace Tillory::Custom::Airport {

// The pocket of a seat: only what is called a magazine or a book stays in it.
class TYCAirportMagazineSocket : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& draggable) override;
};

// A bin above the seats. What lies in it is a little smaller, and turned as its tag for cupboards says. What is too
// large falls out; suitcases may stick out at the top.
class TYCAirportBaggageSocket : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& draggable) override;
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& draggable) override;

 private:
  Routine WaitAndDoStuff(Ref<TYDraggableObject> draggable);
};

// Holds binoculars, at a tilt and mirrored.
class TYCAiportBinocularSocket : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& draggable) override;
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& draggable) override;
};

}
