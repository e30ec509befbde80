/*
 * Lets a woman in the music room play instruments, a drum and cassettes, and checks when they
 * sound. An instrument plays while it is held on screen, falls silent when put down, out of sight
 * or in the drawer, and keeps its volume and position through saves. The tests also follow the
 * hands, which are closed and reopened as instruments need them. Slots are fetched through the
 * person's name each time, as a restart comes between many of the steps.
 */
#include "core/sound/audio_controller.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/toys/cassettes.h"
#include "extensions/toys/instruments.h"
#include "save/sharing.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
using namespace Extensions;

class Band : public Home {
 protected:
  Band() {
    Go("MusicRoom");
    PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(-4, 0.8f), "CH_Ann");
    Wait(0.2f);
  }
  static CharacterSocketData& Slots() { return Person("CH_Ann").socketData; }
  // A toy may have several sources; the one that loops is taken as its tune. Without one it
  // throws, so the test fails here and not on an empty reference.
  static AudioSource& Tune(const Which& toy) {
    for (auto& source : Thing(toy).GetComponentsBelow<AudioSource>()) {
      if (source->loop) return *source;
    }
    throw std::runtime_error("It has no tune");
  }
  // A blocked hand has its collider switched off, so that is what counts as closed.
  static bool IsOpen(const Ref<TYSocket>& hand) { return hand->Collider()->IsEnabled(); }
};

TEST_F(Band, AnInstrumentPlaysWhileItIsHeldAlsoAfterARestart) {
  for (auto name : {"Guitar", "Trumpet", "Flute", "BandXylophone", "Accordion"}) {
    SCOPED_TRACE(name);
    EXPECT_FALSE(IsSounding(name));
    Carry(name, "CH_Ann");
    Wait(0.3f);
    EXPECT_TRUE(IsIn(name, "CH_Ann"));
    EXPECT_TRUE(IsSounding(name));
    // Compared as a std::string, because two plain char pointers would be compared by address.
    if (name == std::string("Guitar")) {
      Restart();
      Wait(0.3f);
      EXPECT_TRUE(IsSounding(name));
    }
    Carry(name, At(-8, 1));
    // No wait comes before this, so the sound has to stop as soon as the instrument is let go
    // elsewhere.
    EXPECT_FALSE(IsSounding(name));
    EXPECT_FALSE(Get<TYEInstrument>(name).isPlaying);
    EXPECT_TRUE(IsOpen(Slots().leftHand) && IsOpen(Slots().rightHand));
  }
}

TEST_F(Band, WhoIsOffScreenStaysSilentAlsoWhenSomethingIsPutDownNearTheEdge) {
  Carry("Guitar", "CH_Ann"), Carry("CH_Ann", At(2.2f, 0.8f));
  Put("toys/duck", At(-14, 1), "Duck"), WaitFrames(5);
  Go("Duck"), Wait(2);
  ASSERT_FALSE(IsSounding("Guitar"));
  Carry("Duck", At(-4.2f, 1));
  // Here false is the good result: for two seconds the guitar must not be heard even once.
  EXPECT_FALSE(WaitUntil([] { return IsSounding("Guitar"); }, 2));
}

TEST_F(Band, BlockingEmptiesTheHandsButSparesTheOneThatHolds) {
  Carry("Flute", Slots().leftHand);
  // The guitar needs both hands. It throws the flute out and closes the left one, but the hand
  // that holds it stays open.
  Carry("Guitar", Slots().rightHand);
  EXPECT_FALSE(IsIn("Flute", "CH_Ann"));
  EXPECT_TRUE(IsIn("Guitar", "CH_Ann"));
  EXPECT_TRUE(IsOpen(Slots().rightHand));
  EXPECT_FALSE(IsOpen(Slots().leftHand));

  // Read before the accordion comes, because wearing it may change the order. The old value has to
  // return even though the app restarts in between.
  int behind = Slots().accesory->SortingOrder();
  Slots().accesory->Receive(Get<TYDraggableObject>("Accordion"));
  EXPECT_FALSE(IsIn("Guitar", "CH_Ann"));
  EXPECT_FALSE(IsOpen(Slots().leftHand) || IsOpen(Slots().rightHand));
  Restart();
  Carry("Accordion", At(-8, 1));
  EXPECT_TRUE(IsOpen(Slots().leftHand) && IsOpen(Slots().rightHand));
  EXPECT_EQ(Slots().accesory->SortingOrder(), behind);
}

