#pragma once
#include <list>

#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

// The television. Its aerial is among the aerials.
namespace Tillory::Custom::Grandparents {

// Snow over a picture: the first picture on it or below it changes all the time.
class TYCGrandparentsBuzzingEffect : public TYBehaviour {
 public:
  [[needed]] Ref<Sprite> stage1, stage2;

  void SetStage1();
  void SetStage2();
  void SetStrength(float share);  // 0 is a clear picture

 private:
  void OnStarted() { CallLater("SetStage1", 0.2f); }
  void Show(const Ref<Sprite>& snow);
};

// Each press looks for the next channel, and behind the last one the set goes off. Its children with an animator are
// the channels. All of them sound all the time, and one is heard.
class TYCGrandparentsTVChannel : public TYInteractive {
 public:
  Ref<AudioClip> tvOn, tvOff, buzzingSound;
  std::vector<Ref<AudioClip>> sounds;  // one for each channel
  [[needed]] float maximumAngle = 0;   // of the aerial, at which there is nothing but snow
  [[needed]] Ref<Transform> rotateThisAntena;
  [[needed]] Ref<TYCGrandparentsBuzzingEffect> buzz;
  bool hasBeenClicked = false;  // it is on
  bool isSearching = false;

  void StopAllSounds();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave();
  Routine Delay();
  void SwitchOff();
  void ShowChannel();
  std::vector<Ref<SceneObject>> Channels() const;

  int currentChannel = 0;
  OwnSound buzzingSoundAc{*this, buzzingSound, {.loop = true}};
  std::list<OwnSound> soundsAc;
};

// The lights of a disco, all of one colour.
class TYCGrandparentsCustomColourTV : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<SpriteRenderer>> sprites;

  void SetColor();
};

}
