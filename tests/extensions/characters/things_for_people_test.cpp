/*
 * Plays through the app with a woman called Ann and checks how props and seats change her and are
 * changed by her. Tests move things with Carry, Hold or the pair Keep and LetGo, let seconds pass
 * with Wait, then ask for pictures, sockets and touchability by object name. Many cross a Restart
 * halfway, because a spell, a shade or an open newspaper has to survive or end properly when the
 * game is left. Where a test loops over such endings, its rounds share one scene, so a round must
 * leave Ann and the props usable for the next.
 */
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/placement_helpers.h"
#include "extensions/characters/props/care.h"
#include "extensions/characters/props/newspaper.h"
#include "extensions/characters/props/over_head.h"
#include "extensions/characters/props/parachute.h"
#include "extensions/characters/props/phone.h"
#include "extensions/characters/props/potion.h"
#include "extensions/food/food_item.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
using namespace Extensions;

class ThingsForPeople : public Showroom {
 protected:
  ThingsForPeople() {
    Go("People");
    Go("parachute");
    Add("people/woman", 19.5f, "Ann");
  }
  // Lets 0.3 s pass after placing, so the newcomer has had some play before the next step carries
  // or queries it.
  void Add(const char* prefab, float x, const char* name) { Put(prefab, At(x, 0.8f), name), Wait(0.3f); }
  static TYECharacterController& Ann() { return Get<TYECharacterController>("Ann"); }
  static bool IsShaded(const char* thing) { return static_cast<bool>(Get<SpriteRenderer>(thing).sharedMaterial); }
  // Holding for 2.6 s makes the potion work and the further 1.5 s let the change finish, so
  // callers can expect Ann to be inactive right away, unless she wears the parachute.
  void Drink() { Hold("Potion", "Ann", 2.6f), Wait(1.5f); }
  int Times(const std::string& sound) {
    std::string all = Sounds();
    int times = 0;
    // The search has to resume one character past the last hit, or it would find the same one
    // forever. In "puff puff" the hits for "puff" are at 0 and 5, which gives 2.
    for (size_t at = 0; (at = all.find(sound, at)) != std::string::npos; ++at) ++times;
    return times;
  }
};

TEST_F(ThingsForPeople, PotionLeavesAFrogUntilTheSpellEnds) {
  // Three ways out of the spell: it runs out within 120 s, a restart cuts it short, or the potion
  // is told directly to bring the character back. All must pass the same checks.
  std::function<void()> ends[] = {[&] { Wait(120); }, [&] { Restart(); },
                                  [&] { Get<TYEPotion>("Potion").FixReEnableCharacter(); }};
  Vector2 home = Position("Potion");
  for (auto& end : ends) {
    SCOPED_TRACE(&end - ends);
    Carry("Radio1", "Ann/Sprites/LeftHand");
    Ref<SceneObject> ann = Thing("Ann");
    Drink();
    ASSERT_FALSE(ann->IsActive());
    EXPECT_FALSE(Get<TYDraggableObject>("Radio1").HoldingSocket());
    Carry("Frog", At(19, 1.8f));
    Wait(1);
    // Read after a second of play, not taken from the drop point, because Ann has to reappear
    // within 0.15 of where the frog really is.
    Vector2 frog = Position("Frog");
    end();
    Wait(32);
    EXPECT_LT(Distance(Position("Ann"), frog), 0.15f);
    EXPECT_LT(Distance(Position("Potion"), home), 0.15f);
    EXPECT_TRUE(CanTouch("Ann") && CanTouch("Potion"));
    EXPECT_EQ(Picture("Potion"), "potion-1");
    EXPECT_FALSE(Thing("Potion/Frog").IsActive());
    // Back to her starting place, so that the next round drinks under the same conditions.
    Carry("Ann", At(19.5f, 0.8f));
  }
}

TEST_F(ThingsForPeople, EmptyPotionTakesNobodyElseAndTheFrogLeavesItsHand) {
  Add("people/man", 12, "Bob");
  Keep("Potion", "Ann");
  Wait(2.6f);
  auto& bottle = Get<TYDraggableObject>("Potion");
  // The hover is reported by hand with Bob's mouth while the same drag goes on, so the bottle
  // meets a second person after Ann has already drunk from it.
  bottle.OnOverHoverDrag(bottle, *Get<TYECharacterController>("Bob").socketData.mouth);
  Get<TYEFoodItem>("Potion").ConsumeFood(true);
  LetGo();
  Wait(1.5f);
  Carry("Frog", "Bob/Sprites/LeftHand");
  // No long wait precedes the checks: the pause alone has to end the spell, free Bob's hand of the
  // frog and make Ann touchable.
  Pause();
  EXPECT_TRUE(CanTouch("Ann") && CanTouch("Bob"));
  EXPECT_EQ(Get<TYSocket>("Bob/Sprites/LeftHand").Count(), 0);
}

