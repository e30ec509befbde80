#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEObjectAnimation;
}

namespace Tillory::Custom {

// Swims to and fro between two places, each time at another height. A tap makes it dart ahead. It faces left.
class TYCBeachFish : public TYInteractive {
 public:
  bool left = true;                  // the next pass begins there
  float startTime = 0, endTime = 0;  // it rests for so many seconds, or one more
  float leftPosition = 0, rightPosition = 0;
  float topPosition = 0, bottomPosition = 0;
  Ref<SceneObject> ps;  // bubbles

  void SetLeftLimit() { leftPosition = LocalPositionX(); }
  void SetRightLimit() { rightPosition = LocalPositionX(); }
  void SetTopLimit() { topPosition = LocalPositionY(); }
  void SetBottomLimit() { bottomPosition = LocalPositionY(); }

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnEnabled();
  Routine Swim();
  Routine SpeedUp();
  void SetPositions();
  void AddBubbles();
  Ref<Extensions::TYEObjectAnimation> Fins() const;

  float speed = 0, endPosition = 0;
  Ref<SceneObject> instantiatedPs;
  RoutineHandle motion;
};

// Patrols, out of sight for a while and then in view. A tap sends it down.
class TYCBeachShark : public TYInteractive {
 public:
  float thisLength = 2;  // to either side
  Ref<AudioClip> sharkSound, sharkSubmergeSound;

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnEnabled();
  Routine SharkPatrol();
  Routine Dive();
  void Show(bool isInView, float from = 0);

  float home = 0;
  bool hasStarted = false;
  RoutineHandle dive;
};

// Plays its frames once for each tap.
class TYCBeachCoralAnimation : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Anim_onEndAnimReached();
};

// Flies from perch to perch. A tap makes it fly at once.
class TYCBeachButterfly : public Behaviour {
 public:
  [[needed]] Ref<Transform> pathContainer;                         // its children are the perches
  int32_t timeBetweenFlightsStart = 0, timeBetweenFlightsEnd = 0;  // seconds
  Ref<AudioClip> butterflySound;

 private:
  void OnStarted();
  void OnEnabled();
  Routine FlyTo(int delay);
  void HandleOnPointerUp();

  Ref<Transform> body;
};

// The base of two that walk aside at a tap, and back at the next one. Every save finds them at home.
class WalksAside : public TYInteractive {
 protected:
  WalksAside() = default;
  void OnPointerUp(Sender sender, Vector2 position) override;
  virtual void Begin(bool isOut) = 0;
  virtual void Arrive() = 0;
  virtual float Way() const = 0;
  virtual float WalkSeconds(float distance) const = 0;

  void OnStarted();

 private:
  Routine Walk();

  float home = 0;
  bool isOn = false;
};

class TYCCrab : public WalksAside {
 public:
  float moveAmount = 2;
  Ref<AudioClip> sound;

 protected:
  void Begin(bool isOut) override;
  void Arrive() override;
  float Way() const override { return -moveAmount; }
  float WalkSeconds(float) const override { return 0.5f; }
};

class TYCSnail : public WalksAside {
 public:
  float moveAmount = 1;
  Ref<AudioClip> tapSound, crawlingSound;

 protected:
  void Begin(bool isOut) override;
  void Arrive() override;
  float Way() const override { return moveAmount; }
  float WalkSeconds(float distance) const override { return distance / 0.25f; }

 private:
  OwnSound ac{*this, crawlingSound, {.loop = true}};
};

// Sings when she is tapped, and once by herself.
class TYCBeachMermaid : public TYInteractive {
 public:
  std::vector<Ref<AudioClip>> mermaidSong;

  void StartAnimation();

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Show();
  void CloseMouth();

  bool isPlaying = false;
};

}
