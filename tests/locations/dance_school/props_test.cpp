/*
 * Checks the dance school's props, above all the trolley that rides between the props room and the
 * auditorium and takes its passengers and the child's view along. The other tests cover glass
 * doors, a drawer, a charger, a flower and a trampoline. Positions and the current room are read
 * at chosen moments of a movement, so the waits follow the length of each ride or animation, and
 * Restart() shows where a broken-off one comes to rest.
 */
#include "engine/drawing/sprite_renderer.h"
#include "locations/dance_school/trolley.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class DanceProps : public PlayedApp {
 protected:
  DanceProps() : PlayedApp("dance-school") {}
  static constexpr const char *trolley = "StageTrolley", *boy = "CH_DanceGrasshopperBoy", *tree = "PropTree";
  // World x of the trolley at rest in each room. They lie 49.5 apart, and the way to the show
  // leads towards smaller x.
  static constexpr float propsRest = 323.6f, auditoriumRest = 274.1f;

  // The rooms whose curtain shows in front.
  static std::string Covers() {
    // Joins the names of the covers that show, so an empty string means that neither does, and a
    // failed check names the one left over.
    std::string all;
    for (auto cover : {"PropsCover", "AuditoriumCover"})
      if (Thing(cover).IsActive()) all += cover;
    return all;
  }
  static bool ShowsButtons() { return Thing("OverlayCanvas/SideButtons").IsActive(); }
};

TEST_F(DanceProps, TheTrolleyTakesAllThatStandsOnItToTheShowAndBack) {
  Go("PropsRoom");
  Carry(tree, "StageTrolley/Deck");
  Carry(boy, "StageTrolley/LeftPlace");
  Tap(trolley);
  EXPECT_FALSE(ShowsButtons());
  // Brackets the change of rooms: still the props room at 2.8 s, the auditorium at 3.2 s. The
  // whole ride is over by 6.2 s, which the way back waits for in one go.
  Wait(2.8f);
  EXPECT_EQ(Room(), "PropsRoom");
  Wait(0.4f);
  EXPECT_EQ(Room(), "Auditorium");
  EXPECT_TRUE(CanTouch(boy));
  Wait(3);
  EXPECT_TRUE(ShowsButtons());
  EXPECT_EQ(Covers(), "");
  for (bool restarts : {false, true}) {
    if (restarts) Restart();
    EXPECT_FLOAT_EQ(Position(trolley).x, auditoriumRest);
    EXPECT_TRUE(IsIn(boy, trolley) && IsIn(tree, trolley));
    EXPECT_NEAR(Position(tree).x, auditoriumRest, 1);
    EXPECT_TRUE(CanTouch(tree));
  }
  Tap(trolley);
  Wait(6.2f);
  EXPECT_EQ(Room(), "PropsRoom");
  EXPECT_FLOAT_EQ(Position(trolley).x, propsRest);
  EXPECT_TRUE(IsIn(boy, trolley) && IsIn(tree, trolley));
}

TEST_F(DanceProps, ATapStopsTheTrolleyAndASaveHasItAtRest) {
  Go("PropsRoom");
  Carry(boy, "StageTrolley/LeftPlace");
  Tap(trolley);
  Wait(1);
  Tap(trolley);
  // Kept to prove that the trolley has left its rest by more than 1 and stands still for the next
  // second.
  const float place = Position(trolley).x;
  EXPECT_LT(place, propsRest - 1);
  EXPECT_TRUE(ShowsButtons());
  Wait(1);
  EXPECT_FLOAT_EQ(Position(trolley).x, place);
  Tap(trolley);  // half of the way is left
  // Together with the first second this makes 3.3 s of riding, just past the change of rooms, so
  // the restart falls into the ride's second half and must put the trolley at its goal.
  Wait(2.3f);
  EXPECT_EQ(Room(), "Auditorium");
  Restart();
  EXPECT_FLOAT_EQ(Position(trolley).x, auditoriumRest);
  EXPECT_EQ(Covers(), "");
  EXPECT_TRUE(IsIn(boy, trolley));
  Tap(trolley);
  Wait(6.2f);
  EXPECT_FLOAT_EQ(Position(trolley).x, propsRest);
}

TEST_F(DanceProps, TheTrolleyRidesOnAloneWhenTheChildHasGoneToTheTitle) {
  Go("PropsRoom");
  Tap(trolley);
  Wait(1);
  PressBack();
  // Read from the game, so the test needs no name for the title room. The ride's end must not pull
  // the child out of it.
  const std::string title = Room();
  EXPECT_NE(title, "PropsRoom");
  Wait(6);
  EXPECT_EQ(Room(), title);
  EXPECT_FLOAT_EQ(Position(trolley).x, auditoriumRest);
  Go("Auditorium");
  EXPECT_TRUE(ShowsButtons());
  EXPECT_EQ(Covers(), "");
}

