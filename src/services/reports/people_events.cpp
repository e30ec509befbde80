/*
 * Reports who has been carried and which outfits have been put on. The carried kinds share one
 * Subscribe, which asks the derived class for its reference and listens to the drags of what that
 * resolves to. The dressing kinds listen to static signals of all clothing or pet wearables, and
 * so filter each outfit before they report it.
 */
#include "services/reports/people_events.h"

#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/clothing.h"
#include "extensions/pets/pet_wearable.h"

namespace Tillory::FB {

void FB_CarriedEvent::Subscribe() { HearDrags(Resolve(Who(), draggable)); }

void FB_Character_Event::SendEvent() { Report("characters", NameOf(parameterName), parameterValue); }

void FB_Character_UsageEvent::SendEvent() {
  // Anything but a person is passed over, and the name comes from the dragged object itself.
  if (draggable && draggable->GetComponent<Extensions::TYECharacterController>())
    Report(eventName, parameterName, draggable->object.name);
}

void FB_Pet_Event::SendEvent() { Report("pets", NameOf(parameterName), parameterValue); }

// ---- Dressing

bool IsOwnOutfit(const Component& outfit) {
  auto item = outfit.GetComponent<Core::TYShareItem>();
  // All four must hold; a static ID of 0 disqualifies the outfit.
  return item && item->enabledSharing && item->IsFromThisGame() && item->shareInformations.staticObjectID != 0;
}

bool IsAmong(const std::vector<Core::RShareItem>& references, const Ref<Core::TYShareItem>& item) {
  // The null test comes first: a null item would otherwise equal a reference whose target is null
  // as well.
  return item && std::ranges::any_of(references, [&](auto& each) { return each.Target() == item; });
}

void FB_WearablesClothEvent::Subscribe() {
  Hear(Extensions::TYEClothing::ShouldSendAnalyticsEvent, &FB_WearablesClothEvent::HandleFirebaseEvent);
}

void FB_WearablesClothEvent::HandleFirebaseEvent(Component& outfit) {
  if (IsOwnOutfit(outfit)) Report(eventName, NameOf(parameterName), outfit.object.name);
}

void FB_Outfit_UsageEvent::Subscribe() {
  Hear(Extensions::TYEClothing::ShouldSendAnalyticsEvent, &FB_Outfit_UsageEvent::HandleWearableFirebaseEvent);
}

void FB_Outfit_UsageEvent::HandleWearableFirebaseEvent(Component& outfit) {
  // Being listed isn't enough: a listed outfit that fails IsOwnOutfit stays unreported.
  if (ContainsItem(trackedOutfits, outfit.GetComponent<Core::TYShareItem>()) && IsOwnOutfit(outfit))
    Report(eventName, parameterName, outfit.object.name);
}

void FB_PetsOutfitsEvets::Subscribe() {
  // Pet wearables have a signal of their own, so clothing never arrives here.
  Hear(Extensions::TYEPetWearable::ShouldSendFirebaseEvent, &FB_PetsOutfitsEvets::HandleFirebaseEvent);
}

void FB_PetsOutfitsEvets::HandleFirebaseEvent(Component& outfit) {
  if (IsOwnOutfit(outfit)) Report(eventName, NameOf(parameterName), outfit.object.name);
}

}
