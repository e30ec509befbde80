#pragma once
#include "core/behaviour.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class StateMachine;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

// A window to foam and wipe. Its sponge is called "2_cleaningtools_sponge", its squeegee "0_cleaningTools_Squeegee".
namespace Tillory::Custom::Police {

// Above its regions: each tool sounds as long as it is rubbed, and once however many regions it is over.
class TYCPoliceBubblesSound : public TYBehaviour {
 public:
  Ref<AudioClip> squeegeSound, spongeSound;

  void PlayFor(TYDraggableObject& tool);

 private:
  void StopSound(TYDraggableObject& tool, Vector2) { SoundOf(tool).Stop(); }
  OwnSound& SoundOf(const TYDraggableObject& tool);

  OwnSound ac{*this, spongeSound}, ac2{*this, squeegeSound};
};

// A region: the sponge foams it while its machine's "isUsable" is true, and the squeegee wipes it.
class TYCPoliceBubbles2 : public TYBehaviour {
 public:
  [[needed]] Ref<StateMachine> fsm;

 private:
  void OnStarted();
  void DragOverHover(Sender, TYDraggableObject& tool, Vector2 finger);
  void Wipe();

  Ref<Extensions::TYEInstantiateParticleSystem> ps;
  Ref<TYCPoliceBubblesSound> bubblesSound;
  Vector2 dragPos;
};

}
