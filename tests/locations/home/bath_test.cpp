/*
 * Checks how household things behave over time: water that rinses, fills and drains, toys that
 * pile up, shrink or come home, and sockets that set something off when a toy arrives. The
 * bathroom tests start in the shower room through their fixture; the others use the plain Home
 * fixture and go to their room themselves. Where a behaviour needs a socket of its own, MakeNiche
 * puts a bare one on the wall and the test adds the component to it. Restart is often called
 * halfway, sometimes while something still moves, and the same expectations have to hold
 * afterwards.
 */
#include "extensions/household/bath.h"

#include "core/rooms/camera_manager.h"
#include "engine/content/resources.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/on_receive_object.h"
#include "extensions/behaviours/sockets/receive_reactions.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/pet_controller.h"
#include "extensions/stacking/stackable.h"
#include "locations/home/on_click_force.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;
using namespace Extensions;

// The constructor enters the shower room, so tests start with that room on view and use its things
// by name.
class SmallBathroom : public Home {
 protected:
  SmallBathroom() { Go("ShowerRoom"); }

  // An empty socket for toys, on the free wall.
  static TYSocket& MakeNiche() {
    // Tests refer to the socket by the name Niche, so two of them must not exist at the same time.
    SceneObject& niche = Put("socket", At(2, 6), "Niche");
    niche.GetComponent<BoxCollider>()->SetSize({2, 2});
    Get<TYSocket>(niche).socketTag.name = "Toys\\Box";
    return Get<TYSocket>(niche);
  }
  // The height of a layer of water or foam is its vertical scale: 0 is empty, 1 is full.
  static float Level(const char* layer) { return Thing(Text("GlassTub/", layer)).transform.LocalScale().y; }
};

TEST_F(SmallBathroom, TheShowerRinsesPeopleAndPetsButNotUnderAHat) {
  PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(-6.5f, 0.6f), "CH_Guest");
  Put("pets/spotted-dog", At(-12, 0.6f), "Mutt");
  Put("clothes/crown", At(-4, 0.5f), "Tiara");
  WaitFrames(2);
  Get<TYEPetController>("Mutt").SetDirtPatterns();
  Carry("Mutt", "Cubicle");
  Carry("CH_Guest", "Cubicle");
  ASSERT_TRUE(IsIn("CH_Guest", "Cubicle/Place") && IsIn("Mutt", "Cubicle/PetPlace"));
  // Puts on foam and full make-up together, so one call prepares both things the shower can take
  // away. It looks the person up each time and so works after the Restart too.
  auto soap = [] {
    Person("CH_Guest").addShampoo(Resources::Load<SceneObject>("washing/foam"), {}, 100);
    Person("CH_Guest").visualData.makeupRenderer->color.a = 1;
  };
  soap();
  Wait(2);
  Tap("Mixer");
  Wait(0.5f);
  // Rinsing takes time: the foam is still there half a second after the tap and gone after one and
  // a half. The dog gets five seconds more.
  EXPECT_TRUE(Person("CH_Guest").hasShampooPS());
  Wait(1);
  EXPECT_FALSE(Person("CH_Guest").hasShampooPS());
  EXPECT_EQ(Person("CH_Guest").visualData.makeupRenderer->color.a, 0);
  Wait(5);
  EXPECT_FALSE(Get<TYEPetController>("Mutt")._dirtPatterns);

  // The shower was left running and has to run on after this without another tap, as the vanished
  // make-up shows below. The crown now protects the hair, so the foam stays.
  Restart();
  Carry("Tiara", "CH_Guest");
  soap();
  Wait(2.5f);
  EXPECT_TRUE(Person("CH_Guest").hasShampooPS());
  EXPECT_EQ(Person("CH_Guest").visualData.makeupRenderer->color.a, 0);

  // With one rinse a second, fresh make-up lasts a while; with ever more of them it wouldn't.
  Person("CH_Guest").removeShampooPS();
  Wait(31);
  int rinses = 0;
  for (int frame = 0; frame < 90; ++frame) {
    // Reads the make-up and paints it on again in one step, counting the frames in which it was
    // found washed off. The first frame may count already, since nobody has painted it on since
    // the last rinse.
    rinses += std::exchange(Person("CH_Guest").visualData.makeupRenderer->color.a, 1) == 0;
    WaitFrames(1);
  }
  EXPECT_LE(rinses, 4);

  // The second tap on the mixer in this test shuts the water, so fresh make-up has to last.
  Tap("Mixer");
  soap();
  Wait(6);
  EXPECT_EQ(Person("CH_Guest").visualData.makeupRenderer->color.a, 1);
}

