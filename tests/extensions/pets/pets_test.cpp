/*
 * Plays with pets, their clothes and their bowls in a showroom, where each test starts with a dog
 * named Rex. Things are brought in by prefab, carried or held onto seats, hands, mouths and other
 * pets, and then judged by picture, state and position. Posture is the thread through most of it,
 * because fur, dirt, clothes and the places where clothes sit all change with it. Restarts and
 * visits elsewhere check what is kept, such as seats, dye and clothes, and what must not be, such
 * as foam and clothes that are only being tried on.
 */
#include "core/drawer/bottom_menu.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/content/resources.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_source.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/pet_controller.h"
#include "extensions/pets/pet_data.h"
#include "extensions/pets/pet_food.h"
#include "extensions/pets/pet_water_bowl.h"
#include "extensions/pets/pet_wearable.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
using namespace Core;
using namespace Extensions;

// On the empty floor in the middle of their room, with Rex.
class Pets : public Showroom {
 protected:
  Pets() {
    Go("Pets");
    Bring("pets/dog", 0, "Rex");
  }

  // The short wait lets the new thing settle before a test touches or measures it.
  void Bring(std::string_view prefab, float x, std::string_view name) {
    Put(prefab, At(x, 1), name);
    Wait(0.4f);
  }
  static TYEPetController& Pet(const Which& who = "Rex") { return Get<TYEPetController>(who); }
  // Layer 0 of the body, whose picture is named after kind and posture, as in "dog-sit". The coat
  // is layer 1 and is read separately.
  static std::string Fur(const Which& who = "Rex") { return Picture(Pet(who).visualData.bodyRenderers[0]); }
  // Counts the portions that are switched on, so an empty bowl gives 0 and a full one 3.
  static int Portions(const Which& bowl) {
    auto isIn = [](auto& portion) { return portion->object.IsActive(); };
    return static_cast<int>(std::ranges::count_if(Get<TYEPetFoodBowl>(bowl).states, isIn));
  }
  static void Lather(float seconds) {
    Pet().addShampoo(Resources::Load<SceneObject>("effects/once/bubbles"), Resources::Load<AudioClip>("home/water"),
                     seconds);
  }
};

// ---- Carried about

TEST_F(Pets, EachKindSpeaksSitsSleepsAndGetsUpAgain) {
  Bring("furniture/chair", 3, "Stool");
  Bring("furniture/bed", 7, "Couch");
  for (std::string kind : {"dog", "cat", "hamster", "bird", "lizard", "sloth", "bunny"}) {
    SCOPED_TRACE(kind);
    Bring("pets/" + kind, -3, kind);
    // Taken while the pet stands. It must differ when the pet sits and be exactly the same after
    // sleeping, so no shift may be left over from the postures between.
    Vector2 hat = Pet(kind).socketData.hat->LocalPosition();
    Sounds();
    Carry(kind, "Stool/Seat");
    EXPECT_TRUE(Heard(kind + "-1") || Heard(kind + "-2"));
    EXPECT_EQ(Fur(kind), kind + "-sit");
    EXPECT_NE(Pet(kind).socketData.hat->LocalPosition(), hat);

    Carry(kind, "Couch/Place");
    Wait(10);
    EXPECT_EQ(Pet(kind).charState(), CharState::Sleeping);
    EXPECT_FALSE(Pet(kind).visualData.AreEyesOpen());
    // The middle of the bed is the measure: the head has to lie to the left of it.
    EXPECT_LT(Pet(kind).visualData.headTransform->Position().x, Position("Couch/Place").x) << "on the pillow";

    Carry(kind, At(-8, 1));
    Wait(0.5f);
    EXPECT_EQ(Fur(kind), kind + "-stand");
    EXPECT_EQ(Pet(kind).socketData.hat->LocalPosition(), hat);
    // Removes the pet at once, so that the next kind arrives at a free spot.
    DestroyNow(&Thing(kind));
  }
}

