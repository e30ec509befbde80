/*
 * Dresses Ann, and at times others, and checks what each item does to pictures, places, slots and
 * movement while it is held over her, worn and taken off. The tests make an item with New or Add,
 * put it on with Wear or PutOnLeg and off with PutAway, and seat her with MoveAnnTo. StartAgain
 * stands between many of the steps, because an effect must neither get lost in a restart nor be
 * applied twice.
 */
#include "extensions/characters/wearables/shoes.h"

#include "core/rooms/camera_manager.h"
#include "core/toys/sprites.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sorting_group.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/draggable_transformer.h"
#include "extensions/characters/wearables/leg_cast.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Extensions;

// Ann stands where the room People is free.
class Footwear : public Showroom {
 protected:
  // She is added while the room is shown, and the view then goes to her.
  Footwear() {
    Go("People");
    Add("people/woman", {7, 0.6f}, "Ann");
    Go("Ann");
  }
  SceneObject& Add(std::string_view prefab, Vector2 place, std::string_view name) {
    SceneObject& thing = Put(prefab, At(place.x, place.y), name);
    WaitFrames(2);
    return thing;
  }
  SceneObject& New(std::string_view prefab, std::string_view name) { return Add(prefab, {4, 1}, name); }
  // The item starts at x 4, away from Ann at 7, so it is really carried to her, and then has 0.6
  // seconds to settle.
  void Wear(std::string_view item, std::string_view name, const Which& who = "Ann") {
    Carry(New(Text("clothes/", item), name), who);
    Wait(0.6f);
  }
  // The side is 1 or -1. With -1 the thing is let go 0.3 to her left on the screen, and a little
  // above her feet.
  void PutOnLeg(std::string_view prefab, std::string_view name, float side) {
    Carry(New(prefab, name), Position("Ann") + Vector2{0.3f * side, 0.1f});
    Wait(1);
  }
  void PutAway(const Which& thing) {
    Carry(thing, At(11, 1.2f));
    Wait(1);
  }
  void MoveAnnTo(std::string_view prefab) {
    Carry("Ann", Add(prefab, {10, 1.6f}, "Furniture"));
    Wait(0.5f);
  }
  void StartAgain() {
    Restart();
    Go("Ann");
    Wait(0.5f);
  }
  static CharacterSocketData& Slots() { return Person("Ann").socketData; }
  static SpriteRenderer& LeftShoe(const Which& pair) { return *Get<TYEShoes>(pair).shoesStates.LeftRenderer; }
  static float Opacity(const Which& item) { return Thing(item).GetComponentBelow<SpriteRenderer>()->color.a; }
  // Compares the place before and after what wait does. Moving away and coming back to within 0.01
  // counts as still.
  static bool IsStill(const Which& thing, auto wait) {
    Vector2 before = Position(thing);
    wait();
    return Distance(before, Position(thing)) < 0.01f;
  }
};

TEST_F(Footwear, APairIsPreviewedAndThenTakesThePlaceOfTheWornOne) {
  Wear("sneakers", "Old");
  EXPECT_FALSE(CanTouch("Old"));
  // While the finger holds the new pair, a preview shows it fully on her feet, the held one is
  // faint and the worn one has no picture. The drop then settles who stays.
  Keep(New("clothes/sandals", "New"), "Ann");
  Wait(0.5f);
  EXPECT_EQ(Picture("New(Preview)"), "sandal");
  EXPECT_EQ(Opacity("New(Preview)"), 1);
  EXPECT_NEAR(Opacity("New"), 0.4f, 0.01f);
  EXPECT_EQ(Picture("Old"), "");
  LetGo();
  Wait(1.5f);
  EXPECT_EQ(Slots().shoes->GetComponentsBelow<TYEShoes>(true).size(), 1u);
  EXPECT_TRUE(IsIn("New", "Ann"));
  EXPECT_EQ(Opacity("New"), 1);
  // Thrown off, the old pair has its own picture again, isn't mirrored and can be touched, unlike
  // when it was worn.
  EXPECT_EQ(Picture("Old"), "sneaker");
  EXPECT_FALSE(LeftShoe("Old").flipX);
  EXPECT_TRUE(CanTouch("Old"));
}

