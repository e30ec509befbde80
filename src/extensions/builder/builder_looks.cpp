// The builder's pickers, and what they do to the one on the stand.
#include <algorithm>

#include "core/reports/logging.h"
#include "core/toys/physics_link.h"
#include "extensions/builder/builder.h"
#include "extensions/characters/wearables/clothing.h"
#include "save/travel/share_item.h"

namespace Tillory::Extensions {

// One row for each control. The member pointers let Choose, CountChoices, UpdateAll and
// LoadCharacter serve the whole table without a branch for each part. The kind decides which
// fields are read: a FacePart needs picture, sets and suited, a Paint needs picture and colors, as
// these are used unchecked. Without put, paint or worn the plain behaviour applies.
struct TYBuilderUI::Picker {
  using Sets = std::vector<SpriteToChar> TYBuilderUI::*;
  enum Kind { Gender, BodyType, FacePart, Paint, Outfit, Shoes };

  Ref<TYValuesEnumerator> TYBuilderUI::*control;
  Kind kind;
  // Which picture it changes; of a part of the face, what the joystick moves.
  Ref<SpriteRenderer> (*picture)(TYBuilderUI&) = nullptr;

  // A part of the face.
  const char* label = "";
  // The control's index counts in suited, which UpdateAll refills from sets for whoever is shown.
  // An index into one list means nothing in the other.
  Sets sets = nullptr, suited = nullptr;
  // The joystick then moves the picture's parent, and with it whatever else hangs there.
  bool movesParent = false;
  // Sets that fail this are dropped by SetUpPickers, which is why Choose and the put functions
  // index the sprites without a check.
  bool (*isWhole)(size_t sprites) = [](size_t sprites) { return sprites >= 1; };
  void (*put)(TYBuilderUI&, const SpriteToChar&) = nullptr;  // besides showing the first sprite, or in its place
  std::string (*worn)(TYBuilderUI&) = nullptr;               // when the picture doesn't tell

