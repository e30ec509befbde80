#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYESpriteAnimation;
}
namespace Tillory::Custom::Airport {

class TYCAiportLightSwitch;
class TYCAirportStuwardessAnswerBtn;

// A passenger calls: it lights, and so does the attendants' button.
class TYCAirportStuwardessCallBtn : public TYInteractive {
 public:
  [[needed]] Ref<TYCAirportStuwardessAnswerBtn> btn;
  RSceneObject turnedOnSprite, turnedOffSprite;
  bool isOn = false;

  void TurnOff();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void Show();
};

// The attendants answer: all buttons of their passengers go dark. It plays its pictures while somebody calls.
class TYCAirportStuwardessAnswerBtn : public TYInteractive {
 public:
  bool isOn = false;
  std::vector<Ref<TYCAirportStuwardessCallBtn>> btns;

  void TurnOn();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { Show(); }
  void Show();
};

// A screen that a tap switches on and off.
class TYCAirportTV : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<Extensions::TYESpriteAnimation> anim;
  Ref<Transform> greenButton;
  bool isOn = false;

  void TurnOn();
  void TurnOff();

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
};

// The hatch of such a screen. A tap slides it open, and the screen comes out and plays; a tap on the screen sends it
// in.
class TYCAirportTVDoor : public TYInteractive {
 public:
  float doorRightPos = 0, doorLeftPos = 0.635f;  // its own x, shut and open
  float tvTopPos = 0.535f, tvBotPos = -0.338f;   // the screen's height, inside and out
  [[needed]] Ref<Transform> TV;
  [[needed]] Ref<TYCAirportTV> anim;
  bool isOn = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void CloseDoor();
  Routine Slide();
  void Stand();
};

// The sign beside the toilet: red while somebody is inside, and the door is shut. A tap on it locks, too.
class TYCAirportToiletOccupied : public TYInteractive {
 public:
  RComponent doorClickable;  // its pictures tell how the door stands
  Ref<TYSocket> toiletSeatOpen, toiletSeatClosed;
  RSceneObject occupiedIcon, freeIcon;
  bool isOpen = false;
  bool locked = false;
  Ref<AudioClip> lockUnlockSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine SetIcons();
  void Lock(bool isLocked);
  void Show();
};

// Held, it moves a blind up or down.
class TYCAirportJalousieBtn : public TYInteractive {
 public:
  enum class JalousieBtnType { down = -1, up = 1 };

  RSceneObject jalousie;
  float topPos = 0, botPos = 0;  // its own height
  JalousieBtnType direction = JalousieBtnType::up;
  float time = 1;  // it makes 1 / ((topPos - botPos) * time) units a second
  Ref<AudioClip> jalousieLoopSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  bool CanMove();

  OwnSound ac{*this, jalousieLoopSound, {.loop = true, .is3D = false}};
};

// Works a light switch elsewhere.
class TYCAirportIndividualSwitch : public TYInteractive {
 public:
  [[needed]] Ref<TYCAiportLightSwitch> mainSwitch;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
