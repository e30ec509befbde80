/*
 * Checks doors that depend on each other, in the bar of the suite and the wardrobe of the family
 * room. The bar's doors are read by Stands and the wardrobe's leaves by IsOut, as they are of
 * different types. What lies behind them tells by touch whether the way is open.
 */
#include "engine/drawing/sorting_group.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/household/door.h"
#include "tests/fixtures/hotel.h"

namespace Tillory::Test {

using Extensions::TYEClickObjectAnimation;
using Extensions::TYEDoor;

class DoorGroups : public Hotel {
 protected:
  static bool Stands(const char* door) { return Get<TYEDoor>(door).isOpen(); }
  static bool IsOut(const char* leaf) { return Get<TYEClickObjectAnimation>(leaf).IsOpen(); }
  void TapAndWait(const char* door) {
    Tap(door);
    Wait(1.2f);
  }
};

TEST_F(DoorGroups, TheInnerDoorsOfTheBarShutWithTheOuterOne) {
  Go("Suite");
  EXPECT_FALSE(CanTouch("BarJuice"));
  TapAndWait("BarDoor");
  TapAndWait("LowerDoor");
  EXPECT_TRUE(CanTouch("BarJuice"));
  EXPECT_FALSE(Stands("UpperDoor"));
  TapAndWait("BarDoor");
  // Gives the inner door time to follow the outer one. Opening the outer one again must not bring
  // it back.
  Wait(1);
  EXPECT_FALSE(Stands("LowerDoor"));
  TapAndWait("BarDoor");
  EXPECT_FALSE(Stands("LowerDoor"));
}

TEST_F(DoorGroups, TheLeavesOfTheWardrobeOpenAloneAndShutTogether) {
  Go("FamilyRoom");
  EXPECT_FALSE(CanTouch("GuestShirt"));
  TapAndWait("LeftLeaf");
  EXPECT_TRUE(CanTouch("GuestShirt"));
  EXPECT_FALSE(IsOut("RightLeaf"));
  TapAndWait("RightLeaf");
  EXPECT_TRUE(IsOut("LeftLeaf"));
  // One tap on the right leaf has to shut both, and each must be back at its sorting order of
  // 20000.
  Tap("RightLeaf");
  Wait(1.2f);
  EXPECT_FALSE(IsOut("LeftLeaf"));
  EXPECT_FALSE(IsOut("RightLeaf"));
  EXPECT_FALSE(CanTouch("GuestRobe"));
  for (auto leaf : {"LeftLeaf", "RightLeaf"}) EXPECT_EQ(Get<SortingGroup>(leaf).sortingOrder, 20000) << leaf;
}

}
