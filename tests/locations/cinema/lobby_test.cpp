#include "core/interface/buttons.h"
#include "core/rewards/gift_screen.h"
#include "core/rewards/gifts.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/drawing/material.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/paged_list.h"
#include "extensions/characters/character_controller.h"
#include "extensions/stacking/stackable.h"
#include "locations/cinema/stage_sets.h"
#include "tests/fixtures/cinema.h"

namespace Tillory::Test {

class CinemaLobby : public Cinema {
 protected:
  static bool IsLit(const Which& light) {
    auto& picture = Get<SpriteRenderer>(light);
    return picture.IsEnabled() && picture.object.IsActive() && picture.color.a > 0;
  }
  static float Angle(const Which& part) { return Thing(part).transform.LocalAngle(); }
  static Ref<Material> MaterialOf(const Which& picture) { return Get<SpriteRenderer>(picture).sharedMaterial; }
};

// ---- The marquee

TEST_F(CinemaLobby, TheGrillsCoalsGlowInTurnWhileItIsOnAlsoAfterARestart) {
  const std::string barrow = "ChestnutBarrow";
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    Go(barrow);
    Wait(1);
    EXPECT_TRUE(IsLit("Coal1"));
    EXPECT_FALSE(IsLit("Coal2"));
    Wait(4);
    EXPECT_TRUE(IsLit("Coal2"));
    Tap(barrow);
    Wait(0.5f);
    EXPECT_TRUE(IsLit("Coal3")) << "all of them, once more";
    Wait(2);
    EXPECT_FALSE(IsLit("Coal1") || IsLit("Coal2") || IsLit("Coal3"));
    Tap(barrow);
    if (!restarts) Restart();
  }
}

TEST_F(CinemaLobby, OnePopcornManShakesAtATapTheOtherByHimselfAndNeitherIsSavedAskew) {
  Go("RedPopcornMan");
  auto shakes = [&](const char* man) { return WaitUntil([&] { return std::abs(Angle(man)) > 1; }, 4.5f); };
  EXPECT_FALSE(shakes("RedPopcornMan"));
  Tap("RedPopcornMan");
  EXPECT_TRUE(shakes("RedPopcornMan"));
  Tap("RedPopcornMan");
  Restart();
  EXPECT_NEAR(Angle("RedPopcornMan"), 0, 0.01f);
  for (int i = 0; i < 3; ++i) {
    EXPECT_TRUE(shakes("BluePopcornMan"));
    Pause();
  }
  EXPECT_TRUE(WaitUntil([] { return std::abs(Angle("BluePopcornMan")) < 0.01f; }, 2));
}

TEST_F(CinemaLobby, LightsStayAsATapHasLeftThem) {
  struct Light {
    const char *room, *touched, *light;
    bool isOnAtFirst;
  };
  for (auto [room, touched, light, isOnAtFirst] : {Light{"Marquee", "LeftLamp", "LeftLamp", true},
                                                   {"Marquee", "GateLights", "GateLights/Odd", true},
                                                   {"Auditorium", "WallSwitch", "WallSwitch/Light", true}}) {
    SCOPED_TRACE(touched);
    Go(room);
    EXPECT_EQ(IsLit(light), isOnAtFirst);
    Tap(touched);
    EXPECT_NE(IsLit(light), isOnAtFirst);
    Restart();
    EXPECT_NE(IsLit(light), isOnAtFirst);
    Tap(touched);
    EXPECT_EQ(IsLit(light), isOnAtFirst);
  }
}

TEST_F(CinemaLobby, TheLampsForTheSkyFlickerUpAndTheSignBlinks) {
  Go("Lamp1");
  for (bool isOn : {true, false}) {
    Tap("Lamp1");
    Wait(2.5f);
    EXPECT_EQ(IsLit("Lamp1/Beam"), isOn);
  }
  Color before = Get<SpriteRenderer>("Sign/Plate").color;
  Wait(1);
  EXPECT_NE(Get<SpriteRenderer>("Sign/Plate").color, before);
  Wait(1);
  EXPECT_EQ(Get<SpriteRenderer>("Sign/Plate").color, before);
}

// ---- The auditorium

TEST_F(CinemaLobby, WhoSitsInFrontOfTheScreenIsInTheShadeAndKeepsWhatTheyHold) {
  Go("Auditorium");
  PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(8, 0.6f), "Guest");
  Put("toys/drum", At(10, 0.6f), "Other");
  Put("film/microphone", At(9.4f, 0.6f), "Held");
  Wait(0.5f);
  Carry("Held", "Guest");
  ASSERT_TRUE(IsIn("Held", "Guest"));
  auto bright = MaterialOf("Held");
  auto isShaded = [&] { return MaterialOf("Held") != bright; };
  Carry("Guest", "Seat3");
  Wait(1);
  ASSERT_TRUE(IsIn("Guest", "Seat3"));
  EXPECT_TRUE(isShaded());
  EXPECT_FALSE(CanTouch("Held"));
  Put("film/microphone", At(3, 0.6f), "Second");
  Wait(0.5f);
  Carry("Second", Position("Guest") + Vector2(-0.6f, -0.9f));
  Wait(1);
  EXPECT_FALSE(IsIn("Second", "Guest"));
  Restart();
  Wait(1);
  EXPECT_TRUE(isShaded());
  EXPECT_FALSE(CanTouch("Held"));
  Carry("Guest", At(8, 0.6f));
  Wait(1);
  EXPECT_FALSE(isShaded());
  EXPECT_TRUE(CanTouch("Held"));
}

