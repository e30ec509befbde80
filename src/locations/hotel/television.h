#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/animation/animator.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Hotel {

// A television with three channels. A tap switches it on, each time to the next one, and off. So does a remote that is
// moved to its left: there it goes through the channels, and let go it puts the television out after a while.
class TYCTv : public TYInteractive {
 public:
  Ref<AudioClip> tvOnSound, tvOffSound, channelSwitchSound;
  [[needed]] Ref<Animator> channelOne, channelTwo;                            // on their pictures
  Ref<Extensions::TYEInstantiateParticleSystem> channelThreePart [[needed]];  // below the third one's
  std::vector<Ref<AudioClip>> channelSound;                                   // one for each, which goes round
  RComponent rremote;                                                         // may be none

  void TurnOn();  // one that is on goes on to the next channel
  void TurnOff();
  void NextChannel();
  void TurnOffTv();  // only the picture
  void PlaySound(const Ref<AudioClip>& clip, bool isChannel);
  void StopAllSound() { aud.Stop(); }
  void TurnOnTvSound();  // for animators, like the next one
  void TurnOffTvSound();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnEnabled();
  void HandleOnMouseDrag(Sender sender, Vector2 position);
  void HandleOnMouseUp();
  std::array<Ref<SceneObject>, 3> Channels() const;
  void HideChannels();

  bool isOn = false;
  size_t next = 0;  // channel
  OwnSound aud{*this, {.loop = true}}, aud1{*this};
};

// On a remote that works a television which doesn't know it. It has its own idea of whether that is on.
class TYCRemote : public TYBehaviour {
 public:
  Ref<TYCTv> tv [[needed]];

  void TurnOnTv();
  void TurnOffTv();

 private:
  void OnStarted();
  void HandleOnMouseDrag();
  void HandleOnMouseUp();

  bool isOn = false;
};

}
