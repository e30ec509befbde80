#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class SpriteRenderer;
}

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// A switch: one tap shows other objects, the next one hides them. Pictures can fade, as lights do. Beside frames, such
// as those of a lamp's cord, it does what they do: which taps count, and what a restart finds, they alone decide.
template <class Target>
class ClickObjectEnabler : public TYInteractive {
 public:
  bool startEnabled = false;  // they are shown from the start, but the first tap shows them too
  std::vector<Target> objectsToSet;
  bool toFadeIn = false, toFadeOut = false;
  float fadeInTime = 0, fadeOutTime = 0;  // seconds, in which it takes no tap
  float maxAlpha = 1;                     // of a picture that is shown
  Ref<AudioClip> turnOnSound, turnOffSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnDisabled();
  void FollowFrames();
  void Switch(bool on);
  void ShowAtOnce(const Ref<SceneObject>& target, bool isShown);
  Routine YFadeIn(Ref<SpriteRenderer> renderer, float alpha);
  Routine YFadeOut(Ref<SpriteRenderer> renderer, float alpha);

  Ref<Extensions::TYEClickObjectAnimation> frames;
  bool canClick = true, isOn = false;
  OwnSound turnOnAudioController{*this, turnOnSound}, turnOffAudioController{*this, turnOffSound};
};

// For objects that loads find by their identifier, and for others.
class TYCClickObjectEnabler : public ClickObjectEnabler<RSceneObject> {};
class TYCClickObjectEnablerNonR : public ClickObjectEnabler<Ref<SceneObject>> {};

}

namespace Tillory::Extensions {

// Shows one child of an object, drawn by lot anew with every tap. The others wait far above.
class TYEEnableRandomObject : public TYInteractive {
 public:
  RComponent enableChild;  // the transform above the children

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine OnStarted();
  void DisableAll();

  Ref<Transform> randomChild;
};

}