TEST_F(Footwear, ShoesAreOnTheFeetOfEveryBodyStandingAndSitting) {
  struct Case {
    const char* who;
    // The first is how far the left shoe is from the middle, the second how deep it hangs when
    // sitting. It is written as positive: 0.36 for the man means -0.36.
    float apart, belowSeat;
  };
  for (auto [who, apart, belowSeat] :
       {Case{"man", 0.26f, 0.36f}, {"teen-girl", 0.22f, 0.31f}, {"boy", 0.17f, 0.23f}, {"baby-girl", 0.19f, 0.08f}}) {
    SCOPED_TRACE(who);
    Add(Text("people/", who), {10, 0.6f}, who);
    Wear("sneakers", "Pair", who);
    auto foot = [&] { return Position(LeftShoe("Pair")) - Position(who); };
    EXPECT_NEAR(foot().x, apart, 0.02f);
    EXPECT_NEAR(foot().y, 0.03f, 0.02f);
    EXPECT_TRUE(LeftShoe("Pair").flipX);
    // Changed by code, without a chair, so the person's own position serves as the height of the
    // seat.
    Person(who).ChangeToSit();
    EXPECT_NEAR(foot().y, -belowSeat, 0.02f);
    // The shoes go with their wearer, and the next body can have a Pair of its own.
    Destroy(&Thing(who));
    WaitFrames(1);
  }
}

TEST_F(Footwear, AMannequinGivesItsShoesBack) {
  Add("furniture/mannequin", {10, 1.5f}, "Dummy");
  Wear("sneakers", "Pair", "Dummy");
  StartAgain();
  ASSERT_TRUE(IsIn("Pair", "Dummy"));
  EXPECT_TRUE(LeftShoe("Pair").flipX);
  Carry("Pair", "Ann");
  EXPECT_TRUE(IsIn("Pair", "Ann"));
}

TEST_F(Footwear, BootsHangLowerOnWhoSitsAndNoLowerAfterARestart) {
  Wear("boots", "Boots");
  // Measured within its parent, so the height of the chair doesn't enter into it.
  auto height = [&] { return LeftShoe("Boots").transform.LocalPosition().y; };
  EXPECT_NEAR(height(), 0, 0.001f);
  MoveAnnTo("furniture/chair");
  EXPECT_NEAR(height(), -0.1f, 0.001f);
  // Coming back and starting again both set the pose anew. Lowering the boots once more would give
  // -0.2 and not -0.1.
  LookAway();
  Go("Furniture");
  Wait(0.5f);
  EXPECT_NEAR(height(), -0.1f, 0.001f);
  StartAgain();
  EXPECT_NEAR(height(), -0.1f, 0.001f);
}

TEST_F(Footwear, SkatesRaiseTheirWearerOnceAndNeverOffASeat) {
  float ground = Position("Ann").y;
  Wear("roller-skates", "Skates");
  EXPECT_NEAR(Position("Ann").y, ground + 0.15f, 0.001f);
  // Raised again on top of the saved place, she would stand 0.3 above the ground and not 0.15.
  StartAgain();
  EXPECT_NEAR(Position("Ann").y, ground + 0.15f, 0.001f);
  // The sneakers take the place of the skates, and with those the height goes, too.
  Wear("sneakers", "Pair");
  EXPECT_NEAR(Position("Ann").y, ground, 0.001f);
  MoveAnnTo("furniture/chair");
  EXPECT_TRUE(IsStill("Ann", [&] { Wear("roller-skates", "Others"); }));
  EXPECT_TRUE(IsIn("Others", "Ann"));
}

TEST_F(Footwear, ASkaterRollsTheWayOfTheDragToTheEdgeOfTheViewOrUntilTouched) {
  Wear("roller-skates", "Skates");
  for (float way : {1.f, -1.f}) {
    SCOPED_TRACE(way);
    Carry("Ann", At(7 + way, way > 0 ? 0.8f : 2.5f));  // put down, and dropped
    Wait(4);
    // The view's x runs from 0 at the left to 1 at the right, so she must stop at the edge she was
    // dragged towards.
    EXPECT_NEAR(Position("Ann").x, Camera::Main()->ViewportToWorld({way > 0 ? 1.f : 0.f, 0}).x, 0.25f);
  }
  Carry("Ann", At(4, 0.8f));
  Wait(0.2f);
  // She has to be rolling still, or the finger that holds her next would have nothing to stop.
  ASSERT_FALSE(IsStill("Ann", [&] { WaitFrames(1); }));
  Keep("Ann", At(6, 0.8f));
  EXPECT_TRUE(IsStill("Ann", [&] { Wait(0.3f); }));
  LetGo();
}

