#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Petstore {

// Draws two curtains shut, and a second later open again, unless the mannequin in front is of the kind of the pet that
// sits below this object. Meanwhile somebody else changes the mannequins.
class TYCPetStoreCurtainController : public TYBehaviour {
 public:
  RSceneObject curtainParentRGO [[needed]];  // its first child is the left curtain, the second one the right one
  [[needed]] Ref<Transform> mannequins;      // the one in front is at a height of 0
  Ref<AudioClip> curtainSound;

  void CloseCurtains();

 private:
  void HandleOpened() { areMoving = false; }
  void OnBeforeSave();
  bool IsPetLikeMannequin() const;

  bool areMoving = false;
};

// Two curtains that a finger draws. Behind them is a place for a pet, which is gone while both are shut.
class TYCPetstoreCurtainSocket : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> curtainLeft;
  [[needed]] Ref<TYClickableObject> curtainRight;
  [[needed]] Ref<SceneObject> petSocket;

 private:
  void OnFrame();  // a tap draws them, too
};

}
