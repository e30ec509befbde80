/*
 * Keeps the level of a juice tank and the steam of a coffee machine. The level is nothing but the
 * vertical scale of the juice picture, which pouring lowers and a refilling routine raises; the
 * steam follows two flags, one for each spout.
 */
#include "locations/bakery/drinks.h"

#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

void TYCBakeryJuiceDispenserWithLevel::OnStarted() {
  TYEWaterFiller::OnStarted();
  HearComingAndGoing(*socket, *this, &TYCBakeryJuiceDispenserWithLevel::HandleCup,
                     &TYCBakeryJuiceDispenserWithLevel::HandleCupTaken);
}

void TYCBakeryJuiceDispenserWithLevel::SetLevel(float level) {
  Vector3 scale = juiceLevel->transform.LocalScale();
  // Stops at zero, since a negative scale would turn the juice upside down.
  juiceLevel->transform.SetLocalScale({scale.x, std::max(level, 0.f), scale.z});
}

void TYCBakeryJuiceDispenserWithLevel::HandleStep() { SetLevel(Level() - 0.02f); }

void TYCBakeryJuiceDispenserWithLevel::HandleCupTaken() {
  // From a full tank 39 steps leave 0.22 and no refill starts; 40 leave 0.20 and it does.
  if (Level() > 0.21f) return;
  StopRoutine(refilling);
  refilling = StartRoutine(FillDispenser());
}

Routine TYCBakeryJuiceDispenserWithLevel::FillDispenser() {
  while (Level() < 0.96f) {
    SetLevel(Level() + 0.1f);
    co_await Seconds(0.2f);
  }
  // The steps needn't end on 1: from 0.18 they stop at 0.98, and this makes up the rest.
  SetLevel(1);
}

}

namespace Tillory::Custom::Bakery {

void TYCBakeryCoffeeMachineParticleSystem::OnStarted() {
  leftIsOn = rightIsOn = false;  // nothing pours after a start
  left->OnFilling.Add(*this, &TYCBakeryCoffeeMachineParticleSystem::ClickLeft_OnPointerDown);
  right->OnFilling.Add(*this, &TYCBakeryCoffeeMachineParticleSystem::ClickRight_OnPointerDown);
  left->OnIsFull.Add(*this, &TYCBakeryCoffeeMachineParticleSystem::Left_OnIsFull);
  right->OnIsFull.Add(*this, &TYCBakeryCoffeeMachineParticleSystem::Right_OnIsFull);
}

void TYCBakeryCoffeeMachineParticleSystem::Left_OnIsFull() {
  TYCDebugLogDisplayer::OwnPrinter("im never called");
  Show(leftIsOn = false, rightIsOn);
}

}
