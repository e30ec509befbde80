/*
 * Drives the school's classroom, logo, podium and yard with taps, drags and waits, and checks what
 * is then seen, heard and touchable. Tests on Classroom start in that room through its
 * constructor, while those on School first go to their own place. Some loops run one body twice,
 * once to its natural end and once cut short by a restart, so the second pass also starts from
 * what the first left behind.
 */
#include "engine/drawing/sprite_renderer.h"
#include "tests/fixtures/school.h"

namespace Tillory::Test {

class Classroom : public School {
 protected:
  Classroom() { Go("Classroom"); }
};

TEST_F(Classroom, TheProjectorShowsAnimalsUntilItIsSwitchedOffOrTheGameIsLeft) {
  auto slide = [] { return Thing("Slide").IsActive() ? Picture("Slide") : "none"; };
  Tap("SlideProjector");
  Wait(1);
  EXPECT_EQ(slide(), "none");
  EXPECT_FALSE(CanTouch("SlideProjector"));
  Wait(1.1f);
  EXPECT_EQ(slide(), "slide-elephant");
  // The elephant lies between the duck and the owl, so right, left, left, right gives owl,
  // elephant, duck, elephant. The loop has to end on the elephant, whose sound is asked for next.
  for (auto [arrow, picture] : {std::pair{"RightArrow", "slide-owl"},
                                {"LeftArrow", "slide-elephant"},
                                {"LeftArrow", "slide-duck"},
                                {"RightArrow", "slide-elephant"}}) {
    Tap(arrow);
    EXPECT_EQ(slide(), picture);
  }
  Sounds();
  Tap("Listen");
  EXPECT_TRUE(Heard("elephant"));
  // Leaves the elephant, so that its return after the pause shows that the projector begins anew
  // and does not keep the last slide.
  Tap("RightArrow");

  for (bool isRestart : {false, true}) {
    isRestart ? Restart() : Pause();
    EXPECT_EQ(slide(), "none");
    EXPECT_EQ(Picture("SlideProjector"), "projector");
    Tap("SlideProjector");
    Wait(2.1f);
    EXPECT_EQ(slide(), "slide-elephant");
  }
  Tap("SlideProjector");
  EXPECT_EQ(slide(), "none");
  Wait(2);
  EXPECT_TRUE(CanTouch("SlideProjector"));
}

TEST_F(Classroom, ATestHasOneMarkInTheColourOfThePen) {
  // One digit each for blue, red and yellow, in that order: "010" is the red mark alone. An old
  // mark left standing would turn the blue pen's "100" into "110".
  auto marks = [] {
    std::string shown;
    for (auto mark : {"BlueGrade", "RedGrade", "YellowGrade"}) shown += Thing(mark).IsActive() ? '1' : '0';
    return shown;
  };
  EXPECT_EQ(marks(), "000");
  for (auto [pen, shown] : {std::pair{"RedPen", "010"}, {"BluePen", "100"}, {"YellowPen", "001"}}) {
    Hold(pen, "Paper", 0.2f);
    EXPECT_EQ(marks(), shown);
  }
  Restart();
  EXPECT_EQ(marks(), "001");
}

TEST_F(Classroom, TheSkeletonPlaysOneFilmAndThenStandsStill) {
  auto isStill = [] { return Picture("Bones") == "still"; };
  EXPECT_TRUE(isStill());
  // Odd rounds restart while the film runs, even ones let it end. Both must come to rest within 4
  // seconds, and the next round's tap relies on that.
  for (int i = 0; i < 8; ++i) {
    Tap("Bones");
    EXPECT_FALSE(isStill());
    EXPECT_FALSE(CanTouch("Bones"));
    if (i % 2 == 1) Restart();
    EXPECT_TRUE(WaitUntil([&] { return isStill() && CanTouch("Bones"); }, 4));
  }
}

// The metronome's arm, the planets and the loudspeakers go until the next tap, and are at rest after a restart.
TEST_F(Classroom, WhatOneTapSetsGoingTheNextOneEnds) {
  auto pose = [](std::string_view part) {
    auto& it = Thing(part).transform;
    return std::tuple{it.LocalAngle(), it.Position().x, it.LocalScale().x};
  };
  for (auto [prop, part] :
       {std::pair{"Metronome", "Metronome/Arm"}, {"SolarSystem", "Earth/Picture"}, {"Speakers", "Speakers/Left"}}) {
    SCOPED_TRACE(prop);
    auto rest = pose(part);
    Tap(prop);
    Wait(0.6f);
    // Two samples are needed: the first shows that the part has left its rest, the second, 0.2
    // seconds later, that it is still going.
    auto moving = pose(part);
    EXPECT_NE(moving, rest);
    Wait(0.2f);
    EXPECT_NE(pose(part), moving);
    Tap(prop);
    Wait(0.6f);
    // The second tap need not bring the part back to its rest; it is enough that half a second
    // changes nothing.
    auto ended = pose(part);
    Wait(0.5f);
    EXPECT_EQ(pose(part), ended);
    Tap(prop);
    Wait(0.6f);
    Restart();
    EXPECT_EQ(pose(part), rest);
  }
}

TEST_F(Classroom, ANoteRingsOnceUntilItsColourHasFaded) {
  auto colour = [] { return Get<SpriteRenderer>("Note3").color; };
  Color ink = colour();
  for (bool isRestart : {false, true}) {
    SCOPED_TRACE(isRestart);
    Sounds();
    Tap("Note3");
    EXPECT_EQ(Sounds(), "low-e ");
    EXPECT_NE(colour(), ink);
    EXPECT_FALSE(CanTouch("Note3"));
    EXPECT_TRUE(CanTouch("Note4"));
    // The colour gets 3.5 seconds to fade back by itself, but a restart must bring it back with no
    // wait at all.
    isRestart ? Restart() : Wait(3.5f);
    EXPECT_EQ(colour(), ink);
    EXPECT_TRUE(CanTouch("Note3"));
  }
}

TEST_F(School, TheLogoBouncesAndIsItselfAgain) {
  Go("Logo/Logo");
  auto size = [] { return Thing("Logo/Logo").transform.LocalScale().x; };
  for (bool isRestart : {false, true}) {
    Tap("Logo/Logo");
    EXPECT_TRUE(WaitUntil([&] { return size() > 1.1f; }, 0.3f));
    EXPECT_FALSE(CanTouch("Logo/Logo"));
    isRestart ? Restart() : Wait(0.7f);
    EXPECT_EQ(size(), 1);
    EXPECT_TRUE(CanTouch("Logo/Logo"));
  }
}

TEST_F(School, AFanfareGreetsWhoeverStepsOntoThePodiumOnce) {
  Go("FirstStep");
  PutPerson(CharacterBodyType::Child, CharacterGender::Female, At(11, 0.6f), "Winner");
  Wait(0.5f);
  Carry("Winner", "FirstStep/Place");
  Wait(0.5f);
  EXPECT_TRUE(Heard("fanfare"));
  Sounds();
  Restart();
  Wait(1);
  LookAway();
  Go("FirstStep");
  Wait(1);
  // Silence proves something only if the child is still on the podium after the restart.
  EXPECT_TRUE(IsIn("Winner", "FirstStep"));
  EXPECT_FALSE(Heard("fanfare"));
}

TEST_F(School, ABallSwingsAsLongAsSomebodyStandsBesideIt) {
  Go("Yard");
  // Compares two angles 0.13 seconds apart, so each call also lets that much time pass.
  auto swings = [this] {
    float angle = Thing("Rope").transform.LocalAngle();
    Wait(0.13f);
    return Thing("Rope").transform.LocalAngle() != angle;
  };
  EXPECT_FALSE(swings());
  PutPerson(CharacterBodyType::Child, CharacterGender::Female, At(-10, 0.6f), "First");
  PutPerson(CharacterBodyType::Child, CharacterGender::Male, At(-9, 0.6f), "Second");
  Wait(0.5f);
  Carry("First", "LeftMat/Place");
  Carry("Second", "RightMat/Place");
  Wait(1);
  EXPECT_TRUE(swings());
  Restart();
  Wait(1);
  EXPECT_TRUE(swings());
  Carry("First", At(-9, 0.6f));
  EXPECT_TRUE(swings());
  Carry("Second", At(-8, 0.6f));
  Wait(0.2f);
  EXPECT_FALSE(swings());
  EXPECT_NEAR(Thing("Rope").transform.LocalAngle(), 0, 0.01f);
}

}
