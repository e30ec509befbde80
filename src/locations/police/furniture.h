#pragma once
#include "core/interactive.h"
#include "extensions/household/curtain.h"

namespace Tillory::Custom::Police {

// A cabinet whose doors are frames: below each lies a socket, which is there while its door is open.
class TYCPoliceCabinet : public TYBehaviour {
 public:
  Ref<AudioClip> openSound, closeSound;

 private:
  void OnStarted();
  void Anim_onEndAnimReached(Sender door);
  void Anim_onStartAnimReached(Sender door);
  static void SetOpen(SceneObject& door, bool isOpen);
};

// A blind: a finger draws it down and up.
class TYCPoliceCurtainSliding : public Extensions::TYECurtainSliding {
 protected:
  bool IsUpright() const override { return true; }
};

// Swims to and fro. A tap hurries it, and the next one calms it down.
class TYCPoliceFish : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> clickable;
  float slowSpeed = 0.2f, fastSpeed = 0;
  bool fast = false;

  void FishLeft() { Swim(-1.086f, 1, "FishRight"); }
  void FishRight() { Swim(1.092f, -1, "FishLeft"); }

 private:
  void OnStarted();
  void Pressed();
  void GoOn();
  void Swim(float place, float facing, const char* next);
};

}