TEST_F(SmallBathroom, TheTubFillsFromBelowAndDrainsFromAboveWhenBothTapsAreShut) {
  // Opens hot, opens cold and shuts hot again, so one tap is left running. That must be enough to
  // fill the tub.
  Tap("HotTap"), Tap("ColdTap"), Tap("HotTap");
  Wait(2);
  EXPECT_GE(Level("Deep"), 1);
  EXPECT_EQ(Level("Foam"), 0);
  Restart();
  Wait(20);
  EXPECT_GE(Level("Foam"), 1);
  // Now both taps are shut. The foam is still full 14 seconds later and gone after 22, while the
  // deep layer below it is still full: the tub empties from the top.
  Tap("ColdTap");
  Wait(14);
  EXPECT_GE(Level("Foam"), 1);
  Wait(8);
  EXPECT_LE(Level("Foam"), 0.01f);
  EXPECT_GE(Level("Deep"), 1);
}

TEST_F(SmallBathroom, ABathBallStartsBubblesOfItsColourAndARestartChangesNothing) {
  // The return type is spelled out because a lambda would otherwise return a copy of the particle
  // system.
  auto bubbles = []() -> ParticleSystem& { return Get<ParticleSystem>("Blowhole"); };
  for (const char* ball : {"PinkBall", "YellowBall"}) {
    Carry(ball, "BubbleWhale");
    Wait(2);
    ASSERT_GT(bubbles().ParticleCount(), 0);
    Color color = Thing(ball).GetComponent<SpriteRenderer>()->color;
    color.a = 1;
    // Looks at the newest bubble, as older ones may still have the colour of the ball before. The
    // colour of the ball is made opaque first, because only its tint is meant to pass on.
    EXPECT_EQ(bubbles().Particles().back().color, color);
  }
  // Empties the list of sounds heard so far, so that the pop below must come from this press.
  Sounds();
  // A bubble is a particle and has no name to tap, so the press goes straight to the camera
  // manager at the place of the oldest one.
  TYCameraManager::Instance()->onPointerDown(Vector2(bubbles().Particles().front().position));
  WaitFrames(2);
  EXPECT_TRUE(Heard("pop"));

  // The blower is on at first: one tap turns it off and the next one on again, and each state has
  // to outlast a Restart.
  for (bool blows : {false, true}) {
    Tap("Blower");
    Restart();
    Wait(1);
    EXPECT_EQ(bubbles().ParticleCount() > 0, blows);
  }
  Sounds();
  TYCameraManager::Instance()->onPointerDown(Vector2(bubbles().Particles().front().position));
  WaitFrames(2);
  EXPECT_TRUE(Heard("pop"));
  size_t withBursts = Thing("Blowhole").GetComponentsBelow<ParticleSystem>(true).size();
  Carry("YellowBall", At(9, 0.6f));
  Wait(7);
  // The bursts of popped bubbles are particle systems of their own below the blowhole; fewer of
  // them at the end shows that they are cleared away.
  EXPECT_LT(Thing("Blowhole").GetComponentsBelow<ParticleSystem>(true).size(), withBursts);
  EXPECT_EQ(bubbles().ParticleCount(), 0);
}

