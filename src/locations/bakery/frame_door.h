#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// The door of a machine: several pictures, from shut to open, before a socket whose things are reached only while it is
// open. A private member, which the machine hangs at its start and settles before a save.
class FrameDoor {
 public:
  explicit FrameDoor(TYBehaviour& machine) : machine(machine) {}

  void Hang(std::vector<Ref<SceneObject>> itsPictures, const Ref<TYSocket>& itsShelf, bool isOpen);
  void Move(bool opens);
  void Settle();  // at the end of its way, at once
  bool IsMoving() const { return motion.IsRunning(); }

 private:
  size_t End() const { return opening && !pictures.empty() ? pictures.size() - 1 : 0; }
  void Show(size_t picture);

  TYBehaviour& machine;
  std::vector<Ref<SceneObject>> pictures;
  Ref<TYSocket> shelf;
  bool opening = false;
  size_t shown = 0;
  RoutineHandle motion;
};

}
