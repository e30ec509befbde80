/*
 * Plays through the preschool's yard: nest, rabbit mound, bus, playground, garden beds and a chair
 * for small ones. Most tests go to a place, tap or carry something, wait, and compare pictures or
 * positions with those noted beforehand. Restart is called in the middle of movements, and the
 * things must then be found in a state from which play can go on. Moves and Angle serve the tests
 * of things that rock, sink or turn.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_source.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/garden/seed_hole.h"
#include "locations/preschool/nest.h"
#include "locations/preschool/yard_rides.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class PreschoolYard : public PlayedApp {
 protected:
  PreschoolYard() : PlayedApp("preschool") {}

  static float Angle(const char* thing) { return Thing(thing).transform.LocalAngle(); }
  // Whether it moves within a second.
  bool Moves(const char* thing) {
    // Place and angle are noted once and compared with each later moment, so a slow movement adds
    // up until it counts. The wait ends as soon as 0.01 units or half a degree is passed; for a
    // thing at rest it takes the full second.
    Vector2 place = Position(thing);
    float angle = Angle(thing);
    return WaitUntil([&] { return Distance(place, Position(thing)) > 0.01f || std::abs(angle - Angle(thing)) > 0.5f; },
                     1);
  }
};

// ---- The nest

TEST_F(PreschoolYard, WhenFourEggsHaveHatchedFlowersOpenAndThereAreNewEggs) {
  Go("EggNest");
  auto flower = [] { return Picture("Flower6"); };
  // Three of the four eggs are hatched before the restart and the last one after it, so the
  // flowers open only if the first three are still counted.
  for (const char* egg : {"Egg1", "Egg2", "Egg3"}) Tap(egg);
  Wait(3);
  EXPECT_EQ(Picture("Egg3"), "egg-5");
  EXPECT_EQ(Picture("Egg4"), "egg-1");
  EXPECT_EQ(flower(), "flower-poppy-1");

  Restart();  // the chicks are still there, and still count
  Go("EggNest");
  EXPECT_EQ(Picture("Egg3"), "egg-5");
  Tap("Egg4");
  EXPECT_TRUE(WaitUntil([&] { return flower() == "flower-poppy-4"; }, 5));

  Restart();  // so does a celebration
  Go("EggNest");
  // The app was restarted while the flowers were open. Nothing is tapped here, so the new eggs and
  // the closing of the flowers must come by themselves.
  EXPECT_TRUE(WaitUntil([] { return Picture("Egg1") == "egg-1" && Shows("Egg1"); }, 12));
  EXPECT_TRUE(WaitUntil([&] { return flower() == "flower-poppy-1"; }, 6));
  Tap("Egg1");
  Wait(2);
  EXPECT_EQ(Picture("Egg1"), "egg-5");
}

TEST_F(PreschoolYard, AnEggThatIsLeftAsItBreaksHatchesAfterwards) {
  Go("EggNest");
  Tap("Egg2");
  // 0.4 seconds after the tap the egg is still breaking. It isn't tapped again after the restart,
  // so it has to finish on its own.
  Wait(0.4f);
  Restart();
  Go("EggNest");
  Wait(3);
  EXPECT_EQ(Picture("Egg2"), "egg-5");
}

// ---- The rabbit

TEST_F(PreschoolYard, TheRabbitPeeksAndEatsItsVegetables) {
  Go("Mound");
  EXPECT_FALSE(Shows("Rabbit"));
  Tap("Mound");
  EXPECT_TRUE(WaitUntil([] { return Shows("Rabbit"); }, 1));
  EXPECT_TRUE(WaitUntil([] { return !Shows("Rabbit"); }, 4));

  for (auto [food, eats] :
       {std::pair{"Food_001_Turnip1", "rabbit-turnip-2"}, {"Food_002_Carrot2", "rabbit-carrot-2"}}) {
    SCOPED_TRACE(food);
    // Noted before the vegetable is carried off, because it must be back here, at full size, by
    // the time the rabbit is seen eating.
    Vector2 home = Position(food);
    Carry(food, "RabbitHole");
    EXPECT_TRUE(WaitUntil([&] { return Picture("Rabbit") == eats; }, 4));
    EXPECT_LT(Distance(Position(food), home), 0.1f);
    EXPECT_FLOAT_EQ(Thing(food).transform.LocalScale().y, 1);
    EXPECT_TRUE(WaitUntil([] { return !Shows("Rabbit"); }, 4));
  }
}

TEST_F(PreschoolYard, TheRabbitGoesHungryWhenItsFoodIsSnatchedAway) {
  Go("Mound");
  Carry("Food_002_Carrot1", "RabbitHole");
  Wait(0.2f);
  // The finger keeps the carrot far from the hole while the test watches for three seconds, so the
  // rabbit gets no second chance at it.
  Keep("Food_002_Carrot1", At(9, 5));
  EXPECT_FALSE(WaitUntil([] { return Picture("Rabbit").starts_with("rabbit-carrot"); }, 3));
  EXPECT_FALSE(Shows("Rabbit"));
  LetGo();
  Wait(1);
  // Whatever the hole had begun to do to its size, the carrot is whole again a second after it is
  // let go.
  EXPECT_FLOAT_EQ(Thing("Food_002_Carrot1").transform.Scale().y, 1);
}

// ---- The bus

TEST_F(PreschoolYard, TheBusComesTakesPeopleAlongAndComesAgain) {
  Go("BusStop");
  float parked = Position("YellowBus").x;
  // The stop lies 11.5 to the right of where the bus is parked: parked at x = -20, it would stand
  // at -8.5.
  auto isAtStop = [&] { return std::abs(Position("YellowBus").x - parked - 11.5f) < 0.01f; };
  auto isDoorOpen = [] { return Get<TYEClickObjectAnimation>("YellowBus/Door").IsOpen(); };
  Tap("BusLights");
  EXPECT_EQ(Picture("BusLights/Red"), "red-on");
  Wait(3);
  EXPECT_TRUE(isAtStop());
  EXPECT_TRUE(isDoorOpen());
  EXPECT_EQ(Picture("BusLights/Green"), "green-on");
  Carry("CH_PreschoolBusDriver", "DriverSeat");
  EXPECT_TRUE(IsIn("CH_PreschoolBusDriver", "DriverSeat"));

  Restart();
  Go("BusStop");
  EXPECT_TRUE(isAtStop());
  EXPECT_EQ(Picture("BusLights/Green"), "green-on");
  Tap("BusLights");
  Wait(4);
  EXPECT_NEAR(Position("YellowBus").x, parked, 0.01f);
  EXPECT_FALSE(isDoorOpen());
  // Starts a new record of sounds, so that the laugh below must come from this second arrival.
  Sounds();
  Tap("BusLights");
  Wait(3);
  EXPECT_TRUE(isAtStop());
  // The driver has been away and back with the bus since he sat down, and a restart lay in
  // between.
  EXPECT_TRUE(IsIn("CH_PreschoolBusDriver", "DriverSeat"));
  EXPECT_TRUE(Heard("laugh"));
}

TEST_F(PreschoolYard, ABusThatIsLeftOnItsWayCanBeCalled) {
  Go("BusStop");
  float parked = Position("YellowBus").x;
  // Different numbers of frames catch the bus at different points of its way.
  for (int frames : {20, 26, 34}) {
    SCOPED_TRACE(frames);
    Tap("BusLights");
    WaitFrames(frames);
    Restart();
    Go("BusStop");
    Wait(1);
    // Either end is accepted after the restart, but nothing in between. The next tap must then
    // take the bus to the other end: from parked to parked + 11.5, or back.
    bool isAway = std::abs(Position("YellowBus").x - parked) < 0.01f;
    EXPECT_TRUE(isAway || std::abs(Position("YellowBus").x - parked - 11.5f) < 0.01f);
    Tap("BusLights");
    Wait(4);
    EXPECT_NEAR(Position("YellowBus").x, parked + (isAway ? 11.5f : 0), 0.01f);
    // A bus that was at the stop has just gone home. One that was away has just come and needs one
    // more tap, so that each round begins with it parked.
    if (!isAway) continue;
    Tap("BusLights");
    Wait(4);
  }
}

TEST_F(PreschoolYard, ABusWindowKeepsItsPlaces) {
  Go("BusStop");
  Tap("BusLights");
  Wait(3);
  float shut = Position("BackWindow/Pane").y;
  // Heights are compared with the one noted at the start, so a pane that slipped a little in each
  // round or at a restart would be found out.
  for (int i = 0; i < 3; ++i) {
    Tap("BackWindow/Pane");
    Wait(1);
    EXPECT_NEAR(Position("BackWindow/Pane").y, shut - 1, 0.01f);
    Restart();
    Go("BusStop");
    EXPECT_NEAR(Position("BackWindow/Pane").y, shut - 1, 0.01f);
    Tap("BackWindow/Pane");
    Wait(1);
    EXPECT_NEAR(Position("BackWindow/Pane").y, shut, 0.01f);
  }
}

// ---- The playground

TEST_F(PreschoolYard, TheSpringDuckRocksWhileSomebodySitsOnIt) {
  Go("SpringDuck");
  Vector2 rest = Position("SpringDuck/Body");
  // Far stricter than Moves: the duck must be back where it was, not just slow.
  auto isLevel = [&] {
    return Distance(Position("SpringDuck/Body"), rest) < 0.001f && std::abs(Angle("SpringDuck/Body")) < 0.01f;
  };
  EXPECT_FALSE(Moves("SpringDuck/Body"));
  Carry("CH_PreschoolLittleBoy", "BackSeat");
  EXPECT_TRUE(Moves("SpringDuck/Body"));
  Pause();
  EXPECT_TRUE(Moves("SpringDuck/Body"));
  Restart();
  EXPECT_TRUE(Moves("SpringDuck/Body"));
  LookAway();
  Wait(1);
  // The boy is still in his seat, but the duck stands level while nobody looks at it. It has to
  // start again when the view returns.
  EXPECT_TRUE(isLevel());
  Go("SpringDuck");
  EXPECT_TRUE(Moves("SpringDuck/Body"));
  // The rocking belongs to the duck; the boy's own angle must not have picked up any of it.
  EXPECT_NEAR(Angle("CH_PreschoolLittleBoy"), 0, 0.01f);
  Carry("CH_PreschoolLittleBoy", At(-15, 0.6f));
  Wait(2);
  EXPECT_TRUE(isLevel());
  // With the seats empty, a tap sets it rocking for a short while, which is over within two
  // seconds.
  Tap("SpringDuck/Seats/Hull");
  EXPECT_TRUE(Moves("SpringDuck/Body"));
  Wait(2);
  EXPECT_TRUE(isLevel());
}

TEST_F(PreschoolYard, TheBridgeSinksUnderSomebodyAndSpringsBack) {
  Go("PlankBridge");
  float rest = Position("Plank2").y, path = Position("Walkers").y;
  // The second round puts the boy back on a bridge that was restarted with him on it. It must lie
  // 0.1 below its rest again, not 0.2.
  for (int i = 0; i < 2; ++i) {
    Carry("CH_PreschoolLittleBoy", "Walkers");
    Wait(1);
    EXPECT_EQ(Person("CH_PreschoolLittleBoy").charState(), CharState::Standing);
    EXPECT_NEAR(Position("Plank2").y, rest - 0.1f, 0.001f);
    EXPECT_NEAR(Position("Walkers").y, path - 0.1f, 0.001f);
    Restart();
  }
  Carry("CH_PreschoolLittleBoy", At(-12, 0.6f));
  // The first round sees the bridge spring back after the boy has left, the second sees it answer
  // a tap. Planks and walking path must both return to their old heights.
  for (bool isTapped : {false, true}) {
    SCOPED_TRACE(isTapped);
    if (isTapped) Tap("Plank4");
    EXPECT_TRUE(Moves("Plank2"));
    Wait(4);
    EXPECT_NEAR(Position("Plank2").y, rest, 0.001f);
    EXPECT_NEAR(Position("Walkers").y, path, 0.001f);
  }
}

TEST_F(PreschoolYard, WhoSlidesDownStandsAtTheFoot) {
  Go("YardSlide");
  Carry("CH_PreschoolLittleBoy", "YardSlide/Top");
  Wait(0.5f);
  // Half a second after he is put down he is still more than two units above the foot, so he
  // hasn't simply been moved there.
  EXPECT_GT(Position("CH_PreschoolLittleBoy").y, Position("YardSlide/Foot").y + 2);
  Wait(3);
  // Checked once after the slide and once after a restart, which must neither send him down again
  // nor change how he stands.
  for (int i = 0; i < 2; ++i) {
    EXPECT_LT(Distance(Position("CH_PreschoolLittleBoy"), Position("YardSlide/Foot")), 0.01f);
    EXPECT_EQ(Person("CH_PreschoolLittleBoy").charState(), CharState::Standing);
    Restart();
    Go("YardSlide");
  }
}

TEST_F(PreschoolYard, WhoIsTakenOffTheSlideInTimeStaysOff) {
  Go("YardSlide");
  Carry("CH_PreschoolLittleBoy", "YardSlide/Top");
  Sounds();
  Carry("CH_PreschoolLittleBoy", At(-9, 0.7f));
  Wait(3);
  EXPECT_FALSE(Heard("whee"));
  // Had the slide gone on without him, it would have pulled him to its foot, away from where he
  // was put.
  EXPECT_NEAR(Position("CH_PreschoolLittleBoy").x, At(-9, 0).x, 0.3f);
}

TEST_F(PreschoolYard, ACarThatIsLeftUnderTheFingerFallsSilent) {
  Go("PinkCar");
  Carry("CH_PreschoolBraids", "PinkCar/Seat");
  Keep("PinkCar/Front", At(2, 1));
  EXPECT_TRUE(IsSounding("PinkCar"));
  // The finger has not let go of the car; the pause alone must end the sound.
  Pause();
  Wait(0.5f);
  EXPECT_FALSE(IsSounding("PinkCar"));
}

TEST_F(PreschoolYard, ThePinkCarFollowsTheFingerAndFacesWhereItGoes) {
  Go("PinkCar");
  // The sign of the horizontal scale tells the direction: negative after the drive to x = 2.5,
  // positive after the one back to -1.
  auto facing = [] { return Thing("PinkCar").transform.LocalScale().x; };
  Carry("CH_PreschoolBraids", "PinkCar/Seat");
  ASSERT_TRUE(IsIn("CH_PreschoolBraids", "PinkCar"));
  Sounds();
  Hold("PinkCar/Front", At(2.5f, 1), 1);
  EXPECT_NEAR(Position("PinkCar").x, At(2.5f, 0).x, 0.2f);
  EXPECT_LT(facing(), 0);
  LookAway();
  Go("PinkCar");
  // The mirrored car turns its rider along with it. Her own scale stays positive, so that she
  // isn't left mirrored when she gets out.
  EXPECT_GT(Thing("CH_PreschoolBraids").transform.LocalScale().x, 0);
  Restart();
  Go("PinkCar");
  EXPECT_LT(facing(), 0);
  Hold("PinkCar/Front", At(-1, 1), 1);
  EXPECT_GT(facing(), 0);
  Carry("CH_PreschoolBraids", At(4, 0.7f));
  EXPECT_GT(Thing("CH_PreschoolBraids").transform.Scale().x, 0);
}

TEST_F(PreschoolYard, TheWheelWatersTheBedsUntilTheyBloom) {
  Go("Watering");
  auto isGrown = [] { return Get<TYESeedHole>("Hole6").isGrown; };
  // Three seconds without water leave the plant ungrown, so the growth seen later is due to the
  // wheel.
  Wait(3);
  EXPECT_TRUE(Get<TYESeedHole>("Hole6").hasPlant);
  EXPECT_FALSE(isGrown());
  Tap("WateringWheel");
  Wait(1.5f);
  Restart();  // it runs on
  Go("Watering");
  // The bag of a hole that is already planted is kept far below the scene, also after a restart.
  EXPECT_LT(Position("SeedBag6").y, -50);
  EXPECT_TRUE(WaitUntil(isGrown, 5));
  Tap("WateringWheel");
  Wait(2);
  EXPECT_NEAR(Angle("WateringWheel"), 0, 0.1f);
}

TEST_F(PreschoolYard, BedsThatNobodyWatersLiveForAWhile) {
  // The five minutes pass before the test goes to the beds, so they are spent out of the player's
  // sight.
  Wait(300);
  Go("Watering");
  EXPECT_FALSE(Get<TYESeedHole>("Hole1").isDead);
}

// ---- The chair for small ones

TEST_F(PreschoolYard, TheKidsChairTakesBabiesAndDolls) {
  Go("Garden");
  auto& chair = Put("seat", At(0, 2), "SmallChair");
  // The chair is an ordinary seat that gets its special behaviour here. The short wait after it
  // lets the new component start before it is asked anything.
  chair.AddComponent<Custom::Preschool::TYCPreschoolKidsChair>();
  Wait(0.1f);
  auto& seat = Get<TYSocket>(chair);
  for (auto [type, takes] : {std::pair{CharacterBodyType::Baby, true}, {CharacterBodyType::Child, false}}) {
    auto& person = PutPerson(type, CharacterGender::Female, At(2, 0.7f), takes ? "CH_Small" : "CH_Large");
    Wait(0.1f);
    Carry(person, At(0, 2.2f));
    EXPECT_EQ(IsIn(person, seat), takes);
    // The baby leaves before the child comes; otherwise the child might be refused just because
    // the seat is taken.
    if (takes) Carry(person, At(-3, 0.7f));
  }
  // Both toys are made from the same duck and differ in name alone, so it is the name that lets
  // Rag_doll in and keeps Doll out.
  for (auto [name, takes] : {std::pair{"Rag_doll", true}, {"Doll", false}}) {
    auto& toy = Put("toys/duck", At(3, 0.7f), name);
    Wait(0.1f);
    // The socket is asked whether it ignores the toy, so the answer is the opposite of takes.
    EXPECT_EQ(seat.draggableIgnoreInterogations.Ask(*toy.GetComponent<TYDraggableObject>(), {}), !takes) << name;
  }
}

}