TEST_F(Pets, LookWhereTheyAreCarried) {
  Bring("pets/bird", 3, "Tweety");
  // Each step starts where the last one ended: Rex goes from 0 to -3 and back, Tweety from 3 to 6
  // and back. The signs are opposite for the bird, which has -1 when it is carried to the right
  // while the dog has -1 to the left.
  for (auto [who, x, facing] : {std::tuple{"Rex", -3.f, -1.f}, {"Rex", 0, 1}, {"Tweety", 6, -1}, {"Tweety", 3, 1}}) {
    Keep(who, At(x, 3));
    EXPECT_EQ(Pet(who).Scale().x, facing) << who << x;
    LetGo();
    Wait(1);
    EXPECT_EQ(Pet(who).Scale().x, 1);
  }
}

TEST_F(Pets, TryASeatOnlyWhenItIsFreeAndTheirs) {
  Bring("pets/basket", 4, "Nest");
  Bring("pets/perch", 7, "Hoop");
  Bring("pets/cat", -3, "Tom");
  // Rex sits while still in the hand and stays in the nest when let go. So the nest is taken when
  // Tom tries it, whereas the perch is free but not for a cat.
  Keep("Rex", "Nest/Seat");
  EXPECT_EQ(Pet().charState(), CharState::Sitting);
  LetGo();
  for (const char* seat : {"Nest/Seat", "Hoop/Seat"}) {
    Keep("Tom", Position(seat));
    EXPECT_EQ(Pet("Tom").charState(), CharState::Standing) << seat;
    LetGo();
    Wait(1);
    Carry("Tom", At(-3, 1));
  }
}

TEST_F(Pets, StaySeatedWhenTheRoomIsLeftAndAfterARestart) {
  Bring("furniture/bench", 5, "Bank");
  Bring("pets/cat", -3, "Tom");
  for (const char* who : {"Rex", "Tom"}) {
    Carry(who, "Bank/Seats");
    Wait(1);
  }
  // The place of the second pet on the bench. If the two were seated anew in another order or
  // spacing, it would move by more than the 0.05 allowed.
  Vector2 place = Position("Tom");
  auto expectSeated = [&] {
    Wait(1);
    for (const char* who : {"Rex", "Tom"})
      EXPECT_TRUE(IsIn(who, "Bank") && Fur(who).ends_with("-sit") && CanTouch(who));
    EXPECT_LT(Distance(Position("Tom"), place), 0.05f);
  };
  LookAway();
  Go("Bank");
  expectSeated();
  // Hiding and showing must not unseat a pet; the same checks run after leaving the room and after
  // a restart.
  Pet("Tom").HideCharacter();
  Pet("Tom").ShowCharacter();
  expectSeated();
  Restart();
  expectSeated();
}

TEST_F(Pets, BlinkNoMoreOftenForHavingBeenHidden) {
  // If each showing started another round of blinking beside the old one, ten of them would push
  // the count far above the limit below.
  for (int i = 0; i < 10; ++i) Pet().HideCharacter(), Pet().ShowCharacter();
  int blinks = 0;
  bool wereOpen = true;
  for (int frame = 0; frame < 20 * 30; ++frame) {
    WaitFrames(1);
    bool areOpen = Pet().visualData.AreEyesOpen();
    // Counts only the change from open to closed: exchange gives the previous frame's value and
    // stores the new one. Open, closed, closed, open counts as one blink.
    blinks += std::exchange(wereOpen, areOpen) && !areOpen;
  }
  EXPECT_GE(blinks, 2);
  EXPECT_LE(blinks, 4);
}