  // A colour.
  std::vector<Color> TYBuilderUI::*colors = nullptr;
  void (*paint)(TYBuilderUI&, const Color&) = nullptr;  // besides the picture
};

// An empty name stands for no picture, and GetSpriteIndex takes that as index 0 without reporting
// an error.
static std::string NameOfPicture(const Ref<Sprite>& sprite) { return sprite ? sprite->name : ""; }

// In the order in which they dress somebody.
auto TYBuilderUI::Pickers() -> std::span<const Picker> {
  using B = TYBuilderUI;
  using Set = const SpriteToChar&;
  // Looked up at each call, since the one on the stand changes with each load.
  constexpr auto hair = [](B& b) { return b.character->visualData.hairRenderer; };
  constexpr auto brows = [](B& b) { return b.emotions->eyebrowsRenderer; };
  // clang-format off
  static const Picker table[pickerCount] = {
      {&B::characterGenderEnumerator, Picker::Gender},
      {&B::characterTypeEnumerator, Picker::BodyType},
      {.control = &B::characterHairSpriteEnumerator, .kind = Picker::FacePart, .picture = hair,
       .label = "Hair:", .sets = &B::hairSprites, .suited = &B::hairSpritesList,
       .put = [](B& b, Set set) {
         auto& looks = b.character->visualData;
         looks.hairSprite = set.sprite[0];
         // A set with one picture clears the second renderer, or the previous hair's second
         // picture would stay on.
         if (looks.hairRenderer2) looks.hairRenderer2->sprite = set.sprite.size() > 1 ? set.sprite[1] : nullptr;
       },
       .worn = [](B& b) { return NameOfPicture(b.character->visualData.hairSprite); }},
      {.control = &B::characterHeadSpriteEnumerator, .kind = Picker::FacePart,
       .picture = [](B& b) { return b.character->visualData.headRenderer; },
       .label = "Head:", .sets = &B::headSprites, .suited = &B::headSpritesList},
      {.control = &B::characterHairColorEnumerator, .kind = Picker::Paint, .picture = hair, .colors = &B::hairColors,
       .paint = [](B& b, const Color& color) { b.character->ChangeHairColor(color); }},
      {.control = &B::characterSkinColorEnumerator, .kind = Picker::Paint,
       .picture = [](B& b) { return b.character->visualData.bodyRenderer; }, .colors = &B::skinColors,
       .paint = [](B& b, const Color& color) { b.character->visualData.headRenderer->color = color; }},
      {.control = &B::characterMakeupColorEnumerator, .kind = Picker::Paint,
       .picture = [](B& b) { return b.character->visualData.makeupRenderer; }, .colors = &B::makeupColors},
      {.control = &B::characterEyesSpriteEnumerator, .kind = Picker::FacePart,
       .picture = [](B& b) { return b.character->visualData.eyesOpenRenderer; },
       .label = "Eyes:", .sets = &B::eyesSprites, .suited = &B::eyesSpritesList, .movesParent = true,
       .put = [](B& b, Set) { b.character->visualData.eyesCloseRenderer->sprite = b.closedEye; }},
      {.control = &B::characterEyebrowsSpriteEnumerator, .kind = Picker::FacePart, .picture = brows,
       .label = "Eyebrows:", .sets = &B::eyebrowsSprites, .suited = &B::eyebrowsSpritesList,
       .isWhole = [](size_t sprites) { return sprites >= 3; },
       .put = [](B& b, Set set) {
         // Choose has just put sprite[0], the angry brow, on the renderer. UpdateFace comes last,
         // when the three brows of the new set are in place.
         TYEEmotions& face = *b.emotions;
         face.eyebrowsSpriteSetID = set.name;
         face.angryEyebrow = set.sprite[0], face.normalEyebrow = set.sprite[1], face.sadEyebrow = set.sprite[2];
         face.UpdateFace(-1);
       },
       .worn = [](B& b) { return b.emotions->eyebrowsSpriteSetID; }},
      {.control = &B::characterEyebrowsHairColorEnumerator, .kind = Picker::Paint, .picture = brows,
       .colors = &B::eyebrowsHairColors},
      {.control = &B::characterNoseSpriteEnumerator, .kind = Picker::FacePart,
       .picture = [](B& b) { return b.emotions->noseRenderer; },
       .label = "Nose:", .sets = &B::noseSprites, .suited = &B::noseSpritesList},
      {.control = &B::characterMouthSpriteEnumerator, .kind = Picker::FacePart,
       .picture = [](B& b) { return b.emotions->interior; },
       .label = "Mouth:", .sets = &B::mouthSprites, .suited = &B::mouthSpritesList, .movesParent = true,
       .isWhole = [](size_t sprites) { return sprites >= 2 && sprites % 2 == 0; },
       .put = [](B& b, Set set) {
         TYEEmotions& face = *b.emotions;
         face.mouthSpriteSetID = set.name;
         // Resizing keeps the entries that were there and their other fields. A set with fewer
         // emotions cuts off the last ones.
         face.datas.resize(set.sprite.size() / 2);  // they keep their voice
         // Pictures come in pairs: of six, 0 and 1 go to the first emotion, 4 and 5 to the third.
         // That is why isWhole asks for an even number.
         for (size_t i = 0; i < face.datas.size(); ++i)
           face.datas[i].interior = set.sprite[2 * i], face.datas[i].exterior = set.sprite[2 * i + 1];
         face.UpdateFace(-1);
       },
       .worn = [](B& b) { return b.emotions->mouthSpriteSetID; }},
      {.control = &B::characterLipsColorEnumerator, .kind = Picker::Paint,
       .picture = [](B& b) { return b.emotions->exterior; }, .colors = &B::lipsColors,
       .paint = [](B& b, const Color& color) { b.character->visualData.originalLipsColor = color; }},
      {&B::characterClothesEnumerator, Picker::Outfit},
      {&B::characterShoesEnumerator, Picker::Shoes}};
  // clang-format on
  return table;
}

// The event hands over an index and a target, but not which picker it was. So each row gets an
// instance of its own, with the row number built in.
template <size_t row>
void TYBuilderUI::PickerChanged(int index, const Ref<Graphic>& target) {
  Choose(Pickers()[row], index, target);
}

void TYBuilderUI::SetUpPickers() {
  // Unrolled at compile time, because a template argument can't come from a loop variable.
  [&]<size_t... row>(std::index_sequence<row...>) {
    ((this->*Pickers()[row].control)->indexChanged.Add(*this, &TYBuilderUI::PickerChanged<row>), ...);
  }(std::make_index_sequence<pickerCount>());
  // These two lengths are fixed, and UpdateAll passes over both pickers, so they are set here.
  characterGenderEnumerator->SetLenght(std::size(CharacterGenders));
  characterTypeEnumerator->SetLenght(std::size(CharacterBodyTypes));
  for (const Picker& picker : Pickers()) {
    if (picker.kind != Picker::FacePart) continue;
    (this->*picker.control)->selected.Add(*this, &TYBuilderUI::Selected);
    // Taken out of the builder's own list, so the suited lists copied from it later hold whole
    // sets. A mouth with five pictures goes, one with six stays.
    std::erase_if(this->*picker.sets, [&](const SpriteToChar& set) {
      if (picker.isWhole(set.sprite.size())) return false;
      LogError("The set ", set.name, " lacks pictures, and is left out", *this);
      return true;
    });
  }
  joystick->dragged.Add(*this, &TYBuilderUI::DragJoystick);
}

// ---- What there is to choose from

auto TYBuilderUI::SpriteToChar::Everybody() -> std::vector<CharCompatibility> {
  // Four body types times two genders give eight pairs. It is the default of compatibleChars, so a
  // set that names nobody in particular suits everybody. The cast needs CharacterBodyTypes to keep
  // the order of the enum.
  std::vector<CharCompatibility> all;
  for (int type = 0; type < std::ssize(CharacterBodyTypes); ++type) {
    for (auto gender : {CharacterGender::Male, CharacterGender::Female})
      all.push_back({gender, static_cast<CharacterBodyType>(type)});
  }
  return all;
}

auto TYBuilderUI::GetSpritesForCurrentCharacter(const std::vector<SpriteToChar>& sets) const
    -> std::vector<SpriteToChar> {
  // Filters a copy, so the full list stays whole and the order is kept. With nobody on the stand
  // no pair matches, and the result is empty; a set whose list of people is empty drops out too.
  auto suited = sets;
  std::erase_if(suited, [&](auto& set) {
    return std::ranges::none_of(set.compatibleChars, [&](auto& who) {
      return character && who.gender == character->gender && who.type == character->bodyType;
    });
  });
  return suited;
}

std::vector<Ref<TYEClothItem>> TYBuilderUI::GetClothesForTheCharacter() const {
  auto suited = clothes;
  std::erase_if(suited, [&](const Ref<TYEClothItem>& item) {
    auto outfit = item ? item->GetComponent<TYEClothing>() : nullptr;
    // The order matters: outfit and character are tested before they are used. A baby's size must
    // go with a baby and no other: babySize true on an adult compares true with false, and the
    // piece is left out. One that lists nobody is left out as well.
    return !outfit || !character || outfit->babySize != (character->bodyType == CharacterBodyType::Baby) ||
           std::ranges::none_of(outfit->charCompatible,
                                [&](auto& who) { return who.IsCompatibleWithCharacter(character); });
  });
  return suited;
}

// Compares what stands before the first "-": "curly-2" looks for the set "curly", and a name
// without a dash is taken whole. The 0 it falls back to may lie outside an empty list, which the
// range check in Choose catches.
int TYBuilderUI::GetSpriteIndex(const std::vector<SpriteToChar>& sets, const std::string& spriteName) {
  if (spriteName.empty()) return 0;
  auto found = std::ranges::find(sets, spriteName.substr(0, spriteName.find('-')), &SpriteToChar::name);
  if (found != sets.end()) return static_cast<int>(found - sets.begin());
  TYCDebugLogDisplayer::OwnPrinterError("Sprite not found: ", spriteName, ". Sprite with index 0 was assigned.");
  return 0;
}

// A colour that isn't listed gives 0, the same answer as the first colour, and the caller can't
// tell the two apart.
int TYBuilderUI::GetColorIndex(const std::vector<Color>& colors, const Color& color) {
  auto found = std::ranges::find(colors, color);
  return found == colors.end() ? 0 : static_cast<int>(found - colors.begin());
}

// Both the length of a control and the range check in Choose come from here, so they agree.
// Clothes are counted after filtering; shoes aren't filtered by person.
size_t TYBuilderUI::CountChoices(const Picker& picker) const {
  switch (picker.kind) {
    case Picker::Gender:
      return std::size(CharacterGenders);
    case Picker::BodyType:
      return std::size(CharacterBodyTypes);
    case Picker::FacePart:
      return (this->*picker.suited).size();
    case Picker::Paint:
      return (this->*picker.colors).size();
    case Picker::Outfit:
      return clothesList.size();
    case Picker::Shoes:
      return shoes.size();
  }
  return 0;
}

// Refills what suits the person, by their present gender and body type. Each list is renewed
// before its control gets the new length, so an index that arrives from then on is looked up in
// the new list.
void TYBuilderUI::UpdateAll() {
  for (const Picker& picker : Pickers()) {
    if (picker.kind == Picker::Gender || picker.kind == Picker::BodyType) continue;
    if (picker.kind == Picker::FacePart) this->*picker.suited = GetSpritesForCurrentCharacter(this->*picker.sets);
    if (picker.kind == Picker::Outfit) clothesList = GetClothesForTheCharacter();
    (this->*picker.control)->SetLenght(static_cast<uint32_t>(CountChoices(picker)));
  }
}

// ---- Choosing

static void LabelPicker(const Ref<Graphic>& target, const std::string& text) {
  // Does nothing if the target isn't a text, as PaintSwatch does nothing if it isn't an image.
  // Choose can therefore call both when it clears a target of unknown type.
  if (auto label = target.As<InterfaceText>()) label->text = text;
}

static void PaintSwatch(const Ref<Graphic>& target, const Color& color) {
  if (auto swatch = target.As<Image>()) swatch->color = color;
}

// Where a picked index takes effect: it updates the label or swatch, then the person. While
// isFitting is set, the person's looks stay untouched.
void TYBuilderUI::Choose(const Picker& picker, int index, const Ref<Graphic>& target) {
  if (!character) return;
  if (picker.kind == Picker::Outfit) TYCDebugLogDisplayer::OwnPrinter("<b>CHANGED</b>");
  // An empty list ends here too, since index 0 is already not below a count of 0. The target is
  // blanked, and the person keeps what they have.
  if (index < 0 || static_cast<size_t>(index) >= CountChoices(picker)) {
    LabelPicker(target, "");
    return PaintSwatch(target, {1, 1, 1, 1});
  }
  switch (picker.kind) {
    case Picker::Gender:
      LabelPicker(target, CharacterGenders[index]);
      // The index is the enum's value, so CharacterGenders must keep the enum's order. It is
      // stored before Reshape, which filters by it.
      character->gender = static_cast<CharacterGender>(index);
      Reshape();
      break;
    case Picker::BodyType:
      LabelPicker(target, CharacterBodyTypes[index]);
      character->bodyType = static_cast<CharacterBodyType>(index);
      Reshape();
      break;
    case Picker::FacePart: {
      const SpriteToChar& set = (this->*picker.suited)[index];
      LabelPicker(target, picker.label + set.name);
      if (isFitting) break;
      picker.picture(*this)->sprite = set.sprite[0];
      if (picker.put) picker.put(*this, set);
      break;
    }
    case Picker::Paint: {
      const Color& color = (this->*picker.colors)[index];
      PaintSwatch(target, color);
      if (isFitting) break;
      picker.picture(*this)->color = color;
      if (picker.paint) picker.paint(*this, color);
      break;
    }
    case Picker::Outfit:
    case Picker::Shoes: {
      bool isOutfit = picker.kind == Picker::Outfit;
      SceneObject& pattern = isOutfit ? clothesList[index]->object : shoes[index]->object;
      // Shows what follows the first "_": "Cloth_Red" becomes "Red". Without one, find gives npos,
      // adding 1 wraps to 0, and the whole name is shown.
      LabelPicker(target, pattern.name.substr(pattern.name.find('_') + 1));
      // Returns instead of breaking, because nothing was put on and so nobody is to be marked as
      // edited.
      if (isFitting || !updateauto) return;
      Wear(pattern, isOutfit ? *character->socketData.outfit : *character->socketData.shoes);
    }
  }
  MarkEdited();
}

// Follows a change of gender or body type: first the positions, then the choices, then the
// colliders, which are fitted to the new shape. During fitting the person keeps their shape, and
// LoadCharacter calls UpdateAll itself.
void TYBuilderUI::Reshape() {
  if (isFitting) return;
  character->ForceUpdatePositions();
  if (updateall) UpdateAll();
  TYPhysics& physics = *character->DraggableObject()->Physics();
  physics.UpdateDragCollider(false, true);
  physics.UpdateSupportCollider();
}

void TYBuilderUI::Wear(SceneObject& pattern, TYSocket& slot) {
  // A toy may have gone along with another that it hung from, hence the check for null.
  for (auto& old : slot.GetComponentsBelow<TYDraggableObject>()) {
    if (!old) continue;
    // Out of the slot first, so that it isn't destroyed while the slot still holds it.
    slot.Remove(old);
    DestroyNow(&old->object);
  }
  SceneObject& item = Copy(pattern);
  item.name = pattern.name;  // a load finds it again by that
  item.transform.SetLocalScale({1, 1, 1});
  if (IsShoeSlot(slot)) TYCDebugLogDisplayer::OwnPrinter(item, " ", slot);
  // By now the old piece is gone, so a refused copy leaves the slot empty.
  if (!slot.Receive(item.GetComponent<TYDraggableObject>())) {
    LogWarning(item, " doesn't go into ", slot);
    return Destroy(&item);
  }
  // Only reports missing pictures; the piece stays on.
  for (auto& picture : slot.GetComponentsBelow<SpriteRenderer>(true)) {
    if (!picture->sprite) ShowConsoleMessage("sprite not found for", picture->object.name, pattern.name);
  }
}

// ---- Onto the stand

void TYBuilderUI::LoadCharacter() {
  // StepToPresent runs only if the current index has nobody. Past this point currentCharacter must
  // be a valid index, as it is used unchecked.
  if (!IsPresent(currentCharacter) && !StepToPresent(1))
    return ShowConsoleMessage("<color=red>No characters found.</color>");
  isCharacterLoading = true;
  character = characters[currentCharacter].person;
  // Has to change together with character: the rows for brows, nose, mouth and lips reach their
  // pictures through it.
  emotions = character->Emotions();
  character->transform.SetPosition(selectedCharacterPosition->Position());
  nameInput->SetContent(character->object.name);

  // Under this flag the gender and body type are shown and the lists refilled, without dressing
  // the person in whatever the controls pointed at for the previous one.
  isFitting = true;
  Choose(Pickers()[0], static_cast<int>(character->gender), characterGenderEnumerator->targetObject);
  Choose(Pickers()[1], static_cast<int>(character->bodyType), characterTypeEnumerator->targetObject);
  UpdateAll();
  isFitting = false;
  // From the first load on, a change of gender or body type refills the choices in Reshape.
  updateall = true;

  // With the lists ready, each control is turned to what the person already wears. The index is
  // sought in the suited list, the one the control counts in.
  for (const Picker& picker : Pickers()) {
    TYValuesEnumerator& control = *(this->*picker.control);
    if (picker.kind == Picker::Paint) {
      control.SetCurrentIndex(GetColorIndex(this->*picker.colors, picker.picture(*this)->color));
    } else if (picker.kind == Picker::FacePart) {
      std::string worn = picker.worn ? picker.worn(*this) : NameOfPicture(picker.picture(*this)->sprite);
      control.SetCurrentIndex(GetSpriteIndex(this->*picker.suited, worn));
    }
  }
  ShowOutfitAndOrigin();
  if (last) Selected(*last);  // or the joystick would move the nose of somebody who isn't shown
  isCharacterLoading = false;
  ShowMarks();
  ShowDeletePanel(false);
}

void TYBuilderUI::ShowOutfitAndOrigin() {
  int index = 0;
  if (auto worn = character->socketData.outfit->FirstToy()) {
    const std::string& name = worn->object.name;
    // Compared by name, because what is worn is a copy of the pattern; Wear gives it the same
    // name.
    auto found = std::ranges::find_if(clothesList, [&](auto& each) { return each->object.name == name; });
    if (found == clothesList.end()) {
      ShowConsoleMessage("Cloth not found: ", {}, name);
    } else {
      index = static_cast<int>(found - clothesList.begin());
    }
  }
  // The picker should show the outfit, not put on a fresh copy. Index 0 also stands for nothing
  // worn or nothing found, and would otherwise dress them in the first piece.
  updateauto = false;
  characterClothesEnumerator->SetCurrentIndex(index);
  updateauto = true;

  auto item = character->GetComponent<TYShareItem>();
  if (!item) return;
  auto& games = originDropdown->options;
  const std::string& origin = item->shareInformations.originGame;
  // An origin that isn't among the options is added: with three options it becomes index 3, and
  // the search below is sure to find it.
  if (std::ranges::count(games, origin) == 0) games.push_back(origin);
  originDropdown->SetValue(static_cast<int32_t>(std::ranges::find(games, origin) - games.begin()));
  originDropdown->Show();
}

// ---- Nudging

void TYBuilderUI::Selected(TYValuesEnumerator& picker) {
  // The old control loses its colour before last is overwritten.
  if (last) PaintSwatch(last->GetComponent<Graphic>(), controlUnselected);
  last = picker;
  PaintSwatch(picker.GetComponent<Graphic>(), controlSelected);
  // Cleared first, so that DragJoystick does nothing if no part is found below.
  lastOffset = nullptr;
  for (const Picker& each : Pickers()) {
    if (!character || each.kind != Picker::FacePart || this->*each.control != last) continue;
    Transform& picture = each.picture(*this)->transform;
    SceneObject& part = each.movesParent ? picture.Parent()->object : picture.object;
    // An offset from an earlier selection is used again, so former nudges still count towards the
    // limit in DragJoystick.
    lastOffset = part.GetComponent<TYOffset>();
    if (!lastOffset) lastOffset = part.AddComponent<TYOffset>();
  }
}

void TYBuilderUI::DragJoystick(Vector3 delta) {
  constexpr float farthest = 0.4f;
  if (!lastOffset) return;
  // The limit holds for the whole offset, not for one step. From 0.3 a nudge of 0.2 in the same
  // direction gives 0.5, which is scaled by 0.4 / 0.5 back to 0.4, so the part moves by 0.1.
  Vector3 offset = lastOffset->offset + delta * moveSpeed;
  if (offset.Length() > farthest) offset = offset * (farthest / offset.Length());
  // Adds just the difference to the position, so the old offset must still be there; it is
  // overwritten afterwards.
  lastOffset->transform.SetPosition(lastOffset->transform.Position() + offset - lastOffset->offset);
  lastOffset->offset = offset;
}

}