TEST_F(Footwear, TheBoardRollsOnlyWithARiderWhoseLegsStopIt) {
  Add("toys/skateboard", {3, 0.8f}, "Skateboard");
  Carry("Skateboard", At(4, 0.8f));
  // The drag alone doesn't set it rolling. Nobody stands on it yet.
  EXPECT_TRUE(IsStill("Skateboard", [&] { Wait(0.5f); }));
  Carry("Ann", "Skateboard");
  StartAgain();
  ASSERT_TRUE(IsIn("Ann", "Skateboard"));
  Carry("Skateboard", At(5, 0.8f));
  Wait(0.3f);
  // Let go at 5, it must have carried her beyond 6.5 within 0.3 seconds.
  EXPECT_GT(Position("Ann").x, At(6.5f, 0).x);
  EXPECT_LT(Thing("Skateboard").transform.LocalScale().x, 0);
  Tap("Skateboard/Legs");
  EXPECT_TRUE(IsStill("Skateboard", [&] { Wait(0.3f); }));
  EXPECT_TRUE(IsIn("Ann", "Skateboard"));

  Carry("Ann", At(3, 0.6f));
  // The board is mirrored while it rolls this way. She must not keep that when she gets off.
  EXPECT_GT(Thing("Ann").transform.Scale().x, 0);
  EXPECT_FALSE(Thing("Skateboard/Legs").IsActive());
  Add("clothes/roller-skates", {1, 0.6f}, "Skates");
  Carry("Skates", "Ann");
  // On skates she isn't taken by the board, at the very deck where it would hold her.
  Carry("Ann", Position("Skateboard/Deck"));
  EXPECT_FALSE(IsIn("Ann", "Skateboard"));
}

TEST_F(Footwear, ACastGoesOnTheLegOfItsSideOverTheShoesAndKnocksOffTheOneThatWasThere) {
  Wear("sneakers", "Pair");
  PutOnLeg("clothes/leg-cast", "First", 1);
  PutOnLeg("clothes/leg-cast", "Second", -1);
  StartAgain();
  // Each cast was let go 0.3 beside her and lies 0.26 beside her now, on the same side. The
  // restart must not bring both to one leg.
  EXPECT_NEAR(Position("First").x - Position("Ann").x, 0.26f, 0.01f);
  EXPECT_NEAR(Position("Second").x - Position("Ann").x, -0.26f, 0.01f);
  EXPECT_TRUE(Get<SpriteRenderer>("Second").flipX);
  PutOnLeg("clothes/leg-cast", "Third", 1);
  // Third comes to the side of First and replaces it alone. The shoes and the cast on the other
  // leg stay.
  EXPECT_FALSE(IsIn("First", "Ann"));
  for (auto* worn : {"Pair", "Second", "Third"}) EXPECT_TRUE(IsIn(worn, "Ann")) << worn;
  PutAway("Second");
  EXPECT_FALSE(Get<SpriteRenderer>("Second").flipX);
  EXPECT_FALSE(IsIn("Second", "Ann"));
}

TEST_F(Footwear, ACastSleepsWithItsWearerAlsoOverARestart) {
  PutOnLeg("clothes/leg-cast", "Cast", 1);
  MoveAnnTo("furniture/bed");
  EXPECT_FALSE(Thing("Cast").IsActive());
  // The bed is left and seen again after a pause, then after a restart, and neither may bring the
  // cast out while she sleeps.
  Pause();
  Go("Furniture");
  EXPECT_FALSE(Thing("Cast").IsActive());
  StartAgain();
  EXPECT_FALSE(Thing("Cast").IsActive());
  Carry("Ann", At(6, 0.6f));
  Wait(1);
  EXPECT_TRUE(Thing("Cast").IsActive());
  EXPECT_NEAR(Position("Cast").x - Position("Ann").x, 0.26f, 0.01f);
}

TEST_F(Footwear, ACastLiesBelowCoatsAndHatsAlsoAfterARestart) {
  Wear("doctor-coat", "Coat");
  PutOnLeg("clothes/leg-cast", "Cast", 1);
  // The number itself doesn't matter. It must be the same after a restart and after a pause, or
  // the cast would come to lie over the coat.
  auto order = [] { return Thing("Cast").GetComponent<SortingGroup>()->sortingOrder; };
  int before = order();
  StartAgain();
  EXPECT_EQ(order(), before);
  Pause();
  Go("Ann");
  EXPECT_EQ(order(), before);
}

