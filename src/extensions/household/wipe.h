#pragma once
#include "core/interactive.h"
#include "core/toys/tags.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

// A wipe: takes make-up, lipstick, stickers and a face pack off a face, or the dirt off a pet. Then it is used, until
// it has left play.
class TYEMakeupRemover : public TYInteractive {
 public:
  TYTagsDefinitions::SensitiveType target;  // the slot over the face
  [[needed]] Ref<SceneObject> used;         // is shown in place of its picture
  Ref<AudioClip> sound;
  Ref<TYEInstantiateParticleSystem> effect;
  float removeFacialDuration = 0.5f;

  void SetSprites(bool isFresh);

 protected:
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted();
  bool WipeFace(TYSocket& socket);  // true when there was something to take off
  bool WipePet(TYSocket& socket);
  void Renew();

  bool wasUsed = false;
};

}
