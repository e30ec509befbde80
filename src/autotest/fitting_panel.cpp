/*
 * Tries things on a copy of a person, leaving the originals where they are. LoadItems fills the
 * list of items and then that of persons; choosing from either starts a routine that makes a copy,
 * waits a frame and puts it in place. ShowPerson makes its copy the new personGO, and ShowItem
 * puts its copy into a socket of personGO. Derived classes decide what is listed and which socket
 * is used. The slide show steps through the same calls by timer, and the menu at the end opens the
 * panel with a category.
 */
#include "autotest/fitting_panel.h"

#include "autotest/panels.h"
#include "core/lower_case.h"
#include "core/rewards/day_reward.h"
#include "core/rewards/gifts.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/camera.h"
#include "engine/interface/image.h"
#include "extensions/characters/character_controller.h"
#include "save/travel/share_item.h"

namespace Tillory {

using Core::CharState;
using Core::TYDraggableObject;

static bool ComesFirstByName(const SceneObject& a, const SceneObject& b) { return ToLower(a.name) < ToLower(b.name); }

// Made for single steps: of 5 entries, 5 becomes 0 and -1 becomes 4. An index far too high, left
// from a longer list, also becomes 0. For an empty list the result is no valid index, so callers
// check that first.
static int32_t WrappedIndex(int32_t index, size_t count) {
  auto last = static_cast<int32_t>(count) - 1;
  return index > last ? 0 : index < 0 ? last : index;
}

template <class T>
static Ref<T> EntryOrNone(const std::vector<Ref<T>>& list, int32_t index) {
  return index >= 0 && index < std::ssize(list) ? list[static_cast<size_t>(index)] : nullptr;
}

// A person gets this twice, on copying and again a frame later, which overrides whatever its
// components did to the physics in between.
static void HoldCopyStill(SceneObject& copy) {
  if (auto toy = copy.GetComponent<TYDraggableObject>()) toy->StopFalling();
  auto physics = copy.GetComponent<Core::TYPhysics>();
  if (!physics) return;
  physics->SetKinematic(true);
  physics->SetSimulated(false);
  if (auto grip = physics->DraggableCollider()) grip->SetEnabled(false);
}

void FittingPanel::OnCreated() {
  for (auto& toggle : tglFilters) toggle->OnChanged.Add(*this, &FittingPanel::LoadCharacters);
  ddnFilters->OnChanged.Add(*this, &FittingPanel::LoadCharacters);
  ddnPersons->OnChanged.Add(*this, &FittingPanel::PersonChosen);
  // The buttons are known by their position in the lists, and `at` throws if one is missing.
  // LoadCharacters relies on 2 and 3 being those for standing and sitting.
  btnItems.at(0)->OnClicked.Add(*this, &FittingPanel::PreviousItem);
  btnItems.at(1)->OnClicked.Add(*this, &FittingPanel::NextItem);
  btnPersons.at(0)->OnClicked.Add(*this, &FittingPanel::PreviousPerson);
  btnPersons.at(1)->OnClicked.Add(*this, &FittingPanel::NextPerson);
  btnPersons.at(2)->OnClicked.Add(*this, &FittingPanel::Stand);
  btnPersons.at(3)->OnClicked.Add(*this, &FittingPanel::Sit);
  btnSlideshow.at(0)->OnClicked.Add(*this, &FittingPanel::Play);
  btnSlideshow.at(1)->OnClicked.Add(*this, &FittingPanel::Stop);
  // The daily window would open unseen behind this panel, and take all touches from it.
  if (auto week = Scene::Current().FindFirst<Core::TYDayReward>(true))
    week->shouldNotShow.Add(*this, &FittingPanel::CoversRoom);
}

void FittingPanel::OnDisabled() {
  playing = false;
  StopEverything();
  Destroy(std::exchange(personGO, nullptr));
}

void FittingPanel::StopEverything() {
  StopAllRoutines();
  // A routine stopped during its frame of waiting never gets to place its copy or take it off this
  // list, so such copies are destroyed here.
  for (auto& copy : std::exchange(unplaced, {})) Destroy(copy);
}

// ---- The lists

void FittingPanel::LoadItems(const std::string& category) {
  // Has to come first: the choice of toggles, items and sockets depends on it.
  type = category;
  for (int bodyType = 0; auto& toggle : tglFilters) {
    bool isUsable = SuitsBodyType(bodyType++);
    toggle->SetInteractable(isUsable);
    if (toggle->mark) toggle->mark->object.SetActive(isUsable);
  }
  auto found = FindWearables();
  std::ranges::stable_sort(found, ComesFirstByName, [](auto& each) -> SceneObject& { return each.part->object; });
  items.clear();
  renderers.clear();
  for (auto& [part, picture] : found) {
    auto toy = part->GetComponent<TYDraggableObject>();
    // The search also finds the panel's own copies, both the item on show and what the shown
    // person wears. They must not become items themselves.
    if (!toy || toy->object.name == itemName || (personGO && toy->transform.IsBelow(personGO->transform))) continue;
    items.push_back(toy);
    // `renderers` runs parallel to `items`, so a missing picture is added too.
    renderers.push_back(picture);
  }
  SlideShow(false);
  // Ends an earlier DisplayItemList, which would go on adding buttons by its old index. It must
  // precede the new routine, as it stops all of them.
  StopEverything();
  StartRoutine(DisplayItemList());
  SelectItem(item);
  LoadCharacters();
}

// Makes one button per frame. An item destroyed in the meantime is skipped, but the index still
// counts it, so each button keeps the right number for SelectItem.
Routine FittingPanel::DisplayItemList() {
  constexpr float smallHeight = 90;
  ClearButtonList(*parent);
  for (size_t index = 0; index < items.size(); ++index) {
    if (!items[index]) continue;
    Button& button = AddListButton(*itemTemplate, *parent, items[index]->object.name);
    CallOnClick(button, *this, "SelectItem", index);
    Image& image = *button.transform.Child(0).GetComponent<Image>();
    if (auto picture = renderers[index]) {
      image.sprite = picture->sprite;
      image.color = picture->color;
      // A picture that is faded out in the scene is still to be seen in the list.
      image.color.a = 1;
    }
    image.keepsAspect = true;
    if (image.sprite && image.PreferredSize().y < smallHeight) image.SetNativeSize();
    co_await NextFrame();
  }
}

void FittingPanel::LoadCharacters() {
  const bool isLiving = !WantsMannequins();
  auto found = FindPersons();
  std::ranges::stable_sort(found, ComesFirstByName, [](auto& each) -> SceneObject& { return *each.object; });
  persons.clear();
  ddnPersons->options.clear();
  for (auto& [who, bodyType] : found) {
    auto toggle = EntryOrNone(tglFilters, bodyType);
    // A toggle that is on but locked, because the category doesn't suit its body type, excludes
    // people as well. A body type without a toggle is let through.
    if (toggle && !(toggle->Interactable() && toggle->IsOn())) continue;
    // The copy on show is a character too, and would otherwise be offered as an original.
    if (isLiving && who->name == personName) continue;
    // The dropdown's value is used as an index into `persons`, so both lists grow together.
    persons.push_back(who);
    ddnPersons->options.push_back(who->name);
  }
  ddnPersons->Show();
  SelectPerson(person);
  btnPersons.at(2)->SetInteractable(isLiving);
  btnPersons.at(3)->SetInteractable(isLiving);
  ddnSlideShow0->object.SetActive(isLiving);
  ddnSlideShow1->object.SetActive(!isLiving);
}

// ---- The copies

void FittingPanel::SelectItem(int32_t index) {
  if (!persons.empty() && !items.empty()) SpawnItem(WrappedIndex(index, items.size()));
}

void FittingPanel::SelectPerson(int32_t index) {
  if (persons.empty()) return;
  index = WrappedIndex(index, persons.size());
  // Setting the value that the dropdown already has would be no change, so that case spawns the
  // person directly.
  ddnPersons->Value() == index ? SpawnPerson(index) : ddnPersons->SetValue(index);  // a change spawns them
}

void FittingPanel::SpawnItem(int32_t index) {
  item = index;
  StartRoutine(ShowItem());
}

void FittingPanel::SpawnPerson(int32_t index) {
  person = index;
  StartRoutine(ShowPerson());
}

// It is made where it can't wake up, so that the pool, the gifts and the other apps never hear of it.
SceneObject& FittingPanel::CopyForShow(SceneObject& original, std::string_view name) {
  SceneObject& workshop = SceneObject::CreateInactive("Workshop");
  SceneObject& copy = Copy(original, &workshop.transform);
  copy.name = name;
  for (auto& part : copy.GetComponentsBelow<Component>(true)) {
    // Removed at once, as these parts must be gone before the copy is switched on below.
    if (part.As<Core::TYIdentifier>() || part.As<Core::TYShareItem>() || part.As<Core::Prize>()) DestroyNow(part);
  }
  for (auto& each : copy.GetComponentsBelow<Transform>(true)) each->object.SetDoNotSave(neverSaved);
  for (auto& who : copy.GetComponentsBelow<Extensions::TYECharacterController>(true)) who->addToMenu = false;
  if (auto toy = copy.GetComponent<TYDraggableObject>()) {
    // The copy may have taken over links to the places that hold the original; it belongs to none
    // of them.
    toy->SetCurrentSocketParent(nullptr);
    toy->SetCurrentPlacementParent(nullptr);
  }
  copy.transform.SetLocalPosition({Vector2(Camera::Main()->transform.Position()), 0});
  copy.transform.SetLocalRotation({});
  // It has to leave the workshop before that is destroyed, or it would go with it.
  copy.transform.SetParent(nullptr);
  copy.SetActive(true);
  DestroyNow(&workshop);
  HoldCopyStill(copy);
  // The calling routine takes it off again after its frame; until then StopEverything can find it.
  unplaced.push_back(copy);
  return copy;
}

Routine FittingPanel::ShowPerson() {
  Ref<SceneObject> original = EntryOrNone(persons, person);
  if (!original || original == personGO) co_return;
  Ref<SceneObject> copy = CopyForShow(*original, personName);
  Ref<SortingGroup> group = copy->GetComponent<SortingGroup>();
  if (!group) group = copy->AddComponent<SortingGroup>();  // or it would stay behind the panel
  Prepare(*copy);
  // For its first frame the copy is drawn far at the back, and it comes to the front only when it
  // has settled.
  group->SetSortingLayerName("Default");
  group->sortingOrder = -30000;

  co_await NextFrame();
  std::erase(unplaced, copy);
  if (!copy) co_return;
  group->SetSortingLayerName("S_DRAGGABLE");
  group->sortingOrder = 32000;
  // The previous copy stays until this moment, so there is no gap between two persons. What it
  // wears goes with it.
  Destroy(std::exchange(personGO, copy));
  HoldCopyStill(*copy);
}

Routine FittingPanel::ShowItem() {
  auto original = EntryOrNone(items, item);
  if (!personGO || !original) co_return;
  const Slots slots = SlotsOf(*personGO);
  if (!slots.taking) co_return;
  Ref<SceneObject> copy = CopyForShow(original->object, itemName);

  co_await NextFrame();
  std::erase(unplaced, copy);
  // During the frame the person may have been replaced and its socket lost; the copy has no place
  // then.
  if (!copy || !slots.taking) co_return Destroy(copy);
  EmptySocket(slots.emptiedToo);
  EmptySocket(slots.taking);
  copy->transform.SetPosition(slots.taking->transform.Position());
  // A copy that the socket refuses would be left lying in the scene.
  if (!slots.taking->Receive(copy->GetComponent<TYDraggableObject>())) co_return Destroy(copy);
  Adjust(*copy, *slots.taking);
}

void FittingPanel::EmptySocket(const Ref<Core::TYSocket>& socket) {
  if (!socket) return;
  socket->TakeContentsBack();
  // Noted before DiscardAll, after which the socket no longer holds the toys to be destroyed.
  auto held = socket->Toys();
  socket->DiscardAll();
  for (auto& toy : held) {
    if (toy) Destroy(&toy->object);
  }
}

// ---- The slide show

void FittingPanel::SlideShow(bool play) {
  playing = play;
  // Both routines are stopped even when starting, so pressing play twice doesn't run two shows at
  // once.
  StopRoutine(rounds);
  StopRoutine(blinking);
  btnSlideshow.at(0)->object.SetActive(!play);
  btnSlideshow.at(1)->object.SetActive(play);
  playingSlideshowGO->SetActive(false);
  if (!play) return;
  rounds = StartRoutine(PlayRounds());
  blinking = StartRoutine(Blink());
}

Routine FittingPanel::Blink() {
  for (bool isShown = true; playing; isShown = !isShown) {
    playingSlideshowGO->SetActive(isShown);
    co_await Seconds(isShown ? 0.5f : 0.2f);
  }
}

// For living people, modes 0 and 2 show both postures and then the next person, 1 shows all items
// on each person, 3 only changes persons, 4 changes only items and 5 only the posture. For
// mannequins, 0 and 1 change persons and 2 only items. Each `continue` ends a step with the person
// unchanged.
Routine FittingPanel::PlayRounds() {
  const int32_t firstItem = item;
  bool hasChangedPosture = false;
  while (playing) {
    // The slider sets speed, not delay: with a maximum of 10, a value of 8 waits 2 seconds.
    co_await Seconds(sldSlideshow->maxValue - sldSlideshow->Value());
    const bool isLiving = !WantsMannequins();
    const int32_t mode = (isLiving ? ddnSlideShow0 : ddnSlideShow1)->Value();

    if (isLiving && Posture() != CharState::None && (mode == 0 || mode == 2 || mode == 5)) {
      // Alternates between steps: the first changes the posture and stays, the second falls
      // through, so each person is seen in both.
      hasChangedPosture = !hasChangedPosture;
      if (hasChangedPosture) {
        Posture() == CharState::Sitting ? Stand() : Sit();
        continue;
      }
    }
    if (isLiving ? mode == 1 || mode == 4 : mode == 2) {
      NextItem();
      // Back at the item that the show began with, the round is complete. Starting at 2 of 4
      // items, 3, 0 and 1 stay with the person, and 2 goes on to the next.
      if (item != firstItem) continue;
    }
    if (mode > (isLiving ? 3 : 1)) continue;
    NextPerson();
    // ShowPerson needs a frame before personGO is the new person; an item chosen sooner would go
    // to the old one.
    co_await NextFrame();
    co_await NextFrame();
    SelectItem(item);
  }
}

// ---- The menu

void FittingMenu::OnStarted() {
  cats = Panel().Categories();
  ButtonList();
}

void FittingMenu::ButtonList() {
  ClearButtonList(*btnParent);
  for (size_t index = 0; index < cats.size(); ++index) {
    Button& button = AddListButton(*btnTemplate, *btnParent, GetTitle(static_cast<int32_t>(index)));
    CallOnClick(button, *this, "ButtonPressed", index);
  }
}

std::string FittingMenu::GetTitle(int32_t index) const {
  const std::string& category = cats.at(static_cast<size_t>(index));
  // Only the caption differs; LoadItems gets the category's own name, which the lookups need.
  return category == "OUTFITS2" ? "BABY OUTFITS" : category;
}

void FittingMenu::ButtonPressed(int32_t index) {
  // The panel is switched on before LoadItems, which starts routines on it.
  Panel().object.SetActive(true);
  object.SetActive(false);
  Panel().title->text = GetTitle(index);
  Panel().LoadItems(cats.at(static_cast<size_t>(index)));
}

}
