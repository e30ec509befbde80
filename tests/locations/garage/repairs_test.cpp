/*
 * These tests put a broken car in the garage or at the pump and mend it with tester, cans,
 * funnels, charger clips and nozzle. The helpers read the car's state straight from its
 * components, while the tools are moved as a finger would move them. Much depends on order and
 * time: a funnel must sit before its can pours, and the black clip must be on before the red one.
 * Restarts and pauses come in the middle of the work, to see what is kept and what goes home.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/world_text.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "locations/garage/hand_washing.h"
#include "locations/garage/service.h"
#include "tests/fixtures/garage.h"

namespace Tillory::Test {

using namespace Custom;

class Repairs : public Garage {
 protected:
  // The car is placed first, then made broken, and the room is entered last. Tests rely on the
  // result: no fuel, no oil, no charge and a scratch.
  void PutBrokenCar(const std::string& room, Vector2 place) {
    PutCar("Compact", room, place);
    Car("Compact").SetCarForRepair();
    Go(room);
    Wait(1);
  }
  void PutOnLift() { PutBrokenCar("Garage", {321, 0.6f}); }
  static bool HasPicture(std::string_view thing) {
    return static_cast<bool>(Thing(thing).GetComponent<SpriteRenderer>()->sprite);
  }
  static float Fuel() { return Get<TYCGarageGasFillUp>("Compact").gasLvl; }
  static bool HasOil() { return Get<TYCGarageOilFunellSocket>("Compact").oil; }
  static bool IsCharged() { return Get<TYCGarageCharged>("Compact").charged; }
  static bool Smokes() { return Car("Compact").smokeParticle->isPlaying; }
  // Joins the texts of five digits and reads them as one decimal number, so leading zeros do no
  // harm: "00042" gives 42.
  static int Cost() {
    std::string digits;
    for (int i = 1; i <= 5; ++i) digits += Get<WorldText>(Text("Digit", i)).text;
    return std::stoi(digits);
  }
  static Vector2 Above(const std::string& funnel) { return Position(funnel) + Vector2{0, 0.9f}; }
};

TEST_F(Repairs, TheTesterFindsWhatTheCarLacks) {
  // The mark is the picture that shows the lack on the car itself. The scratch has none to check,
  // hence the nullptr.
  const struct {
    const char *area, *finding, *mark;
  } cases[] = {{"Fittings/Filler/GasTestCol", "screen-fuel", "Fittings/Filler/GasTestCol"},
               {"Fittings/OilFiller/OilTestCol", "screen-oil", "Fittings/OilFiller/OilTestCol"},
               {"Fittings/ChargerTestCol", "screen-battery", "Fittings/ChargerTestCol/RedMark"},
               {"Outside/ScrechPolygon", "screen-scratch", nullptr}};
  for (bool isBroken : {true, false}) {
    for (auto& [area, finding, mark] : cases) {
      SCOPED_TRACE(Text(area, isBroken ? " of a broken car" : " of a sound car"));
      PutOnLift();
      // All four lacks are undone, not only the one under test, so a neighbouring area can't make
      // the tester beep.
      if (!isBroken) {
        Get<TYCGarageGasFillUp>("Compact").gasLvl = 100;
        Get<TYCGarageOilFunellSocket>("Compact").oil = true;
        Get<TYCGarageCharged>("Compact").charged = true;
        Get<TYCGarageScrech>("Compact").scrached = false;
      }
      Sounds();
      Keep("Tester", Position(Text("Compact/", area)) - Vector2{0, 0.56f});  // the finger is in its middle
      EXPECT_EQ(HasPicture("Tester/Sprites/Screen"), isBroken);
      if (isBroken) {
        EXPECT_EQ(Picture("Tester/Sprites/Screen"), finding);
      }
      EXPECT_EQ(Heard("beep"), isBroken);
      if (mark) {
        EXPECT_EQ(HasPicture(Text("Compact/", mark)), isBroken);
      }
      LetGo();
      // Each case begins from a new game, or else the state set by hand would reach the next one.
      Reinstall();
    }
  }
}

TEST_F(Repairs, CansPourOnlyThroughTheirOwnFunnelInItsPlace) {
  PutOnLift();
  // Even right at the filler the can gives nothing as long as no funnel is there.
  Hold("FuelCan", "Compact/Fittings/Filler", 1);
  EXPECT_EQ(Fuel(), 0);
  Carry("FuelFunnel", "Compact/Fittings/FuelFunnelPlace");
  Carry("OilFunnel", "Compact/Fittings/OilFiller");
  Wait(1);
  ASSERT_TRUE(IsIn("FuelFunnel", "FuelFunnelPlace"));
  ASSERT_TRUE(IsIn("OilFunnel", "OilFiller"));
  // Six seconds are more than the 5.2 that fill in the oil below, so nothing arrives because the
  // funnel is the wrong one and not for want of time.
  Hold("OilCan", Above("FuelFunnel"), 6);
  EXPECT_EQ(Fuel(), 0);
  EXPECT_FALSE(HasOil());

  // The funnels aren't carried again after this, so pouring works only if they were saved in their
  // places.
  Restart();
  Go("Garage");
  Keep("FuelCan", Above("FuelFunnel"));
  EXPECT_TRUE(WaitUntil([] { return Fuel() == 100; }, 4));
  LetGo();
  Wait(1);
  // The can was held until the tank was full and a little beyond, and the level must stop at 100
  // exactly.
  EXPECT_EQ(Fuel(), 100);
  EXPECT_EQ(Get<TYDraggableObject>("FuelCan").Sprites()->LocalRotation(), 0);

  // Fuel alone doesn't end the smoke; it ends once the oil is in.
  EXPECT_TRUE(Smokes());
  Hold("OilCan", Above("OilFunnel"), 5.2f);
  EXPECT_TRUE(HasOil());
  EXPECT_FALSE(Smokes());
}

TEST_F(Repairs, OilThatIsCarriedAwayTooSoonIsNotIn) {
  for (bool isCarriedAway : {false, true}) {
    SCOPED_TRACE(isCarriedAway);
    PutOnLift();
    Carry("OilFunnel", "Compact/Fittings/OilFiller");
    Wait(1);
    // One second is too short to finish. If the can is let go over the funnel, the oil still gets
    // in during the next five seconds, but carrying the can off prevents it.
    Hold("OilCan", Above("OilFunnel"), 1);
    if (isCarriedAway) Carry("OilCan", At(-4, 0.5f));
    Wait(5);
    EXPECT_EQ(HasOil(), !isCarriedAway);
    Reinstall();
  }
}

TEST_F(Repairs, ThePumpCountsWhileTheTankFills) {
  PutBrokenCar("Road", {94.36f, 0.8f});
  Hold("Nozzle", "Compact/Fittings/Filler", 2);
  float fuel = Fuel();
  int cost = Cost();
  // The bounds only ask for a tank that is partly full, so that the second visit below has
  // something left to fill.
  EXPECT_GT(fuel, 20);
  EXPECT_LT(fuel, 80);
  EXPECT_GT(cost, 30);
  Wait(1);
  EXPECT_EQ(Fuel(), fuel);
  EXPECT_EQ(Cost(), cost);
  EXPECT_TRUE(IsIn("Nozzle", "Holster"));
  EXPECT_TRUE(Get<Extensions::TYEClickObjectAnimation>("Compact/Fittings/Filler/Flap").IsOpen());

  Keep("Nozzle", "Compact/Fittings/Filler");
  // The cost was above 30 a moment ago and stood still since, so a value below 30 can only come
  // from a new count.
  EXPECT_LT(Cost(), 30);  // it began anew
  EXPECT_TRUE(WaitUntil([] { return Fuel() == 100; }, 6));
  cost = Cost();
  Wait(1);
  // The nozzle is still held here. Once the tank is full the count may move by 1 at most.
  EXPECT_NEAR(Cost(), cost, 1);
  EXPECT_EQ(Fuel(), 100);
  LetGo();
}

TEST_F(Repairs, TheRedClipChargesOnceTheBlackOneIsOn) {
  PutOnLift();
  Carry("RedClip", "Compact/Fittings/RedPole");
  // Six seconds would be enough to charge, as the end of the test shows. Without the black clip
  // nothing happens, and adding it afterwards doesn't help either: the red one has to be put on
  // anew.
  Wait(6);
  EXPECT_TRUE(IsIn("RedClip", "RedPole"));
  EXPECT_FALSE(IsCharged());
  Carry("BlackClip", "Compact/Fittings/BlackPole");
  Wait(6);
  EXPECT_FALSE(IsCharged());
  Carry("RedClip", At(0, 5));
  Wait(1);
  EXPECT_TRUE(IsIn("RedClip", "RedHook"));
  Carry("RedClip", "Compact/Fittings/RedPole");
  // Three seconds are too few, so the restart falls into the charging. Both clips must still be on
  // for it to finish.
  Wait(3);
  EXPECT_FALSE(IsCharged());
  Restart();
  Go("Garage");
  Wait(6);
  EXPECT_TRUE(IsCharged());
}

TEST_F(Repairs, WhatIsOnACarStaysBehindWhenItLeaves) {
  PutOnLift();
  const std::pair<const char*, const char*> tools[] = {{"BlackClip", "BlackPole"},
                                                       {"RedClip", "RedPole"},
                                                       {"OilFunnel", "OilFiller"},
                                                       {"FuelFunnel", "FuelFunnelPlace"}};
  for (auto& [tool, place] : tools) {
    Carry(tool, Text("Compact/Fittings/", place));
    Wait(0.5f);
    EXPECT_TRUE(IsIn(tool, place));
  }
  ASSERT_TRUE(DriveThrough("Compact", "ToRoad"));
  Wait(1);
  // Looked at from the road, before anybody returns: the tools must be left in the garage at once
  // and not travel with the car.
  for (auto& [tool, place] : tools) EXPECT_TRUE(IsIn(tool, "Garage")) << tool;
  Go("Garage");
  Wait(1);
  for (auto& [tool, place] : tools) EXPECT_TRUE(CanTouch(tool)) << tool;
  // Clips go back to their own hooks, while for the funnels it is enough to be in the room and
  // within reach.
  EXPECT_TRUE(IsIn("RedClip", "RedHook"));
  EXPECT_TRUE(IsIn("BlackClip", "BlackHook"));
}

TEST_F(Repairs, ToolsWorkOnlyOverCarsAndStayStraight) {
  PutOnLift();
  for (auto& [tool, part] : {std::pair{"Spanner", "Tool"}, {"Driver", "Tool"}, {"Pliers", "Left"}}) {
    SCOPED_TRACE(tool);
    auto picture = Text(tool, "/Sprites/", part);
    // Some tools may turn and others slide, so either an angle or a sideways shift counts as work.
    auto moves = [&] {
      auto& at = Thing(picture).transform;
      return at.LocalAngle() != 0 || at.LocalPosition().x != 0;
    };
    Keep(tool, At(-5, 5));
    EXPECT_FALSE(WaitUntil(moves, 1));
    LetGo();
    Keep(tool, Position("Compact") + Vector2{0, 1.5f});
    EXPECT_TRUE(WaitUntil(moves, 0.5f));
    LetGo();
    // The tool has just been at work, so its picture may have been tilted when the save was made.
    // It must be straight after loading.
    Restart();
    Go("Garage");
    EXPECT_FALSE(moves());
  }
}

TEST_F(Repairs, WhatIsHeldDuringASaveIsBackInItsPlace) {
  const struct {
    const char *room, *tool, *target, *home;
  } cases[] = {{"Road", "Nozzle", "Compact/Fittings/Filler", "Holster"},
               {"Garage", "RedClip", "Compact/Outside/ScrechPolygon", "RedHook"},
               {"Garage", "BlackClip", "Compact/Outside/ScrechPolygon", "BlackHook"}};
  for (auto& [room, tool, target, home] : cases) {
    for (bool restarts : {false, true}) {
      SCOPED_TRACE(Text(tool, restarts ? ", restart" : ", pause"));
      // Through std::string the characters are compared; two plain const char* would compare
      // addresses.
      PutBrokenCar(room, room == std::string("Road") ? Vector2{94.36f, 0.8f} : Vector2{321, 0.6f});
      Keep(tool, Position(target) - Vector2{0.4f, 0});
      Wait(0.5f);
      // Both ways of saving must end the hold, and all that follows is expected alike after
      // either.
      restarts ? Restart() : Pause();
      Wait(1);
      // Two readings a second apart show that a nozzle taken out of the hand no longer fills the
      // tank.
      float fuel = Fuel();
      Wait(1);
      EXPECT_TRUE(IsIn(tool, home));
      EXPECT_EQ(Thing(tool).transform.Angle(), 0);
      EXPECT_EQ(Fuel(), fuel);
      Go(tool);
      EXPECT_TRUE(CanTouch(tool));
      Reinstall();
    }
  }
}

}