TEST_F(Pets, AreHeardInAHandForAWhileAndGoAlongIntoTheDrawer) {
  PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(4, 1), "Ann");
  PutPerson(CharacterBodyType::Baby, CharacterGender::Male, At(-4, 1), "Tim");
  Wait(0.5f);
  // Looks for a playing clip longer than 0.9 seconds, so shorter sounds do not pass for panting.
  auto pants = [] {
    return std::ranges::any_of(Pet().GetComponentsBelow<AudioSource>(true),
                               [](auto& source) { return source->IsPlaying() && source->Clip()->Length() > 0.9f; });
  };
  Carry("Rex", Position("Tim/Sprites/LeftHand"));
  Wait(1);
  // A baby cannot hold a pet, so Rex must not stay in Tim's hand.
  EXPECT_FALSE(IsIn("Rex", "Tim"));
  Carry("Rex", "Ann/Sprites/LeftHand");
  Wait(4);
  EXPECT_TRUE(pants());
  // Called directly to stand in for leaving the view. The panting stops with its holder out of
  // sight and goes on when she is seen again.
  Person("Ann").OnBecameInvisible(Person("Ann"));
  EXPECT_FALSE(pants());
  Wait(2);
  Person("Ann").OnBecameVisible(Person("Ann"));
  EXPECT_TRUE(pants());
  // Some 11.5 seconds after Rex was put into the hand, the panting must have ended by itself.
  Wait(5.5f);
  EXPECT_FALSE(pants());

  LookAway();
  Restart();
  Go("Pets");
  Wait(1);
  EXPECT_TRUE(IsIn("Rex", "Ann"));
  EXPECT_EQ(Fur(), "dog-sit");
}

TEST_F(Pets, CloseTheDrawerOfPeopleAndNeverGoIntoIt) {
  BottomMenu::Instance()->ShowMenu();
  Wait(1);
  ASSERT_TRUE(BottomMenu::IsVisible());
  Carry("Rex", At(2, 1));
  Wait(1);
  EXPECT_FALSE(BottomMenu::IsVisible());
  LookAway();
  // Coming back to the room must find Rex on the floor where he was dropped, not in the drawer.
  Go("Pets");
  EXPECT_FALSE(Pet().IsInMenu());
  EXPECT_NEAR(Position("Rex").x, At(2, 1).x, 0.1f);
}

TEST_F(Pets, OpenAGapInTheDrawerOfTheirKindAndStayOut) {
  BottomMenu& drawer = *BottomMenu::Instance();
  drawer.AddMenuGroup("Dog");
  drawer.SetActiveMenuGroup("Dog");
  drawer.ShowMenu();
  Wait(1);
  // Not by a finger: the drawer closes as soon as one holds anything but a person.
  TYDraggableObject& rex = *Pet().DraggableObject();
  rex.PointerDown(rex.WorldPosition());
  // Below 0 he is over the drawer and ready to go in, above it he is not. The last value is -1, so
  // he is let go over the drawer and must still end up outside, at 0 or higher.
  for (float y : {-1.f, 1.f, -1.f}) {
    rex.SetWorldPosition(At(1, y));
    rex.PointerDrag(At(1, y), {});
    EXPECT_EQ(Pet().IsReadyToGoInMenu(), y < 0);
  }
  rex.PointerUp(At(1, -1));
  Wait(1);
  EXPECT_FALSE(Pet().IsReadyToGoInMenu() || Pet().IsInMenu());
  EXPECT_GE(Position("Rex").y, 0);
}

TEST_F(Pets, VisitAnotherAppInAHandDressedAndDyed) {
  PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(4, 1), "CH_Ann");
  Bring("pets/wear/crown", -3, "Gold");
  Carry("Gold", "Rex");
  Pet().Dye(0, 2);
  // Only Ann is meant to travel: Rex goes along in her hand and the crown on his head, so the
  // whole chain has to be kept.
  Carry("Rex", "CH_Ann/Sprites/LeftHand");
  Open("home");
  Wait(1);
  EXPECT_TRUE(IsIn("Rex", "CH_Ann"));
  EXPECT_EQ(Fur(), "dog-sit");
  EXPECT_EQ(Pet().visualData.bodyRenderers[0]->color, TYEPetDataHolder::Instance()->colorPalette[2]);
  EXPECT_TRUE(IsIn("Gold", "Rex") && Thing("Gold/Sprites/Worn").IsActiveSelf());
}

