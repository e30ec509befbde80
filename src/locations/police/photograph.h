#pragma once
#include "extensions/behaviours/motion/sliding_print.h"
#include "extensions/behaviours/pictures/photo.h"

namespace Tillory::Core {
class TYClickSpawner;
}
namespace Tillory::Extensions {
class TYECharacterController;
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Police {

// Who sits down before it is photographed, and the mugshot slides out.
class TYCPolicePhotograph : public TYCMallPhoto {
 public:
  [[needed]] Ref<TYClickSpawner> spawner;            // of the blank sheets
  [[needed]] Ref<TYSocket> socket;                   // the stool
  Ref<Extensions::TYEInstantiateParticleSystem> ps;  // the flash
  Vector2 moveTo;                                    // in the world: where a mugshot's slide ends
  Ref<AudioClip> sound;                              // of the flash
  float duration = 1;                                // seconds of the slide
  float photoDelay = 1;                              // from the flash to the slide
  RSceneObject cameraPic;                            // goes up and down with the size of who is there

  // All mugshots are squares of the same size.
  void Capture(Ref<TYDraggableObject> draggable, float quality) override;
  using TYCMallPhoto::Capture;

 protected:
  void OnStarted() override;

 private:
  void Socket_OnReceivedObject(Sender sender, TYDraggableObject& sitter);
  void GenerateNewItem();
  void Spawner_OnDraggableSpawned(Sender sender, TYDraggableObject& sheet);
  void LetSitterGo();
  void PutOnCd() { onCd = false; }
  void OnBeforeSave() { inProgressPhoto.Finish(); }

  Extensions::SlidingPrint inProgressPhoto;
  bool onCd = false;
  int counter = 0;
  Ref<Extensions::TYECharacterController> character;  // can't be touched until their mugshot is there
};

}
