/*
 * Checks which faults in rooms the bake tells and at which line: rooms that overlap, doors without
 * a way back, misspelt names and what an app with the map lacks. The constructor writes prefabs
 * and a kitchen, then each test runs through a table of cases, writes the app or its rooms, bakes
 * and looks for the fault. An empty fault in a table means that the bake must succeed.
 */
#include "core/rooms/room_navigator.h"
#include "tests/fixtures/baked_content.h"

namespace Tillory::Test {

// What rooms needn't say is played in each app; here is what they can't leave out.
class BakingRooms : public BakedContent {
 protected:
  BakingRooms() {
    // The width of 20 decides in the tests below which rooms overlap.
    Write("prefabs/walls.prefab", "- Wall\n    SpriteRenderer size=(20 8)\n");
    Write("prefabs/door.prefab", "TYRoomNavigator\nTYIdentifier\n");
    Write("apps/den/kitchen.room", "TYRoom\n- Walls walls\n");
  }

  std::string BakeRooms(std::string_view inHall, std::string_view inKitchen, std::string_view kitchen = "at 30 0") {
    Write("apps/den/den.app",
          Text("package tillory.den\nscene Main\n    - Hall hall\n    - Kitchen kitchen ", kitchen));
    Write("apps/den/hall.room", Text("TYRoom\n- Walls walls\n", inHall));
    Write("apps/den/kitchen.room", Text("TYRoom\n", inKitchen));
    return Bake();
  }
};

TEST_F(BakingRooms, WhatCantFollowIsAFaultOfItsLine) {
  const std::string walls = "- Walls walls\n";
  // Both rooms are 20 wide and Hall stands at 0: Kitchen at 20 just touches it, at 19 it overlaps
  // by 1. Without any place Kitchen is no fault either. A second pair of doors needs the number 2
  // on both sides.
  for (auto [hall, kitchen, place, fault] : std::initializer_list<std::array<std::string, 4>>{
           {"- ToKitchen door", walls + "- ToHall door", "at 30 0", ""},
           {"- ToKitchen door\n- ToKitchen2 door", walls + "- ToHall2 door\n- ToHall door", "at 30 0", ""},
           {"", walls, "at 20 0", ""},
           {"", walls, "", ""},
           {"", walls, "at 19 0", "den.app:4: Kitchen lies upon Hall\n"},
           {"", "", "at 30 0", "den.app:4: Kitchen has no walls"},
           {"- ToKichen door", walls, "at 30 0",
            R"(hall.room:3: a door is called To and its room, and no room is called)"
            R"( Kichen; is it "Kitchen"?)"},
           {"- ToKitchen door", walls, "at 30 0", "hall.room:3: Kitchen has no door back: ToHall\n"},
           {"- ToKitchen door\n- Corner\n    - ToKitchen door", walls + "- ToHall door", "at 30 0",
            "hall.room:5: two doors of Hall lead to Kitchen: call the second one ToKitchen2"},
           {"- Arrow door\n    TYRoomNavigator goToRoom={RoomName=Kitshen}", walls, "at 30 0",
            R"(hall.room:4: no room is called Kitshen; is it "Kitchen"?)"},
       }) {
    const std::string errors = BakeRooms(hall, kitchen, place);
    EXPECT_TRUE(fault.empty() ? errors.empty() : errors.find(fault) != errors.npos) << fault << "\n" << errors;
  }
}

TEST_F(BakingRooms, AnAppWithTheMapForgetsNothing) {
  const std::string title =
                        "    - MainMenu\n        TYRoom RoomTag={leftLimit=-12 rightLimit=12}\n        RoomMainMenu\n",
                    hall = "    - Hall hall at 60 0\n", map = "    - GPS hall at 200 0\n";
  Write("apps/den/hall.room", "TYRoom\n- Things\n    - Walls walls\n");
  for (auto [scene, fault] : std::initializer_list<std::array<std::string, 2>>{
           {title + hall + map, "den.app:6: no sound is called tunes/hall"},
           {title + hall + map, "den.app:6: no door leads to Hall\n"},
           {title + "        - Play door\n" + hall + map, "den.app:8: no door leads to GPS\n"},
           {hall + map, "den.app:3: Hall comes before the title\n"},
           {map, "den.app:3: GPS comes before the title\n"},
           {hall + title + map, "den.app:4: MainMenu is the title: it comes first\n"},
           {title + "    - Hall at 60 0\n        TYRoom RoomTag={leftLimit=-30 rightLimit=30}\n" + map,
            "den.app:6: Hall has no Things: nothing of it is saved\nden.app:6: Hall is wider than 52\n"},
           {title + "    - Hall hall at 30 0\n" + map, "den.app:3: MainMenu is too near to Hall"},
       }) {
    Write("apps/den/den.app", "package tillory.den\nscene Main\n" + scene);
    const std::string errors = Bake();
    // One bake can tell several faults, so each case looks for its own among them. That is why the
    // first two cases bake the same scene.
    EXPECT_NE(errors.find(fault), errors.npos) << fault << "\n" << errors;
  }
}

TEST_F(BakingRooms, AnAppListsItsRoomsBehindWhatItIsLike) {
  Write("prefabs/start/main.app", "scene Main\n    - Game\n    rooms\n    - Last\n");
  Write("apps/den/hall.room", "TYRoom\n- Walls walls\n");
  for (auto [lines, fault] : std::initializer_list<std::array<std::string, 2>>{
           {"like start/main\n- Hall hall\n- Game at 1 2", ""},
           {"like start/main\n- Hall hall\n- Game walls", "den.app:4: Game is part of the prefab already\n"},
           {"like start/mian\n- Hall hall", "den.app:2: no app to be like is called start/mian\n"},
           {"scene Main\n    - Kitchen kitchen\n- Hall hall", "den.app:4: rooms stand behind \"like start/main\""},
       }) {
    Write("apps/den/den.app", "package tillory.den\n" + lines);
    const std::string errors = Bake();
    EXPECT_TRUE(fault.empty() ? errors.empty() : errors.find(fault) != errors.npos) << fault << "\n" << errors;
  }
}

}
