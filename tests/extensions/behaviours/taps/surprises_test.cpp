#include "core/toys/draggable.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_source.h"
#include "extensions/behaviours/pictures/particle_triggers.h"
#include "extensions/behaviours/sockets/content_display.h"
#include "extensions/behaviours/taps/click_switches.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class Surprises : public Home {
 protected:
  Surprises() { Go("Playroom"); }
  static int Particles(const Which& thing) {
    int count = 0;
    for (auto& system : Thing(thing).GetComponentsBelow<ParticleSystem>()) count += system->ParticleCount();
    return count;
  }
};

TEST_F(Surprises, MusicBoxPlaysFromOneTapToTheNextAndAfterARestart) {
  EXPECT_FALSE(IsSounding("MusicBox"));
  Tap("MusicBox"), Wait(6);
  EXPECT_TRUE(IsSounding("MusicBox"));
  Restart();
  EXPECT_TRUE(IsSounding("MusicBox"));
  EXPECT_EQ(Get<Animator>("MusicBox").State(), "click");
  Tap("MusicBox");
  EXPECT_FALSE(IsSounding("MusicBox"));
  EXPECT_EQ(Get<Animator>("MusicBox").State(), "Default");
}

TEST_F(Surprises, JackIsStillOutAfterARestartAndMakesNoSound) {
  auto isOut = [] { return Position("Jack").y > Position("JackInTheBox").y + 1.2f; };
  EXPECT_FALSE(isOut());
  Tap("JackInTheBox"), Wait(1.5f);
  EXPECT_TRUE(isOut() && Heard("boing"));
  Sounds();
  Restart();
  EXPECT_TRUE(isOut());
  EXPECT_FALSE(Heard("boing"));
  Tap("JackInTheBox"), Wait(1);
  EXPECT_TRUE(!isOut() && Heard("shut"));
}

TEST_F(Surprises, ClapperBoardSoundsOnlyAsItOpens) {
  for (bool opens : {true, false, true}) {
    Sounds();
    Tap("ClapperBoard");
    EXPECT_NEAR(Thing("ClapperBoard/Top").transform.LocalEulerAngles().z, opens ? 349.5f : 0, 0.01f);
    EXPECT_EQ(Heard("clap"), opens);
  }
}

TEST_F(Surprises, BubblesGoOnInOtherRoomsAndAfterARestartButAreHeardOnlyHere) {
  Tap("BubbleMachine"), Wait(1);
  EXPECT_TRUE(IsSounding("BubbleMachine"));
  Go("Kitchen"), Wait(5);
  EXPECT_FALSE(IsSounding("BubbleMachine"));
  EXPECT_GT(Particles("BubbleMachine"), 3);
  Go("Playroom");
  EXPECT_TRUE(IsSounding("BubbleMachine"));
  Restart(), Wait(2);
  EXPECT_TRUE(IsSounding("BubbleMachine"));
  EXPECT_GT(Particles("BubbleMachine"), 3);
  Tap("BubbleMachine"), Wait(5);
  EXPECT_FALSE(IsSounding("BubbleMachine"));
  EXPECT_EQ(Particles("BubbleMachine"), 0);
}

TEST_F(Surprises, EachTapOfThePopperShootsAndNoShotStays) {
  auto shots = [] { return Thing("Popper").GetComponentsBelow<ParticleSystem>(true).size(); };
  Carry("Popper", At(12, 0.8f));
  EXPECT_EQ(shots(), 0);
  Tap("Popper"), Wait(1), Tap("Popper");
  EXPECT_EQ(shots(), 2);
  Thing("Popper").SetActive(false);  // as in a box
  Wait(3);
  EXPECT_EQ(shots(), 1);
  Wait(1);
  EXPECT_EQ(shots(), 0);
}

TEST_F(Surprises, SoapBubbleFloatsFadesAndIsBackInItsPot) {
  for (bool restarts : {false, true}) {
    Carry("SoapPot", At(9, 6)), Wait(2);
    std::string name = Get<TYClickSpawner>("SoapPot").SpawnedDraggable()->object.name;
    EXPECT_GT(Position(name).y, 5);
    if (restarts) Restart();
    EXPECT_TRUE(WaitUntil([&] { return !Thing(name).IsActive(); }, 8));
    EXPECT_TRUE(IsIn(name, "SoapPot"));
    EXPECT_EQ(Get<SpriteRenderer>(name).color.a, 1);
  }
}

