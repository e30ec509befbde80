#pragma once
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/interface/dropdown.h"
#include "engine/interface/slider.h"
#include "engine/interface/text.h"
#include "extensions/characters/character_kinds.h"

namespace Tillory {

// Shows every wearable of one category on a copy of a person, by hand or as a slide show. Its heirs say which
// categories there are and what a person is. Copies are never saved and never travel; the originals aren't touched.
class [[not_saved, not_recorded]] FittingPanel : public Behaviour {
 public:
  static constexpr const char* personName = "___ AUTOTEST PERSON ___";
  static constexpr const char* itemName = "___ AUTOTEST ITEM ___";

  Ref<InterfaceText> title;
  Ref<Transform> parent;                // of the items' buttons
  Ref<Button> itemTemplate;             // its first child is the picture
  std::vector<Ref<Toggle>> tglFilters;  // by body type
  Ref<Dropdown> ddnFilters;
  std::vector<Ref<Button>> btnItems;    // previous, next
  std::vector<Ref<Button>> btnPersons;  // previous, next, stand, sit
  Ref<Dropdown> ddnPersons;
  std::vector<Ref<Button>> btnSlideshow;  // play, stop
  // With the living: 0 and 2 posture and person in turn, 1 all items and then the next person, 3 persons, 4 items,
  // 5 postures. With mannequins: 0 and 1 persons, 2 items.
  Ref<Dropdown> ddnSlideShow0, ddnSlideShow1;
  Ref<Slider> sldSlideshow;  // a round lasts its maximum less its value, in seconds
  Ref<SceneObject> playingSlideshowGO;

  std::string type;  // the category
  std::vector<Ref<SceneObject>> persons;
  std::vector<Ref<Core::TYDraggableObject>> items;
  std::vector<Ref<SpriteRenderer>> renderers;  // their pictures
  int32_t person = 0, item = 0;
  Ref<SceneObject> personGO;  // the copy on screen
  bool playing = false;

  virtual std::vector<std::string> Categories() const = 0;
  void LoadItems(const std::string& category);
  void LoadCharacters();

  // Past either end of their list they go on at the other one.
  void SelectItem(int32_t index);
  void SelectPerson(int32_t index);
  void AdvanceItem(int32_t step) { SelectItem(item + step); }
  void AdvancePerson(int32_t step) { SelectPerson(person + step); }
  void SpawnItem(int32_t index);
  void SpawnPerson(int32_t index);
  virtual void StateCharacters(Core::CharState state) = 0;
  void SlideShow(bool play);

  static void EmptySocket(const Ref<Core::TYSocket>& socket);  // what it held is destroyed

 protected:
  struct Wearable {
    Ref<Component> part;
    Ref<SpriteRenderer> picture;
  };
  struct Candidate {
    Ref<SceneObject> object;
    int bodyType;
  };
  struct Slots {
    Ref<Core::TYSocket> taking, emptiedToo;
  };

  // All of these mean the present category and filter.
  virtual std::vector<Wearable> FindWearables() const = 0;
  virtual std::vector<Candidate> FindPersons() const = 0;
  virtual bool WantsMannequins() const = 0;
  virtual bool SuitsBodyType(int) const { return true; }
  virtual Slots SlotsOf(SceneObject& wearer) const = 0;
  virtual void Prepare(SceneObject& copy) const = 0;           // it has just been switched on
  virtual Core::CharState Posture() const = 0;                 // of the copy; None for a mannequin
  virtual void Adjust(SceneObject&, Core::TYSocket&) const {}  // a wearable's copy in its slot

  void OnCreated();
  void OnEnabled() { SlideShow(false); }
  void OnDisabled();

 private:
  Routine DisplayItemList();
  Routine ShowPerson();
  Routine ShowItem();
  Routine PlayRounds();
  Routine Blink();
  SceneObject& CopyForShow(SceneObject& original, std::string_view name);
  void StopEverything();
  bool CoversRoom() { return object.IsActive(); }

  void PreviousItem() { AdvanceItem(-1); }
  void NextItem() { AdvanceItem(1); }
  void PreviousPerson() { AdvancePerson(-1); }
  void NextPerson() { AdvancePerson(1); }
  void Stand() { StateCharacters(Core::CharState::Standing); }
  void Sit() { StateCharacters(Core::CharState::Sitting); }
  void Play() { SlideShow(true); }
  void Stop() { SlideShow(false); }
  void PersonChosen(Dropdown& list) { SpawnPerson(list.Value()); }

  std::vector<Ref<SceneObject>> unplaced;  // copies whose routines have yet to put them anywhere
  RoutineHandle rounds, blinking;
};

// A button for each category of a panel, which opens that in place of this menu.
class [[not_saved, not_recorded]] FittingMenu : public Behaviour {
 public:
  std::vector<std::string> cats;
  Ref<Button> btnTemplate;
  Ref<Transform> btnParent;

  void ButtonList();
  std::string GetTitle(int32_t index) const;
  void ButtonPressed(int32_t index);

 protected:
  virtual FittingPanel& Panel() const = 0;
  void OnEnabled() { Panel().object.SetActive(false); }
  void OnStarted();
};

}
