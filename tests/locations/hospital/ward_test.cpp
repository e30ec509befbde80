/*
 * Covers the ward: an oxygen mask, a tilting bed with its screen, a drip, a monitor with probes,
 * and the places for gowns, crutches and measuring. Each group has a fixture on top of the common
 * one, whose helpers turn the scene into one answer such as an angle, a picture or a fill level.
 * Some of these helpers also expect that two signs of the same state agree. Most cases move a
 * patient or a toy, wait for the reaction and then look, often again after a restart or after the
 * place was out of sight. The waits matter, since many checks are about what happens during or
 * after a movement.
 */
#include "core/sound/audio_controller.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/effects/line_renderer.h"
#include "engine/machines/state_machine.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "extensions/household/oxygen_mask.h"
#include "locations/hospital/medical_bed.h"
#include "tests/fixtures/hospital.h"

namespace Tillory::Test {

class Ward : public Hospital {
 protected:
  Ward() { Go("Ward"); }

  static bool IsAt(const Which& thing, Vector2 place) { return Distance(Position(thing), place) < 0.02f; }
};

// ---- The oxygen mask

static constexpr auto theo = "CH_HospitalTheo", ada = "CH_HospitalAda";

class OxygenMask : public Ward {
 protected:
  // Goes by the mask's position and also expects isEquiped to agree, so a call that returns false
  // still checks something.
  static bool IsOnFace(const char* who) {
    bool isThere = IsAt("Hook/Mask", Person(who).socketData.mouth->WorldPosition());
    EXPECT_EQ(Get<Custom::TYCHospitalMask>("MaskBed/Oxygen").isEquiped, isThere);
    return isThere;
  }
  static bool Hangs() { return IsAt("Hook/Mask", Position("MaskBed/Oxygen/Rest")); }
};

TEST_F(OxygenMask, WhoLiesInBedBreathesUntilItIsTakenOffOrTheyGetUp) {
  // The first round takes the mask off and leaves him in bed; the second takes him away, which the
  // last step after the loop relies on.
  for (bool getsUp : {false, true}) {
    SCOPED_TRACE(getsUp);
    Carry("Hook/Mask", "MaskBed/Place/Mouth");
    Wait(1.5f);
    EXPECT_TRUE(IsOnFace(theo));
    EXPECT_TRUE(IsSounding("MaskBed/Oxygen"));
    if (getsUp)
      Carry(theo, At(-9, 0.6f));
    else
      Carry("Hook/Mask", At(-13, 5));
    Wait(1);
    EXPECT_TRUE(Hangs());
    EXPECT_FALSE(IsSounding("MaskBed/Oxygen"));
  }
  Carry("Hook/Mask", "MaskBed/Place/Mouth");  // nobody is there now
  Wait(1);
  EXPECT_TRUE(Hangs());
}

TEST_F(OxygenMask, GoesOnWhereverItIsLetGoOnTheFace) {
  for (float up : {0.3f, -0.3f}) {
    SCOPED_TRACE(up);
    // About 0.32 from the mouth, while IsAt allows 0.02, so the mask has to cover the rest of the
    // way by itself.
    Carry("Hook/Mask", Person(theo).socketData.mouth->WorldPosition() + Vector2{-0.1f, up});
    Wait(1);
    EXPECT_TRUE(IsOnFace(theo));
  }
}

TEST_F(OxygenMask, StaysOnTheFaceOfWhoWasOutOfSight) {
  Carry("Hook/Mask", "MaskBed/Place/Mouth");
  Wait(1);
  LookAway();
  ASSERT_TRUE(Person(theo).IsInMenu());
  Go("MaskBed");
  Wait(1);
  EXPECT_TRUE(IsOnFace(theo));
}

TEST_F(OxygenMask, HangsSilentlyAfterARestart) {
  Carry("Hook/Mask", "MaskBed/Place/Mouth");
  Wait(1.5f);
  Restart();
  Go("Ward");
  Wait(1);
  EXPECT_TRUE(Hangs());
  EXPECT_FALSE(IsSounding("MaskBed/Oxygen"));
  // Putting it on again shows that the restart left the mask usable and not just hanging.
  Carry("Hook/Mask", "MaskBed/Place/Mouth");
  Wait(1.5f);
  EXPECT_TRUE(IsOnFace(theo));
}

TEST_F(OxygenMask, StaysWithinItsBoxAndSoDoesItsTube) {
  auto& mask = Get<Custom::TYCHospitalMask>("MaskBed/Oxygen");
  SceneObject& toy = Thing("Hook/Mask");
  Keep(toy, At(-8, 9));
  Wait(1);
  // The box is centred at an offset from the rest, so its upper right corner is the offset plus
  // half the size. With an offset of 1 and a length of 4, that is 1 + 4 / 2 = 3 from the rest.
  Vector2 corner =
      Position("MaskBed/Oxygen/Rest") + Vector2{mask.offsetX + mask.lengthX / 2, mask.offsetY + mask.lengthY / 2};
  EXPECT_TRUE(IsAt(toy, corner));
  // The line's points are local to the mask component and have to be converted before they are
  // compared with the corner, which is in world space.
  for (Vector2 point : Get<LineRenderer>("MaskBed/Oxygen").positions)
    EXPECT_LE(mask.transform.ToWorld(point).y, corner.y + 0.01f);
  LetGo();
}

TEST_F(OxygenMask, NeedsAirFromItsBottle) {
  auto& mask = Get<Custom::TYCHospitalMask>("MaskBed/Oxygen");
  mask.SetTank(false);
  Carry("Hook/Mask", "MaskBed/Place/Mouth");
  Wait(1.5f);
  EXPECT_TRUE(IsOnFace(theo));
  EXPECT_FALSE(IsSounding("MaskBed/Oxygen"));
  // There is no wait after this: the sound has to start at once on a mask that is already worn.
  mask.SetTank(true);
  EXPECT_TRUE(IsSounding("MaskBed/Oxygen"));
}

// Built on Hospital and not on Ward, so it has to go to the stretcher itself. Unlike the mask at
// the ward's bed, this one has to stay on through a restart.
TEST_F(Hospital, TheMaskOfAnAmbulanceIsStillOnTheFaceAfterARestart) {
  Go("Stretcher");
  Carry("CH_HospitalMilo", "Stretcher/Place");
  Carry("Stretcher/Oxygen/Hook/Mask", "Stretcher/Place/Mouth");
  Wait(1.5f);
  for (bool liesThere : {true, false}) {
    SCOPED_TRACE(liesThere);
    Restart();
    Go("Stretcher");
    Wait(1);
    EXPECT_EQ(Get<Custom::TYCFireStationOxygenTank>("Stretcher/Oxygen").isEquiped, liesThere);
    Vector2 place =
        liesThere ? Person("CH_HospitalMilo").socketData.mouth->WorldPosition() : Position("Stretcher/Oxygen/Rest");
    EXPECT_LT(Distance(Position("Stretcher/Oxygen/Hook/Mask"), place), 0.02f);
    // Leaves the stretcher empty for the second round, whose restart has to find the mask back at
    // its rest.
    if (liesThere) Carry("CH_HospitalMilo", At(6, 0.6f));
    Wait(1);
  }
}

// ---- The bed that tilts

class TiltingBed : public Ward {
 protected:
  TiltingBed() { Go("TiltingBed"); }

