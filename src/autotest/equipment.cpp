/*
 * Answers the fitting panel's questions about clothes: what belongs to a category, who may wear
 * it, and which socket of the wearer takes it. One table ties each category name to a class and a
 * slot, and `type`, the name that the panel was last loaded with, is the key to it. Apart from
 * that, the end of the file moves shareable toys into the left hand of the character named ch_dad;
 * that works on the real objects of the scene, while the fitting works on copies.
 */
#include "autotest/equipment.h"

#include "core/lower_case.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/utilities.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/glasses.h"
#include "extensions/characters/wearables/gloves.h"
#include "extensions/characters/wearables/hat.h"
#include "extensions/characters/wearables/mannequin.h"
#include "extensions/characters/wearables/mask.h"
#include "extensions/characters/wearables/neck.h"
#include "extensions/characters/wearables/shoes.h"
#include "extensions/characters/wearables/wig.h"
#include "save/travel/share_item.h"

namespace Tillory {

using Extensions::CharacterSocketData;
using Extensions::TYECharacterController;
using Extensions::TYECharacterMannequin;
using Extensions::TYEClothing;
using Extensions::TYEShoes;

namespace {
// `slot` is a pointer to a member, so one row serves every wearer: SlotsOf applies it to the
// socket data of whoever is being dressed.
struct EquipmentCategory {
  std::string_view name;
  const ClassInfo& kind;
  Ref<Core::TYSocket> CharacterSocketData::*slot;
};
}

static const std::vector<EquipmentCategory>& EquipmentCategories() {
  using namespace Extensions;
  // Both outfit rows have the same class and slot, so only the name tells adult from baby sizes,
  // and the code below compares `type` with these names. The order of the rows is the order of the
  // menu's buttons.
  static const std::vector<EquipmentCategory> all{
      {"OUTFITS", ClassTable<TYEClothing>::info, &CharacterSocketData::outfit},
      {"OUTFITS2", ClassTable<TYEClothing>::info, &CharacterSocketData::outfit},
      {"SHOES", ClassTable<TYEShoes>::info, &CharacterSocketData::shoes},
      {"GLOVES", ClassTable<TYEGloves>::info, &CharacterSocketData::gloveLeft},
      {"WIGS", ClassTable<TYEWig>::info, &CharacterSocketData::wig},
      {"HATS", ClassTable<TYEHat>::info, &CharacterSocketData::hat},
      {"MASKS", ClassTable<TYEMask>::info, &CharacterSocketData::mask},
      {"GLASSES", ClassTable<TYEGlasses>::info, &CharacterSocketData::glasses},
      {"NECKS", ClassTable<TYENeck>::info, &CharacterSocketData::neck}};
  return all;
}

// Null for a name that isn't in the table; FindWearables and SlotsOf then return empty results.
static const EquipmentCategory* FindEquipmentCategory(std::string_view name) {
  auto found = std::ranges::find(EquipmentCategories(), name, &EquipmentCategory::name);
  return found == EquipmentCategories().end() ? nullptr : &*found;
}

std::vector<std::string> AutoTest_Equipment2::Categories() const {
  std::vector<std::string> names;
  for (auto& category : EquipmentCategories()) names.emplace_back(category.name);
  return names;
}

// ---- What is listed

static Ref<SpriteRenderer> PictureOfEquipment(const Ref<Component>& part) {
  // An outfit has a set of pictures for each size; the standing one of the size in use represents
  // it.
  if (auto outfit = part.As<TYEClothing>()) {
    auto standing = (outfit->babySize ? outfit->babySet : outfit->adultSet).standing;
    return standing ? standing->GetComponentBelow<SpriteRenderer>(true) : nullptr;
  }
  // The left shoe stands for the pair.
  if (auto shoes = part.As<TYEShoes>()) return shoes->shoesStates.LeftRenderer;
  auto own = part.As<Extensions::TYEClothItem>()->GetSpriteRenderer();  // none while it has never been switched on
  return own ? own : part->GetComponentBelow<SpriteRenderer>(true);
}

std::vector<FittingPanel::Wearable> AutoTest_Equipment2::FindWearables() const {
  std::vector<Wearable> found;
  auto* category = FindEquipmentCategory(type);
  for (auto& part : TYUtilities::FindAllComponentsOfType<Core::TYInteractive>()) {
    if (!category || !part->Class().IsA(category->kind)) continue;
    auto outfit = part.As<TYEClothing>();
    // Anything but an outfit passes. An outfit must have the size of the category: with "OUTFITS",
    // a baby outfit compares true with false and is left out.
    if (!outfit || outfit->babySize == (type == "OUTFITS2")) found.push_back({part, PictureOfEquipment(part)});
  }
  return found;
}

// The number is the body type's enum value, which is also the index of its toggle in the panel.
// "OUTFITS" suits all values below Baby, "OUTFITS2" only Baby, and every other category suits all.
bool AutoTest_Equipment2::SuitsBodyType(int bodyType) const {
  constexpr auto baby = static_cast<int>(Core::CharacterBodyType::Baby);
  return type == "OUTFITS" ? bodyType < baby : type != "OUTFITS2" || bodyType == baby;
}

std::vector<FittingPanel::Candidate> AutoTest_Equipment2::FindPersons() const {
  std::vector<Candidate> found;
  // The body type goes along as a number because LoadCharacters uses it as an index into the
  // toggles.
  auto add = [&](auto& who) { found.push_back({who.object, static_cast<int>(who.bodyType)}); };
  if (WantsMannequins()) {
    TYUtilities::LoopTrough<TYECharacterMannequin>(Scene::Current(), add);
    return found;
  }
  const int32_t filter = ddnFilters->Value();
  for (auto& who : TYUtilities::FindAllComponentsOfType<TYECharacterController>()) {
    using enum Core::CharacterGender;
    // The filter works by exclusion: 1 drops the women and girls, 2 drops the men and boys, 0
    // drops nobody. Values above 2 mean mannequins and have returned already.
    if (filter == 0 || who->gender != (filter == 1 ? Female : Male)) add(*who);
  }
  return found;
}

// ---- The copy

FittingPanel::Slots AutoTest_Equipment2::SlotsOf(SceneObject& wearer) const {
  auto* category = FindEquipmentCategory(type);
  CharacterSocketData* slots = Extensions::Wearer(wearer.transform).Slots();
  if (!category || !slots) return {};
  // A glove goes into the left slot, and the right one is named as well so that ShowItem empties
  // it; otherwise half of the previous pair would stay on.
  return {slots->*category->slot, type == "GLOVES" ? slots->gloveRight : nullptr};
}

void AutoTest_Equipment2::Prepare(SceneObject& copy) const {
  if (auto who = copy.GetComponent<TYECharacterController>()) who->ChangeToStanding();
}

// None also means that there is no person on show or that it has no character controller. The
// slide show then leaves out the change of posture.
Core::CharState AutoTest_Equipment2::Posture() const {
  auto who = personGO ? personGO->GetComponent<TYECharacterController>() : nullptr;
  return who ? who->charState() : Core::CharState::None;
}

void AutoTest_Equipment2::StateCharacters(Core::CharState state) {
  // Past this line personGO and its controller exist, since Posture() would be None without them.
  if (WantsMannequins() || Posture() == Core::CharState::None) return;
  auto who = personGO->GetComponent<TYECharacterController>();
  if (state == Core::CharState::Sitting) who->ChangeToSit();
  if (state == Core::CharState::Standing) who->ChangeToStanding();
}

// ---- The father's hand

Ref<TYECharacterController> AutoTest_Equipment2::GetDad() {
  for (auto& who : Scene::Current().FindAll<TYECharacterController>()) {
    // The name is compared in lower case, so "CH_Dad" is found too.
    if (ToLower(who->object.name) == "ch_dad") return who;
  }
  return nullptr;
}

void AutoTest_Equipment2::TakeAllShareables() {
  auto dad = GetDad();
  if (!dad) return LogError("DAD NOT FOUND! CALL THE COPS!");
  dad->socketData.leftHand->DiscardAll();
}

void AutoTest_Equipment2::GiveAllShareables(bool allRooms) {
  TakeAllShareables();
  auto dad = GetDad();
  if (!dad) return;
  Core::TYSocket& hand = *dad->socketData.leftHand;
  // Three settings of the hand are changed for the transfer and set to fixed values at the end,
  // not to those found here. A return added in between would leave the hand altered.
  hand.DiscardLastItem = false;
  auto give = [&](const Ref<Core::TYDraggableObject>& toy) {
    if (!toy) return;
    // The hand takes on the first tag of each toy just before receiving it, so `socketTags` must
    // not be empty; the loop below checks that.
    hand.socketTag = toy->socketTags.front().socketTag;
    hand.maxAcceptedItems = -1;
    hand.Receive(toy, {.playSound = false});
  };
  auto* here = Core::TYCameraManager::Instance()->CurrentRoom();
  auto wanted = TYUtilities::FindAllComponentsOfType<Core::TYShareItem>();
  // Without `allRooms`, only what is in the camera's current room remains. A toy outside any room
  // is dropped then, and so is everything if there is no current room.
  std::erase_if(wanted, [&](const Ref<Core::TYShareItem>& share) {
    auto room = share->GetComponentAbove<Core::TYRoom>();
    return !share->enabledSharing || !(allRooms || (room && here && room->IsInThisRoom(*here)));
  });
  for (auto& share : wanted) {
    auto toy = share ? share->GetComponent<Core::TYDraggableObject>() : nullptr;
    // He can't hold himself, nor what he sits in.
    if (!toy || toy->socketTags.empty() || toy == dad->DraggableObject() || dad->transform.IsBelow(toy->transform))
      continue;
    if (auto gloves = toy->GetComponent<Extensions::TYEGloves>(); gloves && gloves->disableHandSocket) continue;
    if (auto who = toy->GetComponent<TYECharacterController>()) who->PullOutFromMenu();
    if (auto socket = toy->HoldingSocket()) {
      // Outfits and shoes that somebody is wearing stay on; other toys leave their socket first.
      bool isDress = toy->GetComponent<TYEClothing>() || toy->GetComponent<TYEShoes>();
      if (isDress && socket->GetComponentAbove<TYECharacterController>()) continue;
      socket->Discard(toy);
    }
    toy->object.SetActive(true);
    // The contents are noted before each toy, to notice one that pushes the others out. With five
    // held, a count of one afterwards means that it did: the hand is emptied and the five are
    // given again. If the toy was merely refused, the count is still five and the loop goes on.
    const auto held = hand.DraggablesList();
    give(toy);
    if (hand.Count() >= std::ssize(held)) continue;
    // It wants the hand for itself: it stays behind, and not all the others.
    hand.DiscardAll();
    std::ranges::for_each(held, give);
  }
  hand.socketTag.ToDefault(Core::TYTagsDefinitions::DefaultSocketTags::CharLeftHand);
  hand.DiscardLastItem = true;
  hand.maxAcceptedItems = 2;
}

}