TEST_F(Pets, OffsetsAreAddedOnceAndARecordedPoseComesBack) {
  Vector2 hat = Pet().socketData.hat->LocalPosition();
  Pet().hatOffset = {0, 0.5f};
  // Standing twice must add the offset once: the hat ends 0.5 higher, not 1.
  Pet().ChangeToStanding(), Pet().ChangeToStanding();
  EXPECT_LT(Distance(Pet().socketData.hat->LocalPosition(), hat + Vector2{0, 0.5f}), 0.001f);

  TYEPetDataHolder::PositionInfos poses;
  poses.SetData(Pet());
  Pet().socketData.neck->SetLocalPosition({2, 3});
  // The second recording must replace the first, or LoadData would bring back the old place of the
  // neck. Standing up in between moves the neck away, so that loading has something to do.
  poses.SetData(Pet());
  Pet().ChangeToStanding();
  poses.LoadData(Pet());
  EXPECT_EQ(Pet().socketData.neck->LocalPosition(), Vector2(2, 3));
}

// ---- Colours, dirt and foam

TEST_F(Pets, ADyeLastsUntilItIsWashedOut) {
  auto coat = [] { return Pet().visualData.bodyRenderers[1]->color; };
  Color own = coat(), pink = TYEPetDataHolder::Instance()->colorPalette[0];
  // Each pair has a layer or a dye that is out of range, below or above, and must be ignored
  // without changing the coat.
  for (auto [layer, dye] : {std::pair{1, -1}, {-1, 0}, {1, 8}, {5, 0}}) Pet().Dye(layer, dye);
  EXPECT_EQ(coat(), own);
  Pet().Dye(1, 0);
  Restart();
  EXPECT_EQ(coat(), pink);
  EXPECT_EQ(Pet().visualData.headRenderers[1]->color, pink);
  Pet().ResetDye(true);
  Wait(0.2f);
  // Washing out is gradual: shortly after the start the colour is neither the dye nor the pet's
  // own.
  EXPECT_TRUE(coat() != pink && coat() != own);
  Wait(3);
  EXPECT_EQ(coat(), own);
}

TEST_F(Pets, AnotherCoatShowsWithTheNextPosture) {
  auto coat = [] { return Picture(Pet().visualData.bodyRenderers[1]); };
  // Takes Bruno's coat in both postures. The picture on show stays until the next change of
  // posture, hence coat 1 first and coat 3 after sitting down.
  Pet().ApplyPatterns(Pet("Bruno").visualData.sitSprites[1], Pet("Bruno").visualData.standSprites[1]);
  EXPECT_EQ(coat(), "dog-coat1-stand");
  Pet().ChangeToSit();
  EXPECT_EQ(coat(), "dog-coat3-sit");
  Restart();
  Pet().ChangeToStanding();
  EXPECT_EQ(coat(), "dog-coat3-stand");
}

TEST_F(Pets, OneOfAKindHasTheCoatThatItsPrefabSays) {
  for (auto [who, coat] : {std::pair{"Bruno", "dog-coat3-stand"}, {"Patch", "cat-coat2-stand"}})
    EXPECT_EQ(Picture(Pet(who).visualData.bodyRenderers[1]), coat);
}

