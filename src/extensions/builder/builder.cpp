/*
 * Runs a screen on which characters are picked, copied, renamed, deleted and marked as saved.
 * CollectCharacters gathers them into characters; currentCharacter is a position in that list and
 * character the person shown, and the two must agree. Creating, cloning and importing all go
 * through SaveCharacterAs, which ends by selecting the new entry. MarkEdited sets an entry's flag,
 * Stamp clears it, and ShowMarks turns the flags into a count and a button colour.
 * ShowConsoleMessage puts up messages, which OnFrame later takes away.
 */
#include "extensions/builder/builder.h"

#include <algorithm>
#include <filesystem>
#include <limits>

#include "core/pool/identifier.h"
#include "core/rooms/camera_manager.h"
#include "core/start/game_information.h"
#include "core/start/game_manager.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/drawing/text_letters.h"
#include "engine/files.h"
#include "engine/services/device.h"
#include "save/travel/shared_objects.h"

namespace Tillory::Extensions {

// ---- The beginning

Routine TYBuilderUI::OnStarted() {
  while (TYGameManager::SharedFolder().empty()) co_await NextFrame();
  SetUpPickers();
  nameInput->OnEndEdit.Add(*this, &TYBuilderUI::RenameCharacter);
  // Set last, because CollectCharacters waits for it before it fills the list.
  isSetUp = true;
}

Routine TYBuilderUI::CollectCharacters() {
  co_await EndOfFrame();
  CharListShow(false);
  goLoading->SetActive(true);
  saveAsNameInput->transform.Parent()->object.SetActive(false);
  co_await Seconds(0.5f);
  auto found = Scene::Current().FindAll<TYECharacterController>();
  do co_await NextFrame();
  while (!isSetUp);
  for (auto& person : found) {
    // Someone who has gone since the search still gets an entry, but without a person. That is why
    // the other methods ask IsPresent before they use one.
    characters.push_back({person});
    if (person) person->transform.SetParent(allCharactersPosition, false);
  }
  goLoading->SetActive(false);
  ShowMarks();
  if (loadCharacters) LoadCharacter();
}

// ---- Who is shown

bool TYBuilderUI::IsPresent(int index) const {
  return index >= 0 && index < std::ssize(characters) && characters[index].person;
}

bool TYBuilderUI::SelectNextCharacter(int direction) {
  if (characters.empty()) return false;
  // Wraps round at both ends: of four entries, 3 is followed by 0, and a step back from 0 leads to
  // 3. The position moves even when the entry there is empty and the result is false.
  currentCharacter += direction;
  if (currentCharacter < 0) currentCharacter = static_cast<int>(characters.size()) - 1;
  if (currentCharacter >= std::ssize(characters)) currentCharacter = 0;
  return IsPresent(currentCharacter);
}

bool TYBuilderUI::StepToPresent(int direction) {
  // One full round at most, so the search ends when nobody is left, and comes back to the same
  // person when there is no other.
  for (size_t steps = 0; steps < characters.size(); ++steps) {
    if (SelectNextCharacter(direction)) return true;
  }
  return false;
}

// A finger may have taken them off the stand, and still hold them.
void TYBuilderUI::PutBack() {
  if (!character) return;
  if (emotions) emotions->PutWheelAway();  // it would stay in view
  // The order matters: the fingers let go, then a fall that may follow is stopped, and only then
  // is the person set down at the origin of the stand.
  if (TYCameraManager::Instance()) TYCameraManager::Instance()->DropAllObjects();
  if (auto toy = character->DraggableObject()) toy->StopFalling();
  character->transform.SetParent(allCharactersPosition, false);
  character->transform.SetLocalPosition({0, 0, 0});
}

void TYBuilderUI::SelectCharacter(int index) {
  // Works on the person still shown, so it has to come before the next one is loaded.
  PutBack();
  currentCharacter = index;
  LoadCharacter();
  CharListShow(false);
}

void TYBuilderUI::SelectNextAvailableCharacter(int step) {
  if (!character) return;
  PutBack();
  StepToPresent(step);
  LoadCharacter();
}

void TYBuilderUI::OpenEmotions() {
  if (emotions) emotions->HandleBeginForced();
}

void TYBuilderUI::Sit(bool sit) {
  if (character) sit ? character->ChangeToSit() : character->ChangeToStanding();
}

// ---- The lists

namespace {
// A row of a list.
struct CharListItem {
  // Has to stay the first member: the defaults below call Part, which searches t, and members are
  // initialised in the order they are declared.
  Transform& t;
  Ref<InterfaceText> name = Part<InterfaceText>("Name"), gender = Part<InterfaceText>("Gender"),
                     age = Part<InterfaceText>("Age");
  Ref<Image> skin = Part<Image>("Skin"), hair = Part<Image>("Hair"), lips = Part<Image>("Lips");

