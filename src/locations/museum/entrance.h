#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/world_text.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Core {
class TYClickSpawner;
}

// What stands in front of the museum and in its foyer.
namespace Tillory::Custom {

// Every third press brings out a ticket.
class TYCMuseumTicketMachine : public TYInteractive {
 public:
  [[needed]] Ref<TYClickSpawner> spawner;
  Ref<AudioClip> ticket;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  int numClicked = 0;
};

// A shop's sign that offers ten per cent more with each press, up to 90.
class TYCMuseumSaleStand : public TYInteractive {
 public:
  int32_t sale = 10;
  [[needed]] Ref<WorldText> salePercentage3D;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
};

// Two banners. A press hangs up others, of which no two are alike.
class TYCMuseumChangeBanner : public TYInteractive {
 public:
  std::vector<Ref<Sprite>> availableList;  // at least three
  std::vector<Ref<Sprite>> resetList;      // the same, from the start on
  RSceneObject rightSceneObject, leftSceneObject;

  void ChangingBanners();

 protected:
  void OnPointerDown(Sender, Vector2) override { ChangingBanners(); }

 private:
  void OnStarted() { resetList = availableList; }
};

// A press lights all flames on it and below, the next one puts them out.
class TYCMuseumChandelier : public Extensions::TapSwitch {
 public:
  bool isOn = false;
  [[needed]] Ref<AudioClip> fireSound;
  float soundPower = 1;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &audioo; }
  void OnStarted() override;

 private:
  OwnSound audioo{*this, fireSound, {.loop = true}};
};

// A car whose seat can be reached while its door is open.
class TYCMuseumCar : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> taxiDoor;
  [[needed]] Ref<TYSocket> socket;
  bool isOpened = false;

 private:
  void OnStarted();
  void HandleDoorOpening();
  void OpenSeat();
};

// The sign on a taxi's roof, which a press lights or puts out.
class TYCMuseumTaxi : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<Sprite> onButton, offButton;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  void OnStarted() override;

 private:
  bool isOn = false;
};

// A blind that rises while three switches are on.
class TYCMuseumOpenWindow : public TYBehaviour {
 public:
  bool hasBeenClick1 = false;
  [[needed]] Ref<TYClickableObject> button1;
  bool hasBeenClick2 = false;
  [[needed]] Ref<TYClickableObject> button2;
  bool hasBeenClick3 = false;
  [[needed]] Ref<TYClickableObject> button3;
  bool isDown = true;  // or on the way there
  bool animationIsPlaying = false;
  [[needed]] Ref<Transform> UpPosition, downPosition;
  [[needed]] Ref<SceneObject> window;

  bool CheckIfAllOn() const { return hasBeenClick1 && hasBeenClick2 && hasBeenClick3; }

 private:
  void OnStarted();
  void HandleButton1();
  void HandleButton2();
  void HandleButton3();
  void PlayAnimation();
  Routine MovingAnimation();
  Vector2 Goal() const { return (isDown ? downPosition : UpPosition)->Position(); }
};

// One leaf of a double door. What lies behind it belongs to the other leaf's object, and can be reached while this one
// is open. It is touched where its picture is.
class TYCMuseumRightDoorFix : public TYInteractive {
 public:
  [[needed]] Ref<TYCMuseumRightDoorFix> otherDoor;
  [[needed]] std::vector<Ref<SceneObject>> doorSceneobjects;  // from shut to open
  bool isOpen = false;
  int32_t curr = 0;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine ChangeSceneObjects();
  void Show(int frame);
  void SetContentsWithinReach(bool isWithinReach);
};

}