TEST_F(Surprises, FootballIsKickedUpAndComesBack) {
  Wait(1);
  Vector2 rest = Position("Football");
  Tap("Football"), Wait(0.5f);
  EXPECT_GT(Position("Football").y, rest.y + 2);
  EXPECT_LT(Get<RigidBody>("Football").AngularVelocity(), -90);
  Restart(), Wait(8);
  EXPECT_LT((Position("Football") - rest).Length(), 0.05f);
}

TEST_F(Surprises, DieShowsOneFaceAtATime) {
  std::set<std::string> seen;
  for (int i = 0; i < 12; ++i) {
    if (i == 6) Restart();
    Tap("Die"), Wait(0.5f);
    int shown = 0;
    for (Transform* face : Thing("Die/Faces").transform.Children()) {
      if (face->LocalPosition().y == 0) ++shown, seen.insert(face->object.name);
    }
    EXPECT_EQ(shown, 1);
  }
  EXPECT_GT(seen.size(), 2);
}

TEST_F(Surprises, ShapesFindTheirOwnHoles) {
  const std::string shapes[] = {"Ball", "Cube", "Roof", "Heart"};
  for (auto& shape : shapes) Carry("Shape" + shape, Position("Sorter") + Vector2{0.3f, 0.8f}), Wait(0.5f);
  Restart();
  for (auto& shape : shapes) EXPECT_LT((Position("Shape" + shape) - Position("For" + shape)).Length(), 0.02f) << shape;
}

TEST_F(Home, BiscuitJarShowsWhatIsLeft) {
  auto shown = [] {
    std::string names;
    for (auto level : {"Levels/Low", "Levels/Half", "Levels/Full", "BiscuitJar/Empty"})
      names += Thing(level).IsActive() ? Thing(level).name : "";
    return names;
  };
  Go("Pantry");
  float x = -3;
  for (auto expected : {"LowHalfFull", "LowHalf", "LowHalf", "Low", "Low", "Empty"}) {
    Carry("BiscuitJar", At(++x, 0.6f));
    EXPECT_EQ(shown(), expected) << x;
    if (x == 0) Restart();
  }
  // One that is back can't be had at once.
  Get<TYDraggableObject>("Biscuit1").DestroyMe();
  Wait(1), Tap("BiscuitJar");
  EXPECT_FALSE(Thing("Biscuit1").IsActive());
  EXPECT_EQ(shown(), "Empty");
  Wait(1.2f);
  EXPECT_EQ(shown(), "Low");
  for (auto biscuit : {"Biscuit2", "Biscuit3", "Biscuit4", "Biscuit5"}) Get<TYDraggableObject>(biscuit).DestroyMe();
  Wait(2.2f);
  EXPECT_EQ(shown(), "LowHalfFull");
  auto& display = Get<TYESpawnerContentDisplay>("BiscuitJar");
  display.Spawner()->itemsLeft = 3;
  display.useIncremental = false;
  display.Refresh();
  EXPECT_EQ(shown(), "Half");

  Put("spawner", At(0, 5), "Crate").AddComponent<TYESpawnerContentDisplay>();
  Wait(0.1f);
  EXPECT_NE(Errors().find("stateObjectsParent is null in TYESpawnerContentDisplay on SaveHierarchy/Crate"),
            std::string::npos);
}

TEST_F(Home, EggsComeOpenedEachTime) {
  Go("Pantry");
  for (int round = 0; round < 2; ++round) {
    for (float x : {-1.f, 0.f, 1.f}) Carry("EggBox", At(x, 0.6f));
    for (auto egg : {"BoiledEgg1", "BoiledEgg2", "BoiledEgg3"}) {
      EXPECT_EQ(Picture(egg), "egg-2");
      Get<TYDraggableObject>(egg).DestroyMe();
    }
    Wait(2.5f);
  }
}

TEST_F(Home, CupboardTakesThingsOnlyWhileItIsOpen) {
  Go("Pantry");
  Put("pantry/biscuit", At(-1, 0.6f), "Spare");
  auto takes = [&] {
    Carry("Spare", Position("WallCupboard") + Vector2{0.3f, 0.4f}), Wait(1.5f);
    return IsIn("Spare", "WallCupboard");
  };
  auto isThere = [] { return Get<BoxCollider>("WallCupboard/Shelf").IsEnabled(); };
  EXPECT_FALSE(takes() || isThere());
  Tap("WallCupboard/Door"), Wait(1);
  Restart();
  EXPECT_TRUE(takes());
  Tap("WallCupboard/Door"), Wait(1);
  EXPECT_FALSE(isThere() || CanTouch("Spare"));
}

}
