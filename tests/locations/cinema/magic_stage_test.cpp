#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "locations/cinema/ghost.h"
#include "locations/cinema/spellbook.h"
#include "locations/cinema/stage_sets.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
using namespace Custom::Cinema;

class MagicStage : public PlayedApp {
 protected:
  MagicStage() : PlayedApp("cinema") {}
  void SetUp() override { Go("MagicStage"); }

  static std::string Page() {
    auto& book = Get<TYCCinemaSpellController>("SpellBook");
    return book.currentEnabled() < 0 ? "" : book.sets[book.currentEnabled()]->name;
  }
  static bool Plays(const Which& effect) { return Get<ParticleSystem>(effect).IsPlaying(); }
  bool IsGhostOut() { return Thing("StageGhost").IsActive(); }
  static std::string Set() {
    std::string shown;
    for (auto* part : {"Castle", "CastleThings", "Circus", "CircusThings"}) {
      if (Thing(Text("Set/", part)).transform.LocalPosition().Length() < 1) shown += Text(part, " ");
    }
    return shown + (Thing("Set/Cover").IsActiveSelf() ? "covered" : "");
  }
};

// ---- The book of spells

TEST_F(MagicStage, PagesTurnRoundAndRestInBetween) {
  EXPECT_EQ(Page(), "Lightning");
  for (auto* next : {"Dragon", "Bubbles", "Title", "Lightning"}) {
    Tap("SpellBook/Next");
    EXPECT_EQ(Page(), next);
    EXPECT_FALSE(CanTouch("SpellBook/Next") || CanTouch("SpellBook/Back"));
    Wait(0.8f);
  }
  Tap("SpellBook/Back"), Wait(0.8f);
  Tap("SpellBook/Back"), Wait(0.1f);
  EXPECT_EQ(Page(), "Bubbles");
  Restart();
  EXPECT_EQ(Page(), "Bubbles");
  EXPECT_TRUE(CanTouch("SpellBook/Next") && CanTouch("SpellBook/Back"));
  EXPECT_FALSE(Get<SpriteRenderer>("LeafRight").IsEnabled() || Get<SpriteRenderer>("LeafLeft").IsEnabled());
}

TEST_F(MagicStage, NobodyTurnsAPageWhileItsSpellIsCast) {
  auto& bubbles = Thing("SpellBook/Bubbles");
  while (Page() != "Bubbles") Tap("SpellBook/Next"), Wait(0.8f);
  Tap("SpellBook/Back"), Wait(0.8f), Tap("SpellBook/Next");
  auto& page = *bubbles.GetComponent<TYClickableObject>();
  page.PointerDown(page.WorldPosition());  // at once, while the book is still at rest
  Wait(2);
  EXPECT_TRUE(Plays("Bubbles/Pot") && Plays("Bubbles/Page"));
  EXPECT_FALSE(CanTouch("SpellBook/Next") || CanTouch("SpellBook/Back"));
  page.PointerUp(page.WorldPosition());
  EXPECT_FALSE(Get<ParticleSystem>("Bubbles/Pot").IsEmitting());
  EXPECT_TRUE(CanTouch("SpellBook/Next") && CanTouch("SpellBook/Back"));
  page.PointerDown(page.WorldPosition());
  Pause();
  EXPECT_FALSE(Get<ParticleSystem>("Bubbles/Pot").IsEmitting());
  EXPECT_TRUE(CanTouch("SpellBook/Next") && CanTouch("SpellBook/Back"));
}

TEST_F(MagicStage, TheDragonWakesWhenItsNoseIsTickled) {
  Tap("SpellBook/Next"), Wait(0.8f);
  auto& page = Get<TYClickableObject>("SpellBook/Dragon");
  page.PointerDown(page.WorldPosition());
  for (auto [away, isAwake] : {std::pair{1.f, false}, {0.2f, true}, {0.4f, false}, {0.f, true}}) {
    SCOPED_TRACE(away);
    for (int frame = 0; frame < 5; ++frame) {
      page.PointerHold(page.WorldPosition() + Vector2{-away, 0}, 0);
      WaitFrames(1);
    }
    EXPECT_EQ(Picture("Dragon/Head"), isAwake ? "dragon-awake" : "dragon-asleep");
    EXPECT_EQ(Get<ParticleSystem>("Dragon/Fire").IsEmitting(), isAwake);
  }
  page.PointerUp(page.WorldPosition());
  EXPECT_EQ(Picture("Dragon/Head"), "dragon-asleep");
}

TEST_F(MagicStage, LightningComesFromThePageAndFromItsCloud) {
  for (auto* place : {"SpellBook/Lightning", "SpellBook/Lightning/Cloud"}) {
    SCOPED_TRACE(place);
    Press(place, 0.5f);
    EXPECT_GT(Get<ParticleSystem>("Cloud/Bolts").ParticleCount(), 0);
    EXPECT_FALSE(Get<ParticleSystem>("Cloud/Bolts").IsEmitting());
    Wait(1.5f);
  }
}