  // The row must have a child of each name asked for, as the result of Find is used directly.
  template <class T>
  Ref<T> Part(std::string_view child) const {
    return t.Find(child)->GetComponent<T>();
  }
};
}

SceneObject& TYBuilderUI::AddRow(const TYECharacterController& person, const char* method, int index) {
  SceneObject& row = Copy(templCharListItem->object, charListParent.Get());
  row.name = "Row " + person.object.name;
  // The button finds its method by name and passes the index as text. Renaming SelectCharacter or
  // ImportCharacter therefore means changing the strings that the callers hand in, which the
  // compiler won't point out.
  row.GetComponent<Button>()->calls = {{object, method, Text(index)}};
  CharListItem item{row.transform};
  item.name->text = person.object.name;
  // The enum values are used as positions in the name tables, so a new gender or body type needs
  // an entry at the same place there.
  item.gender->text = CharacterGenders[static_cast<int>(person.gender)];
  item.age->text = CharacterBodyTypes[static_cast<int>(person.bodyType)];
  item.skin->color = person.visualData.bodyRenderer->color;
  item.hair->color = person.visualData.hairRenderer->color;
  item.lips->color = person.GetComponentBelow<TYEEmotions>(true)->exterior->color;
  row.SetActive(true);
  return row;
}

void TYBuilderUI::ClearRows() {
  for (Transform* row : charListParent->Children()) Destroy(&row->object);
}

void TYBuilderUI::CharListShow(bool show) {
  ClearRows();
  for (int i = 0; show && i < std::ssize(characters); ++i) {
    // The row is given i, the position in characters, so skipped entries do not shift what a tap
    // selects.
    if (!IsPresent(i)) continue;
    AddRow(*characters[i].person, "SelectCharacter", i).GetComponent<Image>()->color =
        characters[i].isEdited ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1};
  }
  charListPanel->SetActive(show);
}

void TYBuilderUI::CharImportShow(bool show) {
  ClearRows();
  if (show) {
    templates = Resources::LoadAll<TYECharacterController>(templateDirectory);
    // Whoever is already present by name is left out, so an import can't bring in a second person
    // of the same name.
    std::erase_if(templates, [&](auto& each) { return IndexOfName(each->object.name) >= 0; });
    if (templates.empty()) return ShowConsoleMessage("<color=red>Nothing to import!</color>");
    for (int i = 0; i < std::ssize(templates); ++i) AddRow(*templates[i], "ImportCharacter", i);
  }
  charListPanel->SetActive(show);
}

// ---- New ones

int TYBuilderUI::IndexOfName(const std::string& name, int butNot) const {
  for (int i = 0; i < std::ssize(characters); ++i) {
    // butNot lets a rename pass over the person's own entry, so that confirming an unchanged name
    // is no clash.
    if (i != butNot && IsPresent(i) && characters[i].person->object.name == name) return i;
  }
  return -1;
}