TEST_F(Pets, FoamTakesTheDirtAlongAndLeavesNothingBehind) {
  // Counts every transform below the body, so that dirt or foam objects left behind show up as a
  // higher number.
  auto parts = [] { return Thing("Rex/Sprites/Body").GetComponentsBelow<Transform>(true).size(); };
  Pet().ResetDirtPatterns();
  WaitFrames(2);
  size_t clean = parts();
  Pet().SetDirtPatterns();
  // Rex has no foam yet, so this must not take the dirt away.
  Pet().removeShampooPS();
  Pet().ChangeToSit();
  EXPECT_EQ(Picture(Pet()._dirtPatterns), "dog-dirt-sit") << "without foam the dirt stays";

  Lather(10);
  Restart();
  EXPECT_FALSE(Pet().hasShampooPS());
  // The dirt accounts for the one extra part: it is saved, the foam is not.
  EXPECT_EQ(parts(), clean + 1);

  // Ten seconds are asked for, but the foam is still there after 4 and gone after 4.5, together
  // with the dirt.
  Lather(10);
  Wait(4);
  EXPECT_TRUE(Pet().hasShampooPS() && Pet()._dirtPatterns);
  Wait(0.5f);
  EXPECT_FALSE(Pet().hasShampooPS() || Pet()._dirtPatterns) << "after one round of the bubbles";
  EXPECT_EQ(parts(), clean);
  Restart();
  EXPECT_FALSE(Pet()._dirtPatterns);
}

// ---- Clothes

TEST_F(Pets, WearAllAtOnceThroughARestartAndGiveItBack) {
  Bring("pets/bunny", 4, "Hops");
  const std::pair<const char*, const char*> clothes[] = {{"crown", "Hat"},        {"round-glasses", "Glasses"},
                                                         {"bandana", "Neck"},     {"jumper", "Outfit"},
                                                         {"boots", "ShoesFront"}, {"slippers", "ShoesBack"}};
  // All six go onto one pet, each into its own slot, before the restart, so none may push out
  // another.
  for (auto [thing, slot] : clothes) {
    Bring(Text("pets/wear/", thing), 8, thing);
    Carry(thing, Text("Hops/Sprites/", slot));
    Wait(0.3f);
  }
  Restart();
  float x = 6;
  for (auto [thing, slot] : clothes) {
    SCOPED_TRACE(thing);
    EXPECT_TRUE(IsIn(thing, Text("Hops/Sprites/", slot)));
    EXPECT_TRUE(Shows(Text(thing, "/Sprites/Worn")));
    EXPECT_LT(Thing(thing).transform.Scale().y, 0.9f) << "as small as the bunny";
    // Moves on by one for each piece, from 7 to 12, so each is laid down in a place of its own.
    Carry(thing, At(x += 1, 1));
    Wait(0.7f);
    EXPECT_FALSE(IsIn(thing, "Hops"));
    EXPECT_TRUE(Shows(Text(thing, "/Sprites/Folded")) && CanTouch(thing));
    EXPECT_NEAR(Thing(thing).transform.Scale().y, 1, 0.01f);
  }
}

TEST_F(Pets, AnOutfitFollowsThePostureAndFitsOnlySomeKinds) {
  Bring("pets/hamster", -4, "Nibbles");
  Bring("pets/wear/jumper", 3, "Jumper");
  Bring("furniture/bed", 7, "Couch");
  Carry("Jumper", Position("Nibbles/Sprites/Outfit"));
  Wait(1);
  EXPECT_FALSE(IsIn("Jumper", "Nibbles"));
  Carry("Nibbles", At(-7, 1));
  static int reports;
  // A static keeps its value when the test runs again in the same process, so it is set back here.
  reports = 0;
  // The plus turns the lambda into a plain function pointer, so Add and Remove get the same value.
  // It cannot capture, which is why the counter is static.
  auto count = +[](TYEPetWearable&) { ++reports; };
  TYEPetWearable::ShouldSendFirebaseEvent.Add(count);
  Carry("Jumper", "Rex");
  Restart();
  TYEPetWearable::ShouldSendFirebaseEvent.Remove(count);
  EXPECT_EQ(reports, 1) << "not again by the load";
  EXPECT_EQ(Picture("Jumper"), "jumper-stand");
  Pet().ChangeToSit();
  EXPECT_EQ(Picture("Jumper"), "jumper-sit");
  Carry("Rex", "Couch/Place");
  // In bed the outfit has no picture and cannot be touched; it comes back when Rex stands up.
  EXPECT_EQ(Picture("Jumper"), "");
  EXPECT_FALSE(CanTouch("Jumper"));
  Carry("Rex", At(0, 1));
  Wait(0.5f);
  EXPECT_TRUE(Picture("Jumper") == "jumper-stand" && CanTouch("Jumper"));
}

