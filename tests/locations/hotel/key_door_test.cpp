/*
 * Tries keys in the locks of the corridor's guest rooms. Take brings a key to a keyhole, then
 * Shows reads the sign that lights there and Opens whether the leaf can be opened. A key's sign
 * shows wherever it fits into the keyhole, while the door opens for its own key or the card.
 */
#include "locations/hotel/key_door.h"

#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "tests/fixtures/hotel.h"

namespace Tillory::Test {

class GuestDoors : public Hotel {
 protected:
  GuestDoors() { Go("Corridor"); }

  void Take(std::string_view key, std::string_view door) {
    Carry(key, Text(door, "/Lock/Keyhole"));
    Wait(0.5f);
  }
  static bool Shows(std::string_view door, std::string_view sign) {
    return Thing(Text(door, "/Lock/Keyhole/", sign)).IsActive();
  }
  // Goes by the leaf's Shut collider, which stays off until the lock is undone: StarKey in
  // MoonDoor lights its sign but leaves this false.
  static bool Opens(std::string_view door) { return Get<Collider>(Text(door, "/Leaf/Shut")).IsEnabled(); }
};

TEST_F(GuestDoors, AKeyThatComesUpInTheLiftOpensItsDoorForGood) {
  Go("Lobby");
  Tap("Call");
  Wait(1.2f);
  Carry("StarKey", "Cabin");
  Tap("ToCorridor");
  Wait(3.4f);

  EXPECT_FALSE(CanTouch("ToSuite"));
  Take("StarKey", "MoonDoor");
  EXPECT_TRUE(Shows("MoonDoor", "Star"));
  EXPECT_FALSE(Opens("MoonDoor"));

  Take("StarKey", "StarDoor");
  EXPECT_FALSE(Shows("MoonDoor", "Star"));
  EXPECT_TRUE(Shows("StarDoor", "Star"));
  Restart();
  Go("Corridor");
  EXPECT_TRUE(Shows("StarDoor", "Star"));
  // The sign goes out with the key, but the door stays unlocked, as the tap on the leaf shows.
  Carry("StarKey", At(-11, 0.6f));
  EXPECT_FALSE(Shows("StarDoor", "Star"));

  // The lock sits on the leaf and moves 1 to the left with it. After the restart it must be there
  // without a Wait.
  float lock = Position("StarDoor/Lock/Keyhole").x;
  Tap("StarDoor/Leaf");
  Wait(0.5f);
  EXPECT_NEAR(Position("StarDoor/Lock/Keyhole").x, lock - 1, 0.01f);
  Restart();
  Go("Corridor");
  EXPECT_NEAR(Position("StarDoor/Lock/Keyhole").x, lock - 1, 0.01f);
  Tap("ToSuite");
  Wait(2);
  EXPECT_EQ(Room(), "Suite");
}

TEST_F(GuestDoors, TheCardOpensEachOfThem) {
  Put("doors/key", At(-3, 0.6f), "Pass");
  // With ints at 4 the key counts as the card. The Stranger in the next test is made from the same
  // prefab without this and is turned away.
  Thing("Pass").AddComponent<Extensions::TYEDataHolder>().ints = 4;
  for (auto door : {"StarDoor", "MoonDoor", "LeafDoor"}) {
    Take("Pass", door);
    EXPECT_TRUE(Shows(door, "Card")) << door;
    EXPECT_TRUE(Opens(door)) << door;
  }
}

TEST_F(GuestDoors, LocksKnowTheirKeysAndTheCardAlone) {
  Put("doors/key", At(-3, 0.6f), "Stranger");
  Wait(0.3f);
  Take("Stranger", "LeafDoor");
  EXPECT_FALSE(IsIn("Stranger", "LeafDoor"));
  EXPECT_FALSE(CanTouch("Tom"));
}

}
