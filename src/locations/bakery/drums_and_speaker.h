#pragma once
#include "core/response.h"
#include "core/touch/tap_block.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Bakery {

// A loudspeaker that thumps while it is on.
class TYCSpeakerScaleTweener : public Extensions::TapSwitch {
 public:
  Ref<AudioClip> sound;
  Ref<Extensions::TYEInstantiateParticleSystem> psInstance;
  float volume = 1;

  void Play();
  void Stop();

 protected:
  bool& IsOn() override { return _isPlaying; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &_audio; }

 private:
  Routine Thump();

  bool _isPlaying = false;
  OwnSound _audio{*this, sound, {.loop = true}};
};

// While somebody sits at it one drum after the other sounds, as it comes, and shows it.
class TYCBakeryPlayDrums : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<AudioClip>> audios;  // of each drum, in the order of the next two lists
  [[needed]] std::vector<Ref<SceneObject>> drums;
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> psInstances;
  [[needed]] Ref<TYSocket> _charSocket;      // the seat
  [[needed]] float soundIntervalChange = 0;  // seconds from one beat to the next

  void StartSequence();
  void StopSequence();
  void PlaySoundAndPS();

 private:
  void OnStarted();
  void StopParticleSystems();
};

// A tap switches the effect on it or below it on, and the next one off: a pot of soap bubbles.
class TYCBakeryPlayPSOnMouseDown : public Extensions::TapSwitch {
 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;

 private:
  bool isOn = false;
};

// Beside a socket: an effect for whatever comes.
class TYCBakeryPlayParticleSystemOnReceive : public TYResponse {
 public:
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> partInst;
  float stopDelay = -1;  // seconds; -1 is never

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;

 private:
  void StopPS();
};

// Each tap multiplies the scale of something: with (-1 1 1) it turns round.
class TYCClickScaleMultiplier : public TYInteractive {
 public:
  [[needed]] Ref<Transform> scaleTransform;
  Vector3 multiplyBy;
  float delay = 0;  // seconds without another one

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  TapBlock isScaling;
};

}