TEST_F(ThingsForPeople, SpellEndsBesideWhoHoldsTheFrogOffScreen) {
  Add("people/man", 12, "Bob");
  Drink();
  Carry("Frog", "Bob/Sprites/LeftHand");
  Go("Props");
  // Longer than the 120 s that end the spell elsewhere, so it runs out while Props is open. Ann
  // must still return to People, near Bob, and not to the scene in view.
  Wait(160);
  Go("People");
  Go("Radio1");
  Wait(2);
  EXPECT_LT(Distance(Position("Ann"), Position("Bob")), 2);
  EXPECT_TRUE(IsIn("Ann", "People") && CanTouch("Ann") && CanTouch("Potion"));
}

TEST_F(ThingsForPeople, SeatedDrinkerIsBackWheneverTheGameIsLeft) {
  for (float seconds : {0.f, 0.3f, 6.f}) {
    SCOPED_TRACE(seconds);
    Carry("Ann", "ShadedChair");
    Keep("Potion", "Ann");
    Ref<SceneObject> ann = Thing("Ann");
    // Waits for the very moment she vanishes, so the 0, 0.3 and 6 s count from there and the
    // restart hits different stages of the change.
    ASSERT_TRUE(WaitUntil([&] { return !ann->IsActive(); }));
    Wait(seconds);
    Restart();
    Wait(2);
    EXPECT_EQ(Ann().charState(), CharState::Standing);
    EXPECT_FALSE(IsShaded("Ann") || IsIn("Ann", "ShadedChair"));
    EXPECT_TRUE(CanTouch("Ann") && CanTouch("Potion"));
  }
}

TEST_F(ThingsForPeople, ParachuteShowsHowItIsUsedAndWardsOffPotions) {
  auto shown = [] {
    std::string names;
    // Joins the names of the pictures found, so an exact match also proves that no second one
    // shows: worn and packed together would read "WornPacked" or the reverse.
    for (auto& picture : Thing("parachute").GetComponentsBelow<SpriteRenderer>()) names += picture->object.name;
    return names;
  };
  Carry("parachute", "Ann");
  Drink();
  EXPECT_TRUE(Thing("Ann").IsActive());
  EXPECT_EQ(shown(), "Worn");
  Get<TYEParachuteFixer>("parachute").OpenParachute();
  EXPECT_EQ(shown(), "WornOpen");
  Get<TYEParachuteFixer>("parachute").LetDownParachute();
  EXPECT_EQ(shown(), "WornLanded");
  // A landed parachute is not kept over a restart; it is simply worn again.
  Restart();
  EXPECT_EQ(shown(), "Worn");
  Carry("parachute", At(17, 0.8f));
  EXPECT_EQ(shown(), "Packed");
  EXPECT_TRUE(Ann().socketData.accesory->SortingGroup().IsEnabled());
}

TEST_F(ThingsForPeople, DiaperIsUsedOnlyOnBabiesAndComesBackClean) {
  Add("people/baby-boy", 17, "Tom");
  Add("care/diaper", 12, "Diaper");
  Carry("Diaper", "Ann/Sprites/Outfit");
  EXPECT_EQ(Picture("Diaper"), "diaper");
  Wait(1);
  Carry("Ann", At(24.5f, 0.8f));
  for (bool restarts : {false, true}) {
    Carry("Diaper", "Tom/Sprites/Outfit");
    ASSERT_EQ(Picture("Diaper"), "diaper-used");
    // The used diaper has to become clean both by waiting and by a restart. The waiting round
    // comes first and leaves it clean for the second baby change.
    restarts ? Restart() : Wait(36);
    if (!restarts) Carry("Diaper", At(13, 0.6f));  // it has forgotten the baby
    EXPECT_TRUE(Get<TYEDiaper>("Diaper").IsEnabled());
    EXPECT_EQ(Picture("Diaper"), "diaper");
  }
}

TEST_F(ThingsForPeople, PerfumePuffsNowAndThenAndTheDryerBlowsWhileItIsHeld) {
  Add("makeup/perfume", 17, "Perfume");
  Add("makeup/hair-dryer", 16, "Dryer");
  Hold("Perfume", "Ann", 3.6f);
  // Three puffs in 3.6 s: the sound repeats while the bottle is held, but with pauses.
  EXPECT_EQ(Times("perfume"), 3);
  for (float side : {-1, 1}) {
    Keep("Dryer", Position("Ann/Sprites/Mask") + Vector2{side, -0.5f});
    Wait(0.3f);
    auto air = Get<TYEOnOverHeadFlippingObjects>("Dryer").blowingEffect;
    EXPECT_TRUE(air->IsEmitting());
    // The picture has scale 1 at her left (side -1) and is mirrored to -1 at her right.
    EXPECT_EQ(Thing("Dryer/Sprites/Picture").transform.LocalScale().x, -side);
    LetGo();
    EXPECT_FALSE(air->IsEmitting());
    Wait(1.5f);
  }
}

