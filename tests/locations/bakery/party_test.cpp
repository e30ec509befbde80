#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/drawing/made_assets.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"
#include "locations/bakery/photograph.h"
#include "locations/bakery/pinata.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

class BakeryParty : public PlayedApp {
 protected:
  BakeryParty() : PlayedApp("bakery") { Go("PartyRoom"); }

  static TYCBakeryPinatav2& Pinata() { return Get<TYCBakeryPinatav2>("BigPinata"); }
  static bool Hangs() { return CanTouch("BigPinata/Body"); }
  static int CandiesOut() {
    int out = 0;
    for (int i = 1; i <= 30; ++i) out += Thing(Text("Candy", i)).IsActive();
    return out;
  }
  // Of the small piñata.
  static int CandiesMade() {
    int made = 0;
    for (auto& toy : Scene::Current().FindAll<TYDraggableObject>()) made += toy->object.name == "passing-candy(Clone)";
    return made;
  }
  void Strike() {
    Keep("PinataStick", "BigPinata/HitArea");
    LetGo();
  }
  static float Angle(const Which& thing) { return Thing(thing).transform.LocalEulerAngles().z; }
  static float Size(const Which& thing) { return Thing(thing).transform.LocalScale().x; }
  static bool Plays(const Which& effect) { return Get<ParticleSystem>(effect).IsEmitting(); }
  static Color Tint(const Which& thing) { return Get<SpriteRenderer>(thing).color; }
};

// ---- The piñatas

TEST_F(BakeryParty, ThePinataBurstsAtTheThirdBlowOrTheFourthTapAndComesBack) {
  static int bursts;
  bursts = 0;
  Pinata().OnPinataDestroyed.Add(+[] { ++bursts; });
  for (bool isTapped : {false, true}) {
    SCOPED_TRACE(isTapped);
    for (int blow = 1, last = isTapped ? 4 : 3; blow <= last; ++blow) {
      EXPECT_TRUE(Hangs()) << blow;
      float side = Position("BigPinata/Body").x;
      if (isTapped) {
        Tap("BigPinata/Body");
      } else {
        Strike();
      }
      if (blow == 1) {
        WaitFrames(5);
        EXPECT_GT(std::abs(Position("BigPinata/Body").x - side), 0.1f) << "it swings";
      }
      Wait(1);
    }
    EXPECT_FALSE(Thing("BigPinata/Body").IsActive());
    EXPECT_EQ(CandiesOut(), 10);
    EXPECT_NEAR(Angle("PinataStick"), 0, 0.01f);
    EXPECT_EQ(bursts, isTapped ? 2 : 1);
    Wait(14.5f);
    EXPECT_TRUE(Hangs());
    Wait(17);
    EXPECT_EQ(CandiesOut(), 0) << "nobody wanted them";
  }
}

TEST_F(BakeryParty, AStickThatLeavesInMidBlowLeavesThePinataReady) {
  Strike();
  Wait(0.1f);
  Thing("PinataStick").GetComponent<TYDraggableObject>()->DestroyMe();
  Wait(1);
  EXPECT_NEAR(Angle("PinataStick"), 0, 0.01f);
  EXPECT_EQ(Pinata().destroyCount, 2);
  Restart();  // brings it back
  Strike();
  EXPECT_EQ(Pinata().destroyCount, 1);
  Pause();
  EXPECT_NEAR(Angle("PinataStick"), 0, 0.01f);
  Restart();
  EXPECT_NEAR(Angle("PinataStick"), 0, 0.01f);
  Strike();
  EXPECT_FALSE(Thing("BigPinata/Body").IsActive());
}

TEST_F(BakeryParty, PinatasThatWereSavedWhileTheyWereAwayHangAgain) {
  for (int tap = 1; tap <= 5; ++tap) {
    Tap("StarPinata/Hanging");
    Wait(0.5f);  // its candy falls past it
  }
  Pinata().destroyCount = 0;
  Tap("BigPinata/Body");
  EXPECT_FALSE(Thing("StarPinata/Hanging/Star").IsActive());
  EXPECT_EQ(CandiesMade(), 9);
  Restart();
  EXPECT_TRUE(Hangs());
  EXPECT_TRUE(CanTouch("StarPinata/Hanging"));
  EXPECT_TRUE(Thing("StarPinata/Hanging/Star").IsActive());
  EXPECT_EQ(CandiesMade(), 0);
  EXPECT_EQ(CandiesOut(), 10);
  Tap("StarPinata/Hanging");
  Wait(1);
  EXPECT_EQ(CandiesMade(), 1);
  Pause();
  EXPECT_EQ(CandiesMade(), 0);
}

