/*
 * Declares the reports about people, pets and what they wear. Carried events differ in their
 * reference and in what they send, and share the listening in FB_CarriedEvent. Dressing events
 * share the two outfit checks instead, which the advertisement reports use as well.
 */
#pragma once
#include "save/travel/share_item.h"
#include "services/reports/reporter.h"

namespace Tillory::FB {

// FB_FamilyEvents computes these as twice the body type plus the gender, so males must stay even,
// females odd, and Babies last, where it serves as the upper limit. An entry put in between would
// shift all later groups.
enum class CharactersParameters : int32_t {
  AdultMales,
  AdultFemales,
  TeenagerMales,
  TeenagerFemales,
  KidMales,
  KidFemales,
  Babies
};
enum class WearablesParameters : int32_t { Cloth, Shoes, Wig, Necklace, Gloves };
enum class PetsParameters : int32_t { Pets, Outfits, Glasses, Hats, Necklaces };

// ---- Each time that somebody has been carried

class [[not_saved]] FB_CarriedEvent : public FB_Watcher {
 public:
  // Handed to Resolve together with the reference from Who().
  Ref<Core::TYDraggableObject> draggable;

 protected:
  // Asked for when Subscribe runs, so the reference has to be filled in by then. It returns the
  // derived class's own member, which lives as long as the watcher.
  virtual const Core::RShareItem& Who() const = 0;

 private:
  void Subscribe() override;
};

class [[not_saved]] FB_Character_Event : public FB_CarriedEvent {
 public:
  Core::RShareItem characterReference;
  CharactersParameters parameterName = CharactersParameters::AdultMales;
  // Sent as it stands; FB_FamilyEvents puts the object's name here, without a leading "CH_".
  std::string parameterValue;

  void SendEvent() override;

 private:
  const Core::RShareItem& Who() const override { return characterReference; }
};

// With the person's name as its value.
class [[not_saved]] FB_Character_UsageEvent : public FB_CarriedEvent {
 public:
  // Plain strings, unlike the enumerators of FB_Character_Event, so that content can name events
  // freely.
  std::string eventName, parameterName;
  Core::RShareItem characterReference;

  void SendEvent() override;

 private:
  const Core::RShareItem& Who() const override { return characterReference; }
};

class [[not_saved]] FB_Pet_Event : public FB_CarriedEvent {
 public:
  Core::RShareItem petReference;
  // FB_FamilyEvents leaves this at its default and fills in only the reference and the value.
  PetsParameters parameterName = PetsParameters::Pets;
  std::string parameterValue;

  void SendEvent() override;

 private:
  const Core::RShareItem& Who() const override { return petReference; }
};

// ---- Each time that somebody is dressed in one of this app's own outfits, by its name

bool IsOwnOutfit(const Component& outfit);
// Compares by target; an empty list contains nothing.
bool IsAmong(const std::vector<Core::RShareItem>& references, const Ref<Core::TYShareItem>& item);

class [[not_saved]] FB_WearablesClothEvent : public FB_PlayListener {
 public:
  std::string eventName;
  // Goes with every outfit this component reports: the handler doesn't check which kind of
  // wearable it was.
  WearablesParameters parameterName = WearablesParameters::Cloth;

 private:
  void Subscribe() override;
  void HandleFirebaseEvent(Component& outfit);
};

// Only for the listed ones.
class [[not_saved]] FB_Outfit_UsageEvent : public FB_PlayListener {
 public:
  std::string eventName, parameterName;
  // While this is empty nothing is reported; it doesn't mean all outfits.
  std::vector<Core::RShareItem> trackedOutfits;

  static bool ContainsItem(const std::vector<Core::RShareItem>& owner, const Ref<Core::TYShareItem>& target) {
    return IsAmong(owner, target);
  }

 private:
  void Subscribe() override;
  void HandleWearableFirebaseEvent(Component& outfit);
};

class [[not_saved]] FB_PetsOutfitsEvets : public FB_PlayListener {
 public:
  std::string eventName;
  // Also fixed for each component, whatever the pet has put on.
  PetsParameters parameterName = PetsParameters::Pets;

 private:
  void Subscribe() override;
  void HandleFirebaseEvent(Component& outfit);
};

// ---- These only hold data

struct CharacterReferenceObject {
  // The same three values as in FB_Character_Event, but without any listening.
  Core::RShareItem characterReference;
  CharactersParameters parameterName = CharactersParameters::AdultMales;
  std::string parameterValue;
};

class [[not_saved]] ShareableReplacer : public Core::TYBehaviour {
 public:
  Ref<Transform> hierarchy, charactersParent, outfitsParent, petsParent, petsOutfitsParent;
  std::vector<Ref<SceneObject>> itemsToReplace, itemsForReplacing;
};

class [[not_saved]] FBHelper : public Core::TYBehaviour {};

}
