#pragma once
#include "extensions/behaviours/motion/sliding_print.h"
#include "extensions/behaviours/pictures/photo.h"

namespace Tillory::Core {
class TYClickSpawner;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// Somebody sits in it and the curtain is drawn: it flashes, and a print of them slides out.
class TYCMallPhotoBooth : public TYCMallPhoto {
 public:
  RComponent rClickable;                             // the curtain
  [[needed]] Ref<TYClickSpawner> spawner;            // of the prints
  [[needed]] Ref<TYSocket> socket;                   // the seat
  Ref<Extensions::TYEInstantiateParticleSystem> ps;  // the flash
  Vector2 moveTo;                                    // in the world: where a print's slide ends
  Ref<AudioClip> sound;                              // of the flash
  Ref<AudioClip> photoPrintSound;
  float duration = 1;    // seconds of the slide
  float photoDelay = 1;  // from the flash to the slide
  float psDelay = 1;     // from the curtain to the flash
  bool isOpen = false;
  float photoQualityMultiplier = 3;

  bool isActive() const;          // somebody is behind the closed curtain
  void SetColliders(bool value);  // its own, the curtain's, and those of the print that is coming
  void GenerateNewItem();

 protected:
  void OnStarted() override;

 private:
  Routine Connect();
  void HandleCurtainReleased();
  void FollowCurtain();
  void PutOnCd() { onCd = false; }
  void HandleSpawned(Sender sender, TYDraggableObject& print);
  void HandleLeft(Sender sender, TYDraggableObject& sitter);
  void OnBeforeSave();

  Ref<TYClickableObject> clickable;
  Ref<Extensions::TYEClickObjectAnimation> anim;
  bool wasInOriginalState = true;  // the curtain's pictures, when isOpen last followed them
  bool onCd = false;
  int counter = 0;
  Extensions::SlidingPrint inProgressPhoto;
};

}