// ---- The ghost

TEST_F(MagicStage, TheGhostHoversWhereItIsLetGoUntilItsChestCallsIt) {
  ASSERT_FALSE(IsGhostOut());
  Tap("GhostChest");
  Wait(1.1f);
  EXPECT_NEAR(Get<SpriteRenderer>("StageGhost").color.a, 1, 0.01f);
  EXPECT_NEAR(Position("StageGhost").x, 277.16f, 0.01f);
  Carry("StageGhost", At(1, 6));
  for (int i = 0; i < 20; ++i) {
    Wait(0.3f);
    EXPECT_NEAR(Position("StageGhost").x, At(1, 0).x, 0.1f);
    EXPECT_NEAR(Position("StageGhost").y, 5.5f, 1.1f);
  }
  Carry("StageGhost", At(1, 0.6f));
  for (int i = 0; i < 10; ++i) {
    Wait(0.3f);
    EXPECT_GT(Position("StageGhost").y, 0.4f) << "it sinks out of sight";
  }
  Tap("GhostChest");
  Wait(1.2f);
  EXPECT_FALSE(IsGhostOut());
  EXPECT_FALSE(CanTouch("GhostChest")) << "it rests";
  Wait(1.7f);
  EXPECT_TRUE(CanTouch("GhostChest"));
}

TEST_F(MagicStage, TheGhostIsNeverLost) {
  std::function<void()> ends[] = {[&] { Pause(); }, [&] { Restart(); }, [&] { Tap("GhostChest"), Wait(3); }};
  for (float seconds : {0.3f, 3.f}) {
    for (bool isHeld : {false, true}) {
      for (auto& end : ends) {
        SCOPED_TRACE(Text(seconds, " s, held ", isHeld, ", end ", &end - ends));
        Tap("GhostChest");
        Wait(seconds);
        if (isHeld) Keep("StageGhost", At(-4, 6));
        if (!CanTouch("GhostChest")) Wait(3);
        end();
        if (isHeld && &end == &ends[2]) LetGo();
        Wait(0.5f);
        EXPECT_FALSE(IsGhostOut());
        EXPECT_EQ(Picture("GhostChest"), "chest-closed");
        Tap("GhostChest");
        Wait(3);
        EXPECT_TRUE(IsGhostOut() && CanTouch("StageGhost"));
        EXPECT_GT(Get<SpriteRenderer>("StageGhost").color.a, 0.9f);
        EXPECT_EQ(Picture("GhostChest"), "chest-open");
        Tap("GhostChest");
        Wait(3);
      }
    }
  }
}

TEST_F(MagicStage, TheOwlNeedsARest) {
  Sounds();
  Tap("Owl"), Tap("Owl");
  EXPECT_EQ(Picture("Owl/Body"), "owl-awake");
  std::string heard = Sounds();
  EXPECT_EQ(heard.find("flap"), heard.rfind("flap"));
  Wait(2.3f);
  EXPECT_EQ(Picture("Owl/Body"), "owl-asleep");
  Tap("Owl");
  EXPECT_TRUE(Heard("flap"));
}

// ---- Potions

TEST_F(MagicStage, LeverAndCloudBringBackWhoDrankAndTheNextPotion) {
  for (auto* ends : {"PotionLever", "ThunderCloud"}) {
    for (auto* potion : {"FrogPotion", "RabbitPotion", "TeapotPotion"}) {
      SCOPED_TRACE(Text(ends, " ", potion));
      Ref<SceneObject> drinker = Thing("CH_CinemaCometBoy");
      Vector2 place = Position(potion);
      Hold(potion, "CH_CinemaCometBoy", 2.6f);
      Wait(2);
      ASSERT_FALSE(drinker->IsActive());
      Tap(ends);
      Wait(3.2f);
      EXPECT_TRUE(drinker->IsActive() && CanTouch("CH_CinemaCometBoy"));
      EXPECT_LT(Distance(Position(potion), place), 0.1f);
      EXPECT_TRUE(CanTouch(potion));
    }
  }
}

TEST_F(MagicStage, WhoWasAFrogOnTheSetThatIsAwayComesBackWhereTheyDrank) {
  Hold("FrogPotion", "CH_CinemaCometBoy", 2.6f);
  Carry("CH_CinemaMagician", At(10.8f, 4));
  Wait(1);
  Carry("Frog", "CH_CinemaMagician");
  Wait(1);
  Tap("SetLever"), Wait(3.2f);
  Tap("PotionLever"), Wait(3.2f);
  EXPECT_TRUE(CanTouch("CH_CinemaCometBoy"));
}