TEST_F(Footwear, ShoesCanStillBeSwappedWhateverACastDid) {
  Wear("sneakers", "Pair");
  Keep(New("clothes/leg-cast", "Cast"), "Ann");
  // The cast is still held over her at the restart, so a change made to the shoe slot for the time
  // of the preview must not stay behind.
  StartAgain();
  EXPECT_TRUE(Slots().shoes->DiscardLastItem);

  PutOnLeg("bandage", "Bandage", -1);
  EXPECT_TRUE(Slots().shoes->DiscardLastItem);
  StartAgain();
  EXPECT_TRUE(IsIn("Pair", "Ann"));
  EXPECT_TRUE(Get<TYELegCast>("Bandage").Character());
  // On the leg the bandage has the picture of a cast, and off it that of a scarf. Character tells
  // whether it knows its wearer.
  EXPECT_EQ(Picture("Bandage"), "leg-cast");
  PutAway("Bandage");
  EXPECT_FALSE(Get<TYELegCast>("Bandage").Character());
  EXPECT_EQ(Picture("Bandage"), "scarf");
}

TEST_F(Home, ShoesAndOutdoorThingsOfTheDressingRoomCanBePutOnAndComeBackWhenThrownAway) {
  Go("Dressing");
  auto& wearer = PutPerson(CharacterBodyType::Child, CharacterGender::Male, At(12, 0.5f));
  wearer.addToMenu = false;
  WaitFrames(2);
  // Gathered before the first one is carried off, as things on a wearer are no longer below Shoes.
  auto things = Thing("Dressing/Things/Shoes").GetComponentsBelow<TYDraggableObject>();
  ASSERT_GE(things.size(), 12u);
  for (auto& thing : things) {
    Carry(thing, wearer);
    EXPECT_TRUE(IsIn(thing, wearer)) << thing->object.name;
    thing->DestroyMe();
  }
  Wait(35);
  // These are the references from before DestroyMe, so the very same things have to be back, not
  // others like them.
  for (auto& thing : things) EXPECT_TRUE(CanTouch(thing)) << thing->object.name;
}

using Accessories = Footwear;

TEST_F(Accessories, TheScarfHasAFormForTheNeckAndOneForTheHead) {
  auto hair = [&] { return Picture(Person("Ann").visualData.hairRenderer); };
  // Kept to compare at the end, when the scarf that shortened it is off again.
  std::string ownHair = hair();
  New("clothes/scarf", "Scarf");
  for (auto [slot, picture] : {std::pair{"Ann/Sprites/Neck", "scarf-neck"}, {"Ann/Sprites/Hat", "scarf-head"}}) {
    SCOPED_TRACE(slot);
    Keep("Scarf", slot);
    Wait(0.5f);
    // The preview already has the form for the slot while the held scarf keeps its own. After the
    // drop the scarf itself takes that form.
    EXPECT_EQ(Picture("Scarf(Preview)"), picture);
    EXPECT_EQ(Picture("Scarf"), "scarf");
    EXPECT_NEAR(Opacity("Scarf"), 0.4f, 0.01f);
    LetGo();
    StartAgain();
    EXPECT_TRUE(IsIn("Scarf", slot));
    EXPECT_EQ(Picture("Scarf"), picture);
  }
  EXPECT_EQ(hair(), "hairshort");
  PutAway("Scarf");
  EXPECT_EQ(Picture("Scarf"), "scarf");
  EXPECT_EQ(Opacity("Scarf"), 1);
  EXPECT_EQ(hair(), ownHair);
}

TEST_F(Accessories, TheRucksackFitsItsWearerAndIsItselfAgainAfterARestart) {
  Add("people/baby-boy", {12, 0.6f}, "Baby");
  Carry(New("clothes/rucksack", "Rucksack"), Position("Baby") + Vector2{0, 0.2f});
  EXPECT_FALSE(IsIn("Rucksack", "Baby"));
  // The height of the picture within the toy: -0.12 on who stands and -0.04 on who sits.
  auto height = [&] { return Get<TYSprites>("Rucksack").LocalPosition().y; };
  Carry("Rucksack", "Ann");
  Wait(0.5f);
  EXPECT_EQ(Picture("Rucksack"), "rucksack-worn");
  EXPECT_NEAR(height(), -0.12f, 0.001f);
  MoveAnnTo("furniture/chair");
  EXPECT_NEAR(height(), -0.04f, 0.001f);
  StartAgain();
  Carry("Rucksack", At(5, 1));
  // Exactly 0 again, although the restart came while it was worn: the shifted height must not be
  // taken for its own. A single renderer shows that nothing of the worn form is left.
  EXPECT_EQ(height(), 0);
  EXPECT_EQ(Picture("Rucksack"), "rucksack");
  EXPECT_EQ(Thing("Rucksack").GetComponentsBelow<SpriteRenderer>().size(), 1u);
}

