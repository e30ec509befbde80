/*
 * Plays the app with people in a street and checks how they sit, sleep, hold things, dress, blink
 * and are parked while their room is out of view. Tests place things with Bring, move them as a
 * finger would with Carry, Keep and LetGo, and read the result from the person's state, slots and
 * renderers. Going away, Pause and Restart are put between two equal checks, so that a state has
 * to survive them. Waits matter: parking and falling take time, and a check made too early sees
 * the state before.
 */
#include <set>

#include "core/rooms/camera_manager.h"
#include "core/sound/audio_controller.h"
#include "core/start/general_game_manager.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "engine/content/resources.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_source.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/content_managers.h"
#include "extensions/characters/emotions.h"
#include "extensions/characters/wearables/hat.h"
#include "extensions/characters/wearables/mask.h"
#include "extensions/pets/pet_controller.h"
#include "save/travel/share_item.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Extensions;

// In the middle of the street, which stays free.
class People : public Home {
 protected:
  using enum CharacterBodyType;

  People() { Go("Street"); }
  // Places go through At, so they count from the same origin as the At calls in the tests. The two
  // frames let the new things start before somebody touches them.
  void Bring(std::initializer_list<std::tuple<const char*, const char*, Vector2>> things) {
    for (auto& [name, prefab, place] : things) Put(prefab, At(place.x, place.y), name);
    WaitFrames(2);
  }
  // The place of the head's renderer, which moves with the pose while the person's own position
  // may not tell poses apart.
  static Vector2 Neck(const Which& who) { return Position(Person(who).visualData.headRenderer); }
  static std::string Row() {
    // Sorted, so the text doesn't depend on the order of the children, and a multiset, so two of
    // one name both count. An empty drawer gives an empty text.
    std::multiset<std::string> names;
    for (Transform* child : Thing("Drawer/objects").transform.Children()) names.insert(child->object.name);
    std::string row;
    for (auto& name : names) row += name + " ";
    return row;
  }
};

TEST_F(People, EveryBodySitsOnTheSeatAndLiesOnThePillow) {
  Bring({{"Chair", "furniture/chair", {-3, 1.7f}}, {"Bed", "furniture/bed", {3, 1.5f}}});
  // The second number is the height of the neck over the seat: an adult's must be 1.26 above it,
  // give or take 0.03.
  for (auto [type, seatToNeck] : {std::pair{Adult, 1.26f}, {Teenager, 1.08f}, {Child, 0.81f}, {Baby, 0.7f}}) {
    SCOPED_TRACE(static_cast<int>(type));
    auto& person = PutPerson(type, CharacterGender::Female, At(0, 0.6f));
    WaitFrames(2);
    // Measured before the chair and the bed, to be compared when the person is back on the same
    // spot of the floor.
    Vector2 standing = Neck(person);
    Carry(person, "Chair/Seat");
    EXPECT_EQ(person.charState(), CharState::Sitting);
    EXPECT_NEAR(Neck(person).y - Position("Chair/Seat").y, seatToNeck, 0.03f);

    // Keep leaves the finger down, so this sees the pose before the drop. Sleep, blanket and shut
    // eyes come after LetGo.
    Keep(person, "Bed/Place");
    EXPECT_EQ(person.charState(), CharState::Sitting) << "over a bed they sit";
    LetGo();
    Wait(0.5f);
    EXPECT_EQ(person.charState(), CharState::Sleeping);
    EXPECT_NEAR(Neck(person).x, Position("Bed/Place").x, 0.03f);
    EXPECT_TRUE(Thing("Bed/Place/Blanket").IsActive());
    EXPECT_FALSE(person.visualData.AreEyesOpen());

    Carry(person, At(0, 0.6f));
    Wait(1);
    EXPECT_EQ(person.charState(), CharState::Standing);
    EXPECT_LT(Distance(Neck(person), standing), 0.15f);
    EXPECT_FALSE(Thing("Bed/Place/Blanket").IsActive());
    // The next body needs the same chair and bed, and must find them free.
    DestroyNow(&person.object);
  }
}

TEST_F(People, NobodyFidgetsAtTheEdgeOfASeat) {
  Bring({{"Chair", "furniture/chair", {0, 1.7f}}, {"Ann", "people/woman", {-3, 0.6f}}});
  // The listener is a plain function pointer and can't capture, so the counter has to be static.
  static int changes;
  Person("Ann").OnStateChanged.Add(+[](CharState) { ++changes; });
  for (float y = 0.4f; y < 3.6f; y += 0.2f) {
    Keep("Ann", At(0, y));
    // Set back after the finger has arrived, so a change on the way to this height doesn't count.
    // What is counted are changes during six frames of holding still.
    changes = 0;
    WaitFrames(6);
    EXPECT_EQ(changes, 0) << y;
    LetGo();
    Wait(1);
  }
}

