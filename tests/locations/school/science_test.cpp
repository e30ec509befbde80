/*
 * Tries out the laboratory's burner, volcano, coil, robot and grow lamp, which the constructor of
 * Science puts in view. Most checks depend on elapsed time: a test starts something, looks shortly
 * before it should end and again shortly after. Restarts, pauses and leaving the room are put in
 * the middle of such a process, to see that it stops there and can be started again.
 */
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/garden/seed_hole.h"
#include "tests/fixtures/school.h"

namespace Tillory::Test {

class Science : public School {
 protected:
  Science() { Go("Laboratory"); }

  static bool Plays(const Which& effect) {
    return Get<TYEInstantiateParticleSystem>(effect).ParticleSystem()->IsPlaying();
  }
  // The comparison is exact, so a jug counts as upright only when its angle is back at 0 and not
  // merely close to it.
  static bool IsTipped(const Which& jug) { return Thing(jug).transform.LocalAngle() != 0; }
};

// ---- The burner

TEST_F(Science, EachVialBoilsForFourSecondsAndGoesOffInItsOwnWay) {
  // The rainbow has no particle effect: its null stands for the arc, which is expected just when
  // effect is null, and keeps Plays from being asked.
  struct {
    const char *vial, *boils, *effect;
    bool cracks;
  } vials[] = {{"RoseVial", "Boiling", "hearts", false},
               {"VioletVial", "Boiling", "violet", true},
               {"RainbowVial", "BoilingRainbow", nullptr, false}};
  Tap("Fire");
  for (auto [vial, boils, effect, cracks] : vials) {
    SCOPED_TRACE(vial);
    Carry(vial, "Bowl");
    // The four seconds are bracketed: at 3.5 the vial still boils and nothing has cracked, at 4.5
    // the boiling is over and the effect has come.
    Wait(3.5f);
    EXPECT_TRUE(Shows(boils));
    EXPECT_FALSE(Shows("Cracks"));
    Wait(1);
    EXPECT_FALSE(Shows(boils));
    EXPECT_EQ(Shows("Cracks"), cracks);
    EXPECT_EQ(Get<SpriteRenderer>("Rainbow/Arc").IsEnabled(), !effect);
    if (effect) EXPECT_TRUE(Plays(effect));
    Wait(4);
    EXPECT_FALSE(Shows("Cracks"));
    Carry(vial, At(-11, 0.6f));
  }
}

TEST_F(Science, AVialWaitsForTheFireAndIsSafeWhenThatGoesOut) {
  Carry("LeafVial", "Bowl");
  // Longer than a whole boil, so a vial that counted its time without fire would have gone off by
  // now.
  Wait(5);
  EXPECT_FALSE(Shows("Boiling") || Plays("leaves"));
  Tap("Fire");
  EXPECT_TRUE(Shows("Boiling"));
  Tap("Fire");
  EXPECT_FALSE(Shows("Boiling"));
  Wait(5);
  EXPECT_FALSE(Plays("leaves"));

  Tap("Fire");
  Wait(1);
  Restart();
  EXPECT_FALSE(Shows("Boiling") || Plays("Fire/Flame"));
  EXPECT_EQ(Picture("Fire"), "burner-off");
  // The vial has lain in the bowl all along, so lighting the fire is enough to boil it after a
  // restart that broke off the last boil.
  Tap("Fire");
  Wait(4.5f);
  EXPECT_TRUE(Plays("leaves"));
}

// ---- The volcano

TEST_F(Science, AJugThatPoursMakesTheVolcanoEruptForTenSeconds) {
  // The jug stays in the hand until LetGo, as it is tipped only while it is held over the crater.
  Keep("VolcanoJug", "Crater");
  EXPECT_TRUE(IsTipped("VolcanoJug") && Heard("pour"));
  LetGo();
  EXPECT_FALSE(IsTipped("VolcanoJug"));
  ASSERT_TRUE(WaitUntil([] { return Plays("Burst"); }, 4));
  Hold("VolcanoJug", "Crater", 0.5f);
  EXPECT_FALSE(Heard("pour pour")) << "it is erupting";
  // Half a second has gone by since the burst, so the lava is checked at about 8.5 seconds and its
  // end at about 10.5, on either side of ten.
  Wait(8);
  EXPECT_TRUE(Shows("Lava5"));
  Wait(2);
  EXPECT_TRUE(Shows("Lava/Quiet"));
  EXPECT_FALSE(Shows("Lava5"));
}

TEST_F(Science, APauseFindsTheVolcanoAtRest) {
  Hold("VolcanoJug", "Crater", 0.2f);
  Wait(5);
  EXPECT_TRUE(Plays("Burst"));
  Pause();
  EXPECT_FALSE(Plays("Burst") || Shows("Lava5"));
  // Outlasts a whole eruption, so anything the pause had merely put off would show up here.
  Wait(11);
  EXPECT_FALSE(Plays("Bubbles"));
  Hold("VolcanoJug", "Crater", 0.2f);
  EXPECT_TRUE(WaitUntil([] { return Plays("Burst"); }, 4));
}

TEST_F(Science, OneJugPoursAtATimeAndBothCanBeMovedAfterwards) {
  Put("science/volcano-jug", At(-9, 0.6f), "VolcanoJug2");
  Wait(0.5f);
  Keep("VolcanoJug", "Crater");
  // Both jugs are now held over the crater at once, and the one that came first keeps its turn.
  Keep("VolcanoJug2", "Crater");
  EXPECT_TRUE(IsTipped("VolcanoJug"));
  EXPECT_FALSE(IsTipped("VolcanoJug2"));
  LetGo();
  for (auto* jug : {"VolcanoJug", "VolcanoJug2"}) {
    SCOPED_TRACE(jug);
    EXPECT_FALSE(Get<TYDraggableObject>(jug).lockPosition || IsTipped(jug));
    Carry(jug, At(-5, 0.6f));
    EXPECT_NEAR(Position(jug).x, At(-5, 0).x, 0.1f);
  }
}

// ---- The coil

TEST_F(Science, WhileTheCoilIsHeldAllHairStandsOnEndButThatUnderAHat) {
  Carry("WizardHat", "CH_SchoolChemist");
  auto& coil = Get<TYClickableObject>("TeslaCoil");
  Tap("TeslaCoil");
  EXPECT_TRUE(Heard("zap"));
  // Finds the raised hair by the end of its sprite's name and gives an empty reference if there is
  // none, which the checks below read as false.
  auto hairOf = [](const char* name) {
    Ref<SpriteRenderer> found;
    for (auto& picture : Person(name).GetComponentsBelow<SpriteRenderer>()) {
      if (picture->sprite && picture->sprite->name.ends_with("hair-on-end")) found = picture;
    }
    return found;
  };
  auto* people = "CH_SchoolScienceTeacher";
  EXPECT_FALSE(hairOf(people));
  for (int times = 0; times < 2; ++times) {
    coil.PointerDown(coil.WorldPosition());
    for (int frame = 0; frame < 5; ++frame) coil.PointerHold(coil.WorldPosition(), 0);
    ASSERT_TRUE(hairOf(people) && hairOf("CH_SchoolInventor"));
    EXPECT_EQ(hairOf(people)->color, Person(people).visualData.hairRenderer->color);
    EXPECT_FALSE(hairOf("CH_SchoolChemist"));
    // The first round ends by lifting the finger, the second by leaving the room with the coil
    // still pressed. Both must take the hair off the people and put it back in its holder.
    times == 0 ? coil.PointerUp(coil.WorldPosition()) : Go("Classroom");
    EXPECT_FALSE(hairOf(people) || hairOf("CH_SchoolInventor"));
    EXPECT_TRUE(IsIn("Hair1", "CoilHairs"));
    EXPECT_FALSE(Shows("Bolts1"));
  }
}

// ---- The robot

TEST_F(Science, TheRobotBringsItsPartsToLifeAlsoAfterARestart) {
  auto runs = [](const char* part) { return Get<TYEObjectAnimation>(part).isPlaying; };
  Carry("RobotHead_170_box", "RobotBody/Head");
  Carry("RobotHand_claw", "RobotBody/LeftHand");
  Carry("RobotHand_bubbles", "RobotBody/RightHand");
  Wait(0.5f);
  EXPECT_TRUE(Heard("clack"));
  // The second pass puts nothing in again: the parts must start by themselves after the restart,
  // and the left hand must still be mirrored.
  for (bool isAnew : {false, true}) {
    SCOPED_TRACE(isAnew);
    if (isAnew) Restart();
    EXPECT_TRUE(runs("RobotHead_170_box") && runs("RobotHand_claw") && Plays("RobotHand_bubbles"));
    EXPECT_LT(Thing("RobotHand_claw").transform.LocalScale().x, 0) << "a left hand is seen in a mirror";
  }
  Carry("RobotHead_170_box", At(7, 0.6f));
  Carry("RobotHand_claw", At(6, 0.6f));
  EXPECT_FALSE(runs("RobotHead_170_box") || runs("RobotHand_claw"));
  EXPECT_EQ(Thing("RobotHand_claw").transform.LocalScale().x, 1);
  EXPECT_NEAR(Thing("RobotHand_claw").transform.LocalAngle(), 0, 0.01f);

  Carry("RobotHead_171_others", "RobotBody/Head");
  Wait(0.5f);
  EXPECT_TRUE(Plays("RobotBody/Sparks"));
  Carry("RobotHead_171_others", At(7, 0.6f));
  EXPECT_FALSE(Plays("RobotBody/Sparks"));
}

// ---- The grow lamp

TEST_F(Science, APotIsSownAndWateredInTheLightOfTheLamp) {
  auto& hole = Get<TYESeedHole>("GrowPot");
  // The lamp is still off, so the same tulips over the same hole must not be planted. Once it is
  // lit, they are.
  Hold("Tulips", Position(hole) + Vector2{0.3f, 0.5f}, 0.5f);
  Wait(3);
  EXPECT_FALSE(hole.hasPlant);
  Tap("GrowLamp");
  Carry("Tulips", hole);
  ASSERT_TRUE(WaitUntil([&] { return hole.hasPlant; }, 6));
  Hold("Can", Position(hole) + Vector2{0.92f, 1}, 5);
  EXPECT_TRUE(hole.isGrown);
  Carry("GrowPot", At(17, 0.6f));
  EXPECT_TRUE(CanTouch("GrowPot"));
}

}
