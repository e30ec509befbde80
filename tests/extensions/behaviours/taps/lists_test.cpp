#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "extensions/behaviours/taps/paged_list.h"
#include "extensions/behaviours/taps/scroller.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class BookCorner : public Home {
 protected:
  BookCorner() {
    Go("Playroom");
    Go("TurningShelf/Back");
    Wait(0.5f);
  }
  static bool IsInFront(const Which& thing) { return Position(thing).y < 10; }
  static TYEScrollableObjectList& Shelf() { return Get<TYEScrollableObjectList>("TurningShelf"); }
  void TurnShelf(const char* knob = "Next") {
    Tap(Text("TurningShelf/", knob));
    Wait(1);
  }
  static std::string OpenPages() {
    std::string open;
    for (auto& page : Get<Extensions::TYEScroller>("PictureBook").objects) {
      if (page->IsActive()) open += page->name;
    }
    return open;
  }
};

TEST_F(BookCorner, ShelfFillsFromTheLowerLeftAndSlidesTheWayThatItIsTurned) {
  EXPECT_NEAR(Position("Compartment2").x - Position("Compartment1").x, 1.39f, 0.01f);
  EXPECT_NEAR(Position("Compartment3").y - Position("Compartment1").y, 1.29f, 0.01f);
  float left = Position("Compartment1").x;
  for (auto [knob, coming, leaving, side] : {std::tuple{"Next", "Compartment5", "Compartment1", 1.f},
                                             {"Next", "Compartment1", "Compartment5", 1.f},
                                             {"Back", "Compartment5", "Compartment1", -1.f}}) {
    SCOPED_TRACE(Text(knob, " to ", coming));
    EXPECT_FALSE(IsInFront(coming));
    Tap(Text("TurningShelf/", knob));
    EXPECT_GT((Position(coming).x - left) * side, 0.5f);
    EXPECT_LT((Position(leaving).x - left) * side, -0.1f);
    EXPECT_FALSE(Get<TYDraggableObject>("ShelfDuck").Physics()->Simulated());
    Tap(Text("TurningShelf/", knob));  // too soon
    Wait(1);
    EXPECT_NEAR(Position(coming).x, left, 0.01f);
    EXPECT_FALSE(IsInFront(leaving));
  }
  EXPECT_TRUE(CanTouch("ShelfBoat"));
}

TEST_F(BookCorner, ShelfKeepsItsSideAndItsToysWheneverItIsLeft) {
  Carry("ShelfDuck", "Compartment2");
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    Tap("TurningShelf/Next");
    restarts ? Restart() : Pause();
    Wait(1);
    EXPECT_TRUE(IsInFront("ShelfBoat"));
    EXPECT_FALSE(IsInFront("ShelfDuck"));
    EXPECT_TRUE(CanTouch("ShelfBoat"));
    TurnShelf();
    EXPECT_TRUE(IsIn("ShelfDuck", "Compartment2"));
    EXPECT_TRUE(CanTouch("ShelfDuck"));
    EXPECT_LT(Position("Compartment1").x, Position("Compartment2").x);
    EXPECT_EQ(Thing("TurningShelf").GetComponentsBelow<TYSocket>(true).size(), 8u);
  }
}

TEST_F(BookCorner, ShelfStopsAtItsEndsWithoutALoopAndRestsWhileHidden) {
  Shelf().loop = false;
  Sounds();
  TurnShelf("Back");
  EXPECT_FALSE(Heard("turn"));
  Shelf().ShowHideToggle();
  TurnShelf();
  EXPECT_FALSE(Thing("ShelfDuck").IsActive());
  EXPECT_EQ(Shelf().currentPage, 0);
  Shelf().ShowHideToggle();
  Shelf().ShowPageByItemIndex(6);
  Shelf().ShowPageByItemIndex(0);  // within the pause
  Wait(1);
  EXPECT_TRUE(Heard("turn"));
  EXPECT_EQ(Shelf().currentPage, 1);
  TurnShelf();
  EXPECT_TRUE(IsInFront("ShelfBoat"));
}

TEST_F(Showroom, AListGoesOneStepAtATimeUntilItsLastItemShows) {
  Go("Screen");
  Go("ParadeNext");
  Wait(0.5f);
  float middle = Position("Parade").x;
  for (auto shown : {"ParadeBoat", "ParadeCar", "ParadeKite", "ParadeKite"}) {
    EXPECT_NEAR(Position(shown).x, middle, 0.01f) << shown;
    Tap("ParadeNext");
    Wait(1.5f);
  }
  Pause();
  Wait(0.5f);
  EXPECT_NEAR(Position("ParadeKite").x, middle, 0.01f);
  EXPECT_GT(Position("ParadeDuck").y, 100);
  auto& list = *Thing("Parade").transform.Find("RUNTIME LIST");
  ASSERT_EQ(list.ChildCount(), 5);
  EXPECT_EQ(Picture(list.Child(0)), "cubby-sky");
  EXPECT_EQ(Picture(list.Child(1)), "cubby-honey");
}

TEST_F(BookCorner, BookTurnsOnePageAtATimeAndRoundOnlyWithALoop) {
  for (auto [knob, loops, open] : {std::tuple{"Back", false, "Page1"},
                                   {"Back", true, "Page6"},
                                   {"Next", false, "Page6"},
                                   {"Next", true, "Page1"},
                                   {"Next", false, "Page2"}}) {
    Get<Extensions::TYEScroller>("PictureBook").loop = loops;
    Tap(Text("PictureBook/", knob));
    Tap(Text("PictureBook/", knob));
    Wait(0.6f);
    EXPECT_EQ(OpenPages(), open);
    EXPECT_NEAR(Position(open).x, Position("PictureBook").x, 0.01f);
  }
}

TEST_F(BookCorner, BookThatIsLeftInMidSlideLiesOpenAtTheNextPage) {
  Tap("PictureBook/Next");
  ASSERT_EQ(OpenPages(), "Page1Page2");
  Restart();
  Wait(0.5f);
  EXPECT_EQ(OpenPages(), "Page2");
  EXPECT_NEAR(Position("Page2").x, Position("PictureBook").x, 0.01f);
}

}
