#pragma once
#include "core/pool/references.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/sockets/disc_show.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYECharacterController;
}

// What plays music in the dance school.
namespace Tillory::Custom {

// The loudspeakers at the reception: a tap lets them thump, and the effects below them play, until the next one.
class TYCDanceSchoolReceptionSpeakers : public Extensions::TapSwitch {
 public:
  std::vector<RSceneObject> bigSpeakers, smolSpukers;  // the small ones draw in
  Ref<AudioClip> sound;
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &audContr; }

 private:
  OwnSound audContr{*this, sound, {.loop = true}};
};

// One button plays any song but the last one, the other one stops it. The frames on it or below show meanwhile.
class TYCDanceSchoolStaticBoombox : public TYBehaviour {
 public:
  Ref<TYClickableObject> playClick, stopClick;
  std::vector<Ref<AudioClip>> sounds;
  bool isOn = false;  // it begins by itself 2 seconds after each load; its buttons don't change that

 private:
  void OnStarted();
  void HandleAfterLoad();
  void DoLoad();
  void PlayClick_OnPointerDown();
  void StopClick_OnPointerDown();
  void PlaySong();
  void ShowPlaying(bool isPlaying);

  Ref<Extensions::TYEObjectAnimation> objAnim;
  Ref<AudioClip> song;
  OwnSound audContr{*this, {.loop = true}};
};

// The seat at a piano. Whoever sits there plays, and loudspeakers and notes dance.
class TYCDanceSchoolPianoWithSpeakers : public TYResponse {
 public:
  Ref<AudioClip> sound;
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> particles;
  std::vector<RComponent> speakersAnim;  // TYEObjectAnimations

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& pianist) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& pianist) override;

 private:
  void HandleParked() { Play(false); }
  void HandleBack() { Play(true); }
  void Play(bool isPlaying);

  OwnSound audContr{*this, sound, {.loop = true}};
};

// A tap lets her dance to her tune until the next one.
class TYCDanceSchoolBallerinaFigure : public Extensions::TapSwitch {
 public:
  Ref<AudioClip> sound;
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &audContr; }

 private:
  OwnSound audContr{*this, sound, {.loop = true}};
};

// The socket of a disc player. While a disc is in it, things show, effects play and loudspeakers dance.
class TYCDanceSchoolCdPlayer : public Extensions::DiscShow {
 public:
  std::vector<RComponent> particles;     // TYEInstantiateParticleSystems
  std::vector<RComponent> speakersAnim;  // TYEObjectAnimations
  std::vector<RSceneObject> gosToActivate;

 protected:
  void StartShow(TYDraggableObject& disc) override;
  void EndShow() override;

 private:
  void Show(bool isPlaying);
};

}