TEST_F(ThingsForPeople, UmbrellaIsOpenOnlyInAHand) {
  Add("care/umbrella-stand", 12, "Stand");
  for (auto [hand, mirror] : {std::pair{"Ann/Sprites/LeftHand", -1}, {"Ann/Sprites/RightHand", 1}}) {
    Carry("Umbrella", hand);
    EXPECT_EQ(Picture("Umbrella"), "umbrella-open");
    EXPECT_EQ(Get<TYEUmbrella>("Umbrella").flipThis->LocalScale().x, mirror);
    // Expected to be 1 in both rounds, so the count must not include the unfolding of the round
    // before.
    EXPECT_EQ(Times("unfold"), 1);
    Carry("Umbrella", "Stand");
    EXPECT_TRUE(IsIn("Umbrella", "Stand"));
    EXPECT_EQ(Picture("Umbrella"), "umbrella-closed");
  }
}

TEST_F(ThingsForPeople, PhonesSoundAtAnEarAndGoBackToTheirPlaces) {
  float x = 11;
  for (auto [prefab, name] : {std::pair{"phones/mobile-phone", "Mobile"},
                              {"phones/dial-phone", "Receiver"},
                              {"phones/wall-phone", "Handset"}}) {
    SCOPED_TRACE(name);
    // Adding 7 skips "phones/", so "phones/dial-phone" is placed as "dial-phone". That name is
    // used again below as the place the phone returns to.
    Add(prefab, x += 1.5f, prefab + 7);
    std::string atRest = Picture(name);
    Keep(name, Position("Ann/Sprites/Mask") + Vector2{0.55f, 0});
    Wait(0.2f);
    EXPECT_TRUE(Get<TYEPhone>(name).isNotMuted);
    Transform& picture = Get<SpriteRenderer>(name).transform;
    // Compares a point one unit along the picture's own x axis with the same point unturned. For
    // an unscaled picture centred on its object, no turn gives 0 and a turn by 60 degrees gives 1,
    // so more than 60 is needed; mirroring gives 2.
    EXPECT_GT(Distance(Vector2(picture.ToWorld({1, 0, 0})), Position(name) + Vector2{1, 0}), 1);
    LetGo();
    EXPECT_FALSE(Get<TYEPhone>(name).isNotMuted);
    Wait(1.5f);
    Carry(name, prefab + 7);
    EXPECT_TRUE(IsIn(name, prefab + 7));
    EXPECT_EQ(Picture(name), atRest);
  }
}

TEST_F(ThingsForPeople, ReadingTakesBothHandsUntilThePaperIsTakenAway) {
  Add("care/newspaper", 12, "Paper");
  // Noted before the paper arrives, since reading lifts this socket above the outfit and taking
  // the paper away has to restore exactly this order.
  int behind = Ann().socketData.accesory->SortingOrder();
  Carry("Radio1", "Ann/Sprites/LeftHand");
  Carry("Paper", "Ann/Sprites/Accesory");
  EXPECT_FALSE(IsIn("Radio1", "Ann"));
  Restart();
  EXPECT_EQ(Picture("Paper"), "open");
  EXPECT_GT(Ann().socketData.accesory->SortingOrder(), Ann().socketData.outfit->SortingOrder());
  // The hand is empty but has to refuse, as the open paper needs both, also after the restart.
  EXPECT_FALSE(Ann().socketData.rightHand->Receive(Get<TYDraggableObject>("Radio2")));
  Carry("Paper", At(17, 0.6f));
  EXPECT_EQ(Picture("Paper"), "folded");
  EXPECT_EQ(Ann().socketData.accesory->SortingOrder(), behind);
  Carry("Paper", "Ann/Sprites/RightHand");
  EXPECT_EQ(Picture("Paper"), "rolled");
}

TEST_F(ThingsForPeople, RadioAnswersInTheVoiceOfWhomItMeetsAndIsOnInAHand) {
  Hold("Radio1", "Ann", 0.3f);
  // Matches the start of a sound name, so whichever of the woman's sounds is picked counts, but it
  // must be one alone.
  EXPECT_EQ(Times("woman-"), 1);
  Carry("Radio2", "Ann/Sprites/RightHand");
  EXPECT_TRUE(Heard("radio-on") && Get<TYEWalkieTalkie>("Radio2").onSprite->IsEnabled());
  Carry("Radio2", At(17, 0.6f));
  EXPECT_TRUE(Heard("radio-off"));
  EXPECT_FALSE(Get<TYEWalkieTalkie>("Radio2").onSprite->IsEnabled());
}

