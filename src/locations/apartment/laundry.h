#pragma once
#include "core/response.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/household/door_machine.h"

namespace Tillory::Custom::Apartment {

// With clothes in its drum and its door shut, the button runs a wash. The button is the first clickable below it, the
// door is shut in its first frame, and its fifth and sixth child are the running light and the idle one.
class TYCApartmentWashingMachine : public Extensions::DoorMachine {
 public:
  Ref<AudioClip> washingSound;
  Ref<AudioClip> dingSound;
  [[needed]] Ref<TYSocket> clothesSocket;

 protected:
  Ref<TYSocket> Shelf() const override { return clothesSocket; }
  Ref<SceneObject> Door() const override { return doorAnim->object; }
  bool IsOpen() const override { return doorAnim->IsOpen(); }
  OwnSound* Hum() override { return &aud; }
  void Show(int step) override;
  Routine Work() override;
  void Finish() override;
  void OnStarted() override;

 private:
  void ShowDrum() { clothesSocket->SetActive(true); }
  void HideDrum() { clothesSocket->SetActive(false); }
  void Clickable_OnPointerDown() { Begin(); }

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
