#pragma once
#include "core/response.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

// Music and television.
namespace Tillory::Custom::Street {

// Plays the disc in its socket: the clip of the disc's own audio source. Its effect is on its object.
class TYCStreetMuicPlayer : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& disc) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& disc) override;

 private:
  Routine AfterReceive(Ref<TYDraggableObject> disc);
  void Play(const Ref<AudioClip>& musicOnDisk);
  void Rest();

  OwnSound ac{*this, {.loop = true, .fillsRoom = true}};
};

// Two loudspeakers, its first two children. They play from the start on, and fall silent when a disc begins.
class TYCStreetSpeakers : public Extensions::TapSwitch {
 public:
  static inline Ref<TYCStreetSpeakers> Instance;

  Ref<AudioClip> sound;
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> insts;

  void SetMuted(bool value);

 protected:
  bool& IsOn() override { return isPlaying; }
  void Show() override;
  void OnStarted() override;
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  bool isPlaying = true, isMuted = false;
  std::optional<OwnSound> ac1, ac2;
};

// While it is on, its screens take turns.
class TYCStreetSkateTV : public Extensions::TapSwitch {
 public:
  float waitTime = 0;  // seconds for each screen
  [[needed]] std::vector<Ref<SceneObject>> screens;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  void OnStarted() override;

 private:
  Routine TvOn();

  int index = 0;
  bool isOn = false;
  RoutineHandle TvOnRoutine;
};

// Each tap shows any of its screens.
class TYCStreetTV : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<SceneObject>> screens;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Clicked();
};

}