TEST_F(BakeryParty, ACandyStaysWithWhoeverWantsIt) {
  Pinata().destroyCount = 0;
  Tap("BigPinata/Body");
  Wait(2);
  std::vector<std::string> out;
  for (int i = 1; i <= 30; ++i) {
    if (Thing(Text("Candy", i)).IsActive() && CanTouch(Text("Candy", i))) out.push_back(Text("Candy", i));
  }
  ASSERT_GE(out.size(), 2u);
  Carry(out[0], "CH_BirthdayGirl/Sprites/LeftHand");
  Keep(out[1], At(-5, 3));
  Wait(30);
  EXPECT_TRUE(Thing(out[0]).IsActive());
  EXPECT_TRUE(Thing(out[1]).IsActive());
  LetGo();
  EXPECT_EQ(CandiesOut(), 2);
  Wait(31);
  EXPECT_EQ(CandiesOut(), 1);
}

// ---- Balloons

TEST_F(BakeryParty, TheTankFillsFlatBalloonsWhichHangWithTheirKnotDown) {
  Wait(1);
  Bounds flat = Get<TYPhysics>("Flat3").DraggableCollider()->Bounds();
  EXPECT_GT(flat.size.y, flat.size.x);
  EXPECT_NEAR(flat.Min().y, Position("Flat3").y, 0.2f);
  Color color = Tint("Flat3");
  Carry("Flat3", "HeliumTank/Nozzle");
  Wait(2.5f);
  EXPECT_EQ(Tint("Full1"), color);
  float height = Position("Full1").y;
  Wait(1);
  EXPECT_GT(Position("Full1").y, height + 0.2f);
  Wait(3);
  EXPECT_TRUE(IsIn("Flat3", "BalloonRack")) << "the next one";
}

TEST_F(BakeryParty, ABurstBalloonHasAnotherColour) {
  for (auto balloon : {"SurpriseBalloon", "RainbowBalloon"}) {
    SCOPED_TRACE(balloon);
    for (int turn = 0; turn < 7; ++turn) {
      Color before = Tint(balloon);
      Tap(balloon);
      Wait(0.5f);
      Tap(balloon);  // changes nothing
      Wait(0.7f);
      EXPECT_NE(Tint(balloon), before);
      EXPECT_EQ(Size(balloon), 1);
    }
    Tap(balloon);
    Wait(0.9f);
    Restart();
    EXPECT_EQ(Size(balloon), 1);
    Wait(1);
  }
}

TEST_F(BakeryParty, BalloonsAtTheEntrancePopAndGrowBack) {
  Go("Terrace");
  auto isWhole = [] { return Get<SpriteRenderer>("HeartBalloon").IsEnabled() && Size("HeartBalloon") == 1; };
  Tap("HeartBalloon");
  Wait(0.3f);
  EXPECT_TRUE(Heard("pop"));
  EXPECT_FALSE(isWhole() || CanTouch("HeartBalloon"));
  Wait(24);
  EXPECT_FALSE(isWhole());
  Wait(1.2f);
  EXPECT_TRUE(isWhole() && CanTouch("HeartBalloon"));

  Tap("HeartBalloon");
  Wait(0.3f);
  Restart();
  EXPECT_TRUE(isWhole() && CanTouch("HeartBalloon"));
  Tap("HeartBalloon");
  Wait(0.3f);
  Go("Shop");
  Go("Terrace");
  EXPECT_TRUE(isWhole() && CanTouch("HeartBalloon"));
  Wait(5);
  Tap("HeartBalloon");
  Wait(24);
  EXPECT_FALSE(isWhole()) << "it grows back after its own time";
}

TEST_F(BakeryParty, TheMonkeyBalloonSwaysAroundItsRest) {
  for (int start = 0; start < 3; ++start) {
    SCOPED_TRACE(start);
    float least = 0, most = 0;
    for (int i = 0; i < 80; ++i) {
      Wait(0.1f);
      float angle = std::remainder(Angle("MonkeyBalloon"), 360.f);
      least = std::min(least, angle);
      most = std::max(most, angle);
    }
    EXPECT_NEAR(least, -15, 1.5f);
    EXPECT_NEAR(most, 15, 1.5f);
    Wait(1.1f);
    Restart();
  }
}

// ---- Noise and magic

TEST_F(BakeryParty, DrumsPlayWhileSomebodySitsThere) {
  auto beats = [&] {
    std::string heard = Sounds();
    int count = 0;
    for (size_t at = 0; (at = heard.find("drum-", at)) != std::string::npos; ++at) ++count;
    return count;
  };
  Carry("CH_PartyBoy", "Drums/Seat");
  Wait(4);
  EXPECT_NEAR(beats(), 10, 1);
  EXPECT_TRUE(Plays("Notes1") || Plays("Notes2") || Plays("Notes3"));
  Restart();
  beats();
  Wait(4);
  EXPECT_NEAR(beats(), 10, 1);
  Carry("CH_PartyBoy", At(0, 0.6f));
  beats();
  Wait(2);
  EXPECT_EQ(beats(), 0);
}