TEST_F(MagicStage, APotionStandsInItsPlaceAfterEachStart) {
  for (int start = 0; start < 3; ++start, Restart()) {
    for (auto* potion : {"Frog", "Rabbit", "Teapot"}) {
      EXPECT_TRUE(CanTouch(Text(potion, "Potion")));
      EXPECT_EQ(Thing(Text(potion, "Potions")).GetComponentsBelow<TYDraggableObject>().size(), 1);
    }
  }
}

// ---- The sets

TEST_F(MagicStage, TheLeverChangesTheSetAndWhatStandsOnIt) {
  EXPECT_EQ(Set(), "Castle CastleThings ");
  Put("toys/duck", At(-2, 0.7f), "Duck");
  Wait(0.1f);
  Carry("Duck", "CastleTable/Top");
  Carry("CH_CinemaMagician", "Throne");
  Wait(1);
  Vector2 place = Position("Duck");
  Tap("SetLever");
  EXPECT_EQ(Set(), "Castle CastleThings covered");
  EXPECT_FALSE(CanTouch("Bat"));
  Wait(1);
  Tap("SetLever");  // it is busy
  Wait(2.2f);
  EXPECT_EQ(Set(), "Circus CircusThings ");
  EXPECT_TRUE(CanTouch("Seal"));
  Tap("SetLever"), Wait(3.2f);
  EXPECT_LT(Distance(Position("Duck"), place), 0.01f);
  EXPECT_TRUE(CanTouch("Duck") && CanTouch("CH_CinemaMagician"));
  EXPECT_TRUE(IsIn("CH_CinemaMagician", "Throne"));
}

TEST_F(MagicStage, ASaveEndsAChangeOfTheSet) {
  for (float seconds : {0.5f, 2.f}) {
    for (bool restarts : {false, true}) {
      SCOPED_TRACE(Text(seconds, " ", restarts));
      std::string other = Set().starts_with("Castle") ? "Circus CircusThings " : "Castle CastleThings ";
      Tap("SetLever");
      Wait(seconds);
      restarts ? Restart() : Pause();
      EXPECT_EQ(Set(), other);
      Wait(3);
      EXPECT_EQ(Set(), other);
    }
  }
}

// ---- People on the stage

TEST_F(MagicStage, EachHandThatTakesTheMegaphoneSaysSomethingElse) {
  Sounds();
  for (auto [who, said] : {std::pair{"CH_CinemaAssistant", "woman-1"},
                           {"CH_CinemaMagician", "man-2"},
                           {"CH_CinemaMagician", "man-3"},
                           {"CH_CinemaAssistant", "woman-4"},
                           {"CH_CinemaAssistant", "woman-1"}}) {
    Carry("Megaphone", who);
    EXPECT_TRUE(Heard(said)) << said;
    EXPECT_TRUE(Plays("Megaphone"));
    Sounds();
    Carry("Megaphone", At(0, 0.8f));
    Wait(1);
    EXPECT_FALSE(Get<ParticleSystem>("Megaphone").IsEmitting());
  }
  Carry("Megaphone", "CH_CinemaAssistant");
  Sounds();
  Restart();
  std::string heard = Sounds();
  EXPECT_EQ(heard.find("man-"), std::string::npos) << heard;
}

TEST_F(MagicStage, HandsAreEmptyOnTheMarkUntilTheyAreGivenSomething) {
  auto holds = [] { return static_cast<bool>(Get<TYDraggableObject>("Megaphone").HoldingSocket()); };
  Carry("Megaphone", "CH_CinemaMagician");
  Carry("CH_CinemaMagician", "Mark");
  Wait(0.5f);
  EXPECT_FALSE(holds());
  Wait(1);
  Carry("Megaphone", "CH_CinemaMagician");
  Restart();
  EXPECT_TRUE(holds());
}

// ---- The stars in the auditorium

TEST_F(MagicStage, StarsTwinkleNowAndThenAndAllAtATap) {
  Go("StarrySky");
  auto twinkling = [] {
    int count = 0;
    for (auto& star : Thing("StarrySky").GetComponentsBelow<ParticleSystem>()) count += star->IsPlaying();
    return count;
  };
  int most = 0, least = 99;
  for (int i = 0; i < 80; ++i, Wait(0.1f)) most = std::max(most, twinkling()), least = std::min(least, twinkling());
  EXPECT_EQ(most, 1);
  EXPECT_EQ(least, 0);
  Tap("StarrySky");
  Wait(1.1f);
  EXPECT_GE(twinkling(), 8);
  Press("SingingStar", 1);
  EXPECT_GT(Get<ParticleSystem>("SingingStar/Notes").ParticleCount(), 0);
  EXPECT_FALSE(Get<ParticleSystem>("SingingStar/Notes").IsEmitting());
  Tap("TappedStar");
  EXPECT_TRUE(Plays("TappedStar"));
}

}
