#pragma once
#include <span>

#include "core/behaviour.h"
#include "core/interface/joystick.h"
#include "core/interface/values_enumerator.h"
#include "engine/interface/dropdown.h"
#include "engine/interface/image.h"
#include "engine/interface/input_field.h"
#include "engine/interface/text.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/emotions.h"
#include "extensions/characters/wearables/cloth_item.h"
#include "extensions/characters/wearables/shoes.h"

namespace Tillory::Extensions {

// A workbench for those who make the game: shows the people of its scene one at a time, and changes their looks.
// Nothing that is made here is kept. Deleting is for good, in all apps of the family.
class [[not_saved]] TYBuilderUI : public TYBehaviour {
 public:
  // The pictures of one part of a face. Brows: angry, normal, sad. A mouth: inside and lips, for each emotion.
  struct SpriteToChar {
    struct CharCompatibility {
      CharacterGender gender = CharacterGender::Male;
      CharacterBodyType type = CharacterBodyType::Adult;
    };
    static std::vector<CharCompatibility> Everybody();

    std::string name;  // that of its pictures, up to their first "-"
    std::vector<CharCompatibility> compatibleChars = Everybody();
    std::vector<Ref<Sprite>> sprite;
  };

  bool updateall = false;  // another gender or body type dresses them anew
  bool updateauto = true;  // the pickers of clothes and shoes dress them
  Ref<TYValuesEnumerator> characterGenderEnumerator, characterTypeEnumerator, characterHairSpriteEnumerator,
      characterHeadSpriteEnumerator, characterHairColorEnumerator, characterSkinColorEnumerator,
      characterEyesSpriteEnumerator, characterMakeupColorEnumerator, characterEyebrowsSpriteEnumerator,
      characterEyebrowsHairColorEnumerator, characterNoseSpriteEnumerator, characterMouthSpriteEnumerator,
      characterLipsColorEnumerator, characterClothesEnumerator, characterShoesEnumerator;
  std::vector<SpriteToChar> hairSprites, headSprites, eyesSprites, eyebrowsSprites, noseSprites, mouthSprites;
  std::vector<Color> hairColors, skinColors, makeupColors, eyebrowsHairColors, lipsColors;
  std::vector<Ref<TYEClothItem>> clothes;
  std::vector<Ref<TYEShoes>> shoes;
  Ref<Sprite> closedEye;
  Ref<TYECharacterController> character;  // who is on the stand
  Ref<TYEEmotions> emotions;
  Ref<TYJoystick> joystick;
  float moveSpeed = 1;  // of a nudged part, in a frame
  Ref<Transform> selectedCharacterPosition, allCharactersPosition;
  std::string templateDirectory = "_TempCharacters";
  Ref<TYECharacterController> characterTemplate;
  Ref<InputField> nameInput;
  Ref<Dropdown> originDropdown;
  Color controlSelected, controlUnselected;
  Ref<SceneObject> goLoading, goDeletePanel, goCloneChar;
  Ref<Button> btnDeleteTemplate;
  Ref<InterfaceText> txtConsole;  // its parent is the console
  Ref<InterfaceText> loadedText, unsavedText;
  Ref<Transform> templCharListItem;
  Ref<SceneObject> charListPanel;
  Ref<Transform> charListParent;
  Ref<InputField> saveAsNameInput;  // its parent is the panel that asks for the name
  Ref<Button> butSave;
  Color buttonColor, editedCharColor;
  bool loadCharacters = true;

  // ---- Who is there: builder.cpp

  void SelectCharacter(int index);
  void SelectNextAvailableCharacter(int step);
  void CharListShow(bool show);
  void CharImportShow(bool show);
  void ImportCharacter(int index);  // of the templates in that list
  void CreateCharacter();
  void TemplateCharacter() {}  // templates are written by hand
  void ToggleClonePanel();
  void CloneCharacter();
  void RenameCharacter();
  void ChangeOriginGame() { MarkEdited(); }
  void ToggleDeletePanel() { ShowDeletePanel(!goDeletePanel->IsActiveSelf()); }
  void DeleteCharacter();
  // These clear the marks, and store nothing.
  void SaveCharacter();
  void SaveCharacters();
  void SaveToDocuments();
  void SaveAndExit();
  void OpenEmotions();
  void Sit(bool sit);
  void ShowConsoleMessage(const std::string& message, const std::string& name = {}, const std::string& key = {});

  // ---- How they look: builder_looks.cpp

  void LoadCharacter();
  void UpdateAll();
  void Selected(TYValuesEnumerator& picker);
  void DragJoystick(Vector3 delta);
  std::vector<SpriteToChar> GetSpritesForCurrentCharacter(const std::vector<SpriteToChar>& sets) const;
  std::vector<Ref<TYEClothItem>> GetClothesForTheCharacter() const;
  static int GetSpriteIndex(const std::vector<SpriteToChar>& sets, const std::string& spriteName);
  static int GetColorIndex(const std::vector<Color>& colors, const Color& color);

 private:
  struct Picker;
  struct Entry {
    Ref<TYECharacterController> person;
    bool isEdited = false;
  };
  static constexpr const char* CharacterGenders[] = {"Male", "Female"};
  static constexpr const char* CharacterBodyTypes[] = {"Adult", "Teenager", "Child", "Baby"};
  static constexpr size_t pickerCount = 15;

  void OnCreated() { StartRoutine(CollectCharacters()); }
  Routine OnStarted();
  void OnFrame();

  Routine CollectCharacters();
  bool IsPresent(int index) const;
  bool SelectNextCharacter(int direction);
  bool StepToPresent(int direction);
  void PutBack();
  int IndexOfName(const std::string& name, int butNot = -1) const;
  SceneObject& AddRow(const TYECharacterController& person, const char* method, int index);
  void ClearRows();
  void SaveCharacterAs(TYECharacterController& source, const std::string& name);
  void ShowDeletePanel(bool show);
  void Stamp(int index);
  void MarkEdited();
  void MarkUnedited(int index);
  void ShowMarks();

  static std::span<const Picker> Pickers();
  void SetUpPickers();
  template <size_t row>
  void PickerChanged(int index, const Ref<Graphic>& target);
  void Choose(const Picker& picker, int index, const Ref<Graphic>& target);
  size_t CountChoices(const Picker& picker) const;
  void Reshape();
  void Wear(SceneObject& pattern, TYSocket& slot);
  void ShowOutfitAndOrigin();

  std::vector<Entry> characters;
  std::vector<Ref<TYECharacterController>> templates;
  int currentCharacter = -1;
  bool isSetUp = false, isCharacterLoading = false;
  bool isFitting = false;  // the pickers get their lists and labels, and leave the person alone
  float messageTimer = 0;
  Ref<TYValuesEnumerator> last;
  Ref<TYOffset> lastOffset;
  // What suits who is shown.
  std::vector<SpriteToChar> hairSpritesList, headSpritesList, eyesSpritesList, eyebrowsSpritesList, noseSpritesList,
      mouthSpritesList;
  std::vector<Ref<TYEClothItem>> clothesList;
};

}
