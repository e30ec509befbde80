#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class GarageOffice : public PlayedApp {
 protected:
  GarageOffice() : PlayedApp("garage") {}
  static float Turn(const Which& thing) { return Thing(thing).transform.LocalAngle(); }
  void TapAndWait(const char* thing) {
    Tap(thing);
    Wait(1.2f);
  }
};

// ---- In front of the garage

TEST_F(GarageOffice, AStreetLampBreaksAtTheFifthTapAndIsMendedAMinuteLater) {
  Go("StreetLamp2");
  for (int taps = 1; taps <= 4; ++taps) {
    Tap("StreetLamp2");
    EXPECT_TRUE(Shows("StreetLamp2/Lit"));
  }
  Tap("StreetLamp2");
  EXPECT_FALSE(Shows("StreetLamp2/Lit"));
  EXPECT_TRUE(Shows("StreetLamp2/Broken"));
  Wait(30);
  Restart();
  Tap("StreetLamp2");
  EXPECT_TRUE(Shows("StreetLamp2/Broken"));
  Wait(61);
  EXPECT_FALSE(Shows("StreetLamp2/Broken"));
  EXPECT_TRUE(Shows("StreetLamp2/Lit"));
}

TEST_F(GarageOffice, TheScooterRollsOnWithItsRider) {
  Go("KickScooter");
  float from = Position("KickScooter").x;
  Carry("KickScooter", Position("KickScooter") + Vector2(-1, 0.1f));
  Wait(1);
  EXPECT_NEAR(Position("KickScooter").x, from - 1, 0.1f) << "empty";
  Carry("CH_GarageSundayDriver", "KickScooter/Deck");
  ASSERT_TRUE(IsIn("CH_GarageSundayDriver", "KickScooter"));
  from = Position("KickScooter").x;
  float turn = Turn("Sprites/FrontWheel");
  Carry("KickScooter", Position("KickScooter") + Vector2(-1, 0.1f));
  Wait(0.5f);
  EXPECT_LT(Position("KickScooter").x, from - 3);
  EXPECT_NE(Turn("Sprites/FrontWheel"), turn);
  Tap("CH_GarageSundayDriver");
  float place = Position("KickScooter").x;
  Wait(1);
  EXPECT_NEAR(Position("KickScooter").x, place, 0.01f);
}

// ---- The vending machine

TEST_F(GarageOffice, ACanRollsIntoTheTrayAndBlocksTheMachineUntilItIsTouched) {
  Go("VendingMachine");
  Tap("Apples");
  Wait(1);
  Vector2 tray{63.811f, 2.823f};
  EXPECT_LT(Distance(Position("AppleCan1"), tray), 0.02f);
  EXPECT_NEAR(Turn("AppleCan1/Sprites"), 90, 0.1f);
  EXPECT_TRUE(Shows("VendingMachine/Full"));
  Tap("VendingMachine/Full");
  EXPECT_FALSE(Shows("LemonCan1"));
  Carry("AppleCan1", At(-18.8f, 0.8f));
  Wait(1);
  EXPECT_FALSE(Shows("VendingMachine/Full"));
  EXPECT_NEAR(Turn("AppleCan1/Sprites"), 0, 0.1f);
  Tap("Lemons");
  Restart();  // while it rolls
  EXPECT_LT(Distance(Position("LemonCan1"), tray), 0.02f);
  EXPECT_TRUE(Shows("VendingMachine/Full"));
  Carry("LemonCan1", At(-17.8f, 0.8f));
  Tap("Apples");
  Wait(1);
  EXPECT_TRUE(Shows("AppleCan2")) << "it works again";
}

TEST_F(GarageOffice, TheWindowIsEmptyWhileAllCansAreOut) {
  Go("VendingMachine");
  float x = -20;
  for (auto can : {"AppleCan1", "AppleCan2", "AppleCan3"}) {
    EXPECT_TRUE(Shows("Apples/Stock"));
    Tap("Apples");
    Wait(1);
    Carry(can, At(++x, 0.8f));
    Wait(1);
  }
  Tap("Apples");
  EXPECT_FALSE(Shows("Apples/Stock"));
  Hold("AppleCan2", "CH_GaragePuddleGirl", 4);  // she drinks it up
  Wait(1);
  EXPECT_TRUE(Shows("Apples/Stock"));
}

// ---- The office

