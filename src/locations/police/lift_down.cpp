/*
 * Moves an aquarium up and down by a hand switch, with a closet behind it and a coffee machine
 * that turns away. isUp is the one state: HandClick flips it first, and the steps after that, also
 * those that finish later, read it to see whether they still apply. Stand sets everything to match
 * it after a start, without the ride.
 */
#include "locations/police/lift_down.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "locations/police/coffee_machine.h"

namespace Tillory::Custom::Police {

static constexpr float aquariumUp = 4.43f, aquariumDown = 3.285f;

void TYCPoliceLiftDown::OnStarted() {
  handClickR.GetTarget(handClick);
  coffeeMachineR.GetTarget(coffeeMachineAnim);
  if (Needs(handClick, "handClickR")) handClick->OnPointerDown.Add(*this, &TYCPoliceLiftDown::HandClick);
  if (Needs(coffeeMachineAnim, "coffeeMachineR"))
    coffeeMachineAnim->onStartAnimReached.Add(*this, &TYCPoliceLiftDown::ShowMachine);
  StartRoutine(Stand());
}

// The game may have been left while all this moved.
Routine TYCPoliceLiftDown::Stand() {
  // Others finish their start first, among them the frames of the machine, which are asked below.
  co_await EndOfStart();
  aquariumTransform->SetLocalPosition(
      {aquariumTransform->LocalPosition().x, isUp ? aquariumUp : aquariumDown, aquariumTransform->LocalPosition().z});
  ShowCloset(!isUp);
  SwitchAquarium();
  coffeMachine->SetActive(isUp);
  // The frames stand at their start when the machine faces front. Open while up, or not open while
  // down, means that they are on the wrong side, and one turn puts that right.
  if (coffeeMachineAnim && coffeeMachineAnim->IsOpen() == isUp) TurnMachine();
}

void TYCPoliceLiftDown::HandClick() {
  // The lift stays put while a cup is being filled; only the sound answers, and isUp is unchanged.
  if (coffeMachine->isPouring) {
    accessDeniedAc.SetPitch(pitch);
    return accessDeniedAc.Play();
  }
  // A cup that still stands there must go before the machine turns away.
  coffeMachine->socketMachine->DiscardAll();
  // A short pause, so that a quick second tap doesn't send it straight back.
  for (auto& collider : handClick->GetComponents<BoxCollider>()) SwitchOffFor(*collider, 0.25f);
  isUp = !isUp;
  isUp ? GoUp() : GoDown();
}

void TYCPoliceLiftDown::GoDown() {
  // Off before the turn, so that nothing on its front works while it is turned away.
  coffeMachine->SetActive(false);
  SwitchAquarium();
  goDownAc.Play();
  MoveAquarium(aquariumDown, "");
  TurnMachine();
  // Shown at once, as the aquarium uncovers it on its way down. On the way up it stays until the
  // aquarium has arrived.
  ShowCloset(true);
  OnRobotRevealed();
}

void TYCPoliceLiftDown::GoUp() {
  SwitchAquarium();
  goUpAc.Play();
  MoveAquarium(aquariumUp, "DisableThings");
  TurnMachine();
}

// The aquarium hides the closet again. It may have turned round on its way.
void TYCPoliceLiftDown::DisableThings() {
  if (isUp) ShowCloset(false);
}

void TYCPoliceLiftDown::ShowCloset(bool isShown) {
  // The closet is moved away rather than switched off, so its sockets stay active with what they
  // hold.
  constexpr float outOfSight = 50;
  socketsGo->SetLocalPosition({socketsGo->LocalPosition().x, isShown ? socketsPos : outOfSight, 0});
  socketUpTransform->SetLocalPosition({socketUpTransform->LocalPosition().x, isShown ? socketUpPos : outOfSight, 0});
}

void TYCPoliceLiftDown::MoveAquarium(float height, const char* next) {
  Tween::MoveTo(aquariumTransform->object, {.y = height,
                                            .speed = 2,
                                            .easetype = Ease::easeInSine,
                                            .islocal = true,
                                            .oncomplete = next,
                                            .oncompletetarget = object});
}

// Without frames there is no event to wait for, so the machine is shown right away.
void TYCPoliceLiftDown::TurnMachine() { coffeeMachineAnim ? coffeeMachineAnim->PlayAnimation() : ShowMachine(); }

// What works on its front is there again when that is.
void TYCPoliceLiftDown::ShowMachine() {
  // The lift may have been sent down again before the frames got here.
  if (isUp) coffeMachine->SetActive(true);
}

void TYCPoliceLiftDown::SwitchAquarium() {
  // Called at the start of a move: going down, both are off before the aquarium leaves; going up,
  // they are on before it arrives.
  clickableBg->SetEnabled(isUp);
  fishTank->SetEnabled(isUp);
}

}
