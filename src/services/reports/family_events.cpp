/*
 * Goes once through the share items and gifts at the start and adds a reporting component to its
 * own object for each person, pet or gift that can be carried. The added components then do the
 * listening and reporting by themselves.
 */
#include "services/reports/family_events.h"

#include "core/rewards/gifts.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/pet_controller.h"
#include "services/reports/people_events.h"
#include "services/reports/room_events.h"

namespace Tillory::FB {

static bool IsSomebody(const Component& thing) {
  return thing.GetComponent<Extensions::TYECharacterController>() || thing.GetComponent<Extensions::TYEPetController>();
}

// The rooms are as content says, also where saved ones take their place afterwards: no gift has been opened yet.
void FB_FamilyEvents::OnStarted() {
  for (auto& item : Core::TYShareItem::All()) {
    if (item->IsFromThisGame() && IsSomebody(*item)) Watch(*item);
  }
  for (auto& gift : Scene::Current().FindAll<Core::TYGiftItem>(true)) Watch(*gift);
  for (auto& gift : Scene::Current().FindAll<Core::TYDayGiftItem>(true)) Watch(*gift);
}

// The caller has already checked for a person or a pet, so whatever lacks a character controller
// is a pet.
void FB_FamilyEvents::Watch(Core::TYShareItem& item) {
  std::string name = item.object.name;
  if (auto person = item.GetComponent<Extensions::TYECharacterController>()) {
    auto& event = object.AddComponent<FB_Character_Event>();
    event.characterReference.SetTarget(item);
    // Two entries for each body type, by gender: body type 1 and gender 1 give 3, TeenagerFemales.
    // Body type 3 gives 6 or 7, and the limit below turns both into Babies.
    int group = 2 * static_cast<int>(person->bodyType) + static_cast<int>(person->gender);
    event.parameterName = std::min(static_cast<CharactersParameters>(group), CharactersParameters::Babies);
    // Only a leading "CH_" is cut: "CH_Baker" is reported as "Baker", and "Baker" stays as it is.
    event.parameterValue = name.starts_with("CH_") ? name.substr(3) : name;
  } else {
    auto& event = object.AddComponent<FB_Pet_Event>();
    event.petReference.SetTarget(item);
    event.parameterValue = name;
  }
}

template <class Gift>
void FB_FamilyEvents::Watch(Gift& gift) {
  // People and pets are left to the other overload, so that one who is also a gift doesn't get a
  // second watcher. A gift without a draggable can't be carried.
  if (IsSomebody(gift) || !gift.template GetComponent<Core::TYDraggableObject>()) return;
  auto& event = object.AddComponent<FB_RoomDraggableEvent>();
  event.draggableReference.SetTarget(gift.object);
  event.parameterName = gift.RoomTag;
  event.parameterValue = gift.object.name;
}

}
