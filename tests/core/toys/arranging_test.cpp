#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "engine/physics/collider.h"
#include "tests/fixtures/room_things.h"
#include "tests/fixtures/sight.h"
#include "tests/fixtures/sweeps.h"

// What a child arranges stays as it is: tables, families, full shelves.
namespace Tillory::Test {

struct Spot {
  const char *app, *room;
  const char* board = "";  // its path; none on the floor
  int seats = 0;
  float share = 0.5f;  // of the room's width
  friend std::ostream& operator<<(std::ostream& out, const Spot& it) {
    return out << it.app << " " << it.room << " " << it.board;
  }
};

class Arranged : public PlayedApp, public testing::WithParamInterface<Spot> {
 protected:
  Arranged() : PlayedApp(GetParam().app) { Go(GetParam().room); }

  // They are fetched from beside it, one after the other.
  void Arrange(std::string_view prefab, std::string_view name, Vector2 place) {
    const float side = place.x + 4 < RoomLimits().rightLimit - 1 ? 4 : -4;
    Put(prefab, {place.x + side, 6}, name);
    WaitFrames(1);
    Get<TYDraggableObject>(name).SetSortingOrder(touchedFirstOrder);
    Carry(name, place), Wait(1);
    places[std::string(name)] = place;
  }
  // What lay there is put away first.
  static void Clear(const Bounds& area) {
    for (auto& toy : Scene::Current().FindAll<TYDraggableObject>()) {
      if (area.Contains(toy->transform.Position())) toy->object.SetActive(false);
    }
  }
  void ExpectAsArranged() {
    for (auto& [name, place] : places) {
      EXPECT_NEAR(Position(name).x, place.x, 0.1f) << name;
      EXPECT_GT(Sight::Of(Thing(name)).share, 0.15f) << name;
      EXPECT_TRUE(CanTouch(name)) << name;
    }
  }

  std::map<std::string, Vector2> places;
};

static std::string NameSpot(const testing::TestParamInfo<Spot>& info) {
  std::string name = Text(info.param.app, "_", info.param.room, "_", info.index);
  std::ranges::replace(name, '-', '_');
  return name;
}

using ALaidTable = Arranged;
TEST_P(ALaidTable, StaysAsLaid) {
  const Bounds board = Get<TYPlacementCollider>(GetParam().board).Collider()->Bounds();
  Clear({board.center + Vector3{0, 1}, {board.size.x, 2}});
  const auto seats = static_cast<float>(GetParam().seats);
  const float width = std::min(board.size.x, seats * 1.5f);
  for (auto [prefab, name, beside] :
       {std::tuple{"plate", "Plate", 0.f}, {"cutlery", "Spoon", -0.35f}, {"cup", "Cup", 0.4f}}) {
    for (float seat = 0; seat < seats; ++seat) {
      const float x = board.center.x + width * ((seat + 0.5f) / seats - 0.5f) + beside;
      Arrange(prefab, Text("New", name, seat + 1), {x, board.Max().y + 0.1f});
    }
  }
  ExpectAsArranged();
}
INSTANTIATE_TEST_SUITE_P(
    Tables, ALaidTable,
    testing::Values(
        Spot{"apartment", "Kitchen", "Dining/Table/Top", 3}, Spot{"bakery", "Terrace", "ServingTable/Top", 4},
        Spot{"beauty-contest", "Hallway", "MakeUpTable/Top", 4}, Spot{"cinema", "Booth", "Computer/Desk/Top", 2},
        Spot{"cinema", "MagicStage", "CastleTable/Top", 2}, Spot{"fashion-show", "Salon", "SewingDesk/Top", 4},
        Spot{"haunted-house", "Kitchen", "DiningTable/Top", 4}, Spot{"haunted-house", "Hall", "HallTable/Top", 2},
        Spot{"home", "Kitchen", "BreakfastTable/Top", 3}, Spot{"home", "Kitchen", "Dining/Table/Top", 4},
        Spot{"home", "Bedroom", "PartyTable/Top", 2}, Spot{"home", "Pantry", "JarTable/Top", 2},
        Spot{"mall", "FoodCourt", "ChocolateCounter/Forks", 2}, Spot{"preschool", "Classroom", "CubeTable/Top", 2},
        Spot{"school", "Laboratory", "GrowTable/Top", 2}, Spot{"wedding", "Party", "DrinksTable/Top", 3},
        Spot{"wedding", "Shop", "FlowerTable/Top", 3}, Spot{"home", "Playroom", "SurpriseTable/Top", 2},
        Spot{"haunted-house", "Attic", "SideTable/Top", 2}, Spot{"home", "Pantry", "BottlingTable/Top", 2}),
    NameSpot);

using AFamily = Arranged;
TEST_P(AFamily, StandsWithTheChildrenInFront) {
  const float x = Lerp(RoomLimits().leftLimit, RoomLimits().rightLimit, GetParam().share);
  Clear({{x, 1}, {10, 4}});
  Arrange("people/woman", "Mother", {x - 0.8f, 1.2f});
  Arrange("people/man", "Father", {x + 0.8f, 1.2f});
  Arrange("people/girl", "Daughter", {x - 0.7f, 0.6f});
  Arrange("people/boy", "Son", {x + 0.7f, 0.6f});
  Arrange("people/baby-boy", "Baby", {x, 0.5f});
  Arrange("pets/dog", "Dog", {x + 2.1f, 0.5f});
  ExpectAsArranged();
}
INSTANTIATE_TEST_SUITE_P(Rooms, AFamily,
                         testing::Values(Spot{"airport", "Hall"}, Spot{"beach", "Promenade"}, Spot{"bakery", "Shop"},
                                         Spot{"cinema", "Lobby"}, Spot{"farm", "Yard"}, Spot{"grandparents", "Garden"},
                                         Spot{"home", "Bedroom"}, Spot{"museum", "Foyer"}, Spot{"spa", "Lounge"},
                                         Spot{"wedding", "Party"}),
                         NameSpot);

}
