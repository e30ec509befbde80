/*
 * Tries out the things in the hospital lobby: the vending machine, the fish tank, the vases, the
 * alarm clock, the radio and the television. Both fixtures start in the lobby and return there
 * after a restart. Vending adds two views of its machine, what lies in the tray and which places
 * of a row are filled, and its tests compare the two after buying, returning and restarting. The
 * other tests mostly tap a thing and check how long the effect lasts and whether a save keeps it.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/effects/sprite_mask.h"
#include "engine/sound/audio_source.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class HospitalLobby : public PlayedApp {
 protected:
  HospitalLobby() : PlayedApp("hospital") { Go("Lobby"), Wait(1); }
  // Takes the place of the fixture's own Restart() in these tests, so that they go on in the
  // lobby.
  void Restart() { PlayedApp::Restart(), Go("Lobby"), Wait(1); }
};

class Vending : public HospitalLobby {
 protected:
  // Gives an empty string when nothing lies in the tray.
  static std::string InTray() {
    auto product = Get<TYSocket>("VendingMachine/Tray").FirstToy();
    return product ? product->object.name : "";
  }
  // One sign for each place from 1 to 3, "o" if filled. For "Juice" the second sign comes from
  // "JuicePlace2/Juice2", so "oo-" means that the third place is empty.
  static std::string Shown(std::string_view product) {
    std::string shown;
    for (int place : {1, 2, 3})
      shown += Thing(Text(product, "Place", place, "/", product, place)).IsActive() ? "o" : "-";
    return shown;
  }
};

TEST_F(Vending, DropsTheLastOfTheChosenRowAndFillsItAgain) {
  Tap("Buy");
  Wait(1);
  EXPECT_EQ(InTray(), "VendingJuice1");
  // The row empties from its last place although the product is number 1: places and products are
  // numbered separately.
  EXPECT_EQ(Shown("Juice"), "oo-");
  Tap("Next");
  EXPECT_EQ(Picture("VendingMachine/Display"), "apple");
  Tap("Buy");  // not while something lies there
  Wait(1);
  EXPECT_EQ(InTray(), "VendingJuice1");
  Carry("VendingJuice1", At(7, 0.6f));
  // The second pass shows that the apple from the bin can be bought again, under the same name.
  for (int i = 0; i < 2; ++i) {
    Tap("Buy");
    Wait(1);
    EXPECT_EQ(InTray(), "VendingApple1");
    EXPECT_EQ(Shown("Apple"), "oo-");
    Carry("VendingApple1", "Bin");
    Wait(1);
    EXPECT_EQ(Shown("Apple"), "ooo");
  }
  // The juice still lies on the floor, so its row stays one short while the apples are filled up.
  EXPECT_EQ(Shown("Juice"), "oo-");
  Tap("Previous");
  // Goes back past the juice, where the test began, round to the cookies.
  Tap("Previous");
  EXPECT_EQ(Picture("VendingMachine/Display"), "cookie-1");
}

TEST_F(Vending, IsSoldOutUntilSomethingComesBack) {
  for (int juice : {1, 2, 3}) {
    Tap("Buy");
    Wait(1);
    // Puts them down at 5.5, 7 and 8.5, so that they lie apart.
    Carry(Text("VendingJuice", juice), At(4.f + 1.5f * static_cast<float>(juice), 0.6f));
  }
  EXPECT_EQ(Shown("Juice"), "---");
  Tap("Buy");
  Wait(1);
  EXPECT_EQ(InTray(), "");
  Restart();
  Carry("VendingJuice2", "Bin");
  Wait(1);
  EXPECT_EQ(Shown("Juice"), "o--");
  Tap("Buy");
  Wait(1);
  // The one that came back is the one sold, whatever its number.
  EXPECT_EQ(InTray(), "VendingJuice2");
}

TEST_F(Vending, ASecondFingerCanBringOneBackWhileAnotherFalls) {
  Tap("Buy");
  Wait(1);
  // Holds the first juice over the bin and lets go only while the second is falling.
  Keep("VendingJuice1", "Bin");
  Tap("Buy");
  LetGo();
  Wait(1.5f);
  std::string product = InTray();
  // Three places, less two sold, plus one brought back.
  EXPECT_EQ(std::ranges::count(Shown("Juice"), 'o'), 2);
  for (int left : {1, 0}) {
    Carry(product, "Trolley");
    Tap("Buy");
    Wait(1);
    // Also stores the new product, which the next pass carries away to clear the tray.
    EXPECT_NE(product = InTray(), "");
    EXPECT_EQ(std::ranges::count(Shown("Juice"), 'o'), left);
  }
}

TEST_F(Vending, ItsTrayIsShutToAFingerThatLetsGoAsSomethingFalls) {
  Tap("Buy");
  Wait(1);
  // Held over the tray, not yet dropped. The falling product must get the place, and the held one
  // must end up outside the machine.
  Keep("VendingJuice1", "VendingMachine/Tray");
  Tap("Buy");
  LetGo();
  Wait(1.5f);
  EXPECT_EQ(InTray(), "VendingJuice2");
  EXPECT_FALSE(IsIn("VendingJuice1", "VendingMachine"));
}

TEST_F(Vending, WhatFallsDuringASaveLiesInTheTray) {
  for (bool isRestart : {false, true}) {
    Tap("Buy");
    Wait(0.1f);
    isRestart ? Restart() : Pause();
    Go("VendingMachine");
    std::string product = InTray();
    // The first pass pauses and the second restarts, with one more juice sold each time.
    EXPECT_EQ(product, isRestart ? "VendingJuice2" : "VendingJuice1");
    EXPECT_EQ(Shown("Juice"), isRestart ? "o--" : "oo-");
    Tap("Buy");
    Wait(1);
    // The tray was already full, so this tap must not have added a second product.
    EXPECT_EQ(Get<TYSocket>("VendingMachine/Tray").Toys().size(), 1u);
    Carry(product, "Trolley");
  }
}

TEST_F(HospitalLobby, TheFishSwimFasterForAWhileAfterATapButNotForEver) {
  auto way = [&] {  // of all three together in half a second
    float sum = 0;
    for (int i = 0; i < 15; ++i) {
      Vector2 before[] = {Position("Clownfish"), Position("Tang"), Position("Pufferfish")};
      WaitFrames(1);
      // Adds up the way frame by frame, because a fish that turns round would otherwise seem to
      // have swum less.
      sum += Distance(before[0], Position("Clownfish")) + Distance(before[1], Position("Tang")) +
             Distance(before[2], Position("Pufferfish"));
    }
    return sum;
  };
  float calm = way();
  EXPECT_GT(calm, 0.5f);
  Tap("FishTank/Water");
  EXPECT_GT(way(), 1.8f * calm);
  Wait(2);
  EXPECT_LT(way(), 1.5f * calm);
  // Restarts right after each tap, so a speed that was saved, or that grew with every restart,
  // would show.
  for (int i = 0; i < 2; ++i) Tap("FishTank/Water"), Restart();
  EXPECT_LT(way(), 1.5f * calm);
  for (const char* fish : {"Clownfish", "Tang", "Pufferfish"})
    EXPECT_LT(std::abs(Position(fish).x - Position("FishTank").x), 1) << fish;
}

TEST_F(HospitalLobby, EachVaseTakesItsOwnFlowersAndSmilesMeanwhile) {
  EXPECT_EQ(Picture("Vase/Full"), "vase-full");
  Carry("Tulip", "Trolley");
  EXPECT_EQ(Picture("Vase/Empty"), "vase-empty");
  Carry("Sunflower", "Vase");
  // The empty vase still refuses the wrong flower.
  EXPECT_FALSE(IsIn("Sunflower", "Vase"));
  Carry("Daisy", "Vase");
  for (bool isRestart : {false, true}) {
    if (isRestart) Restart();
    Wait(0.5f);
    EXPECT_TRUE(IsIn("Daisy", "Vase"));
    EXPECT_EQ(Picture("Vase/Full"), "vase-full");
  }
}

TEST_F(HospitalLobby, TheAlarmClockRingsUntilTheNextTapOrForFiveSeconds) {
  Tap("AlarmClock");
  EXPECT_EQ(Picture("AlarmClock/Ringing"), "clock-ringing");
  Tap("AlarmClock");
  Wait(0.2f);
  EXPECT_EQ(Picture("AlarmClock/Ringing"), "");
  Tap("AlarmClock");
  EXPECT_TRUE(WaitUntil([] { return Picture("AlarmClock/Ringing") == "clock-ringing"; }, 1));
  Wait(5.6f);
  // Watches for a whole second, since a single look could fall into a moment without the ringing
  // picture.
  EXPECT_FALSE(WaitUntil([] { return Picture("AlarmClock/Ringing") == "clock-ringing"; }, 1));
}

TEST_F(HospitalLobby, TheRadioPlaysOnAfterARestart) {
  EXPECT_FALSE(IsSounding("Radio"));
  Tap("Radio");
  Wait(0.5f);
  EXPECT_TRUE(IsSounding("Radio"));
  Restart();
  EXPECT_TRUE(IsSounding("Radio"));
  EXPECT_EQ(Picture("Radio/On/Box"), "radio-on");
  Tap("Radio");
  Wait(0.5f);
  EXPECT_FALSE(IsSounding("Radio"));
}

TEST_F(HospitalLobby, TheTelevisionShowsItsFilmOnceOrUntilATapOrASave) {
  auto shows = [] { return Thing("Television").GetComponentBelow<SpriteMask>() != nullptr; };
  // Clears what was heard so far, so that the list below begins with the tap.
  Sounds();
  Tap("Television");
  EXPECT_TRUE(shows());
  Wait(11);
  EXPECT_TRUE(shows());
  Wait(1);
  EXPECT_FALSE(shows());
  EXPECT_EQ(Sounds(), "tv-on snow ambulance snow tv-off ");
  // Ends the film in turn by a tap, a pause and a restart.
  for (int end : {0, 1, 2}) {
    Tap("Television");
    WaitFrames(5);
    end == 0 ? Tap("Television") : end == 1 ? Pause() : Restart();
    Go("Television");
    WaitFrames(2);
    EXPECT_FALSE(shows()) << end;
  }
}

}