  static float Angle() { return Get<TYSocket>("TiltingBed/Pillow/Place").LocalRotation(); }
  // 338 degrees is 22 short of a full turn. Whatever the answer, the frame's picture and the
  // table's collider have to agree with the angle.
  static bool IsTilted() {
    bool isTilted = std::abs(Angle() - 338) < 0.1f;
    EXPECT_EQ(Shows("Frames/Tilted"), isTilted);
    EXPECT_EQ(Get<Collider>("Surfaces/Table").IsEnabled(), isTilted);
    return isTilted;
  }
};

TEST_F(TiltingBed, TiltsWithWhoLiesInItAndLeavesNobodyLockedIn) {
  Tap("Frames/Flat/Down");  // for nobody it stays as it is
  Wait(1);
  EXPECT_FALSE(IsTilted());
  EXPECT_TRUE(Shows("TiltingBed/Folded"));

  Carry(ada, "TiltingBed/Pillow/Place");
  EXPECT_FALSE(Shows("TiltingBed/Folded"));
  Tap("Frames/Flat/Down");
  // Long enough for the tilt to have begun but not ended: she can't be touched now, and a second
  // later she can.
  Wait(0.2f);
  EXPECT_FALSE(CanTouch(ada));
  Wait(1);
  EXPECT_TRUE(IsTilted());
  EXPECT_TRUE(CanTouch(ada));
  Tap("Frames/Tilted/Up");
  Wait(1);
  EXPECT_FALSE(IsTilted());
}

TEST_F(TiltingBed, LiesFlatAgainWhenItIsLeftAndItsTableIsGone) {
  Carry(ada, "TiltingBed/Pillow/Place");
  Tap("Frames/Flat/Down");
  Wait(1.2f);
  Carry("GetWellTeddy", "Surfaces/Table");
  Wait(1);
  // The teddy has to be on the table first, or its absence at the end would prove nothing.
  EXPECT_TRUE(IsIn("GetWellTeddy", "Surfaces/Table"));
  // Nobody taps the frame here; her leaving is what brings the bed down flat.
  Carry(ada, At(3, 0.6f));
  Wait(2);
  EXPECT_FALSE(IsTilted());
  EXPECT_FALSE(IsIn("GetWellTeddy", "Surfaces/Table"));
}

TEST_F(TiltingBed, ComesBackAsItWas) {
  Carry(ada, "TiltingBed/Pillow/Place");
  for (float seconds : {0.f, 0.2f, 2.f}) {  // flat; on its way down; there
    SCOPED_TRACE(seconds);
    if (seconds > 0) Tap("Frames/Flat/Down");
    Wait(seconds);
    Restart();
    Go("TiltingBed");
    Wait(1.5f);
    // The round of 0.2 seconds restarts in the middle of the movement and still has to end up
    // tilted, not halfway or flat.
    EXPECT_EQ(IsTilted(), seconds > 0);
    EXPECT_TRUE(CanTouch(ada));
    // Brings the bed back to flat, from where the next round's tap has to start.
    if (seconds > 0) Tap("Frames/Tilted/Up");
    Wait(1);
  }
}

TEST_F(TiltingBed, ATapThrowsNobodyOutOfIt) {
  Carry(ada, "TiltingBed/Pillow/Place");
  // The second round shows that the bed can be tilted again after a tap on the patient has laid it
  // flat.
  for (int times = 2; times-- > 0;) {
    Tap("Frames/Flat/Down");
    Wait(1.2f);
    Tap(ada);
    Wait(1.2f);
    EXPECT_TRUE(IsIn(ada, "TiltingBed/Pillow/Place"));
    EXPECT_TRUE(CanTouch(ada));
    EXPECT_FALSE(IsTilted());
  }
}

TEST_F(TiltingBed, LiesFlatAfterARestartWithoutItsPatient) {
  Carry(ada, "TiltingBed/Pillow/Place");
  Tap("Frames/Flat/Down");
  Tap("TiltingBedCorner/Screen");
  Wait(1.2f);
  // As when another app has taken her out of the drawer.
  Get<TYSocket>("TiltingBed/Pillow/Place").ForceRemove(Person(ada).DraggableObject());
  // No wait comes before this, so the start itself has to cope with a bed that was tilted and a
  // screen that was switched on for a patient who is gone.
  Restart();
  Go("TiltingBed");
  Wait(1.5f);
  EXPECT_FALSE(IsTilted());
  EXPECT_FALSE(IsSounding("TiltingBedCorner/Screen"));
}

TEST_F(TiltingBed, StaysTiltedWhileNobodyLooksAndLocksNobodyInOnTheWay) {
  Carry(ada, "TiltingBed/Pillow/Place");
  Tap("Frames/Flat/Down");
  Wait(1.2f);
  LookAway();
  Go("TiltingBed");
  Wait(0.5f);
  EXPECT_TRUE(IsTilted());
  EXPECT_TRUE(IsIn(ada, "TiltingBed"));

  Tap("Frames/Tilted/Up");
  LookAway();  // in the middle of it
  Go("TiltingBed");
  Wait(1);
  EXPECT_FALSE(IsTilted());
  EXPECT_TRUE(CanTouch(ada));
}

TEST_F(TiltingBed, ItsScreenShowsAHeartOnlyWhileSomebodyLiesThere) {
  // Returns whether the screen hums, and expects a picture on it exactly when it does.
  auto isOn = [] {
    bool hums = IsSounding("TiltingBedCorner/Screen");
    EXPECT_EQ(Picture("Screen/Film") != "", hums);
    return hums;
  };
  Tap("TiltingBedCorner/Screen");
  Wait(0.5f);
  EXPECT_FALSE(isOn());
  Carry(ada, "TiltingBed/Pillow/Place");
  Go("Couch");  // only the screen is in sight now
  Wait(1.5f);
  // That the first tap switches it on also shows that the tap made while nobody lay there wasn't
  // remembered; otherwise this one would switch it off.
  for (bool expected : {true, false, true}) {
    Tap("TiltingBedCorner/Screen");
    Wait(0.5f);
    EXPECT_EQ(isOn(), expected);
  }
  // The last round left the screen on, so it has to go off because she leaves.
  Carry(ada, At(3, 0.6f));
  Wait(0.5f);
  EXPECT_FALSE(isOn());
}

// ---- The drip

class Drip : public Ward {
 protected:
  // Counts up as the bag empties: 0 is a full bag, and 5 is the end reached in the test below.
  static int Drained(const Which& bag) { return Get<StateMachine>(bag).GetInt("current"); }
  // Builds the path from the object's own name, so the bag can be passed in whatever form Which
  // accepts.
  static std::string Level(const Which& bag) { return Picture(std::string(Thing(bag).name) + "/Sprites/Fluid"); }
  static bool Flows() { return Shows("Drip/Tube"); }
};

TEST_F(Drip, ABagRunsDryWhileSomebodyLiesThere) {
  // He is in the bed at the start, so he has to leave before the bag is hung to show that nothing
  // flows without a patient.
  Carry(theo, At(-9, 0.6f));
  Carry("HoneyBag", "DripStand/Hook");
  Wait(5);
  EXPECT_FALSE(Flows());
  EXPECT_EQ(Drained("HoneyBag"), 0);

  Carry(theo, "MaskBed/Place");
  Wait(0.5f);
  EXPECT_TRUE(Flows());
  EXPECT_EQ(Get<LineRenderer>("Drip/Tube/Fluid").StartColor(), Get<SpriteRenderer>("HoneyBag/Sprites/Fluid").color);
  EXPECT_TRUE(CanTouch("HoneyBag"));
  Wait(8);
  // The times fit steps of about four seconds: 0.5 + 8 seconds give two steps, the 4.5 after the
  // restart one more, and the last 10 two more, which makes 5.
  EXPECT_EQ(Drained("HoneyBag"), 2);
  EXPECT_EQ(Level("HoneyBag"), "fluid-2");
  EXPECT_FALSE(CanTouch("HoneyBag"));

  Restart();
  Go("Ward");
  Wait(4.5f);
  // Goes on from the saved 2; a count that began again at 0 would be at 1 here.
  EXPECT_EQ(Drained("HoneyBag"), 3);
  Carry(theo, At(-9, 0.6f));
  Wait(5);
  EXPECT_FALSE(Flows());
  EXPECT_EQ(Drained("HoneyBag"), 3);
  Carry(theo, "MaskBed/Place");
  Wait(10);
  EXPECT_EQ(Drained("HoneyBag"), 5);
  EXPECT_EQ(Level("HoneyBag"), "fluid-5");
  // The tube's fluid turns fully transparent once the bag is empty.
  EXPECT_EQ(Get<LineRenderer>("Drip/Tube/Fluid").StartColor().a, 0);
}

TEST_F(Drip, FlowsAlsoWhenItsBagCameWhileThePatientWasOutOfSight) {
  Go("MoonPoster");  // the stand is in sight, and the bed isn't
  Wait(1.5f);
  auto& bag = Get<TYDraggableObject>("RoseBag");  // Carry would bring the bed into sight
  // Does by hand what a carry would do: the bag leaves its old socket before the hook receives it.
  bag.HoldingSocket()->Remove(bag);
  Get<TYSocket>("DripStand/Hook").Receive(bag);
  Wait(0.5f);
  // The case depends on this: the hook has to get its bag while the patient is still out of sight.
  ASSERT_TRUE(Person(theo).IsInMenu());
  Go("MaskBed");
  Wait(5);
  EXPECT_TRUE(Flows());
  EXPECT_EQ(Drained("RoseBag"), 1);
}

TEST_F(Drip, AnotherBagPushesOneOutWhichIsFullAgain) {
  Carry("RoseBag", "DripStand/Hook");
  Wait(9);
  ASSERT_EQ(Drained("RoseBag"), 2);
  Carry("LeafBag", "DripStand/Hook");
  Wait(1);
  EXPECT_TRUE(IsIn("LeafBag", "DripStand/Hook"));
  EXPECT_TRUE(IsIn("RoseBag", "BagRack/Peg1"));
  EXPECT_EQ(Drained("RoseBag"), 0);
  EXPECT_TRUE(WaitUntil([] { return CanTouch("RoseBag"); }, 40));  // what comes back stays away for a while
  // A full bag shows the first picture although its count is 0.
  EXPECT_EQ(Level("RoseBag"), "fluid-1");
}

TEST_F(Drip, ItsHookTakesOnlyBags) {
  SceneObject& clear = Put("ward/drip-bag", At(-9, 0.6f), "ClearBag");
  // Set to zeros before the bag is carried, as this is the bag that the hook has to refuse.
  clear.GetComponent<Extensions::TYEDataHolder>()->colors = {0, 0, 0, 0};
  Wait(1);
  Carry("ClearBag", Position("DripStand/Hook"));
  Wait(1);
  EXPECT_FALSE(IsIn("ClearBag", "DripStand/Hook"));
}

// ---- The monitor

class Monitor : public Ward {
 protected:
  Monitor() {
    Go("Couch");
    Carry(ada, "Couch/Seats");
    Wait(0.5f);
    // Called before the test's own steps, as it is between the two checks for a beep below, so
    // that these ask only about what came after.
    Sounds();
  }

