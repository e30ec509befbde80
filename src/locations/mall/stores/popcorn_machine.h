#pragma once
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/popcorn_machine.h"

namespace Tillory::Custom {

// A press on its button fills an empty box with popcorn of its own colour.
class TYCStoresSimplePopcornMachine : public Extensions::PopcornMachine {
 public:
  enum class whatPopCornIsSelected : int32_t { blue, red, yellow };

  Ref<TYClickableObject> popcornButton;
  Ref<Sprite> popcornSprite;           // the heap in the box
  Ref<TYDraggableObject> popcornDrag;  // only stored
  RComponent popcornSocket;
  Ref<Extensions::TYEInstantiateParticleSystem> popcornInst;
  bool isPlaying = false;
  Ref<AudioClip> loopSound;  // once a run
  whatPopCornIsSelected selectedPopcornColor = whatPopCornIsSelected::blue;
  RSceneObject machineOn, machineOff;
  Ref<ParticleSystem> popcornParticleSystem;
  Ref<Extensions::TYEPopcornBox> popcornBox;  // the one that is being filled

  Event<> OnPopcornGenerated;

 protected:
  Ref<TYSocket> BoxSocket() const override { return popcornSocket.GetTarget<TYSocket>(); }
  bool& IsRunning() override { return isPlaying; }
  Ref<Extensions::TYEPopcornBox>& FilledBox() override { return popcornBox; }
  void ShowRunning(bool isRunning) override;
  void OnBeforeSave() override;

 private:
  void OnStarted();
  void HandlePopcornButton();
};

}
