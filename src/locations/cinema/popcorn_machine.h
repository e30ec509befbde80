#pragma once
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/popcorn_machine.h"

namespace Tillory {
class Animator;
}
namespace Tillory::Extensions {
class TYEToggleAnimation;
}

namespace Tillory::Custom::Cinema {

// The popcorn machine of the snack bar: three buttons fill an empty box with popcorn of their colours. Its lid shuts
// meanwhile.
class TYCCinemaPopcornMachine : public Extensions::PopcornMachine {
 public:
  enum class whatPopCornIsSelected : int32_t { blue, red, yellow };

  Ref<TYClickableObject> redButton, yellowButton, blueButton;
  Ref<Sprite> yellowSprite, redSprite, blueSprite;                // the heaps in the box
  Ref<TYDraggableObject> yellowPopcorn, redPopcorn, bluePopcorn;  // only stored
  RComponent popcornSocket;
  Ref<ParticleSystem> yellowParticleSystem, redParticleSystem, blueParticleSystem;
  Ref<Extensions::TYEInstantiateParticleSystem> yellowInst, redInst, blueInst;
  Ref<ParticleSystem> selectedParticle;  // of the button that was pressed last, as are the next two
  Ref<Sprite> selectedFillPopcorn;
  Ref<TYDraggableObject> selectedPopcorn;
  bool isPlaying = false;
  Ref<Extensions::TYEPopcornBox> popcornBox;  // the one that is being filled
  Ref<Animator> anim;                         // the lid, with the state "Close"
  Ref<Extensions::TYEToggleAnimation> toggleAnim;
  Ref<AudioClip> loopSound;  // once a run
  whatPopCornIsSelected selectedPopcornColor = whatPopCornIsSelected::blue;

 protected:
  Ref<TYSocket> BoxSocket() const override { return popcornSocket.GetTarget<TYSocket>(); }
  bool& IsRunning() override { return isPlaying; }
  Ref<Extensions::TYEPopcornBox>& FilledBox() override { return popcornBox; }
  void ShowRunning(bool isRunning) override;

 private:
  void OnStarted();
  void HandleRedButton();
  void HandleYellowButton();
  void HandleBlueButton();
  void generatePopcorn(whatPopCornIsSelected colour);
};

}
