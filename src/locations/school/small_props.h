#pragma once
#include "core/pool/references.h"
#include "core/response.h"
#include "extensions/behaviours/motion/sliding_parts.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory {
class BoxCollider;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// The school's bell, which three buttons ring and silence. Its own animator has a state "ring". It is quiet after a
// restart.
class TYCSchoolAlarmSound : public Extensions::TapSwitch {
 public:
  RComponent alarmButton1, alarmButton2, alarmButton3;
  Ref<AudioClip> loop;
  bool isOn = false;

  void SetSound(bool seton);

 protected:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &ac; }

 private:
  OwnSound ac{*this, loop, {.loop = true}};
};

// A bird that sings its song when it is tapped, in the pictures beside it.
class TYCSchoolBirdSing : public TYInteractive {
 public:
  [[needed]] Ref<AudioClip> birdSing;
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> particle;

  void StopAnim();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  OwnSound audContr{*this, birdSing};
};

// A bin whose lid swings in whenever something is thrown in, or when it is pushed.
class TYCSchoolCafeteriaTrash : public TYResponse {
 public:
  RSceneObject lid;  // hangs from its pivot

 protected:
  void OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;

 private:
  void OnStarted();
  void Push();
  Routine Swing();

  RoutineHandle swinging;
};

// A drawer that a tap slides out sideways, and the next one in again. Tall things sink into it.
class TYCSchoolDrawer : public TYInteractive {
 public:
  Ref<AudioClip> open, close;
  Vector2 limits;                              // where it is shut, and where it is open
  [[needed]] Ref<BoxCollider> socketCollider;  // beside the socket that holds what lies in it
  [[needed]] float upperLimit = 0;             // of the tops of these, in the world

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void DrawerSocket_OnReceivedObject(Sender sender, TYDraggableObject& toy);

  bool isOpen = false;
  Extensions::SlidingParts drawer;
};

}
