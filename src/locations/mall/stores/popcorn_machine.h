#pragma once
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/popcorn_box.h"

namespace Tillory::Custom {

// A press on its button fills an empty box with popcorn of its own colour.
class TYCStoresSimplePopcornMachine : public TYBehaviour {
 public:
  enum class whatPopCornIsSelected : int32_t { blue, red, yellow };

  Ref<TYClickableObject> popcornButton;
  Ref<Sprite> popcornSprite;           // the heap in the box
  Ref<TYDraggableObject> popcornDrag;  // only stored
  RComponent popcornSocket;
  Ref<Extensions::TYEInstantiateParticleSystem> popcornInst;
  bool isPlaying = false;
  Ref<AudioClip> loopSound;  // once a run
  // What has "Blue", "Red" or "Yellow" in its name in the box hands the popcorn out.
  whatPopCornIsSelected selectedPopcornColor = whatPopCornIsSelected::blue;
  RSceneObject machineOn, machineOff;
  Ref<ParticleSystem> popcornParticleSystem;
  Ref<Extensions::TYEPopcornBox> popcornBox;  // the one that is being filled

  Event<> OnPopcornGenerated;

 private:
  void OnStarted();
  void HandleReceived(Sender socket, TYDraggableObject& box);
  void HandleRemoved(Sender socket, TYDraggableObject& box);
  void HandlePopcornButton();
  void Fill();
  void ReleaseBox();
  void Reset();
  void OnBeforeSave();
};

}