TEST_F(People, ABenchFillsUpAndAHighChairIsForBabies) {
  Bring({{"Bench", "furniture/bench", {0, 1.9f}},
         {"High", "furniture/high-chair", {4, 1.9f}},
         {"A", "people/man", {-4, 0.5f}},
         {"B", "people/girl", {-5.5f, 0.5f}},
         {"C", "people/teen-boy", {-7, 0.5f}},
         {"D", "people/baby-boy", {6, 0.5f}}});
  // Places 1 and 3 are filled first, so the last one has to sit down between two others.
  for (auto [who, place] : {std::pair{"A", "Place1"}, {"B", "Place3"}, {"C", "Place2"}}) {
    Carry(who, place);
    EXPECT_LT(Distance(Position(who), Position(place)), 0.01f) << who;
  }
  // The three places are taken by now, and the baby must stay on its feet.
  Carry("D", "Bench");
  Wait(1);
  EXPECT_EQ(Person("D").charState(), CharState::Standing);
  Carry("B", "High/Seat");
  Wait(1);
  EXPECT_EQ(Person("B").charState(), CharState::Standing);
  // The girl is taken away again so that she can't be in the baby's way at the high chair.
  Carry("B", At(-5.5f, 0.5f));
  Carry("D", "High/Seat");
  EXPECT_TRUE(IsIn("D", "High/Seat"));
}

TEST_F(Home, WhoIsLetGoOverABenchSitsThereAlsoBehindALaidTable) {
  Go("Kitchen");
  auto& mia = PutPerson(CharacterBodyType::Child, CharacterGender::Female, At(9, 0.6f));
  WaitFrames(3);
  Vector2 place = Position("Bench/Seats/Place2");
  // Right on the place, 0.75 beside it and 0.9 above it: each time she must end within 0.01 of
  // Place2, so the seat draws her in.
  for (Vector2 away : {Vector2{0, 0}, {0.75f, 0}, {0, 0.9f}}) {
    SCOPED_TRACE(testing::Message() << away.x << " " << away.y);
    Carry(mia, place + away);
    EXPECT_LT(Distance(Position(mia), place), 0.01f);
    // Back to the floor, or the next round would begin with her already seated.
    Carry(mia, At(9, 0.6f));
  }
}

TEST_F(People, WhoIsThrownOutOfBedOrSeatStandsOnTheirFeet) {
  Bring({{"Bed", "furniture/bed", {3, 1.5f}},
         {"Chair", "furniture/chair", {-2, 1.7f}},
         {"Ann", "people/woman", {-5, 1}}});
  for (const char* place : {"Bed/Place", "Chair/Seat"}) {
    SCOPED_TRACE(place);
    Carry("Ann", place);
    ASSERT_TRUE(IsIn("Ann", place));
    // The socket is emptied by code and not by a finger, so there is no drag that could set her on
    // her feet.
    Get<TYSocket>(place).DiscardAll();
    Wait(1.5f);
    EXPECT_EQ(Person("Ann").charState(), CharState::Standing);
    EXPECT_GT(Person("Ann").DraggableObject()->Physics()->Bottom(), 0.2f);
  }
}

TEST_F(People, ABearThatIsLetGoHighAboveABedLiesInIt) {
  Bring({{"Bed", "double-bed", {3, 1.5f}}, {"Bear", "toys/teddy", {-2, 0.6f}}});
  // That is 2.9 above the bed's own place, and half a second later the bear must be in the socket
  // for toys, not in the one for sleepers.
  Carry("Bear", At(3, 4.4f));
  Wait(0.5f);
  EXPECT_TRUE(IsIn("Bear", "Bed/Toys"));
}

