#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "extensions/behaviours/motion/sliding_print.h"

namespace Tillory::Core {
class TYClickableObject;
class TYClickSpawner;
}
namespace Tillory::Custom {
class TYCMallSoundManager;
}

namespace Tillory::Custom::Airport {

// Prints tickets of two classes; both spawners put them into the same slot. While one waits there, the next one has to.
class TYCAirportTicketMachine : public TYBehaviour {
 public:
  Ref<TYCMallSoundManager> printSound;
  [[needed]] Ref<TYClickableObject> rightButton, leftButton;  // either shows the other class
  [[needed]] Ref<TYClickableObject> printButton;
  RComponent rSpawnerFirstClass [[needed]], rSpawnerSecondClass [[needed]];  // beside their spawners
  [[needed]] Ref<SceneObject> firstClassPic, secondClassPic;

 private:
  void OnStarted();
  void ChangeClass() { Show(!firstClass); }
  void Show(bool first);
  void ClickedPrint();
  void ShowInSlot();
  void OnBeforeSave();
  void Expect(TYDraggableObject& ticket);
  void RemovedDraggable(TYDraggableObject& ticket, Vector2);
  Ref<TYClickSpawner> Spawner(bool first) const;

  bool firstClass = true;
  Ref<TYDraggableObject> draggableEntered;  // lies in the slot
  Extensions::SlidingPrint print;
};

}