TEST_F(Pets, TryingOnShowsACopyWashesAndIsNeverSaved) {
  Bring("pets/wear/crown", 3, "Gold");
  Bring("pets/wear/cap", 5, "Blue");
  Carry("Gold", "Rex");
  Pet().SetDirtPatterns();
  Lather(4);
  // Held over Rex but not let go: a copy of the cap takes the crown's place on the head while the
  // real cap fades in the hand. The copy's collider is off, so it cannot be picked up.
  Keep("Blue", "Rex");
  Wait(0.5f);
  EXPECT_EQ(Picture("Rex/Sprites/Hat"), "cap");
  EXPECT_NEAR(Get<SpriteRenderer>("Blue/Sprites/Folded").color.a, 0.4f, 0.01f);
  EXPECT_FALSE(Get<TYPhysics>("Blue(Preview)").DraggableCollider()->IsEnabled());
  // Trying something on is enough to remove foam and dirt.
  EXPECT_FALSE(Pet().hasShampooPS() || Pet()._dirtPatterns);
  Restart();
  Wait(1.5f);
  // The restart came during the trying on. Only the crown may be left on Rex; the copy must not
  // have been saved.
  EXPECT_EQ(Thing("Rex").GetComponentsBelow<TYEPetWearable>(true).size(), 1u);
  for (auto [hat, picture] : {std::pair{"Gold", "crown"}, {"Blue", "cap"}}) EXPECT_EQ(Picture(hat), picture);
}

TEST_F(Pets, MannequinsShowTheirPoseAndSwapOutfits) {
  EXPECT_EQ(Picture("Raincoat"), "raincoat-stand");
  EXPECT_EQ(Picture("Tutu"), "tutu-sit");
  Go("Raincoat");
  // This mannequin already wears the tutu, which has to make room, fold up and come to rest.
  Carry("Raincoat", "SittingMannequin");
  Wait(1.5f);
  EXPECT_EQ(Picture("Raincoat"), "raincoat-sit");
  EXPECT_EQ(Picture("Tutu"), "tutu-folded");
  EXPECT_FALSE(IsIn("Tutu", "SittingMannequin") || Get<TYDraggableObject>("Tutu").IsFalling());
}

// ---- Food and water

TEST_F(Pets, FoodGoesFromTheBagIntoTheBowlAndIntoAnyMouth) {
  Bring("pets/cat-food", 7, "Bag");
  Bring("pets/food-bowl", 4, "Dish");
  PutPerson(CharacterBodyType::Child, CharacterGender::Male, At(-4, 1), "Tim");
  // Too short for a portion to fall, so the bag must just turn upright again.
  Hold("Bag", "Dish", 0.2f);
  Wait(1);
  EXPECT_EQ(Portions("Dish"), 0) << "let go while it tips";
  EXPECT_NEAR(Thing("Bag/Sprites").transform.Angle(), 0, 0.1f);

  Keep("Bag", "Dish");
  ASSERT_TRUE(WaitUntil([] { return !Shows("Bag"); }, 4));
  LetGo();
  EXPECT_EQ(Portions("Dish"), 3);
  EXPECT_EQ(Picture("Dish/Sprites/Portion3"), "fish-portion");
  // The bag returns full to the place where it was first put, not to the bowl where it ran empty.
  Wait(2.5f);
  EXPECT_TRUE(Shows("Bag/Sprites/Left1") && CanTouch("Bag"));
  EXPECT_LT(Distance(Position("Bag"), At(7, 1)), 0.2f);

  Hold("Bag", "Dish", 2);
  EXPECT_TRUE(Shows("Bag/Sprites/Left1")) << "nothing goes into a full bowl";
  Carry("Bag", At(7, 1));
  Restart();
  // A stay of 0.2 seconds is too short for a bite. Each longer stay takes one portion, whether pet
  // or person eats, so the bowl goes 3, 2, 1, 0.
  for (auto [eater, seconds, left] : {std::tuple{"Rex", 0.2f, 3}, {"Rex", 1, 2}, {"Tim", 1, 1}, {"Rex", 3, 0}}) {
    Hold("Dish", Text(eater, "/Sprites/Mouth"), seconds);
    Wait(1);
    EXPECT_EQ(Portions("Dish"), left) << eater;
    Carry("Dish", At(4, 1));
  }
}

