#pragma once
#include "core/pool/references.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Custom {

class TYCSpaFan : public Extensions::TapSwitch {
 public:
  Ref<AudioClip> loop;
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &sound; }

 private:
  Routine Spin();

  OwnSound sound{*this, loop, {.loop = true}};
  RoutineHandle spinning;
};

// Blows while its flap is open. The flap is a TYEClickObjectAnimation beside it.
class TYCSpaAirConditioner : public TYBehaviour {
 public:
  Ref<AudioClip> onLoop;

 private:
  void OnStarted();
  void ObjAnim_onEndAnimReached() { Blow(true); }
  void ObjAnim_onStartAnimReached() { Blow(false); }
  void Blow(bool blows);

  OwnSound sound{*this, onLoop, {.loop = true}};
};

// Its music goes on unheard while it is off.
class TYCSpaRadio : public Extensions::TapSwitch {
 public:
  Ref<Extensions::TYEInstantiateParticleSystem> part;
  Ref<AudioClip> loop;
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;

 private:
  OwnSound sound{*this, loop, {.loop = true}};
};

// Makes a smoothie of the fruit in the jug that stands in it. Without its lid the jug splashes.
class TYCSpaSmoothieMaker : public TYInteractive {
 public:
  std::vector<RSceneObject> onButtons [[needed]], offButtons [[needed]];  // two looks each: at rest, working; and back
  [[needed]] Ref<TYSocket> socket;
  std::vector<RSceneObject> anims;    // a splash for each fruit's number, with a TYEObjectAnimation
  [[needed]] Ref<AudioClip> onSound;  // it blends for as long as this lasts
  RSceneObject splash;
  bool isIn = false;
  Event<> OnBlenderDone;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave() { EndBlend(); }
  void Socket_OnRemovedObject(Sender sender, TYDraggableObject& jug);
  void EndBlend();
  Routine WorkingBlender(bool hascap);
  Routine ResetSplashAlpha();
  void ResetAndEnableColliders();
  void ShowWorking(bool works);
  void SetSplashAlpha(float alpha);

  OwnSound motor{*this, onSound};
  RoutineHandle blending, fading;
};

// Fish that swim from one side to the other, each at its own pace.
class TYCSpaFishtank : public TYBehaviour {
 public:
  std::vector<Ref<Transform>> fishes;  // one that is mirrored swims left
  Vector3 leftLimit, rightLimit;       // in the world; their heights are those between which they swim

 private:
  void OnStarted();
  void OnBeforeSave() { StopAllRoutines(); }
  void SetOff();
  Routine YPatrol(Ref<Transform> fish, bool goingLeft);
};

// On the earth of a flower bed: only flowers stay on it.
class TYCSpaFlowersColliders : public TYBehaviour {
 public:
  Ref<TYDraggableObject> drag;  // the last one that fell through

 private:
  void OnStarted();
  void HandleContact(Sender sender, const Contact& contact);
};

}
