#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory {
class BoxCollider;
}
namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::Police {

class TYCPoliceCoffeeMachine;

// A hand to clap sinks an aquarium, and a closet appears behind it. The coffee machine turns away meanwhile; as long as
// it pours, the hand only refuses.
class TYCPoliceLiftDown : public TYBehaviour {
 public:
  RComponent handClickR;
  RComponent coffeeMachineR;  // its pictures, which turn round
  bool isUp = true;
  [[needed]] Ref<Transform> aquariumTransform;
  [[needed]] Ref<Transform> socketsGo, socketUpTransform;  // what is in the closet; far above while that is hidden
  Ref<SceneObject> mannequin;                              // only stored
  [[needed]] Ref<TYCPoliceCoffeeMachine> coffeMachine;
  [[needed]] Ref<BoxCollider> clickableBg, fishTank;  // of the aquarium, on while it is up
  float pitch = 0;                                    // of the refusal
  float socketsPos = 0, socketUpPos = 0;              // local heights in the closet
  Ref<AudioClip> goDownSound, goUpSound, accessDeniadSound;

  Event<> OnRobotRevealed;

  void GoDown();
  void GoUp();
  void DisableThings();

 private:
  void OnStarted();
  Routine Stand();
  void HandClick();
  void ShowCloset(bool isShown);
  void MoveAquarium(float height, const char* next);
  void TurnMachine();
  void ShowMachine();
  void SwitchAquarium();

  Ref<TYClickableObject> handClick;
  Ref<Extensions::TYEClickObjectAnimation> coffeeMachineAnim;
  OwnSound goDownAc{*this, goDownSound}, goUpAc{*this, goUpSound}, accessDeniedAc{*this, accessDeniadSound};
};

}
