#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
class TYEObjectAnimation;
}

// What answers a touch at the bottom of the sea.
namespace Tillory::Custom::Beach {

// Beside a floor: bubbles rise from the mouth of whoever lands there.
class TYCUnderwaterBubblesForCharacters : public TYBehaviour {
 public:
  std::vector<Ref<AudioClip>> bubbleSounds;

 private:
  void OnStarted();
  void GetCharacter(Sender, const Contact& contact);
};

// The eyes of totems glow, one after the other. They are the pictures of its first child.
class TYCUnderwaterTotems : public TYBehaviour {
 public:
  float time = 7;  // seconds of each
  Ref<AudioClip> clickSound;
  std::vector<Ref<AudioClip>> totemsSounds;  // one for each

 private:
  void OnStarted();
  void OnEnabled();
  Routine Glow();
  void HandleOnPointerUp();

  std::vector<Ref<SpriteRenderer>> totems;
};

// Closes at a touch, and opens by itself after a while.
class TYCBeachAnemone : public TYInteractive {
 public:
  Ref<AudioClip> openSound, closeSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Reverse();
  void HandleEndAnimationReached() { CallLater("Reverse", 3); }
  void HandleStartAnimationReached() { isClosed = false; }

  bool isClosed = false;
};

class TYCBeachStarfish : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Wobble();

  bool isAnimating = false;
};

// Plays the state "click" of its animator, which says when the crabs are back.
class TYCCrabArmy : public TYInteractive {
 public:
  Ref<AudioClip> startSound, returnSound;

  void PlayReturnSound();

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;
};

// Plays the state "click" of its animator, and no other tap counts meanwhile.
class TYCClickAnimateOnce : public TYInteractive {
 public:
  Ref<AudioClip> onSound;
  float onSoundVolume = 1;
  Ref<AudioClip> offSound;  // only stored, like the next two
  float offSoundVolume = 1;
  float soundDistance = 0;
  [[not_saved]] bool isLoop = false;

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;
};

// On the object of a button or above it: an effect, and one of its sounds.
class TYCPlayParticleEffectAndRandomSound : public TYBehaviour {
 public:
  std::vector<Ref<AudioClip>> bubbleSounds;

 private:
  void OnStarted();
  void HandleOnPointerUp();
};

}
