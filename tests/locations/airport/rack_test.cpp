/*
 * Checks how the security room's rack holds things: suitcases are turned and shrunk on it, a hat
 * is tilted, and both regain their usual shape when taken down. A thing that is no suitcase must
 * not stay on the upper place.
 */
#include "core/toys/draggable.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class Rack : public PlayedApp {
 protected:
  Rack() : PlayedApp("airport") { Go("Security"); }
};

TEST_F(Rack, SuitcasesLieOnTheirSidesAndSmallerAboveAlsoAfterARestart) {
  Carry("SunHat", "Rack/LeftPlace");
  Carry("SuitcasePlum", "Rack/BagPlace");
  // The second pass finds the pose after a restart, without anything being carried again.
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    if (isRestarted) Restart();
    Go("Security");
    Wait(1);
    auto& suitcase = Thing("SuitcasePlum").transform;
    EXPECT_TRUE(IsIn("SuitcasePlum", "Rack/BagPlace"));
    EXPECT_NEAR(suitcase.Angle(), 270, 0.1f);
    EXPECT_NEAR(suitcase.LocalScale().x, 0.72f, 0.001f);
    EXPECT_NEAR(Thing("SunHat/Sprites").transform.Angle(), 14, 0.1f);
  }
  Carry("SuitcasePlum", At(10, 0.6f));
  Carry("SunHat", At(12, 0.6f));
  Wait(1);
  EXPECT_NEAR(Thing("SuitcasePlum").transform.LocalScale().x, 1, 0.001f);
  EXPECT_NEAR(Thing("SuitcasePlum").transform.Angle(), 0, 0.1f);
  EXPECT_NEAR(Thing("SunHat/Sprites").transform.Angle(), 0, 0.1f);
}

TEST_F(Rack, NothingButSuitcasesStaysAbove) {
  auto& book = Put("toys/any", At(10, 1), "Book");
  // With the suitcase's own tags the book cannot be refused for its tags, so something else has to
  // turn it away.
  Get<Core::TYDraggableObject>(book).socketTags = Get<Core::TYDraggableObject>("SuitcasePlum").socketTags;
  Wait(0.5f);
  Carry(book, "Rack/BagPlace");
  Wait(2);
  EXPECT_FALSE(IsIn(book, "Rack/BagPlace"));
  // The book must not keep the 0.72 that things on this place are shrunk to.
  EXPECT_NEAR(book.transform.LocalScale().x, 1, 0.001f);
  EXPECT_TRUE(CanTouch(book));
}

}