TEST_F(SmallBathroom, ABoxChangesOverOnceForEachComingAndGoing) {
  auto& switcher = MakeNiche().object.AddComponent<TYCHomeOnReceiveObject>();
  switcher.items.resize(1);
  switcher.items[0].SetTarget(Thing("HotTap"));
  // The target is switched to the opposite of what it is, not to a fixed value. A change made
  // twice would therefore cancel itself, which is what the checks on the tap's collider would
  // reveal.
  switcher.negateCurrentValue = true;
  WaitFrames(2);
  auto isOn = [] { return Get<BoxCollider>("HotTap").IsEnabled(); };
  Carry("RedTowel", "Niche");
  EXPECT_FALSE(isOn());
  Restart();
  // If the restored towel counted as a new arrival, the tap would be switched back on here.
  EXPECT_FALSE(isOn());
  Get<TYSocket>("Niche").DiscardAll();
  EXPECT_TRUE(isOn());

  Get<TYSocket>("Niche").MoveAnimation = true;
  Carry("BlueTowel", "Niche");
  // The towel is still gliding into the niche when this comes, and the arrival must be counted
  // once all the same.
  Restart();
  EXPECT_FALSE(isOn());
}

TEST_F(SmallBathroom, TheToiletFlushesThingsHomeButNotWhileTheyGlide) {
  Vector2 home = Position("ShowerSponge");
  Carry("ShowerSponge", "FlushToilet/Water");
  // Read right after the drop, without a wait: the flush is out of action while the sponge is on
  // its way. Taking the sponge out has to give the flush back.
  EXPECT_FALSE(Get<RigidBody>("Flush").IsSimulated());
  Get<TYSocket>("FlushToilet/Water").DiscardAll();
  Wait(2);
  EXPECT_TRUE(CanTouch("Flush"));

  Carry("ShowerSponge", "FlushToilet/Water");
  Restart();
  ASSERT_TRUE(IsIn("ShowerSponge", "FlushToilet/Water"));
  Tap("Flush");
  Wait(3);
  EXPECT_NEAR(Distance(Position("ShowerSponge"), home), 0, 0.3f);
}

TEST_F(SmallBathroom, LaundryPilesUpwardsAndComesOffFromTheTop) {
  Put("clothes/hoodie", At(-3, 0.6f), "Worn");
  WaitFrames(2);
  Carry("Worn", "Hamper");
  Restart();
  // Neighbours in the pile lie 0.15 apart, so the hoodie on top is 0.30 above the jumper at the
  // bottom.
  EXPECT_NEAR(Position("Worn").y - Position("DirtyShirt").y, 0.15f, 0.01f);
  EXPECT_NEAR(Position("DirtyShirt").y - Position("DirtyJumper").y, 0.15f, 0.01f);
  EXPECT_FALSE(CanTouch("DirtyShirt"));
  // Takes the lowest piece out directly, since a finger could not reach it under the others. Its
  // collider has to come back on with that.
  Get<TYSocket>("Hamper/Pile").Discard(Get<TYDraggableObject>("DirtyJumper"));
  EXPECT_TRUE(Get<BoxCollider>("DirtyJumper").IsEnabled());
  Carry("Worn", At(-3, 0.6f));
  Carry("DirtyShirt", At(-2, 0.6f));
  EXPECT_EQ(Get<TYSocket>("Hamper/Pile").Count(), 0);
  // A true answer means that the socket ignores the toy: a towel is no laundry for this pile.
  EXPECT_TRUE(Get<TYSocket>("Hamper/Pile").draggableIgnoreInterogations.Ask(Get<TYDraggableObject>("RedTowel"), {}));
}

TEST_F(SmallBathroom, TowelsPileOnlyOnThoseThatWerePressed) {
  // The blue towel has not been moved by anybody, so it must not take another one. Further down
  // the yellow one is laid out by hand first, and the same drop then makes a pile.
  Carry("RedTowel", Position("BlueTowel") + Vector2{0, 0.3f});
  Wait(1);
  EXPECT_TRUE(Get<TYEStackable>("BlueTowel").stack.empty());
  Restart();
  Carry("YellowTowel", At(-2, 0.6f));
  Carry("GreenTowel", Position("YellowTowel") + Vector2{0, 0.3f});
  Wait(1);
  EXPECT_EQ(Get<TYEStackable>("YellowTowel").stack.size(), 1u);
}

