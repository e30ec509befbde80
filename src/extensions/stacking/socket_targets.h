#pragma once
#include "core/sockets/sensitive_target.h"

// Spots inside a socket, which say who goes where. Each needs `targets=Socket` in content, and no children of its own
// where it counts them.
namespace Tillory::Extensions {

// The place of the toy with one number, wherever over the socket that is let go: a hole of a shape sorter.
class TYEMultipleSocketPositionWithID : public TYSensitiveTargetBase {
 public:
  TYIdentifierHolder ID;

  bool ValidateDraggable(TYDraggableObject& draggable, Vector2 pointerPosition) override;
};

// Takes whatever comes near, until it is full: one seat of a bench.
class TYEMultipleSocketTarget : public TYSensitiveTargetBase {
 public:
  int32_t maxAcceptedItems = 1;

  bool ValidateDraggable(TYDraggableObject& draggable, Vector2 pointerPosition) override;
};

// The same for the toys with certain numbers only.
class TYESimpleSensitiveTargetLists : public TYSensitiveTargetBase {
 public:
  int32_t maxAcceptedItems = 1;
  std::vector<TYIdentifierHolder> IDList;

  bool ValidateDraggable(TYDraggableObject& draggable, Vector2 pointerPosition) override;
};

// While two toys are held over the socket on its object, that ignores both.
class TYELimitSocketInteractionToOne : public Behaviour {
 public:
  bool CheckSocketForIgnore(TYDraggableObject& draggable, Vector2 position);

 private:
  void OnStarted();

  Ref<TYSocket> socket;
};

}