TEST_F(Accessories, HoodAndHelmetLeaveNoRoomUntilTheyComeOff) {
  Wear("cap", "Cap");
  Wear("hood", "Hood");
  StartAgain();
  // The cap is still on her head, just hidden, and comes out when the hood goes. The helmet does
  // it differently: it throws the glasses off and closes their slot.
  EXPECT_FALSE(Thing("Cap").IsActive());
  PutAway("Hood");
  EXPECT_TRUE(Thing("Cap").IsActive());

  Wear("sunglasses", "Shades");
  Wear("diving-helmet", "Helmet");
  StartAgain();
  EXPECT_FALSE(IsIn("Shades", "Ann"));
  EXPECT_FALSE(Slots().glasses->object.IsActive());
  PutAway("Helmet");
  Carry("Shades", "Ann");
  EXPECT_TRUE(IsIn("Shades", "Ann"));
}

TEST_F(Accessories, TheMedalDoesNotGoOverAHat) {
  Wear("cap", "Cap");
  Carry(New("clothes/medal", "Prize"), Position(Slots().neck));
  Wait(1);
  EXPECT_FALSE(IsIn("Prize", "Ann"));
  // Handed over by code, it gets past the refusal that stopped the finger. Then the cap has to
  // give way, while a cap that is put on later may stay with the medal.
  Slots().neck->Receive(Get<TYDraggableObject>("Prize"));
  Wait(1);
  EXPECT_FALSE(IsIn("Cap", "Ann"));
  Carry("Cap", "Ann");
  StartAgain();
  EXPECT_TRUE(IsIn("Cap", "Ann") && IsIn("Prize", "Ann"));
}

TEST_F(Accessories, AFingerTakesWhatItSeesAndNotWhatIsWornBehindOrAroundThat) {
  struct Case {
    const char* item;
    Vector2 onWearer, onItem;  // from the neck
  };
  for (auto [item, onWearer, onItem] : {Case{"rucksack", {0, -0.5f}, {0.7f, -0.1f}},
                                        {"parachute", {0.3f, -0.5f}, {-0.7f, -0.3f}},
                                        {"braids-wig", {0, 0.3f}, {0, 1}}}) {
    SCOPED_TRACE(item);
    Wear(item, "Worn");
    // Asks the camera what a touch would hit at a distance from the neck. One point must give the
    // wearer and the other the item, though both overlap.
    auto touched = [](Vector2 place) {
      return TYCameraManager::Instance()->GetObjectAtPosition(Position(Slots().neck) + place).As<TYDraggableObject>();
    };
    EXPECT_EQ(touched(onWearer), Person("Ann").DraggableObject());
    EXPECT_EQ(touched(onItem), Get<TYDraggableObject>("Worn"));
    PutAway("Worn");
    Destroy(&Thing("Worn"));
  }
}

TEST_F(Accessories, HandsStayLockedUntilBothGlovesAndPaperAreGone) {
  // How many things each hand may take. Locked hands give 0 and 0, free ones 2 and 2.
  auto room = [] { return std::pair(Slots().leftHand->maxAcceptedItems, Slots().rightHand->maxAcceptedItems); };
  Carry(New("care/newspaper", "Paper"), Slots().leftHand);
  Wear("boxing-gloves", "Gloves");
  EXPECT_EQ(room(), std::pair(0, 0));
  for (auto [first, last] : {std::pair{"Paper", "Gloves"}, {"Gloves", "Paper"}}) {
    SCOPED_TRACE(first);
    Wait(1);
    // The first round ends with both thrown off, so the second has to put the gloves on again. In
    // the first they are still worn.
    if (!IsIn("Gloves", "Ann")) Slots().gloveLeft->Receive(Get<TYDraggableObject>("Gloves"));
    Slots().accesory->Receive(Get<TYDraggableObject>("Paper"));
    StartAgain();
    Get<TYDraggableObject>(first).HoldingSocket()->DiscardAll();
    // Taking one of the two away must not free the hands, in whichever order they go.
    EXPECT_EQ(room(), std::pair(0, 0));
    Get<TYDraggableObject>(last).HoldingSocket()->DiscardAll();
    EXPECT_EQ(room(), std::pair(2, 2));
  }
}