TEST_F(GarageOffice, TheTillGivesACoinWithEveryOtherTap) {
  Go("CashRegister");
  Tap("CashRegister");
  EXPECT_TRUE(Shows("TillCoin1"));
  EXPECT_TRUE(IsIn("TillCoin1", "CashRegister/Box"));
  Restart();
  EXPECT_TRUE(CanTouch("TillCoin1"));
  Tap("CashRegister");
  EXPECT_FALSE(Shows("CashRegister/Box"));
  EXPECT_FALSE(Thing("TillCoin2").IsActive());
  Tap("CashRegister");
  EXPECT_TRUE(Shows("TillCoin2"));
}

TEST_F(GarageOffice, WhatATapHasChangedIsSoAfterARestartAndTheNextTapChangesIt) {
  struct Case {
    const char *button, *shown;
    int taps;  // until it shows, and until it is gone
  };
  for (auto [button, shown, taps] : {Case{"OfficeRadio", "OfficeRadio/Playing", 1},
                                     {"WingedSign", "WingedSign/Shine", 1},
                                     {"WallScreen", "WallScreen/Race", 1},
                                     {"Laptop", "Open/Screen", 1}}) {
    SCOPED_TRACE(button);
    Go(button);
    EXPECT_FALSE(Shows(shown));
    TapAndWait(button);
    EXPECT_TRUE(Shows(shown));
    Restart();
    EXPECT_TRUE(Shows(shown));
    TapAndWait(button);
    EXPECT_FALSE(Shows(shown));
  }
}

TEST_F(GarageOffice, TheAirConditionerBlowsOnAfterARestart) {
  Go("AirConditioner");
  for (bool blows : {true, false}) {
    Tap("AirConditioner");
    Restart();
    EXPECT_EQ(Get<ParticleSystem>("AirConditioner").IsPlaying(), blows);
  }
}

TEST_F(GarageOffice, TheFridgeSlidesOpenAlsoWhenItIsLeftOnItsWay) {
  Go("Fridge");
  EXPECT_FALSE(CanTouch("OfficeSandwich"));
  TapAndWait("Cold/Door");
  EXPECT_TRUE(CanTouch("OfficeSandwich"));
  Tap("Cold/Door");
  Wait(0.8f);
  Restart();
  EXPECT_FALSE(CanTouch("OfficeSandwich"));
  EXPECT_NEAR(Thing("Cold/Door").transform.LocalPosition().x, 0.8f, 0.01f);
  TapAndWait("Cold/Door");
  EXPECT_TRUE(CanTouch("OfficeSandwich"));
}

TEST_F(GarageOffice, EachDoorOfTheWardrobeMovesTheOtherOne) {
  Go("Wardrobe");
  EXPECT_FALSE(CanTouch("OfficeHelmet"));
  TapAndWait("RightDoor");
  EXPECT_TRUE(CanTouch("OfficeHelmet"));
  EXPECT_FALSE(CanTouch("OfficeBoots"));
  TapAndWait("LeftDoor");
  EXPECT_TRUE(CanTouch("OfficeBoots"));
}

TEST_F(GarageOffice, TheKeysAreLockedUpWhileTheMoonShows) {
  Go("KeyBox");
  TapAndWait("KeySign");
  for (bool isRestarted : {false, true}) {
    if (isRestarted) Restart();
    TapAndWait("KeyBox");
    EXPECT_FALSE(Shows("PoppyKey"));
  }
  TapAndWait("KeySign");
  TapAndWait("KeyDoor");
  EXPECT_TRUE(CanTouch("PoppyKey"));
}

TEST_F(GarageOffice, TheFoldersCloseUp) {
  Go("FileCabinet");
  Vector2 first = Position("FolderStar"), second = Position("FolderHeart"), last = Position("FolderWheel");
  Carry("FolderHeart", At(9.6f, 0.6f));
  EXPECT_EQ(Position("FolderStar"), first);
  EXPECT_EQ(Position("FolderDrop"), second);
  Restart();
  EXPECT_EQ(Position("FolderDrop"), second);
  Carry("FolderHeart", "Folders");
  Wait(0.5f);
  EXPECT_EQ(Position("FolderHeart"), last);
}

TEST_F(GarageOffice, JuiceLeansInItsCradle) {
  Go("Cradle");
  EXPECT_NEAR(Turn("CradleJuice"), 40, 0.1f);
  Restart();
  EXPECT_NEAR(Turn("CradleJuice"), 40, 0.1f);
  Carry("CradleJuice", At(-5, 0.6f));
  Wait(1);
  EXPECT_NEAR(Turn("CradleJuice"), 0, 0.1f);
}

}
