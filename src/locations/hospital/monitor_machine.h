#pragma once
#include <array>

#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYESpriteAnimation;
}

namespace Tillory::Custom::Hospital {

// A cart with a screen and three probes, which show what somebody has inside: their heart, their head and bones, and
// whether there is a baby in their belly. Let go, a probe flies back to its place.
class TYCHospitalMonitorMachine : public TYBehaviour {
 public:
  RComponent monitor1 [[needed]], monitor2 [[needed]], monitor3 [[needed]];  // the probes
  Ref<Transform> pos1, pos2, pos3;                                           // their places on the cart
  // What the first probe shows; the second one over the upper body, the head and the legs; the third one without a baby
  // and with one.
  RSceneObject R_screen1, R_screen2, R_screen21, R_screen3, R_screen4, R_screen5;
  Ref<AudioClip> heartSound, beepSound, babySound, noiseSound;

 private:
  struct Probe {
    Ref<TYDraggableObject> toy;
    Ref<Transform> home;
  };
  struct Finding {
    Ref<SceneObject> picture;
    OwnSound* sound = nullptr;
  };

  Routine OnStarted();
  void HandleDown();
  void HandleHold(TYDraggableObject& probe, TYSocket& socket);
  void HandleExit() { Show({}, {}); }
  void HandleUp(TYDraggableObject& probe, Vector2);
  Finding Examine(const TYDraggableObject& probe, TYSocket& socket);
  void Show(const Finding& finding, const Ref<TYSocket>& where);
  Routine FlyHome(Probe probe);
  void PutAway(const Probe& probe);
  bool RefusesRoom() { return true; }

  std::array<Probe, 3> probes;
  Ref<TYSocket> tray;
  Ref<SceneObject> shown;
  Ref<TYSocket> examined;
  OwnSound heart{*this, heartSound, {.loop = true, .is3D = false}};
  OwnSound baby{*this, babySound, {.loop = true, .is3D = false}};
  OwnSound noise{*this, noiseSound, {.loop = true, .is3D = false}};
};

// A small screen by a bed. A tap on it starts its film and its sound while somebody lies there; the next one, or their
// getting up, ends both.
class TYCHospitalMonitor : public TYBehaviour {
 public:
  RComponent R_socket [[needed]];
  Ref<SceneObject> button;  // only stored
  Ref<AudioClip> sound;
  bool mute = false;

  void PlaySound();
  void StopSound() { loop.Stop(); }
  void SetMute(bool isMute);

 private:
  void OnStarted();
  void HandleClick();
  void StopAnim();

  Ref<Extensions::TYESpriteAnimation> film;
  OwnSound loop{*this, sound, {.loop = true}};
};

}