static void SetIDsForSavedCharacter(SceneObject& root) {
  // The parts get consecutive numbers from a random start, so no two within one character are
  // alike. Counting unsigned lets the run pass the largest int: 2147483647 is followed by
  // -2147483648, where a signed counter would overflow.
  auto next = static_cast<uint32_t>(Random::Range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
  for (auto& part : root.GetComponentsBelow<Transform>(true)) {
    auto identifier = TYUtilities::GetIdentifier(part->object);
    if (!identifier) identifier = part->object.AddComponent<TYIdentifier>();
    identifier->ID = static_cast<int32_t>(next++);
    if (auto item = part->GetComponent<TYShareItem>()) {
      item->shareInformations.objectID = identifier->ID;
      item->shareInformations.staticObjectID = 0;  // or all apps would take it for its original
    }
  }
  for (auto& collider : root.GetComponents<Collider>()) collider->SetEnabled(true);
}

void TYBuilderUI::SaveCharacterAs(TYECharacterController& source, const std::string& name) {
  saveAsNameInput->transform.Parent()->object.SetActive(false);
  if (emotions) emotions->PutWheelAway();
  auto& copy = Copy(source, allCharactersPosition.Get());
  copy.object.name = name;
  copy.addToMenu = false;
  SetIDsForSavedCharacter(copy.object);
  // The new entry begins as edited, so it counts as unsaved until Stamp clears it.
  characters.push_back({copy, true});
  SelectCharacter(static_cast<int>(characters.size()) - 1);
  ShowConsoleMessage("<color=orange>New character created:</color> ", {}, name);
}

void TYBuilderUI::ImportCharacter(int index) {
  if (index < 0 || index >= std::ssize(templates) || !templates[index]) return;
  auto pattern = std::exchange(templates[index], nullptr);  // two fingers may tap its row
  SaveCharacterAs(*pattern, pattern->object.name);
}

void TYBuilderUI::CreateCharacter() {
  if (!characterTemplate) return ShowConsoleMessage("<color=red>Character template not found!</color>");
  std::string name = Text("New ", CharacterGenders[static_cast<int>(characterTemplate->gender)], " ",
                          CharacterBodyTypes[static_cast<int>(characterTemplate->bodyType)]);
  // Counts from 1, so the first of its kind keeps the plain name; if one present name already
  // contains it, the new one ends in 2.
  auto count = 1 + std::ranges::count_if(characters, [&](auto& each) {
                 return each.person && each.person->object.name.find(name) != name.npos;
               });
  SaveCharacterAs(*characterTemplate, count > 1 ? Text(name, " ", count) : name);
}

void TYBuilderUI::ToggleClonePanel() {
  // Closes the panel if it is open, and also keeps it closed while nobody is shown.
  goCloneChar->SetActive(character && !goCloneChar->IsActiveSelf());
  if (!goCloneChar->IsActiveSelf()) return;
  saveAsNameInput->SetContent(character->object.name + " Clone");
  saveAsNameInput->Focus();
}

void TYBuilderUI::CloneCharacter() {
  if (!goCloneChar->IsActiveSelf() || !character) return;
  std::string name = saveAsNameInput->Content();
  // A name that is taken copies nothing; the field keeps the text and gets the focus back for
  // another try.
  if (IndexOfName(name) < 0) return SaveCharacterAs(*character, name);
  ShowConsoleMessage("<color=red><b>already exists!</b></color>", name);
  saveAsNameInput->Focus();
}

void TYBuilderUI::RenameCharacter() {
  if (!character || Scenes::IsEnding()) return;
  std::string name = nameInput->Content();
  if (IndexOfName(name, currentCharacter) < 0) {
    character->object.name = name;
    return MarkEdited();
  }
  ShowConsoleMessage("<color=red>This caharcter name already exists:</color>", {}, name);
  // On a clash the field goes back to the name the person still has.
  nameInput->SetContent(character->object.name);
  nameInput->Focus();
}

// ---- Deleting

void TYBuilderUI::ShowDeletePanel(bool show) {
  goDeletePanel->SetActive(show && character);
  if (!show || !character) return;
  // With an error code exists does not throw; a failed check counts as no file, and the button
  // stays disabled.
  std::error_code ignored;
  btnDeleteTemplate->SetInteractable(
      std::filesystem::exists(Text("Assets/", templateDirectory, "/", character->object.name, ".prefab"), ignored));
}

void TYBuilderUI::DeleteCharacter() {
  if (!character) return;
  // Copied now, because the last message comes after the person has been destroyed.
  std::string name = character->object.name;
  auto item = character->GetComponent<TYShareItem>();
  // Comes before anything is changed here, so after a failure the person stays on the stand and in
  // the list.
  if (item && !Core::SharedObjects::DeleteForGood(item->shareInformations))
    return ShowConsoleMessage("<color=red>could not be deleted.</color>", name);
  PutBack();
  // character becomes null at once, so the PutBack inside SelectCharacter returns early and does
  // not touch the person being destroyed.
  Destroy(&std::exchange(character, nullptr)->object);
  characters.erase(characters.begin() + currentCharacter);
  ShowMarks();
  // After the erase the same position means the next entry: deleting 1 out of 0 to 3 selects the
  // one that was at 2.
  SelectCharacter(currentCharacter);
  ShowDeletePanel(false);
  ShowConsoleMessage("<color=red>was deleted.</color>", name);
}

// ---- Marks

void TYBuilderUI::MarkEdited() {
  // Changes that happen while a person is being loaded are not edits.
  if (isCharacterLoading || !IsPresent(currentCharacter)) return;
  characters[currentCharacter].isEdited = true;
  ShowMarks();
}

void TYBuilderUI::MarkUnedited(int index) {
  characters[index].isEdited = false;
  ShowMarks();
}

void TYBuilderUI::ShowMarks() {
  auto unsaved = std::ranges::count(characters, true, &Entry::isEdited);
  loadedText->text = Text("Characters Loaded: <b>", characters.size(), "</b>");
  unsavedText->text = unsaved > 0 ? Text("Unsaved Characters: <b>", unsaved, "</b>") : "";
  bool isEdited = IsPresent(currentCharacter) && characters[currentCharacter].isEdited;
  butSave->GetComponent<Image>()->color = isEdited ? editedCharColor : buttonColor;
}

void TYBuilderUI::Stamp(int index) {
  // The entry must have a person; SaveCharacters asks IsPresent before it calls this.
  TYECharacterController& person = *characters[index].person;
  person.ChangeToStanding();
  if (auto item = person.GetComponent<TYShareItem>())
    item->shareInformations.currentGame = Text(static_cast<float>(Clock::Now()));
  MarkUnedited(index);
}

void TYBuilderUI::SaveCharacter() {
  if (!character) return;
  Stamp(currentCharacter);
  ShowConsoleMessage("<color=#00ff00>is saved.</color>", character->object.name);
}

void TYBuilderUI::SaveCharacters() {
  int count = 0;
  for (int i = 0; i < std::ssize(characters); ++i) {
    if (IsPresent(i) && characters[i].isEdited) Stamp(i), ++count;
  }
  if (count == 0) return ShowConsoleMessage("<color=#ff0000>No edited characters found to save.</color>");
  ShowConsoleMessage("<color=#00ff00>character(s) saved.</color>", Text(count));
}

void TYBuilderUI::SaveToDocuments() {
  if (!TYGameManager::SharedFolder().empty()) Files::Remove(Device::Storage() + "/Desktop/gameData.zip");
}

void TYBuilderUI::SaveAndExit() {
  Resources::Release(RuntimeGameInformations::Instance());  // the loading scene has taken its picture out of this one
  Scenes::Load("framework");
}

// ---- The console

void TYBuilderUI::ShowConsoleMessage(const std::string& message, const std::string& name, const std::string& key) {
  // name goes before the message and key after it, both in yellow, and either may be left empty.
  std::string line = name.empty() ? message : Text("<color=yellow>", name, "</color> ", message);
  if (!key.empty()) line += Text(" <color=yellow>", key, "</color>");
  std::string& shown = txtConsole->text;
  // A line that is already on show is not added again. The line breaks on both sides make only
  // whole lines match, so a message that is merely part of a longer one still appears.
  if (("\n" + shown + "\n").find("\n" + line + "\n") != shown.npos) return;
  SceneObject& console = txtConsole->transform.Parent()->object;
  shown = console.IsActiveSelf() ? shown + "\n" + line : line;
  // Longer lines stay longer: 50 letters add one second, and letters beyond 0xFFFF, such as emoji,
  // count double. Colour tags are counted too. The time is added to what is left, so several
  // messages together stay up for the sum.
  for (std::string_view left = line; !left.empty();) messageTimer += TakeLetter(left) > 0xFFFF ? 0.04f : 0.02f;
  console.SetActive(true);
}

void TYBuilderUI::OnFrame() {
  if (messageTimer <= 0) return;
  // Stops at exactly 0, so the lines below run once, in the frame in which the time ends, and
  // later frames return at the top.
  messageTimer = std::max(messageTimer - Clock::FrameSeconds(), 0.f);
  if (messageTimer > 0) return;
  txtConsole->transform.Parent()->object.SetActive(false);
  // Without this the check for lines already on show would swallow the same message the next time.
  txtConsole->text.clear();
}

}
