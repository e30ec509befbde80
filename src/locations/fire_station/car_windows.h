#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

// The base of windows in doors that swing: a tap slides the pane down or up. The door is an animation on the object
// above, and the pane the first picture here or below. Its height there says which way it goes.
class DoorWindow : public TYInteractive {
 public:
  Ref<Sprite> closedDoor, openedDoor;  // the pane's picture while the door is shut, and while it is open

 protected:
  DoorWindow(float upPosition, float downPosition, const Ref<AudioClip>& sound)
      : upPosition(upPosition), downPosition(downPosition), _audioController(*this, sound) {}
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Slide();
  void DoorState_onStartAnimReached() { ShowDoor(false); }
  void DoorState_onEndAnimReached() { ShowDoor(true); }
  void ShowDoor(bool isOpen);

  const float upPosition, downPosition;
  Ref<SpriteRenderer> sp;
  bool isDown = false;
  bool isSliding = false;
  OwnSound _audioController;
};

// In the cab's door of a vehicle.
class TYCFireStationCarWindow : public DoorWindow {
 public:
  TYCFireStationCarWindow() : DoorWindow(0, -0.8f, windowSound) {}

  Ref<Sprite> semiopenDoor;  // only stored
  Ref<AudioClip> windowSound;
};

// In the door of a hut.
class TYCFireStationWindow : public DoorWindow {
 public:
  TYCFireStationWindow() : DoorWindow(0.78f, 0, windowSound) {}

  Ref<AudioClip> windowSound;
};

// Two buttons, each of which moves all of its windows: of each the first object below it.
class TYCCarWindow : public Behaviour {
 public:
  [[needed]] Ref<TYClickableObject> click1, click2;
  std::vector<Ref<Transform>> windows;
  float upPos = 0, downPos = 0;
  float speed = 1;  // 1 takes a quarter of a second
  bool isDown = false;
  Ref<AudioClip> soundUp, soundDown;

 private:
  void OnStarted();
  void HandleClick();
  Routine YMove();
  void SetWindowPos(float y);
};

}