TEST_F(Band, ATuneRestsWithItsPlayerAndGoesOnInTimeWithTheOthers) {
  Carry("Flute", Slots().leftHand);
  Wait(2.1f);
  Carry("Trumpet", Slots().rightHand);
  // The beat is 0.4 s, and remainder gives the distance to the nearest whole beat. After 2.1 s the
  // flute is about 0.1 s off the beat, so a trumpet that simply started at 0 would not fit.
  EXPECT_NEAR(std::remainder(Tune("Flute").Time() - Tune("Trumpet").Time(), 0.4), 0, 0.01);
  Wait(0.2f);
  EXPECT_EQ(Music(), "flute trumpet");
  // Angles come back as 0 to 360, so a tilt of -30 reads as 330; remainder turns it back into -30.
  EXPECT_NEAR(std::remainder(Thing("Flute").transform.LocalEulerAngles().z, 360), -30, 3);
  EXPECT_NEAR(Thing("Trumpet").transform.LocalEulerAngles().z, 30, 3);

  Ref flute(Get<TYEInstrument>("Flute"));
  LookAway();
  EXPECT_FALSE(flute->isPlaying || IsSounding(flute));
  float rest = Tune(flute).Time();
  // Being past 3 s lets the last check tell a tune that goes on from one that begins again at 0.
  // The wait of 3 s in between likewise shows that it stood still.
  EXPECT_GT(rest, 3);
  Wait(3);
  Go("MusicRoom");
  ASSERT_TRUE(WaitUntil([&] { return IsSounding(flute); }));
  EXPECT_NEAR(Tune(flute).Time(), rest, 1);
}

TEST_F(Band, WhoWasSavedInTheDrawerIsSilentThere) {
  Carry("Flute", Slots().leftHand);
  Person("CH_Ann").ForceAddToMenu(false, true, false);
  Restart();
  Wait(0.5f);
  ASSERT_TRUE(Person("CH_Ann").IsInMenu());
  EXPECT_FALSE(Get<TYEInstrument>(Person("CH_Ann")).isPlaying);
}

TEST_F(Band, ASaveLeavesATuneAsLoudAsItWas) {
  Carry("Flute", Slots().leftHand);
  Get<TYEInstrument>("Flute").volume = 0.4f;
  // The pause saves the game, and a tune that is silenced for that has to return to 0.4 and not to
  // full volume.
  Pause();
  Wait(0.2f);
  EXPECT_FLOAT_EQ(Tune("Flute").volume, 0.4f);
}

TEST_F(Band, ATuneIsHeardAgainAfterASaveThatNeverEnded) {
  Carry("Flute", Slots().leftHand);
  // Only the start of a save is announced and no end follows. The tune stops at once and must find
  // its own way back within two frames.
  TYSharing::Instance().TellBeforeSave();
  EXPECT_FALSE(IsSounding("Flute"));
  WaitFrames(2);
  EXPECT_TRUE(IsSounding("Flute"));
}

TEST_F(Band, TheDrumIsHeardFromTheFirstStickToTheLast) {
  Thing("BandDrum").SetActive(false);  // as in a bag
  Thing("BandDrum").SetActive(true);
  Carry("BandDrum", Slots().accesory);
  EXPECT_FALSE(IsSounding("BandDrum"));
  Carry("Stick1", Slots().leftHand);
  // The drum sounds while it is worn and at least one stick is held, so one stick may go, but not
  // the last one and not the drum.
  EXPECT_TRUE(IsSounding("BandDrum"));
  Carry("Stick2", Slots().rightHand);
  Restart();
  Carry("Stick1", At(-8, 1));
  EXPECT_TRUE(IsSounding("BandDrum"));
  Carry("BandDrum", At(3, 1));
  EXPECT_FALSE(IsSounding("BandDrum"));
  Carry("BandDrum", Slots().accesory);
  EXPECT_TRUE(IsSounding("BandDrum"));
  Carry("Stick2", At(-7, 1));
  EXPECT_FALSE(IsSounding("BandDrum"));
}

TEST_F(Band, ACassettePlaysInItsPlayerAndKeepsItsLooseLookOverARestart) {
  Sounds();
  // The cassette is held over the player, which opens but must not play before it is let go.
  Keep("SunCassette", "CassettePlayer");
  Wait(1);
  EXPECT_TRUE(Heard("open"));
  EXPECT_FALSE(IsSounding("SunCassette"));
  LetGo();
  Restart();
  Wait(0.3f);
  EXPECT_TRUE(IsSounding("SunCassette"));
  EXPECT_EQ(Picture("SunCassette"), "cassette-sun-in");
  EXPECT_TRUE(Get<ParticleSystem>("CassettePlayer/LeftNotes").IsEmitting());

  Carry("MoonCassette", "CassettePlayer");
  Wait(1.5f);
  EXPECT_TRUE(IsSounding("MoonCassette"));
  EXPECT_FALSE(IsSounding("SunCassette"));
  // The restart happened while it had its look for inside the player, so the loose picture must
  // not be taken from what was shown at load.
  EXPECT_EQ(Picture("SunCassette"), "cassette-sun");
  Carry("MoonCassette", At(11, 1));
  EXPECT_FALSE(IsSounding("MoonCassette"));
  EXPECT_FALSE(Get<ParticleSystem>("CassettePlayer/LeftNotes").IsEmitting());

  // This relies on the star cassette being the last in the list; a cassette without an entry is
  // refused.
  Get<TYECassettePlayerSocket>("CassettePlayer").cassette.pop_back();
  Carry("StarCassette", "CassettePlayer");
  EXPECT_FALSE(IsIn("StarCassette", "CassettePlayer") || IsSounding("StarCassette"));
}

}