TEST_F(People, ASleeperDropsWhatTheyHoldAndStopsLaughing) {
  Bring({{"Bed", "furniture/bed", {3, 1.5f}},
         {"Ann", "people/woman", {-2, 1}},
         {"Mug", "food/cup", {-5, 0.6f}},
         {"Bear", "toys/teddy", {-6, 0.6f}}});
  auto& ann = Person("Ann");
  Carry("Mug", ann.socketData.leftHand);
  Carry("Bear", ann.socketData.rightHand);
  ASSERT_TRUE(IsIn("Mug", ann.socketData.leftHand) && IsIn("Bear", ann.socketData.rightHand));
  // Her left hand is at the right on the screen.
  EXPECT_GT(Position("Mug").x, Position("Ann").x);
  EXPECT_TRUE(CanTouch("Mug"));
  ann.visualData.LaughingEyes(true);
  // The laugh ends in the midst of the change to sleep. Ending it must not leave her with open
  // eyes, which is checked right after she lies down.
  ann.OnStateChanged.Add(+[](CharState state) {
    if (state == CharState::Sleeping) Person("Ann").visualData.LaughingEyes(false);
  });
  Carry("Ann", "Bed/Place");
  EXPECT_FALSE(ann.visualData.AreEyesOpen());
  EXPECT_TRUE(ann.SleepAudioController()->IsPlaying());
  EXPECT_FALSE(ann.socketData.outfit->object.IsActive());
  // The things leave her hands with some delay, and have to reach a place where a finger can take
  // them.
  Wait(2);
  EXPECT_FALSE(IsIn("Mug", "Ann") || IsIn("Bear", "Ann"));
  EXPECT_TRUE(CanTouch("Mug") && CanTouch("Bear"));
  Carry("Ann", At(-2, 1));
  EXPECT_FALSE(ann.SleepAudioController()->IsPlaying());
  Carry("Mug", "Ann");
  EXPECT_TRUE(IsIn("Mug", "Ann"));
}

TEST_F(People, OnlyTheBigOnesCarryABaby) {
  Bring({{"Tiny", "people/baby-girl", {3, 0.6f}}});
  for (auto [type, carries] : {std::pair{Child, false}, {Baby, false}, {Teenager, true}, {Adult, true}}) {
    auto& person = PutPerson(type, CharacterGender::Male, At(0, 1));
    WaitFrames(2);
    Carry("Tiny", person.socketData.leftHand);
    Wait(1);
    EXPECT_EQ(IsIn("Tiny", person), carries) << static_cast<int>(type);
    if (carries) {
      // Leaving the street and coming back must not part the two, nor take the bigger one out of
      // the room.
      LookAway();
      Go("Street");
      Wait(0.2f);
      EXPECT_TRUE(IsIn("Tiny", person) && IsIn(person, "Street"));
    }
    // The baby is needed in the next round, so it leaves the arm before its carrier is destroyed.
    Carry("Tiny", At(3, 0.6f));
    DestroyNow(&person.object);
  }
}

TEST_F(People, WhoIsOffScreenIsParkedAndComesBackAsTheyWere) {
  Bring({{"Bed", "double-bed", {3, 1.5f}},
         {"Chair", "furniture/chair", {-2, 1.7f}},
         {"Ann", "people/woman", {-4, 1}},
         {"Bob", "people/man", {-5.5f, 1}},
         {"Cid", "people/boy", {-7, 1}},
         {"Mug", "food/cup", {0, 0.5f}}});
  Carry("Ann", "Bed");
  Carry("Bob", "Bed");
  Carry("Cid", "Chair/Seat");
  Carry("Mug", "Cid");
  Wait(1);
  // Puts all that must come back into one text: parents, places, states, whether a finger reaches
  // them, the mug and both layers of the bed. Places are counted in twentieths, so 1.50 and 1.51
  // both give 30, while 1.60 gives 32 and is noticed.
  auto describe = [] {
    std::string text;
    for (const char* name : {"Ann", "Bob", "Cid", "Cid/Sprites/Head"}) {
      Transform& at = Thing(name).transform;
      text += Text(at.Parent()->object.name, " ", std::lround(at.Position().x * 20), " ",
                   std::lround(at.Position().y * 20), " ");
    }
    for (const char* name : {"Ann", "Bob", "Cid"})
      text += Text(static_cast<int>(Person(name).charState()), CanTouch(name));
    return Text(text, IsIn("Mug", "Cid"), Thing("Bed/Front").IsActive(), Thing("Bed/Back").IsActive());
  };
  ASSERT_EQ(Person("Ann").charState(), CharState::Sleeping);
  ASSERT_EQ(Person("Bob").charState(), CharState::Sleeping);
  std::string before = describe();

  Go("Kitchen");
  // Parking has a delay: after 0.8 seconds Cid is still in his room, after 0.4 more he is in the
  // menu.
  Wait(0.8f);
  EXPECT_FALSE(Person("Cid").IsInMenu());
  Wait(0.4f);
  EXPECT_TRUE(Person("Cid").IsInMenu());
  // Being in the menu isn't the same as belonging to it. He is kept there for a while and has to
  // go back.
  EXPECT_FALSE(Person("Cid").OwnedByMenu());
  EXPECT_EQ(Person("Ann").charState(), CharState::Standing);
  // The seat goes on counting him while he is away, so his place is kept for him.
  EXPECT_EQ(Get<TYSocket>("Street/Things/Chair/Seat").Count(), 1);
  Go("Street");
  EXPECT_EQ(describe(), before);

  // First with a pause and then with a restart, each time out of view. The text must be the same
  // as before the first parking.
  for (bool restarts : {false, true}) {
    LookAway();
    restarts ? Restart() : Pause();
    Wait(1.2f);
    EXPECT_TRUE(Person("Cid").IsInMenu()) << "a save doesn't end the parking";
    Go("Street");
    EXPECT_EQ(describe(), before);
  }
}