TEST_F(BakeryParty, TheLoudspeakerThumpsFromOneTapToTheNext) {
  auto thumps = [&] {
    float most = 1;
    for (int i = 0; i < 10; ++i) {
      WaitFrames(1);
      most = std::max(most, Size("Loudspeaker"));
    }
    return most > 1.02f;
  };
  for (int turn = 0; turn < 2; ++turn) {
    EXPECT_FALSE(thumps());
    Tap("Loudspeaker");
    EXPECT_TRUE(thumps());
    EXPECT_TRUE(Plays("Loudspeaker/Notes"));
    Tap("Loudspeaker");
    EXPECT_FALSE(Plays("Loudspeaker/Notes"));
    EXPECT_EQ(Size("Loudspeaker"), 1);
  }
  Tap("Loudspeaker");
  Wait(1.05f);
  Restart();
  EXPECT_EQ(Size("Loudspeaker"), 1);
  EXPECT_FALSE(thumps());
}

TEST_F(BakeryParty, PotHatAndClownDoTheirTricks) {
  for (bool isOn : {true, false}) {
    Tap("BubblePot");
    EXPECT_EQ(Plays("BubblePot"), isOn);
  }
  Wait(3);
  EXPECT_FALSE(Plays("MagicHat/Sparkle"));
  Carry("PresentDuck", "MagicHat");
  Wait(0.5f);
  EXPECT_TRUE(Plays("MagicHat/Sparkle"));
  EXPECT_FALSE(IsIn("HatRabbit", "MagicHat")) << "it had to make room";
  Wait(2.1f);
  EXPECT_FALSE(Plays("MagicHat/Sparkle"));

  Tap("PaperClown");
  EXPECT_EQ(Size("PaperClown/Clown"), -1);
  Tap("PaperClown");
  EXPECT_EQ(Size("PaperClown/Clown"), -1) << "not so fast";
  Restart();
  EXPECT_EQ(Size("PaperClown/Clown"), -1);
  Tap("PaperClown");
  EXPECT_EQ(Size("PaperClown/Clown"), 1);
}

// ---- Photographs, presents, pictures

TEST_F(BakeryParty, TheCameraPrintsWhatStandsBeforeIt) {
  static int taken;
  taken = 0;
  Get<TYCBakeryPhotograph>("Printer").OnPhotoTaken.Add(+[] { ++taken; });
  auto picture = [](int print) { return Get<TYSprites>(Text("PartyPrint", print)).MainSprite()->sprite; };
  Ref<Sprite> blank = picture(1);
  Tap("PartyCamera");
  Wait(0.3f);
  EXPECT_EQ(taken, 1);
  EXPECT_NE(picture(1), blank);
  EXPECT_NEAR(Position("PartyPrint1").x, Position("PartyCamera").x, 0.01f);
  Wait(1);
  EXPECT_TRUE(CanTouch("PartyPrint1"));
  for (int i = 0; i < 6; ++i) {
    Tap("PartyCamera");
    Wait(1);
  }
  EXPECT_EQ(taken, 7) << "the oldest print is used again";
  Restart();
  EXPECT_TRUE(Picture("PartyPrint3/Sprites/Picture").starts_with("snap-"));
}

TEST_F(BakeryParty, AWrappedToyComesOutOfItsBox) {
  Tap("PaperRoll");
  EXPECT_FALSE(Thing("giftBox1").IsActive()) << "nothing to wrap";
  Carry("PresentTeddy", "WrapTable/Mat");
  Wait(0.5f);
  Tap("PaperRoll");
  Wait(0.5f);
  EXPECT_TRUE(IsIn("PresentTeddy", "giftBox1"));
  EXPECT_FALSE(Thing("PresentTeddy").IsActive());
  Tap("PaperRoll");
  EXPECT_FALSE(Thing("giftBox2").IsActive()) << "it is wrapped";
  Restart();
  EXPECT_TRUE(IsIn("PresentTeddy", "giftBox1"));
  Carry("giftBox1", At(16, 0.7f));
  Wait(1);
  Tap("giftBox1/Sprites/Lid");
  Wait(2);
  EXPECT_FALSE(IsIn("PresentTeddy", "giftBox1"));
  EXPECT_TRUE(CanTouch("PresentTeddy"));
  EXPECT_EQ(Size("PresentTeddy"), 1);
}

TEST_F(BakeryParty, MemoriesFollowOneAnother) {
  Go("Shop");
  for (int memory : {2, 3, 4, 5, 1, 2}) {
    Tap("Memories");
    Tap("Memories");  // changes nothing
    WaitFrames(8);
    EXPECT_EQ(Picture("Memories"), Text("memory-", memory));
    EXPECT_EQ(Size("Memories"), 1);
  }
  Tap("Memories");
  Restart();
  EXPECT_EQ(Size("Memories"), 1);
  std::string before = Picture("Memories");
  Tap("Memories");
  Wait(0.5f);
  EXPECT_NE(Picture("Memories"), before);
}

}