  // Gives the first active picture in the order of this list, or an empty string when none is
  // shown. With two active at once, the later one would go unnoticed.
  static std::string Screen() {
    for (const char* picture : {"Heart", "Chest", "Head", "Legs", "Lunch", "Baby"}) {
      if (Thing(std::string("Monitor/") + picture).IsActiveSelf()) return picture;
    }
    return "";
  }
  static Vector2 Neck(float up) { return Person(ada).socketData.outfit->WorldPosition() + Vector2{0, up}; }
};

TEST_F(Monitor, EachProbeShowsWhatItFinds) {
  struct Case {
    const char *probe, *picture;
    float height;  // from the neck
    bool hums;
  };
  // Rows that leave out the last value get false for hums. The lens probe appears three times, as
  // its picture depends on the height: head at 0.75, chest at -0.3 and legs at -0.9.
  for (auto [probe, picture, height, hums] : {Case{"HeartProbe", "Heart", -0.3f, true},
                                              {"LensProbe", "Chest", -0.3f},
                                              {"LensProbe", "Legs", -0.9f},
                                              {"LensProbe", "Head", 0.75f},
                                              {"BellyProbe", "Lunch", -0.5f, true}}) {
    SCOPED_TRACE(Text(probe, " ", picture));
    Vector2 home = Position(probe);
    Keep(probe, Neck(height));
    Wait(0.5f);
    EXPECT_EQ(Screen(), picture);
    EXPECT_EQ(IsSounding("Monitor"), hums);
    EXPECT_TRUE(Heard("beep"));
    // The probe stays where it is for the next second, in which the beep must not come again.
    Sounds();
    Wait(1);
    EXPECT_FALSE(Heard("beep"));
    LetGo();
    Wait(0.5f);
    EXPECT_EQ(Screen(), "");
    EXPECT_FALSE(IsSounding("Monitor"));
    EXPECT_TRUE(IsAt(probe, home));
    for (const char* each : {"HeartProbe", "LensProbe", "BellyProbe"}) EXPECT_TRUE(CanTouch(each)) << each;
  }
}

TEST_F(Monitor, ShowsABabyInARoundBelly) {
  // The belly is marked by a variable on the toy in her outfit socket, so she has to be wearing
  // one. At the same height the probe shows "Lunch" without it.
  auto& coat = *Person(ada).socketData.outfit->FirstToy();
  coat.object.AddComponent<StateMachine>().Variables().push_back(
      {.name = "preg", .kind = VariableKind::Bool, .value = {.number = 1}});
  Keep("BellyProbe", Neck(-0.5f));
  Wait(0.5f);
  EXPECT_EQ(Screen(), "Baby");
  LetGo();
}

TEST_F(Monitor, ASaveWhileAProbeIsHeldLeavesAllOfThemFree) {
  Vector2 home = Position("HeartProbe");
  Keep("HeartProbe", Neck(-0.3f));
  Wait(0.5f);
  // The probe is still held here, and while one is in use the others can't be touched. That lock
  // must not outlast the restart.
  Restart();
  Go("Couch");
  Wait(1);
  for (const char* each : {"HeartProbe", "LensProbe", "BellyProbe"}) EXPECT_TRUE(CanTouch(each)) << each;
  EXPECT_TRUE(IsAt("HeartProbe", home));
  EXPECT_EQ(Screen(), "");
}

TEST_F(Monitor, OnlyOneProbeIsInUseAtATime) {
  Keep("HeartProbe", Neck(-0.3f));
  Wait(0.5f);
  EXPECT_FALSE(CanTouch("LensProbe"));
  EXPECT_EQ(Screen(), "Heart");
  LetGo();
}

// ---- Places that do a little more

TEST_F(Ward, WhoLiesDownLosesTheirShampoo) {
  Carry(theo, At(-9, 0.6f));
  for (const char* place : {"MaskBed/Place", "TiltingBed/Pillow/Place"}) {
    SCOPED_TRACE(place);
    // In the second round he gets the foam while lying in the first bed and still has it half a
    // second later. It is being laid down that removes it, not lying there.
    Person(theo).addShampoo(Resources::Load<SceneObject>("washing/foam"), {}, 100);
    Wait(0.5f);
    ASSERT_TRUE(Person(theo).hasShampooPS());
    Carry(theo, place);
    Wait(0.5f);
    EXPECT_FALSE(Person(theo).hasShampooPS());
  }
}

TEST_F(Ward, GownsLieOnOneAnother) {
  Go("Cupboard");
  Carry("HeartGown", "Cupboard/Left");
  Wait(1);
  // Listed from the bottom up, with the gown that was just added on top.
  std::vector<const char*> pile{"StarGown", "DuckGown", "HeartGown"};
  auto rises = [&] { return std::ranges::is_sorted(pile, {}, [](auto gown) { return Position(gown).y; }); };
  EXPECT_TRUE(rises());
  Carry("Scrubs", "Cupboard/Left");  // it is full
  Wait(1);
  EXPECT_FALSE(IsIn("Scrubs", "Cupboard/Left"));
  float middle = Position("DuckGown").y;
  Carry("DuckGown", At(14, 0.6f));
  Wait(1);
  // With the middle gown gone, the top one has to sink to the height where that one lay.
  EXPECT_NEAR(Position("HeartGown").y, middle, 0.03f);
}

TEST_F(Ward, WhoIsMeasuredStandsAsideOnceAndNotAgainAfterEachStart) {
  Carry(ada, "HeightChart/Place");
  Wait(0.5f);
  Vector2 place = Position(ada);
  EXPECT_NEAR(place.x, Position("HeightChart/Place").x + 0.16f, 0.01f);
  // Either setting has to leave her where she is. If each start moved her by another 0.16, the
  // first restart would already miss the 0.02 that IsAt allows.
  for (bool isFixed : {true, false}) {
    SCOPED_TRACE(isFixed);
    Get<TYSocket>("HeightChart/Place").GoToAnchorX = isFixed;
    Restart();
    Go("HeightChart");
    Wait(1);
    EXPECT_TRUE(IsAt(ada, place));
  }
}

TEST_F(Ward, OnlyCrutchesStandInTheirRack) {
  Go("CrutchRack");
  EXPECT_EQ(Get<TYSocket>("CrutchRack/Inside").Count(), 3);
  Carry("Crutch1", At(18, 0.6f));
  // Changes the data that this crutch carries, so that the rack has to refuse it while it takes
  // the other one.
  Get<Extensions::TYEDataHolder>("Crutch2").ints = 2;
  Carry("Crutch2", At(17, 0.6f));
  Wait(1);
  for (auto [crutch, isTaken] : {std::pair{"Crutch1", true}, {"Crutch2", false}}) {
    Carry(crutch, Position("CrutchRack/Inside"));
    Wait(1);
    EXPECT_EQ(IsIn(crutch, "CrutchRack/Inside"), isTaken) << crutch;
  }
  EXPECT_NEAR(Get<TYDraggableObject>("Crutch1").LocalRotation(), 5, 0.1f);
}

}