TEST_F(People, WhoIsTakenOutOfTheDrawerLeavesTheirBed) {
  Go("ParentsRoom");
  Go("CH_BabyGirl");
  ASSERT_EQ(Person("CH_BabyGirl").charState(), CharState::Sleeping);
  Go("Street");
  // Long enough for her to be parked, as the parking test shows for Cid, so she is in the drawer
  // when it opens.
  Wait(1.2f);
  BottomMenu::Instance()->SetActiveMenuGroup("BabyFemale");
  BottomMenu::Instance()->ShowMenu();
  Wait(1);
  Carry("CH_BabyGirl", At(2, 1));
  Wait(1);
  EXPECT_TRUE(IsIn("CH_BabyGirl", "Street"));
  EXPECT_EQ(Person("CH_BabyGirl").charState(), CharState::Standing);
  Go("Cot");
  // She was taken from the drawer and not from the cot, yet the cot must have let go of her and
  // put its blanket away.
  EXPECT_EQ(Get<TYSocket>("Cot/Place").Count(), 0);
  EXPECT_FALSE(Thing("Cot/Place/Blanket").IsActive());
}

TEST_F(People, EachLittleHeadShowsItsGroupAndASecondTapShutsTheDrawer) {
  Tap("CharactersButton");
  Wait(1.5f);
  std::set<std::string> rows;
  // Rows are gathered in a set, so two heads that show the same people would leave seven entries
  // and not eight. An empty row is caught on its own, as one empty row would still count as
  // different.
  for (auto* kind : {"Men", "Women", "BigBoys", "BigGirls", "Boys", "Girls", "BabyBoys", "BabyGirls"}) {
    Tap(kind);
    Wait(1);
    EXPECT_TRUE(BottomMenu::IsVisible());
    EXPECT_NE(Row(), "");
    rows.insert(Row());
  }
  EXPECT_EQ(rows.size(), 8u);
  // BabyGirls was the last group shown, so this is a second tap on the same head.
  Tap("BabyGirls");
  Wait(1);
  EXPECT_FALSE(BottomMenu::IsVisible());
}

TEST_F(People, ARoomThatGoesTakesAlongWhoIsParkedFromIt) {
  // Ann hangs below an object of her own, which can be destroyed without the rest of the street.
  Ref<SceneObject> corner = SceneObject::Create("Corner", &Thing("Street/Things").transform);
  Ref<SceneObject> ann = Put("people/woman", At(0, 1));
  ann->transform.SetParent(&corner->transform);
  LookAway();
  Destroy(corner);
  WaitFrames(3);
  // A Ref is false once its object is gone. Were she left in the menu, it would still be true.
  EXPECT_FALSE(ann);
}

TEST_F(People, WhoIsParkedFromABoardThatGivesWayStandsBelowItAfterwards) {
  Bring({{"Table", "furniture/table", {3, 1.5f}}, {"Ann", "people/woman", {-3, 0.6f}}});
  Carry("Ann", Position("Table") + Vector2(0, 1.8f));
  Wait(1);
  ASSERT_TRUE(IsIn("Ann", "Table"));
  LookAway();
  // The table stops carrying while she is out of view. When she comes back it can't hold her, and
  // she has to end below it, within reach.
  Get<TYPlacementCollider>("Table").DisableCollider();
  Wait(2);
  EXPECT_TRUE(Person("Ann").IsInMenu());
  Go("Street");
  Wait(1);
  EXPECT_FALSE(IsIn("Ann", "Table"));
  EXPECT_LT(Position("Ann").y, Position("Table").y);
  EXPECT_TRUE(CanTouch("Ann"));
}

