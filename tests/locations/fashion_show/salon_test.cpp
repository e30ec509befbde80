#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
using namespace Core;

class FashionSalon : public PlayedApp {
 protected:
  FashionSalon() : PlayedApp("fashion-show") { Go("Salon"); }

  static constexpr auto hairdresser = "CH_FashionHairdresser";
  static constexpr auto chair = "HairConditioner/Chair/Seat";

  static Color HairOf(const Which& who) { return Person(who).visualData.hairRenderer->color; }
  static Color Liquid() { return Get<SpriteRenderer>("Tank/Level").color; }
  static int HoodAngle() {
    float angle = Thing("Hood/Arm").transform.Angle();
    return static_cast<int>(std::lround(angle > 180 ? angle - 360 : angle));
  }
  void SitUnderHood(const Which& who, float after = 1) {
    if (!IsIn(who, chair)) Carry(who, chair);
    Wait(0.3f);
    Tap("HairConditioner/Hood");
    Wait(after);
  }
  // "" unless exactly one decoration shows, and the ribbon.
  static std::string Sewn(const Which& hat) {
    std::string shown;
    int count = 0;
    auto& pictures = Thing(hat).transform.Child(0);
    for (Transform* each : pictures.Child(1).Children()) {
      if (each->object.IsActiveSelf()) shown = each->object.name, ++count;
    }
    return count == 1 && pictures.Child(2).object.IsActiveSelf() ? shown : "";
  }
};

// ---- The hood

TEST_F(FashionSalon, TheHoodFitsEverybodyAndSoonTheirHairHasItsColour) {
  Tap("HairConditioner/Hood");
  EXPECT_TRUE(Thing("Hood/On").IsActive());
  Wait(1);
  EXPECT_EQ(HoodAngle(), 44) << "nobody sits there";
  EXPECT_FALSE(Thing("Hood/On").IsActive());
  using enum CharacterBodyType;
  for (auto [type, angle] : {std::pair{Adult, -20}, {Teenager, -30}, {Child, -30}, {Baby, -40}}) {
    SCOPED_TRACE(angle);
    auto& guest = PutPerson(type, CharacterGender::Female, At(-12, 0.5f), "Guest");
    Wait(0.3f);
    SitUnderHood(guest, 2.5f);
    EXPECT_EQ(HoodAngle(), angle);
    EXPECT_FALSE(HairOf(guest) == Liquid());
    Wait(0.8f);
    EXPECT_EQ(HairOf(guest), Liquid());
    Tap("HairConditioner/Hood");
    Wait(1);
    EXPECT_EQ(HoodAngle(), 44);
    EXPECT_EQ(HairOf(guest), Liquid());
    guest.DraggableObject()->DestroyMe();
    Destroy(&guest.object);
    Wait(0.3f);
  }
}

TEST_F(FashionSalon, WhoeverLeavesTheChairSendsTheHoodUpAndKeepsTheirHair) {
  Color own = HairOf(hairdresser);
  for (float after : {0.1f, 2.f}) {
    SCOPED_TRACE(after);
    SitUnderHood(hairdresser, after);
    Carry(hairdresser, At(-12, 0.5f));
    Wait(4);
    EXPECT_EQ(HoodAngle(), 44);
    EXPECT_EQ(HairOf(hairdresser), own);
  }
}

TEST_F(FashionSalon, NoHatStaysOnUnderTheHoodAndEverySaveLetsThemWearOneAgain) {
  auto putOn = [this] {
    Carry("TallHat", Text(hairdresser, "/Sprites/Hat"));
    Wait(0.5f);
    return IsIn("TallHat", hairdresser);
  };
  ASSERT_TRUE(putOn());
  SitUnderHood(hairdresser);
  EXPECT_FALSE(IsIn("TallHat", hairdresser));
  Pause();
  Wait(3);
  EXPECT_EQ(HoodAngle(), -20) << "it goes on";
  EXPECT_EQ(HairOf(hairdresser), Liquid());
  Restart();
  Wait(0.5f);
  EXPECT_EQ(HoodAngle(), 44);
  EXPECT_EQ(HairOf(hairdresser), Liquid());
  EXPECT_TRUE(Thing("Hood/Off").IsActive());
  EXPECT_TRUE(putOn());
  SitUnderHood(hairdresser);
  EXPECT_EQ(HoodAngle(), -20);
}

TEST_F(FashionSalon, AWideHatFallsPastTheArmOfTheChair) {
  Carry(hairdresser, chair);
  Carry("SaucerHat", Text(hairdresser, "/Sprites/Hat"));
  SitUnderHood(hairdresser, 2);
  EXPECT_TRUE(IsIn("SaucerHat", "Salon/Things/Walls"));
}

