/*
 * Declares the pets' version of the fitting panel and the menu that leads to it. The base class
 * runs the show and asks the overrides here for items, wearers and sockets.
 */
#pragma once
#include "autotest/fitting_panel.h"

namespace Tillory {

namespace Extensions {
class TYEPetWearable;
}

// What pets wear. The filter's options: pets, their mannequins.
class [[not_saved]] AutoTest_Wearables2 : public FittingPanel {
 public:
  std::vector<std::string> Categories() const override;
  void SpawnPet(int32_t index) { SpawnPerson(index); }
  void StateCharacters(Core::CharState state) override;
  static bool IsValidWearable(const Extensions::TYEPetWearable& wearable,
                              const Core::TYTagsDefinitions::SensitiveType& tag);

 private:
  std::vector<Wearable> FindWearables() const override;
  std::vector<Candidate> FindPersons() const override;
  // Read from the list at each call, so a new choice counts at once. Option 0 means live pets, any
  // other mannequins.
  bool WantsMannequins() const override { return ddnFilters->Value() != 0; }
  Slots SlotsOf(SceneObject& wearer) const override;
  void Prepare(SceneObject& copy) const override;
  Core::CharState Posture() const override;
  void Adjust(SceneObject& copy, Core::TYSocket& slot) const override;
};

class [[not_saved]] AutoTest_Wearables : public FittingMenu {
 public:
  // Must be set before the menu is first enabled, because OnEnabled already follows it to hide the
  // panel.
  Ref<AutoTest_Wearables2> wearables;

 private:
  FittingPanel& Panel() const override { return *wearables; }
};

}
