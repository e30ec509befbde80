#pragma once
#include "core/interactive.h"

namespace Tillory::Custom::Bakery {

// The giant cake in the window: each tap drops a slice of it, and the first one takes the cherry along. It is whole
// again at every start. More slices than it has are never about: for one more, an old one goes.
class TYCEntranceWindowCakeHandler : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> slice;  // what is copied
  // What shows with so many slices left; above 4 that of the lower tier shows, too. The cherry sits on the last one.
  [[needed]] std::vector<Ref<SceneObject>> cakeStates;
  [[needed]] Ref<SceneObject> topDecoration;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  std::vector<Ref<TYDraggableObject>> SlicesAbout() const;
  void Show();
  void TakeCherryBack();

  int _currentState = 9;  // so many slices are left
  bool _firstSlice = true;
};

}
