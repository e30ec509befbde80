/*
 * Shows particles while something drinks, and stops them when the hover ends. Letting go of an
 * empty bowl starts a routine that raises scale step by step and redraws the liquid each time.
 */
#include "extensions/pets/pet_water_bowl.h"

#include "core/toys/draggable.h"

namespace Tillory::Extensions {

void TYEPetWaterBowl::OnStarted() {
  if (drinkPSInstantiator && drinkPSInstantiator->ParticleSystem()) drinkPS = drinkPSInstantiator->ParticleSystem();
  LiquidSetup();
  if (tyo) tyo->OnOverHoverExit.Add(*this, &TYEPetWaterBowl::Tyo_OnOverHoverExit);
}

void TYEPetWaterBowl::Drink() {
  if (IsEmpty()) return;
  TYEBottle::Drink();
  if (drinkPS && !drinkPS->IsEmitting()) drinkPS->Play();
}

void TYEPetWaterBowl::Tyo_OnOverHoverExit() {
  if (drinkPS) drinkPS->Stop();
}

void TYEPetWaterBowl::OnPointerUp(Sender, Vector2) {
  // Without the check of filling, a second release during the two seconds' wait would start
  // another refill.
  if (IsEmpty() && autoRefill && !filling.IsRunning()) filling = StartRoutine(refill());
}

Routine TYEPetWaterBowl::refill() {
  co_await Seconds(2);
  while (scale <= 1) {
    scale += 0.01f;
    LiquidSetup();
    co_await Seconds(0.01f);
  }
}

}