TEST_F(Accessories, AHatBelowAHoodFallsOffASleeperToo) {
  Wear("cap", "Cap");
  Wear("hood", "Hood");
  StartAgain();
  MoveAnnTo("furniture/bed");
  Wait(1.5f);
  EXPECT_FALSE(IsIn("Cap", "Ann"));
  EXPECT_EQ(Picture("Cap"), "cap");
  // It was hidden below the hood, so it has to show again and also come to rest, not just leave
  // her head.
  EXPECT_FALSE(Get<TYDraggableObject>("Cap").IsFalling());
}

TEST_F(Accessories, AWigHeldOverACrownDoesNotFlicker) {
  Wear("crown", "Crown");
  Keep(New("clothes/clown-wig", "Curls"), Slots().wig);
  // Wig and crown could switch the slot on and off in turn, and a single look might meet the right
  // moment. So ten frames in a row are checked.
  for (int frame = 0; frame < 10; ++frame) {
    WaitFrames(1);
    EXPECT_TRUE(Slots().wig->object.IsActive()) << frame;
  }
  LetGo();
  PutAway("Crown");
  EXPECT_TRUE(IsIn("Curls", "Ann"));
  EXPECT_EQ(Picture("Curls"), "clown-wig");
}

TEST_F(Accessories, OutfitsOfTwoSizesAndShoesCanBeFormsOfOneThing) {
  Add("people/baby-boy", {12, 0.6f}, "Baby");
  struct Case {
    // Outfits are shown by a separate preview, but for the shoes the held cloth itself takes the
    // form, so each row says whose picture to read.
    const char *slot, *previewer, *picture;
  };
  New("magic-cloth", "Cloth");
  for (auto [slot, previewer, picture] : {Case{"Ann/Sprites/Outfit", "Cloth(Preview)", "dress-stand"},
                                          {"Baby/Sprites/Outfit", "Cloth(Preview)", "romper"},
                                          {"Ann/Sprites/Shoes", "Cloth", "brogue"},
                                          {"Ann/Sprites/Outfit", "Cloth(Preview)", "dress-stand"}}) {
    SCOPED_TRACE(slot);
    Keep("Cloth", slot);
    Wait(0.5f);
    EXPECT_EQ(Picture(previewer), picture);
    LetGo();
    Wait(0.5f);
    EXPECT_EQ(Picture("Cloth"), picture);
    StartAgain();
    ASSERT_TRUE(IsIn("Cloth", slot));
    EXPECT_EQ(Picture("Cloth"), picture);
    // Thrown off, it must be a scarf again before the next slot. The last row repeats the first,
    // to see that having been shoes leaves nothing behind.
    Get<TYSocket>(slot).DiscardAll();
    Wait(1.5f);
    EXPECT_EQ(Picture("Cloth"), "scarf");
    PutAway("Cloth");
  }
}

TEST_F(Accessories, AnOverrideMayMoveTheToyItself) {
  // The shift of -0.12 then goes to the toy's own transform and its sprites stay at 0, the reverse
  // of the rucksack as it comes.
  New("clothes/rucksack", "Rucksack").GetComponent<TYEDraggableTransformer>()->applyAsOverride = true;
  Carry("Rucksack", "Ann");
  StartAgain();
  EXPECT_NEAR(Thing("Rucksack").transform.LocalPosition().y, -0.12f, 0.001f);
  EXPECT_EQ(Get<TYSprites>("Rucksack").LocalPosition().y, 0);
  PutAway("Rucksack");
  EXPECT_EQ(Picture("Rucksack"), "rucksack");
}

TEST_F(Accessories, ABabyStaysOnTheArmOffScreenAndOverARestart) {
  Carry(Add("people/baby-boy", {10, 0.6f}, "Baby"), Slots().leftHand);
  MoveAnnTo("furniture/chair");
  // Taken when she already sits, since sitting down moves the arm and the baby with it.
  Vector2 place = Position("Baby");
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    LookAway();
    if (restarts) Restart();
    Go("Furniture");
    Wait(0.5f);
    EXPECT_TRUE(IsIn("Baby", Slots().leftHand));
    EXPECT_LT(Distance(Position("Baby"), place), 0.01f);
  }
}

}
