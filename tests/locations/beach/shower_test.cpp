/*
 * Soaps a person and a pet under a shower and checks that only its running water takes the foam,
 * makeup and pet dirt away. The fixture's constructor leaves both already dirty, so a test only
 * has to wait or tap the head.
 */
#include "engine/content/resources.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/pet_controller.h"
#include "tests/fixtures/beach.h"

namespace Tillory::Test {

class BeachShower : public BeachApp {
 protected:
  BeachShower() {
    Go("Shower");
    Carry("CH_BeachFrogBoy", "Shower/Place");
    Carry("Shelly", "Shower/PetPlace");
    Soap();
  }
  static void Soap() {
    auto foam = Resources::Load<SceneObject>("washing/foam");
    Person("CH_BeachFrogBoy").addShampoo(foam, {}, 100);
    Person("CH_BeachFrogBoy").visualData.makeupRenderer->color.a = 1;
    Get<Extensions::TYEPetController>("Shelly").SetDirtPatterns();
  }
  static bool IsMadeUp() { return Person("CH_BeachFrogBoy").visualData.makeupRenderer->color.a > 0; }
  static bool IsDirty() { return static_cast<bool>(Get<Extensions::TYEPetController>("Shelly")._dirtPatterns); }
};

TEST_F(BeachShower, OnlyItsWaterRinses) {
  Wait(3);
  EXPECT_TRUE(Person("CH_BeachFrogBoy").hasShampooPS() && IsMadeUp() && IsDirty());
  Tap("Shower/Head");
  Wait(1.5f);
  EXPECT_FALSE(Person("CH_BeachFrogBoy").hasShampooPS() || IsMadeUp() || IsDirty());
  // Only the makeup is put back. With the foam already gone, two more seconds must leave it on.
  Person("CH_BeachFrogBoy").visualData.makeupRenderer->color.a = 1;
  Wait(2);
  EXPECT_TRUE(IsMadeUp());  // it goes with the foam
}

TEST_F(BeachShower, ItKnowsAfterARestartWhoStandsThere) {
  // Nobody is carried again after the restart, so the rinse works only if the shower finds both
  // where they stood.
  Restart();
  Soap();
  Tap("Shower/Head");
  Wait(1.5f);
  EXPECT_FALSE(Person("CH_BeachFrogBoy").hasShampooPS() || IsDirty());
}

}
