#pragma once
#include "core/pool/references.h"
#include "extensions/behaviours/taps/on_click_object.h"

namespace Tillory::Custom {

// Beside a socket: a toy that comes switches other things on, and the last one that leaves switches them off. Of those
// with a TYCHomeOnClickObject, the effects are switched too: a bath ball starts the bubbles.
class TYCHomeOnReceiveObject : public TYBehaviour {
 public:
  [[needed]] std::vector<RSceneObject> items;
  bool disableObject = false;  // they are switched themselves, and not their boxes and effects
  bool colorPs = false;        // the effects take the colour of a clear renderer on the toy's own object
  Ref<TYCHomeSoundController> soundController;
  bool negateCurrentValue = false;  // each box changes over, whether a toy comes or goes
  bool disableFirstReceive = true;  // the first time, sound and effects are left alone

 private:
  void OnStarted();
  void HandleOnReceivedObject(Sender, TYDraggableObject& toy);
  void HandeRemovedObject(Sender, TYDraggableObject& toy);
  void OnBeforeSave();
  void SetItems(bool isOn, TYDraggableObject& toy);

  std::vector<Ref<TYDraggableObject>> counted;  // the toys for which it has switched
};

}