TEST_F(FashionSalon, NobodyHoldsABabyInTheChair) {
  auto& baby = PutPerson(CharacterBodyType::Baby, CharacterGender::Male, At(-11, 0.5f), "Baby");
  Wait(0.3f);
  Carry(baby, Text(hairdresser, "/Sprites/LeftHand"));
  Wait(0.3f);
  ASSERT_TRUE(IsIn(baby, hairdresser));
  Carry(hairdresser, chair);
  Wait(1);
  EXPECT_TRUE(IsIn(hairdresser, chair));
  EXPECT_FALSE(IsIn(baby, hairdresser));
  Carry(baby, Text(hairdresser, "/Sprites/LeftHand"));
  Wait(1);
  EXPECT_FALSE(IsIn(baby, hairdresser));
}

TEST_F(FashionSalon, ABottleColoursTheLiquidAtOnceAndTheRestASecondLater) {
  auto drops = [] { return Get<SpriteRenderer>("HairConditioner/Drop2").color; };
  Color blue = Liquid();
  SitUnderHood(hairdresser, 4);
  Carry("green_bottle", "HairConditioner/Funnel");
  Color green = Liquid();
  EXPECT_FALSE(green == blue);
  EXPECT_EQ(drops(), blue);
  Wait(1);
  EXPECT_EQ(drops(), blue) << "let go too early";
  EXPECT_EQ(HairOf(hairdresser), blue);
  Wait(2);
  EXPECT_EQ(HairOf(hairdresser), green);

  Keep("orange_bottle", "HairConditioner/Funnel");
  Wait(1.2f);
  EXPECT_NE(Thing("orange_bottle").transform.Angle(), 0);
  Hold("green_bottle", "HairConditioner/Funnel", 0.3f);
  EXPECT_EQ(drops(), Liquid());
  EXPECT_FALSE(drops() == green) << "the first bottle pours";
  LetGo();
  Wait(1);
  EXPECT_EQ(Thing("orange_bottle").transform.Angle(), 0);
  EXPECT_TRUE(CanTouch("orange_bottle"));
  Restart();
  EXPECT_EQ(Get<Extensions::TYEInstantiateParticleSystem>("Arm/Foam").color, drops());
}

TEST_F(FashionSalon, WhoPoursMeanwhileWaitsNoLongerForTheColour) {
  SitUnderHood(hairdresser, 1.8f);
  Carry("green_bottle", "HairConditioner/Funnel");
  Wait(0.5f);
  EXPECT_EQ(HairOf(hairdresser), Liquid());
}

// ---- The sewing machine

TEST_F(FashionSalon, AHatAndThreadMakeADecorationButARestartMakesNone) {
  Wait(1.5f);
  EXPECT_EQ(Sewn("PlumHat"), "") << "no thread";
  Carry("PlumThread", "SewingMachine/Pin");
  Wait(0.5f);
  EXPECT_FALSE(CanTouch("PlumHat"));
  EXPECT_EQ(Sewn("PlumHat"), "");
  Wait(1);
  std::string sewn = Sewn("PlumHat");
  EXPECT_NE(sewn, "");
  for (int i = 0; i < 5; ++i) {
    Restart();
    Wait(1.5f);
    EXPECT_EQ(Sewn("PlumHat"), sewn);
  }
  Carry("PlumHat", "HatRail/Hook1");  // it is taken: the hat falls
  Wait(1);
  Carry("PainterHat", "SewingMachine/HatPlace");
  Wait(0.3f);
  Restart();
  Wait(1);
  for (auto toy : {"PainterHat", "PlumHat", "PlumThread"}) EXPECT_TRUE(CanTouch(toy)) << toy;
}

// ---- What the sockets take

TEST_F(FashionSalon, TheShelfTakesHatsAloneAndTheJarItsClips) {
  Put("clothes/dress", At(4, 0.5f), "Dress");
  Put("clothes/cap", At(6, 0.5f), "SunHat");
  Put("toys/duck", At(8, 0.5f), "Duck");
  Wait(0.5f);
  for (auto [toy, holder, isTaken] : {std::tuple{"Dress", "HatShelf/Place6", false},
                                      {"SunHat", "HatShelf/Place6", true},
                                      {"Duck", "ClipJar", false}}) {
    SCOPED_TRACE(toy);
    Carry(toy, Position(holder));
    Wait(1);
    EXPECT_EQ(IsIn(toy, holder), isTaken);
  }
  Carry("ClipJar", At(9.4f, 0.5f));
  Wait(1);
  ASSERT_TRUE(Thing("HairClip1").IsActive());
  Carry("HairClip1", "ClipJar");
  Wait(0.3f);
  EXPECT_FALSE(Thing("HairClip1").IsActive());
}

TEST_F(FashionSalon, AWigStandsAgainWhereverItIsPut) {
  Carry("IceWig", At(-4, 0.5f));
  Wait(1);
  EXPECT_TRUE(Get<TYDraggableObject>("IceWig").Physics()->SupportCollider()->IsEnabled());
  EXPECT_TRUE(CanTouch("IceWig"));
  Carry("IceWig", Text(hairdresser, "/Sprites/Wig"));
  Wait(0.5f);
  EXPECT_TRUE(IsIn("IceWig", hairdresser));
}

}
