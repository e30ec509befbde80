#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Beach {

// Its lid lifts for whatever is held over it, and at a tap, and drops shut again by itself.
class TYCBeachTrashCanWithLid : public TYBehaviour {
 public:
  Ref<AudioClip> openSound, closeSound;
  [[needed]] Ref<TYSocket> socket;
  [[needed]] Ref<TYClickableObject> clickable;
  [[needed]] Ref<SpriteRenderer> closedState, opennedState;
  bool isOpen = false;

 private:
  void OnStarted();
  void HandleOnDraggableEnterOverMe();
  void HandleOnDraggableExitOverMe() { CloseSoon(); }
  void HandleOnReceivedObject() { CloseSoon(); }
  void HandleOnPointerUp();
  void CloseSoon();
  void CloseLid();
  void ShowLid(bool open);

  OwnSound openController{*this, openSound}, closeController{*this, closeSound};
};

}
