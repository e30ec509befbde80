#pragma once
#include "autotest/fitting_panel.h"

namespace Tillory {

namespace Extensions {
class TYECharacterController;
}

// What people wear. The filter's options: everybody, men and boys, women and girls, mannequins.
class [[not_saved]] AutoTest_Equipment2 : public FittingPanel {
 public:
  std::vector<std::string> Categories() const override;
  void StateCharacters(Core::CharState state) override;

  // All that can travel goes into the father's left hand, to be taken to another app; and out of it again.
  static Ref<Extensions::TYECharacterController> GetDad();
  void GiveAllShareables(bool allRooms);
  void TakeAllShareables();

 private:
  std::vector<Wearable> FindWearables() const override;
  std::vector<Candidate> FindPersons() const override;
  bool WantsMannequins() const override { return ddnFilters->Value() > 2; }
  bool SuitsBodyType(int bodyType) const override;
  Slots SlotsOf(SceneObject& wearer) const override;
  void Prepare(SceneObject& copy) const override;
  Core::CharState Posture() const override;
};

class [[not_saved]] AutoTest_Equipment : public FittingMenu {
 public:
  Ref<AutoTest_Equipment2> equipment;

 private:
  FittingPanel& Panel() const override { return *equipment; }
};

}
