#pragma once
#include "core/response.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Apartment {

// With clothes in its drum and its door shut, the button runs a wash. The button is the first clickable below it, the
// door is shut in its first frame, and its fifth and sixth child are the running light and the idle one.
class TYCApartmentWashingMachine : public TYBehaviour {
 public:
  Ref<AudioClip> washingSound;
  Ref<AudioClip> dingSound;
  Ref<TYSocket> clothesSocket;

 private:
  void OnStarted();
  void ShowDrum();
  void HideDrum();
  void Clickable_OnPointerDown();
  Routine Wash();
  void SetWashing(bool isWashing);

  OwnSound aud{*this, washingSound, {.loop = true}};
  Ref<Extensions::TYEObjectAnimation> washingAnim;
  Ref<Extensions::TYEClickObjectAnimation> doorAnim;
  Ref<TYClickableObject> clickable;
  Ref<SceneObject> lightOn, lightOff;
};

// Slides out while detergent is held over the hover region below it. Its second child shows it shut, its third open.
class TYCApartmentWashingMachineTray : public TYBehaviour {
 private:
  void OnStarted();
  void OpenTray() { Show(true); }
  void CloseTray() { Show(false); }
  void Show(bool isOpen);

  Ref<SceneObject> trayClosed, trayOpened;
};

// The socket beside it keeps what has "Soap" in its name, and lets all else fall.
class TYCApartmentSoapHolder : public TYResponse {
 protected:
  void OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
};

}
