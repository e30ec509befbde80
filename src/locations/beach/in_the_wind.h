#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// A small plane that crosses the sky every now and then, once from the left and once from the right. It is drawn facing
// left, and its propeller is a TYEObjectAnimation. Places are local ones.
class TYCBeachPlane : public Behaviour {
 public:
  bool left = true;                  // the next flight begins there
  float speed = 2;                   // units a second
  float startTime = 0, endTime = 0;  // it waits between this, and a second more than that
  Vector2 leftPosition, rightPosition;
  Ref<AudioClip> planeSound;  // when it sets out
  float volume = 1;

  void SetLeftPosition() { leftPosition = transform.LocalPosition(); }
  void SetRightPosition() { rightPosition = transform.LocalPosition(); }

 private:
  void OnStarted();
  Routine Fly();
};

// A pole with several flags. Each tap takes one down and hoists the next; each start finds the first one at the top.
class TYCBeachFlag : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<SceneObject>> flags;

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void RiseFlag(SceneObject& flag) { Hoist(flag, true); }
  void LowerFlag(SceneObject& flag) { Hoist(flag, false); }
  void Hoist(SceneObject& flag, bool isUp);

  size_t flagIndex = 0;
};

}