TEST_F(SmallBathroom, OnTheRimOnlySmallThingsMoveAside) {
  // The number is the expected shift from the middle of the rim: 0.1 for the ball, none for the
  // towel.
  for (auto [toy, x] : {std::pair{"PinkBall", 0.1f}, {"RedTowel", 0}}) {
    Carry(toy, "RightRim");
    Wait(0.5f);
    EXPECT_NEAR(Position(toy).x - Position("RightRim").x, x, 0.01f);
    Carry(toy, At(9, 0.6f));
  }
}

TEST_F(SmallBathroom, PuffsComeAtTheirTimesAndAreRemovedWhenTheyAreOver) {
  using enum TYCHomeOnReceiveEffect::Timing;
  // Each row gives the timing, whether the toy is swallowed, and the number of puffs. Both means
  // one puff before and one after the arrival, hence 2.
  for (auto [timing, swallows, puffs] :
       {std::tuple{Both, false, 2}, {BeforeReceive, true, 1}, {AfterReceive, true, 1}}) {
    auto& puffer = MakeNiche().object.AddComponent<TYCHomeOnReceiveEffect>();
    puffer.effect = Resources::Load<SceneObject>("effects/stars");
    puffer.timing = timing;
    puffer.destroyMe = swallows;
    WaitFrames(2);
    Carry("RedTowel", "Niche");
    EXPECT_EQ(std::ssize(puffer.GetComponentsBelow<ParticleSystem>()), puffs);
    Wait(4);
    EXPECT_TRUE(puffer.GetComponentsBelow<ParticleSystem>().empty());
    EXPECT_TRUE(IsIn("RedTowel", swallows ? "UpperShelf" : "Niche"));
    // The towel must be out of the niche before the niche is destroyed with what is in it. The
    // destruction in turn frees the name for the next round.
    Get<TYSocket>(puffer).DiscardAll();
    DestroyNow(&puffer.object);
    Wait(30);  // what was swallowed shows again
  }
}

TEST_F(SmallBathroom, AnEffectGoesWithTheToyAndComesBack) {
  TYSocket& niche = MakeNiche();
  auto& lender = niche.object.AddComponent<TYCHomePsToReceived>();
  lender.socket = niche;
  lender.psInstantiater = Get<TYEInstantiateParticleSystem>("Blowhole");
  Ref<ParticleSystem> effect = lender.psInstantiater->particleSys;
  WaitFrames(2);
  Carry("RedTowel", "Niche");
  EXPECT_TRUE(IsIn(effect, "RedTowel"));
  Carry("RedTowel", At(0, 0.6f));
  EXPECT_TRUE(IsIn(effect, "Niche"));
  // The effect now hangs below the niche but has to stand where the blowhole is: it gets its place
  // back even though it has a new parent.
  EXPECT_NEAR(Distance(Position(effect), Position("Blowhole")), 0, 0.01f);
}

TEST_F(Home, TheAlarmClockOpensTheEyesOfSnorersWhoStayInBed) {
  Go("Bedroom");
  Carry("CH_Sister", "LoftBed");
  EXPECT_TRUE(Thing("LoftBed/Place/Blanket").IsActive());
  Restart();
  Sounds();
  Wait(11);
  // Which of the two snores is heard is left open.
  EXPECT_TRUE(Heard("snore") || Heard("snore-high"));
  ASSERT_FALSE(Person("CH_Sister").visualData.AreEyesOpen());
  Tap("AlarmClock");
  Wait(1);
  EXPECT_TRUE(Person("CH_Sister").visualData.AreEyesOpen());
  // The alarm wakes her for a while only: her eyes close again, and she counts as sleeping without
  // having been put back to bed.
  Wait(10);
  EXPECT_FALSE(Person("CH_Sister").visualData.AreEyesOpen());
  EXPECT_EQ(Person("CH_Sister").charState(), CharState::Sleeping);
}