TEST_F(DanceProps, TheWayInIsReachedWhileItsDoorsAreOpen) {
  const char *doors = "GlassDoors", *leaf = "LeftLeaf";
  Go("Forecourt");
  const float shut = Position(leaf).x;
  Carry("CH_DanceFolkGirl", Position(doors) + Vector2(0, 1));  // into shut doors
  Wait(1);
  EXPECT_EQ(Room(), "Forecourt");
  Carry("CH_DanceFolkGirl", At(9, 0.6f));
  for (bool restarts : {true, false}) {
    Tap(leaf);
    Wait(1.6f);
    EXPECT_NEAR(Position(leaf).x, shut - 1.25f, 0.01f);
    restarts ? Restart() : Pause();
    // The doors shut by themselves after a restart as after a pause. The leaf can be touched again
    // once it is back, and seven seconds is the most this may take.
    EXPECT_TRUE(WaitUntil([&] { return CanTouch(leaf); }, 7));
    EXPECT_NEAR(Position(leaf).x, shut, 0.01f);
  }
  Tap(leaf);
  Wait(1);
  Tap("ToReception");
  Wait(1);
  EXPECT_EQ(Room(), "Reception");
}

TEST_F(DanceProps, ADrawerGivesItsThingsWhileItIsOpen) {
  const char *drawer = "DeskDrawer", *bow = "HairBow";
  Go("Reception");
  // The contents of a shut drawer are kept high above the room, beyond y 50, where no finger
  // reaches them.
  EXPECT_GT(Position(bow).y, 50);
  Tap(drawer);
  // A drawer saved while opening is found open, so the bow can be taken at once.
  Restart();  // on its way
  EXPECT_TRUE(CanTouch(bow));
  Carry(bow, At(7, 0.6f));
  Carry(bow, "DeskDrawer/Inside");
  EXPECT_TRUE(IsIn(bow, drawer));
  Tap(drawer);
  Wait(0.5f);
  EXPECT_GT(Position(bow).y, 50);
  Restart();
  EXPECT_GT(Position(bow).y, 50);
}

TEST_F(DanceProps, APhoneFillsUpInItsChargerAndShowsItWhenItIsTakenOut) {
  const char *phone = "Charger/Cradle/Mobile", *battery = "Picture/Battery";
  Go("Reception");
  Wait(3);
  Carry(phone, At(0.5f, 0.6f));
  // Three seconds in the charger bring the fourth picture. It shows once the phone is out and is
  // gone 2.5 s later.
  EXPECT_EQ(Picture(battery), "battery-4");
  Wait(2.5f);
  EXPECT_FALSE(Thing(battery).IsActive());
  // Charging begins again at the first picture, whatever was reached before, and is one further
  // after a second.
  Carry("Mobile", "Charger/Cradle");
  EXPECT_EQ(Picture(battery), "battery-1");
  Wait(1);
  EXPECT_EQ(Picture(battery), "battery-2");
}

TEST_F(DanceProps, AFlowerFadesIntoAnotherColour) {
  Go("Forecourt");
  Wait(1.2f);
  auto& petals = Get<SpriteRenderer>("ColourFlower1/Petals");
  // A copy, because petals refers to the living sprite, whose colour changes during the fade.
  const Color before = petals.color;
  Tap("ColourFlower1");
  Wait(1.2f);
  EXPECT_NE(petals.color, before);
  EXPECT_TRUE(CanTouch("ColourFlower1"));
}

TEST_F(DanceProps, WhoeverBouncesFallsOffWhenTheTrampolineIsPickedUp) {
  const char *trampoline = "DanceTrampoline", *girl = "CH_DanceTutuGirl";
  Go("Studio");
  Carry(girl, Position(trampoline) + Vector2(0, 2));
  // Higher than 1.2 above the trampoline is taken as proof of a bounce; the time limit is 3 s.
  EXPECT_TRUE(WaitUntil([&] { return Position(girl).y > Position(trampoline).y + 1.2f; }, 3));
  Carry(trampoline, At(4, 0.7f));
  Wait(2);
  // The girl must come down where the trampoline stood and not travel along to its new place at 4.
  EXPECT_NEAR(Position(girl).x, At(11.7f, 0).x, 1.5f);
  EXPECT_LT(Position(girl).y, 1.7f);
  // The trampoline has to work at its new place as well.
  Carry(girl, Position(trampoline) + Vector2(0, 2));
  Wait(1);
  EXPECT_GT(Position(girl).y, Position(trampoline).y + 0.7f);
}

}
