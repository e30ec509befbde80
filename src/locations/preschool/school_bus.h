#pragma once
#include "core/interactive.h"
#include "core/start/manager.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// The school bus. It is parked at 0 0 of what it hangs on, out of view, and comes and goes as its lights are tapped.
class TYCPreschoolBusController : public SceneSingleton<TYCPreschoolBusController> {
 public:
  Ref<AudioClip> idle;  // from the moment when it sets off until it is parked again
  Ref<AudioClip> arrive, leave;
  Ref<AudioClip> children;  // when it has arrived with somebody in it
  [[needed]] Ref<TYEClickObjectAnimation> doorAnim;

  bool IsAtStop() const;
  Routine Come();
  Routine Go();

 private:
  void OnStarted();
  Routine OpenDoor(bool isOpen);
  Routine Drive(float from, float to, Ease ease);

  OwnSound acIdle{*this, idle, {.loop = true}};
};

// Its lights: a red one while it moves, a green one while it waits. They are its first two children.
class TYCPreschoolBusLights : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Sprite>> lightStates;  // red at rest and lit, green at rest and lit

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine OnStarted();
  Routine CallBus();
  void Show(bool isRed, bool isGreen);

  bool waiting = false;
};

// Slides down at a tap, and up again at the next one. It is shut at 0 0 of what it hangs on.
class TYCPreschoolBusWindow : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  SlidingParts pane;
  bool opened = false;
};

}