TEST_F(Home, TheShowcaseShowsToysSmallUntilTheyAreTakenOut) {
  Go("Bedroom");
  auto size = [] { return Thing("Showcase").GetComponentsBelow<TYDraggableObject>().size(); };
  Put("toys/teddy", At(15, 0.6f), "Bear");
  WaitFrames(2);
  Carry("Bear", "Cubby2");
  Wait(1);
  // The bear makes three, so two other toys have to be in the showcase already.
  EXPECT_EQ(size(), 3u);
  EXPECT_FLOAT_EQ(Thing("Bear/Sprites").transform.LocalScale().x, 0.65f);
  Restart();
  // The scale has to be set and not multiplied once more at the Restart, which would give 0.65 *
  // 0.65 = 0.4225.
  EXPECT_FLOAT_EQ(Thing("Bear/Sprites").transform.LocalScale().x, 0.65f);
  Carry("Bear", At(15, 0.6f));
  Wait(1);
  EXPECT_FLOAT_EQ(Thing("Bear/Sprites").transform.LocalScale().x, 1);
}

TEST_F(Home, AToyThatComesHomeToTheShowcaseIsSmallAgain) {
  Go("Bedroom");
  for (bool pauses : {false, true}) {
    Carry("ShownBoat", At(15, 0.6f));
    Get<TYDraggableObject>("ShownBoat").DestroyMe();
    // A destroyed toy can come home in two ways, after enough time or through a pause, and has to
    // be small after either.
    pauses ? Pause() : Wait(31);
    Wait(3);
    EXPECT_TRUE(IsIn("ShownBoat", "Cubby4") && CanTouch("ShownBoat"));
    EXPECT_FLOAT_EQ(Thing("ShownBoat/Sprites").transform.LocalScale().x, 0.65f);
  }
}

TEST_F(Home, TheRockingHorseComesToRestAlsoWhenItIsLeftInMidSwing) {
  Go("ParentsRoom");
  // Brings the angle into the range from -180 to 180, so that 359 degrees reads as -1 and a small
  // tilt to either side is near 0.
  auto tilt = [] { return std::remainder(Thing("RockingHorse/Horse").transform.LocalEulerAngles().z, 360.f); };
  for (bool restarts : {false, true}) {
    Tap("RockingHorse");
    WaitFrames(3);
    EXPECT_GT(std::abs(tilt()), 5);
    EXPECT_FALSE(CanTouch("RockingHorse"));
    // The Restart comes in mid-swing and no wait follows it, so the horse has to be upright and
    // ready at once.
    restarts ? Restart() : Wait(3);
    EXPECT_NEAR(tilt(), 0, 0.01f);
    EXPECT_TRUE(CanTouch("RockingHorse"));
  }

  Get<TYCHomeOnClickForce>("RockingHorse").mySocket = Get<TYSocket>("Saddle");
  Restart();
  Carry("CH_BabyGirl", "Saddle");
  Wait(1);
  // With somebody in the saddle the horse itself cannot be tapped; it can again as soon as the
  // rider is in the cot.
  EXPECT_FALSE(Get<BoxCollider>("RockingHorse").IsEnabled());
  Carry("CH_BabyGirl", "Cot");
  EXPECT_TRUE(IsIn("CH_BabyGirl", "Cot"));
  EXPECT_TRUE(CanTouch("RockingHorse"));
}

TEST_F(Home, TheCotNoticesOnlyBabies) {
  Go("ParentsRoom");
  auto& child = PutPerson(CharacterBodyType::Child, CharacterGender::Male, At(-1, 0.6f), "CH_Guest");
  auto& pet = Put("pets/cat", At(-3, 0.6f));
  WaitFrames(2);
  // Answers true for whoever the cot ignores. The child shows that being a person is not enough.
  auto& ignores = Get<TYSocket>("Cot/Place").draggableIgnoreInterogations;
  EXPECT_TRUE(ignores.Ask(Get<TYDraggableObject>(child), {}));
  EXPECT_TRUE(ignores.Ask(Get<TYDraggableObject>(pet), {}));
  EXPECT_FALSE(ignores.Ask(Get<TYDraggableObject>("CH_BabyGirl"), {}));
}

}