TEST_F(People, NoBinTakesSomebody) {
  Bring({{"Bin", "kitchen/bin", {3, 1}}, {"Ann", "people/woman", {-3, 0.6f}}, {"Tim", "people/baby-boy", {0, 0.6f}}});
  for (auto* who : {"Ann", "Tim"}) {
    Carry(who, Position("Bin") + Vector2{0, 0.5f});
    Wait(1);
    EXPECT_FALSE(IsIn(who, "Bin")) << who;
    EXPECT_TRUE(CanTouch(who)) << who;
  }
}

TEST_F(People, WhoSitsInSomethingIsNotThrownAwayWithIt) {
  Bring({{"Bin", "kitchen/bin", {3, 1}}, {"Tent", "gifts/tent", {-3, 0.6f}}, {"Tim", "people/boy", {0, 0.6f}}});
  Carry("Tim", "Tent");
  ASSERT_TRUE(IsIn("Tim", "Tent"));
  // The same tent goes to the same spot twice. It is refused with Tim inside and taken without
  // him, so it is he who makes the difference.
  Vector2 lid = Position("Bin") + Vector2{0, 0.5f};
  Carry("Tent", lid);
  Wait(1);
  EXPECT_TRUE(IsIn("Tim", "Tent"));
  EXPECT_TRUE(CanTouch("Tim"));
  Carry("Tim", At(0, 0.6f));
  Carry("Tent", lid);
  EXPECT_TRUE(IsIn("Tent", "Bin")) << "empty";
}

TEST_F(People, WhoHoldsSomethingLongStandsOnTheirFeetAlsoAfterARestart) {
  Bring({{"Table", "furniture/table", {3, 1.5f}},
         {"Tim", "people/baby-boy", {0, 0.6f}},
         {"Guitar", "band/guitar", {-4, 0.6f}}});
  Carry("Guitar", Person("Tim").socketData.leftHand);
  ASSERT_TRUE(IsIn("Guitar", "Tim"));
  Carry("Tim", "Table");
  Wait(1);
  // Taken before the restart and compared twice, after it and after a tap, since either could set
  // him down elsewhere.
  Vector2 place = Position("Tim");
  EXPECT_TRUE(IsIn("Tim", "Table"));
  Restart();
  Go("Tim");
  Wait(1);
  EXPECT_LT(Distance(Position("Tim"), place), 0.05f);
  Tap("Tim");
  Wait(1);
  EXPECT_LT(Distance(Position("Tim"), place), 0.05f);
}

TEST_F(People, ADummyKeepsTheMouthShutAlsoAfterSleep) {
  Bring({{"Cot", "furniture/bed", {3, 1.5f}},
         {"Tim", "people/baby-boy", {0, 0.6f}},
         {"Dummy", "playthings/dummy", {-3, 0.6f}}});
  Hold("Dummy", Person("Tim").socketData.mouth, 0.3f);
  // The mouth counts as open when its collider is enabled, that is, when it could take something.
  auto isOpen = [] { return Person("Tim").socketData.mouth->GetComponent<Collider>()->IsEnabled(); };
  ASSERT_TRUE(IsIn("Dummy", "Tim"));
  EXPECT_FALSE(isOpen());
  // Neither falling asleep nor getting up may open the mouth. Taking the dummy out is what does
  // it.
  Carry("Tim", "Cot/Place");
  EXPECT_FALSE(isOpen());
  Carry("Tim", At(-1, 0.6f));
  Wait(1);
  EXPECT_TRUE(IsIn("Dummy", "Tim"));
  EXPECT_FALSE(isOpen());
  Carry("Dummy", At(-3, 0.6f));
  EXPECT_TRUE(isOpen());
}

TEST_F(People, AClipStaysInItsPlaceOnATiltedBaby) {
  Bring({{"Ann", "people/woman", {0, 0.6f}},
         {"Tim", "people/baby-boy", {3, 0.6f}},
         {"Clip", "clothes/hair-clip", {-3, 0.6f}}});
  Carry("Clip", Person("Tim").socketData.wig);
  ASSERT_TRUE(IsIn("Clip", "Tim"));
  // Pointers to members let one loop go through both hands. The baby comes from one straight to
  // the other.
  for (auto hand : {&CharacterSocketData::leftHand, &CharacterSocketData::rightHand}) {
    Carry("Tim", Person("Ann").socketData.*hand);
    ASSERT_TRUE(IsIn("Tim", "Ann"));
    Wait(0.5f);
    // Measured from the baby and not from the room, so it doesn't matter if both move together.
    Vector2 place = Position("Clip") - Position("Tim");
    Pause();
    Wait(0.5f);
    EXPECT_LT(Distance(Position("Clip") - Position("Tim"), place), 0.02f);
  }
}

