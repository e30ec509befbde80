/*
 * Supplies the fitting panel with what pets can wear and with those who can wear it. One table
 * ties a category's name to the tag that its items carry and to the socket that takes them, and
 * the panel's present `type` picks the row at each lookup. The filter decides whether pets or
 * mannequins are gathered, while SlotsOf, Prepare and Posture go by the components of the copy
 * itself.
 */
#include "autotest/pet_wearables.h"

#include "core/utilities.h"
#include "extensions/characters/draggable_transformer.h"
#include "extensions/pets/pet_controller.h"
#include "extensions/pets/pet_wearable.h"

namespace Tillory {

using Extensions::PetSocketData;
using Extensions::TYEPetController;
using Extensions::TYEPetMannequin;
using Extensions::TYEPetWearable;

namespace {
struct PetWearCategory {
  std::string_view name, tag;
  // A pointer to a member, so that one row serves pets and mannequins alike: both hold a
  // PetSocketData. Null means that the category has no socket on a pet.
  Ref<Core::TYSocket> PetSocketData::*slot;
};
}

static constexpr PetWearCategory petWearCategories[] = {{"OUTFITS", "Pets\\PetWearOutfit", &PetSocketData::outfit},
                                                        {"FEET", "Pets\\PetWearFeetFront", &PetSocketData::shoesFront},
                                                        {"HATS", "Pets\\PetWearHats", &PetSocketData::hat},
                                                        {"COLLARS", "Pets\\PetWearCollar", &PetSocketData::neck},
                                                        {"GLASSES", "Pets\\PetWearGlasses", &PetSocketData::glasses},
                                                        {"HUMAN", "", nullptr}};

static PetWearCategory FindPetWearCategory(std::string_view name) {
  auto found = std::ranges::find(petWearCategories, name, &PetWearCategory::name);
  // An unknown name yields an empty row, whose null slot makes SlotsOf return no sockets.
  return found == std::end(petWearCategories) ? PetWearCategory{} : *found;
}

std::vector<std::string> AutoTest_Wearables2::Categories() const {
  std::vector<std::string> names;
  for (auto& category : petWearCategories) names.emplace_back(category.name);
  return names;
}

bool AutoTest_Wearables2::IsValidWearable(const TYEPetWearable& wearable,
                                          const Core::TYTagsDefinitions::SensitiveType& tag) {
  auto toy = wearable.GetComponent<Core::TYDraggableObject>();
  // One matching tag among the toy's socket tags is enough. A wearable without a draggable part
  // never counts.
  return toy && std::ranges::count(toy->socketTags, tag, &Core::TYSocketTag::socketTag);
}

std::vector<FittingPanel::Wearable> AutoTest_Wearables2::FindWearables() const {
  std::vector<Wearable> found;
  for (auto& wearable : TYUtilities::FindAllComponentsOfType<TYEPetWearable>()) {
    if (!IsValidWearable(*wearable, {std::string(FindPetWearCategory(type).tag)})) continue;
    // The picture comes from the first entry of `worn`. With no entry, or no standing object in
    // it, the wearable is still listed, but with a null picture.
    auto standing = wearable->worn.empty() ? nullptr : wearable->worn.front().wearableStand;
    found.push_back({wearable, standing ? standing->GetComponentBelow<SpriteRenderer>(true) : nullptr});
  }
  return found;
}

std::vector<FittingPanel::Candidate> AutoTest_Wearables2::FindPersons() const {
  std::vector<Candidate> found;
  auto add = [&](auto& who) { found.push_back({who.object, static_cast<int>(who.bodyType)}); };
  // The generic lambda fits both calls, since either type offers `object` and `bodyType`.
  WantsMannequins() ? TYUtilities::LoopTrough<TYEPetMannequin>(Scene::Current(), add)
                    : TYUtilities::LoopTrough<TYEPetController>(Scene::Current(), add);
  return found;
}

FittingPanel::Slots AutoTest_Wearables2::SlotsOf(SceneObject& wearer) const {
  auto slot = FindPetWearCategory(type).slot;
  auto pet = wearer.GetComponent<TYEPetController>();
  auto mannequin = wearer.GetComponent<TYEPetMannequin>();
  if (!slot || !(pet || mannequin)) return {};
  const PetSocketData& slots = pet ? pet->socketData : mannequin->socketData;
  // Feet need two sockets: the item goes into the front one, and the back one is handed over to be
  // emptied as well. For the other categories the second stays null.
  return {slots.*slot, type == "FEET" ? slots.shoesBack : nullptr};
}

void AutoTest_Wearables2::Prepare(SceneObject& copy) const {
  auto pet = copy.GetComponent<TYEPetController>();
  // A mannequin has no controller and stays as it was copied.
  if (!pet) return;
  pet->ResetDirtPatterns();  // half of all new pets are dirty
  pet->ChangeToStanding();
}

Core::CharState AutoTest_Wearables2::Posture() const {
  auto pet = personGO ? personGO->GetComponent<TYEPetController>() : nullptr;
  return pet ? pet->charState() : Core::CharState::None;
}

void AutoTest_Wearables2::StateCharacters(Core::CharState state) {
  bool isPosture = state == Core::CharState::Sitting || state == Core::CharState::Standing;
  // Posture() differs from None only if the copy exists and has a controller, and the next line
  // relies on that when it follows both without a check.
  if (isPosture && !WantsMannequins() && Posture() != Core::CharState::None)
    personGO->GetComponent<TYEPetController>()->ChangeState(state, true);
}

void AutoTest_Wearables2::Adjust(SceneObject& copy, Core::TYSocket& slot) const {
  if (auto transformer = copy.GetComponent<Extensions::TYEDraggableTransformer>()) transformer->Apply(slot);
}

}