TEST_F(ThingsForPeople, ShadeEndsWithTheSeatAlsoAfterARestart) {
  Carry("Radio1", "Ann/Sprites/LeftHand");
  Carry("Radio2", "Ann/Sprites/RightHand");
  Get<BoxCollider>("Radio2").SetEnabled(false);  // as that of an outfit is
  Carry("Ann", "ShadedChair");
  for (bool restarts : {false, true}) {
    restarts ? Restart() : Pause();
    Wait(0.2f);
    EXPECT_TRUE(IsShaded("Ann") && IsShaded("Radio1"));
    EXPECT_FALSE(CanTouch("Radio1"));
  }
  // Kept across the scene change, so the same renderer can be asked while Props is open: the shade
  // goes when she is left and returns with her.
  Ref<SpriteRenderer> skin = Get<SpriteRenderer>("Ann");
  Go("Props");
  Wait(2);
  EXPECT_FALSE(skin->sharedMaterial);
  Go("People");
  Go("ShadedChair");
  Wait(0.2f);
  EXPECT_TRUE(skin->sharedMaterial);
  Carry("Ann", At(19.5f, 0.8f));
  EXPECT_FALSE(IsShaded("Ann") || IsShaded("Radio1"));
  EXPECT_TRUE(CanTouch("Radio1"));
  // Ending the shade may switch on just those colliders that the shade had switched off; this one
  // was off before she sat down.
  EXPECT_FALSE(Get<BoxCollider>("Radio2").IsEnabled());
}

TEST_F(ThingsForPeople, BlanketThatWasSavedHiddenStillTakesASleeper) {
  Put("double-bed", At(11, 0.6f), "Bed");
  Add("people/man", 17, "Bob");
  // Adds two truth values, so the result is the number of blankets shown, from 0 to 2.
  auto blankets = [] { return Thing("Bed/Front").IsActive() + Thing("Bed/Back").IsActive(); };
  Carry("Ann", "Bed");
  Restart();
  EXPECT_EQ(blankets(), 1);
  Carry("Bob", "Bed");
  EXPECT_EQ(blankets(), 2);
  Carry("Bob", At(17, 0.8f));
  EXPECT_EQ(blankets(), 1);
}

TEST_F(ThingsForPeople, SeatsAndThingsChooseTheirPeople) {
  Put("baby-seat", At(12, 1.5f), "Small");
  Add("people/baby-girl", 17, "Mia");
  Carry("Ann", Position("Small"));
  EXPECT_FALSE(IsIn("Ann", "Small"));
  Carry("Ann", At(19.5f, 0.8f));
  Carry("Mia", "Small");
  EXPECT_TRUE(IsIn("Mia", "Small"));

  auto& rule = Thing("Radio1").AddComponent<TYEAllowCharacter>();
  // Both stay on in both rounds. The refusal in the first thus shows that sharing the age with one
  // and the sex with the other does not let a woman through.
  rule.adultMale = rule.teenFemale = true;
  for (bool isAllowed : {false, true}) {
    rule.adultFemale = isAllowed;
    Carry("Radio1", Position("Ann/Sprites/LeftHand") + Vector2{0.3f, 0});
    Wait(1);
    EXPECT_EQ(IsIn("Radio1", "Ann"), isAllowed);
  }
}

TEST_F(ThingsForPeople, FlagIsLoweredWhileItsBearerSits) {
  Add("toys/flag", 17, "Flag");
  Carry("Flag", "Ann/Sprites/RightHand");
  auto& flag = Get<TYDraggableObject>("Flag");
  float raised = flag.LocalRotation();
  Ann().ChangeToSit();
  // The remainder brings the difference into -180 to 180, whichever way the angle is stored: from
  // 10 to 302.2 is 292.2, which becomes -67.8.
  EXPECT_NEAR(std::remainder(flag.LocalRotation() - raised, 360), -67.8f, 0.1f);
  Ann().ChangeToStanding();
  EXPECT_NEAR(flag.LocalRotation(), raised, 0.1f);
  // The left hand has its own resting angle, so it is measured anew; here sitting must not change
  // it.
  Carry("Flag", "Ann/Sprites/LeftHand");
  raised = flag.LocalRotation();
  Ann().ChangeToSit();
  EXPECT_NEAR(flag.LocalRotation(), raised, 0.1f);
}

}