TEST_F(People, ABabyOnTheArmOfWhoIsThrownAtAWallStaysInTheRoom) {
  Bring({{"Ann", "people/woman", {0, 0.6f}}, {"Tim", "people/baby-boy", {3, 0.6f}}});
  Carry("Tim", Person("Ann").socketData.leftHand);
  auto* room = Core::TYCameraManager::Instance()->CurrentRoom();
  // The limit is already a place in the world, so it doesn't go through At. She starts three units
  // before it and is thrown to the right and up.
  Carry("Ann", Vector2{room->rightLimit - 3, 0.6f});
  auto ann = Person("Ann").DraggableObject();
  ann->BeginDrop();
  ann->Physics()->SetVelocity({20, 8});
  auto baby = Person("Tim").DraggableObject()->Physics()->DraggableCollider();
  for (int frame = 0; frame < 60; ++frame) {
    WaitFrames(1);
    // Looked at in each of the sixty frames, because a baby that goes through the wall and comes
    // back would pass a single look at the end. It is the baby's own collider that counts, as it
    // may reach further than hers.
    ASSERT_LE(baby->Bounds().Max().x, room->rightLimit + 0.1f) << frame;
  }
}

TEST_F(People, TwoTapsAndAStillFingerAreToldOnce) {
  Bring({{"Ann", "people/woman", {0, 1}}});
  static std::string told;
  // A static text outlives the test, so it is emptied in case the test is run again.
  told.clear();
  Destroy(&Person("Ann").Emotions()->object);  // its wheel would take the touches
  Person("Ann").OnDoubleClickEvent.Add(+[](Sender) { told += "double "; });
  Person("Ann").OnHoldNotMovedEvent.Add(+[](Sender) { told += "still "; });
  // Three taps must tell of one double click, not two, and the long press of one still finger. The
  // drag at the end adds nothing.
  for (int i = 0; i < 3; ++i) Tap("Ann");
  Wait(1);
  Press("Ann", 2);
  Wait(1);
  Carry("Ann", At(2, 1));
  EXPECT_EQ(told, "double still ");
}

TEST_F(People, WhoeverIsTouchedBlinksAtOnce) {
  Bring({{"Ann", "people/woman", {-2, 1}},
         {"Rex", "pets/dog", {2, 1}},
         {"Tom", "people/man", {-5, 1}},
         {"Cat", "pets/cat", {5, 1}},
         {"Chair1", "furniture/chair", {-6, 1.7f}},
         {"Chair2", "furniture/chair", {6, 1.7f}}});
  // Animals and people keep their eyes in different controllers. Whoever has no pet controller is
  // asked as a person.
  auto areOpen = [](const char* who) {
    auto pet = Thing(who).GetComponent<TYEPetController>();
    return pet ? pet->visualData.AreEyesOpen() : Person(who).visualData.AreEyesOpen();
  };
  // Two sit and two stand, a person and an animal each, since touching has to work in both poses.
  Carry("Tom", "Chair1/Seat");
  Carry("Cat", "Chair2/Seat");
  Wait(1);
  ASSERT_TRUE(IsIn("Tom", "Chair1") && IsIn("Cat", "Chair2"));
  for (auto* who : {"Ann", "Rex", "Tom", "Cat"}) {
    SCOPED_TRACE(who);
    EXPECT_TRUE(areOpen(who));
    // The touch is short, and the eyes must be shut right after it, not at the next blink of their
    // own.
    Press(who, 0.04f);
    EXPECT_FALSE(areOpen(who));
    Wait(0.4f);
    EXPECT_TRUE(areOpen(who));
  }
}

