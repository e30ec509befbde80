/*
 * Gathers the pets after each load, listens for a finger lifted from them, and logs an event with
 * the pet's object name, unless another touch was counted less than a second ago.
 */
#include "locations/pet_store/pets_analytics.h"

#include "core/listen_once.h"
#include "core/reports/analytics.h"
#include "core/utilities.h"
#include "extensions/pets/pet_controller.h"
#include "save/sharing.h"

namespace Tillory::Custom::Petstore {

void TYCPetsAnalytics::OnStarted() {
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCPetsAnalytics::HandleOnAfterLoad);
}

void TYCPetsAnalytics::HandleOnAfterLoad() {
  pets = TYUtilities::FindAllComponentsOfType<Extensions::TYEPetController>();
  for (auto& pet : pets) ListenOnce(pet->OnPointerUpEvent, *this, &TYCPetsAnalytics::HandleOnPointerUp);
}

void TYCPetsAnalytics::HandleOnPointerUp(Sender sender) {
  auto now = static_cast<float>(Clock::Now());
  // After a touch at 10.0, one at 10.6 is dropped without extending the wait, and one at 11.0
  // counts.
  if (now < currentClickedTime + 1) return;
  currentClickedTime = now;
  auto pet = sender.As<Component>();
  if (auto manager = FBManager::Instance(); manager && pet)
    manager->Analytics()->LogNewEvent("PET_" + pet->object.name);
}

}