TEST_F(Pets, ABagKeepsThePortionForABowlThatIsFilledWhileItTips) {
  Bring("pets/dog-food", 7, "Bag");
  Bring("pets/food-bowl", 4, "Dish");
  Keep("Bag", "Dish");
  Wait(0.2f);
  // These two checks pin the moment: the bag is already tipping, but nothing has fallen yet. Then
  // the bowl is filled by hand and the bag must keep its food.
  ASSERT_GT(Thing("Bag/Sprites").transform.Angle(), 1);
  ASSERT_EQ(Portions("Dish"), 0);
  for (int portion = 0; portion < 3; ++portion) Get<TYEPetFoodBowl>("Dish").addFood(nullptr);
  Wait(3);
  EXPECT_TRUE(Shows("Bag/Sprites/Left1"));
}

TEST_F(Pets, ABowlThatHasBeenEmptiedByThePoolFeedsAtTheFirstMouth) {
  Bring("pets/food-bowl", 4, "Dish");
  Get<TYEPetFoodBowl>("Dish").Reset();
  // Puts one portion into the reset bowl, and a single stay at the mouth must be enough to eat it.
  Get<TYEPetFoodBowl>("Dish").addFood(nullptr);
  Keep("Dish", "Rex/Sprites/Mouth");
  EXPECT_TRUE(WaitUntil([] { return Portions("Dish") == 0; }, 3));
}

TEST_F(Pets, ABagThatIsLeftEmptyIsBackAfterARestart) {
  Bring("pets/dog-food", 7, "Bag");
  Bring("pets/food-bowl", 4, "Dish");
  for (bool hasVanished : {false, true}) {
    SCOPED_TRACE(hasVanished);
    // Empties the bowl left full by the first pass, as a bag does not pour into a full one.
    Get<TYEPetFoodBowl>("Dish").Reset();
    Keep("Bag", "Dish");
    // Two moments to restart at: as soon as the bowl is full, and once the emptied bag has
    // disappeared.
    ASSERT_TRUE(WaitUntil([&] { return hasVanished ? !Shows("Bag") : Portions("Dish") == 3; }));
    Restart();
    Wait(1);
    EXPECT_TRUE(Shows("Bag/Sprites/Left1") && CanTouch("Bag") && IsIn("Bag", "Pets"));
    EXPECT_LT(Distance(Position("Bag"), At(7, 1)), 0.2f);
  }
}

TEST_F(Pets, WaterIsLappedUpAndComesBackOnlyWhenAllIsGone) {
  Bring("pets/water-bowl", 4, "Water");
  auto& bowl = Get<TYEPetWaterBowl>("Water");
  Hold("Water", "Rex", 0.6f);
  EXPECT_TRUE(Heard("lap"));
  Wait(4);
  // The short drink takes about a quarter. Four seconds later the level is still there, so a bowl
  // that is not empty does not refill.
  EXPECT_NEAR(bowl.scale, 0.74f, 0.01f);
  Hold("Water", "Rex", 3);
  Wait(1.5f);
  EXPECT_TRUE(bowl.IsEmpty());
  Wait(1);
  // Caught halfway through refilling, which shows that the water rises gradually once the bowl is
  // empty.
  EXPECT_TRUE(bowl.scale > 0 && bowl.scale < 1);
  Wait(4);
  EXPECT_NEAR(bowl.Controller()->fill, 1, 0.02f);
}

}
