#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEObjectAnimation;
}

// What a tap sets off, and no other tap until it is over.
namespace Tillory::Custom {

// Swells, shrinks and is itself again.
class TYCSchoolLogoAnim : public TYInteractive {
 public:
  [[needed]] float tweenTime = 0;  // seconds; it takes four times that

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine DoScale();
};

// Sounds, and is red for a while.
class TYCSchoolPlayNote : public TYInteractive {
 public:
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine ChangeColorBack();

  OwnSound audioContr{*this, sound};
};

// Plays one of its films and makes one of its sounds. Between them its own picture shows.
class TYCSchoolSkeletonAnim : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Extensions::TYEObjectAnimation>> animations;  // switched off
  std::vector<Ref<AudioClip>> sounds;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnEndAnimReached();
  void ReEnableBoxCol();
  void Show(int film);  // -1 is its own picture
};

}