TEST_F(People, EyesBlinkUnlessTheyAreLocked) {
  Bring({{"Ann", "people/woman", {0, 1}}});
  auto& ann = Person("Ann");
  auto areOpen = [&] { return ann.visualData.AreEyesOpen(); };
  // Left alone, she blinks within 9.1 seconds and has her eyes open again 0.3 later.
  EXPECT_TRUE(WaitUntil(std::not_fn(areOpen), 9.1f));
  EXPECT_TRUE(WaitUntil(areOpen, 0.3f));
  // The argument is the lock. Ten seconds are longer than the 9.1 and 0.3 of a free blink, so open
  // eyes would have been seen.
  ann.CloseCharacterEyes(true);
  EXPECT_FALSE(WaitUntil(areOpen, 10));
  ann.OpenCharacterEyes(false);
  EXPECT_FALSE(areOpen()) << "only the lock is gone";
  // Unlocked eyes stay shut until the next blink opens them: 9.1 seconds of waiting and 0.3 for
  // the blink itself.
  EXPECT_TRUE(WaitUntil(areOpen, 9.4f));
}

TEST_F(People, HeadwearChoosesTheHairAndEndsAHairWash) {
  Bring({{"Ann", "people/woman", {0, 1}}});
  auto& ann = Person("Ann");
  // Nobody wears this hat and mask. They are handed straight to SortHatMaskAndWig, so their fields
  // alone decide.
  SceneObject& wishes = SceneObject::CreateInactive("Wishes", &Thing("Street").transform);
  auto& hat = wishes.AddComponent<TYEHat>();
  auto& mask = wishes.AddComponent<TYEMask>();
  using enum HairEffect;
  // The hat's effect and the mask's wish come first, then what is expected. In the second row the
  // hat hides nothing, but the mask keeps neither hair nor wig: the hair is short and the wig is
  // gone.
  for (auto [effect, keepsHair, isLong, hasBack, showsWig] : {std::tuple{HideNothing, true, true, true, true},
                                                              {HideNothing, false, false, true, false},
                                                              {HideMainHair, true, false, true, false},
                                                              {HideAllHair, true, false, false, false}}) {
    SCOPED_TRACE(Text(static_cast<int>(effect), " ", keepsHair));
    // Without hat and mask the head is bare again, so each row starts alike and the foam isn't
    // taken away by the row before.
    ann.SortHatMaskAndWig();
    ann.addShampoo(Resources::Load<SceneObject>("effects/bubbles"), nullptr, 5);
    EXPECT_TRUE(ann.hasShampooPS());
    hat.effect = effect;
    mask.keepHairAndWig = keepsHair;
    // Always the opposite of keepHairAndWig, which is why the mouth can be checked against
    // keepsHair.
    mask.blockMouth = !keepsHair;
    ann.SortHatMaskAndWig(hat, mask);
    EXPECT_EQ(Picture(ann.visualData.hairRenderer), isLong ? "hairbob" : "hairshort");
    EXPECT_EQ(ann.visualData.hairRenderer2->IsEnabled(), hasBack);
    EXPECT_EQ(ann.socketData.wig->object.IsActive(), showsWig);
    EXPECT_EQ(ann.socketData.mouth->object.IsActive(), keepsHair);
    EXPECT_FALSE(ann.hasShampooPS());
  }
}

TEST_F(People, LongHairIsSeenBelowAHatInItsOwnColour) {
  Bring({{"Ann", "people/woman", {0, 1}}, {"Bed", "furniture/bed", {3, 1.5f}}, {"Dye", "makeup/dye", {6, 0.6f}}});
  auto& looks = Person("Ann").visualData;
  // Gives an empty text when the second renderer isn't shown, so one comparison covers both
  // picture and visibility.
  auto back = [&] { return looks.hairRenderer2->IsActiveAndEnabled() ? Picture(looks.hairRenderer2) : ""; };
  for (auto [hat, front, behind] : {std::tuple{"sun-hat", "hairshort", "hairbob"},
                                    {"flower-wreath", "hairbob", "hairbob"},
                                    {"bathing-cap", "hairshort", ""}}) {
    SCOPED_TRACE(hat);
    Put(Text("clothes/", hat), At(-4, 0.6f), hat);
    Carry(hat, "Ann/Sprites/Hat");
    EXPECT_EQ(Picture(looks.hairRenderer), front);
    EXPECT_EQ(back(), behind);
  }
  Put("clothes/bobble-hat", At(-4, 0.6f), "NightCap");
  Carry("NightCap", "Ann/Sprites/Hat");
  Carry("Ann", "Bed/Place");
  EXPECT_EQ(back(), "hairbob") << "in bed, too";
  Carry("Ann", At(0, 1));
  // Compared before and after the dye. Colouring the front alone would pass the first comparison
  // and fail the second.
  EXPECT_EQ(looks.hairRenderer2->color, looks.hairRenderer->color);
  Carry("Dye", "Ann/Sprites/HeadRegion");
  EXPECT_TRUE(looks.isHairColorChanged);
  EXPECT_EQ(looks.hairRenderer2->color, looks.hairRenderer->color);
}