TEST_F(CinemaLobby, CushionsPileUpOnTheirStandAndNowhereElse) {
  Go("CushionStand");
  const char* top = "StarCushion/Sprites/Stack";
  Carry(top, At(8, 0.6f));
  Carry(top, At(10, 0.6f));
  Wait(1);
  ASSERT_FALSE(IsIn("HeartCushion", "CushionStand") || IsIn("MoonCushion", "CushionStand"));
  Carry("HeartCushion", Position("MoonCushion") + Vector2(0, 0.5f));
  Wait(1);
  EXPECT_FALSE(IsIn("HeartCushion", "MoonCushion"));
  for (auto* cushion : {"HeartCushion", "MoonCushion"}) {
    Carry(cushion, Position("StarCushion") + Vector2(0, 0.5f));
    Wait(1);
    EXPECT_TRUE(IsIn(cushion, "StarCushion")) << cushion;
  }
  for (float above : {0.3f, 0.6f, 0.8f, 1.3f}) {
    SCOPED_TRACE(above);
    Carry(top, At(8, 0.6f));
    Wait(0.5f);
    Carry("MoonCushion", Position("StarCushion") + Vector2(0, above));
    Wait(0.5f);
    EXPECT_TRUE(IsIn("MoonCushion", "StarCushion"));
  }
  Restart();
  EXPECT_TRUE(IsIn("StarCushion", "CushionStand"));
  EXPECT_TRUE(IsIn("MoonCushion", "StarCushion"));
  Carry("StarCushion", At(8, 0.6f));
  Wait(2);
  for (auto* cushion : {"StarCushion", "MoonCushion", "HeartCushion"}) {
    EXPECT_TRUE(CanTouch(cushion)) << cushion;
    EXPECT_LT(Position(cushion).y, 1.6f) << cushion;
  }
  EXPECT_FALSE(IsIn("MoonCushion", "StarCushion"));

  Carry("StarCushion", "CushionStand/Pile");  // and piled up again
  for (auto* cushion : {"MoonCushion", "HeartCushion"}) {
    Carry(cushion, Position("StarCushion") + Vector2(0, 0.5f));
    Wait(1);
    EXPECT_TRUE(IsIn(cushion, "StarCushion")) << cushion;
  }
}

// ---- The lobby

TEST_F(CinemaLobby, ThePlateOfNachosIsFullAgainAtTheNextStart) {
  Go("NachoPlate");
  auto count = [] {
    int nachos = 0;
    for (auto* place : {"NachoPlate/Sprites/Left", "NachoPlate/Sprites/Middle", "NachoPlate/Sprites/Right"})
      nachos += static_cast<int>(Get<TYSocket>(place).Toys().size());
    return nachos;
  };
  Wait(1);
  ASSERT_EQ(count(), 3);
  Carry("Nacho2", At(8, 0.6f));
  Carry("NachoPlate", At(6, 0.6f));
  Wait(1);
  EXPECT_TRUE(IsIn("Nacho1", "NachoPlate"));
  EXPECT_EQ(count(), 2);
  Pause();
  Wait(1);
  EXPECT_EQ(count(), 2) << "it isn't on its table";
  Carry("NachoPlate", "NachoTable");
  Pause();
  Wait(1);
  EXPECT_EQ(count(), 3);
}

TEST_F(CinemaLobby, AGiftThatIsWonFliesToItsPageOfTheShelf) {
  Go("GiftShelf");
  Wait(1);
  auto& pages = Get<TYEScrollableObjectList>("GiftShelf/Pages");
  EXPECT_EQ(pages.currentPage, 0);
  for (auto& gift : TYUtilities::FindAllComponentsOfType<TYGiftItem>()) {
    if (gift->object.name != "WoolCat") DestroyNow(&gift->object);
  }
  auto& screen = Get<TYGiftSystem>("GiftScreen");
  for (int presses : {1, 2}) {  // seen, left there, and then taken
    ASSERT_TRUE(screen.ShowGiftScreen(1));
    for (int i = 0; i < presses; ++i) {
      Wait(1);
      Tap(Get<TYInterfaceButton>("GiftScreen"));
    }
    Wait(0.5f);
    if (presses == 1) screen.HideGiftScreen();
  }
  Wait(2);
  EXPECT_EQ(pages.currentPage, 1);
  EXPECT_TRUE(IsIn("WoolCat", "Place3"));
  EXPECT_TRUE(CanTouch("WoolCat"));
  Vector2 place = Position("WoolCat");
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(IsIn("WoolCat", "Place3"));
  EXPECT_LT((Position("WoolCat") - place).Length(), 0.05f);
  Carry("WoolCat", At(12, 0.6f));
  Wait(1);
  Carry("WoolCat", "Place3");
  EXPECT_TRUE(IsIn("WoolCat", "Place3"));
}

// ---- The stage

TEST_F(CinemaLobby, TheWeeksLastGiftBringsTheDarkSetBack) {
  Go("SetLever");
  Tap("SetLever");
  Wait(4);
  auto isDark = [] { return !Get<Custom::Cinema::TYCCinemaChangeScene>("SetLever").yellowRoomActive; };
  ASSERT_FALSE(isDark());
  auto& gift = Get<TYDayGiftItem>("FilmGhost");
  gift.SetActive(true);
  gift.AllocateGift();
  Wait(1);
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    if (restarts) Restart();
    EXPECT_TRUE(isDark());
    EXPECT_LT((Position("FilmGhost") - Vector2(285.837f, 3.567f)).Length(), 0.05f);
    EXPECT_TRUE(CanTouch("FilmGhost"));
  }
}

}
