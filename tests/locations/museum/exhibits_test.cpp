/*
 * Checks the museum's exhibits: drawings on a cave wall, stick men, a volcano, a projector and a
 * gramophone. Drawings are counted by their enabled renderers, since they exist all along and are
 * merely switched on and off. Pauses and restarts show what is kept and what is cleared.
 */
#include "locations/museum/exhibits.h"

#include "engine/physics/collider.h"
#include "tests/fixtures/museum.h"

namespace Tillory::Test {
using namespace Custom;

class Exhibits : public Museum {
 protected:
  static int Shown(const Which& drawings) {
    return static_cast<int>(std::ranges::count_if(Thing(drawings).GetComponentsBelow<SpriteRenderer>(true),
                                                  [](auto& each) { return each->IsEnabled(); }));
  }
};

TEST_F(Exhibits, AChalkDrawsOnTheWallAndNothingElseDoes) {
  Go("StoneAge");
  Hold("Axe", Position("CaveWall"), 1);
  EXPECT_EQ(Shown("CaveWall"), 1) << "the mammoth that was there";
  Keep("BlueChalk", Position("CaveWall") + Vector2{1.4f, 0.2f});
  Wait(2.5f);
  EXPECT_EQ(Shown("CaveWall/Blue"), 3);
  // The chalk is held 1.4 to the right, but the drawing is limited to 1.2, the edge of the
  // drawable part.
  EXPECT_NEAR(Position("CaveWall/Blue/Drawing1").x, Position("CaveWall").x + 1.2f, 0.001f) << "not on the rock";
  EXPECT_TRUE(Heard("chalk"));
  LetGo(), Wait(2);
  EXPECT_EQ(Shown("CaveWall/Blue"), 3);
  EXPECT_NEAR(std::remainder(Thing("BlueChalk/Sprites").transform.LocalEulerAngles().z, 360.f), 0, 0.1f);
  Restart(), Go("StoneAge");
  EXPECT_EQ(Shown("CaveWall/Blue"), 3);
  // Eight more seconds would add many drawings at the earlier pace of three in 2.5 seconds, so old
  // ones must go as new ones come.
  Hold("BlueChalk", Position("CaveWall"), 8);
  EXPECT_LT(Shown("CaveWall/Blue"), 5) << "the oldest ones fade";
  EXPECT_EQ(Shown("CaveWall/Red"), 1);
}

TEST_F(Exhibits, StickMenComeOneByOneAndAreGoneWithTheNextSave) {
  Go("StoneAge");
  Tap("StickMen");
  EXPECT_EQ(Shown("StickMen"), 1);
  // Far more taps than there are men: the count stops at six and does not start over.
  for (int i = 0; i < 60; ++i) Tap("StickMen");
  EXPECT_EQ(Shown("StickMen"), 6);
  Pause();
  EXPECT_EQ(Shown("StickMen"), 0);
}

TEST_F(Exhibits, TheVolcanoRestsAfterAnEruptionUnlessTheGameIsLeft) {
  Go("StoneAge");
  for (bool isLeft : {false, true}) {
    Tap("Volcano"), Wait(1);
    EXPECT_TRUE(Heard("eruption"));
    EXPECT_GT(Get<ParticleSystem>("Volcano").Particles().size(), 10u);
    EXPECT_FALSE(Get<Collider>("Volcano").IsEnabled());
    // The volcano can be touched again after its rest of about three seconds, or at once when the
    // game is paused, which also clears its particles.
    isLeft ? Pause() : Wait(3.2f);
    EXPECT_TRUE(Get<Collider>("Volcano").IsEnabled());
  }
  EXPECT_EQ(Get<ParticleSystem>("Volcano").Particles().size(), 0u);
}

TEST_F(Exhibits, TheProjectorShowsOneSlideAtATime) {
  Go("Knights");
  Tap("Projector");
  EXPECT_EQ(Picture("Screen/Slides"), "slide-castle");
  Wait(2);
  EXPECT_EQ(Picture("Screen/Slides"), "slide-dragon");
  // The projector is still on after the restart but begins with its first slide again. Sampled
  // every two seconds, four slides pass before the castle returns.
  Restart(), Go("Projector"), Wait(0.1f);
  std::vector<std::string> seen;
  for (int i = 0; i < 5; ++i, Wait(2)) {
    seen.push_back(Picture("Screen/Slides"));
    EXPECT_EQ(Thing("Screen").GetComponentsBelow<SpriteRenderer>().size(), 2u) << "the screen itself, and one slide";
  }
  EXPECT_EQ(seen,
            (std::vector<std::string>{"slide-castle", "slide-dragon", "slide-horse", "slide-cup", "slide-castle"}));
  Tap("Projector"), Wait(3);
  EXPECT_EQ(Picture("Screen/Slides"), "");
  EXPECT_TRUE(Thing("Screen/Idle").IsActive());
}

TEST_F(Exhibits, TheGramophonePlaysOnWhenItIsPressedAgain) {
  // Reading the sounds here discards what was heard on the way in. The tune appears once in the
  // result, so the second press neither stops it nor starts it anew.
  Go("Gramophone"), Sounds();
  Tap("Gramophone"), Wait(1), Tap("Gramophone");
  EXPECT_EQ(Sounds(), "switch-on voyage switch-on ");
}

}
