#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

class TYCMuseumCountDown;

// A press starts the countdown, and the next one calls it off. Its pictures are shown or hidden: all of them change.
// Each start finds everything at rest.
class TYCMuseumLaunchButton : public TYInteractive {
 public:
  Ref<AudioClip> ambLoop;
  RSceneObject rCountDown;
  RSceneObject rControlPanel;  // plays its frames meanwhile
  bool isOn = false;

  void StopEverything();
  void EndLaunch();  // the countdown is over

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine OnStarted();
  void Switch();
  Ref<Extensions::TYEClickObjectAnimation> ControlPanel() const;
  Ref<TYCMuseumCountDown> CountDown() const;

  OwnSound ac{*this, ambLoop, {.loop = true}};
};

// Shows one frame after the other. At the last but one the rocket flies on: the list called "PlanetsScroll" shows its
// next page.
class TYCMuseumCountDown : public TYBehaviour {
 public:
  std::vector<Ref<AudioClip>> sounds;  // of each frame
  Ref<AudioClip> moveForwardsound;
  RSceneObject rButton;
  [[needed]] Ref<Transform> animations;  // its children are the frames
  [[needed]] float animSpeed = 0;        // seconds of each
  RSceneObject particle;

  void StartAnimation();
  void StopAnimation();
  void DesactivateSceneObjects() { Show(-1); }
  void SetToFirstState();
  void SetToEndState();

 private:
  Routine PlayingAnimation();
  void Show(int frame);
  void FlyOn();

  int curr = 0;
};

}