TEST_F(People, RinsingOneHeadLeavesTheSoundOfAnother) {
  auto& first = PutPerson(Child, CharacterGender::Female, At(4, 0.6f), "First");
  auto& second = PutPerson(Child, CharacterGender::Male, At(6, 0.6f), "Second");
  auto water = Resources::Load<AudioClip>("home/water");
  auto lather = [&](auto& who) { who.addShampoo(Resources::Load<SceneObject>("effects/bubbles"), water, 5); };
  // First is rinsed, Second is lathered, then First is lathered and rinsed again. One source must
  // still play the water, that of Second: none would mean the rinsing silenced both, two that
  // First goes on.
  lather(first);
  first.removeShampooPS();
  lather(second);
  lather(first);
  first.removeShampooPS();
  auto isFoam = [&](auto& source) { return source->IsPlaying() && source->Clip() == water; };
  EXPECT_EQ(std::ranges::count_if(Scene::Current().FindAll<AudioSource>(), isFoam), 1);
}

TEST_F(People, WhatCannotTravelIsMarkedToStayBehind) {
  Bring({{"Ann", "people/woman", {0, 1}}, {"Mug", "food/cup", {3, 0.6f}}, {"Own", "food/cup", {-3, 0.6f}}});
  // Both cups come from the same prefab, so what marks the one in her right hand is that this
  // component is missing.
  DestroyNow(Thing("Own").GetComponent<TYShareItem>());
  Carry("Mug", Person("Ann").socketData.leftHand);
  Carry("Own", Person("Ann").socketData.rightHand);
  EXPECT_EQ(Thing("Mug").DoNotSave(), 0);
  EXPECT_EQ(Thing("Own").DoNotSave(), 16);
}

TEST_F(People, ACabHidesTheHatOnlyWhileTheySitInIt) {
  Bring({{"Cab", "cab-seat", {3, 2}}, {"Ann", "people/woman", {0, 1}}, {"Cap", "clothes/crown", {-3, 0.6f}}});
  auto showsHat = [] { return Person("Ann").socketData.hat->object.IsActive(); };
  Carry("Cap", "Ann");
  Carry("Ann", "Cab");
  EXPECT_FALSE(showsHat());
  LookAway();
  // The hat is hidden by the seat and not taken off: it shows while she is out of view, hides when
  // she is back, and is still in its slot at the end.
  EXPECT_TRUE(showsHat());
  Go("Street");
  EXPECT_FALSE(showsHat());
  Pause();
  EXPECT_FALSE(showsHat());
  Restart();
  EXPECT_FALSE(showsHat());
  Carry("Ann", At(0, 1));
  EXPECT_TRUE(showsHat());
  EXPECT_EQ(Person("Ann").socketData.hat->Count(), 1);
}

TEST_F(People, AToyHidesSlotsOnlyFromTheSocketsThatItNames) {
  Bring({{"Ann", "people/woman", {0, 1}}, {"Hood", "food/apple", {-3, 0.6f}}});
  auto& hood = Thing("Hood").AddComponent<TYEDraggableContentManager>();
  hood.hideTags = static_cast<HideTag>(2 + 256);  // hair and mouth
  // Just the tag of the left hand is listed. The same toy in the right hand must leave hair and
  // mouth as they were.
  hood.socketTags = {Person("Ann").socketData.leftHand->socketTag};
  auto look = [] {
    auto& ann = Person("Ann");
    return Text(Picture(ann.visualData.hairRenderer), ann.socketData.mouth->object.IsActive() ? " mouth" : "");
  };
  Carry("Hood", Person("Ann").socketData.leftHand);
  EXPECT_EQ(look(), "hairshort");
  Restart();
  EXPECT_EQ(look(), "hairshort");
  Carry("Hood", Person("Ann").socketData.rightHand);
  EXPECT_EQ(look(), "hairbob mouth");
}

TEST_F(Home, ThePeopleOnTheTitleLaugh) {
  Wait(4);
  for (std::string name : {"Mother", "Father", "Brother", "Baby"}) {
    Tap(name);
    Wait(0.5f);
    EXPECT_TRUE(Thing(name + "/Sprites/Head/Laugh").IsActive()) << name;
    Wait(2);
    EXPECT_TRUE(Thing(name + "/Sprites/Head/Eyes/Open").IsActive()) << name;
  }
}

}
