/*
 * Plays the maternity ward: births behind the curtain, dresses with a belly, cots, the baby scale
 * and the incubator, and at the end the search for people by size and gender. A birth needs a
 * woman in the bed whose dress still has its belly, an empty basket and a baby that is free to
 * appear; it takes away the belly and fills the basket. Tests that want a second birth must
 * therefore clear the basket and change the dress. While a birth goes on, the home button and the
 * mother do not respond, and many checks are about getting them back.
 */
#include "locations/hospital/maternity.h"

#include <set>

#include "core/interface/buttons.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/world_text.h"
#include "engine/machines/state_machine.h"
#include "extensions/characters/character_controller.h"
#include "locations/hospital/random_character.h"
#include "tests/fixtures/played_app.h"
#include "tests/fixtures/reports.h"

namespace Tillory::Test {

using Custom::TYCGetRandomCharacter;

class Maternity : public PlayedApp {
 protected:
  Maternity() : PlayedApp("hospital") { Go("Maternity"); }

  // Reads the flag of the dress and also requires the drawn belly to agree with it. It asks for
  // the belly's own active state, which does not depend on whether its parent is shown.
  static bool HasBelly(const Which& dress) {
    bool isRound = Get<StateMachine>(dress).GetBool("preg");
    EXPECT_EQ(Thing(dress).transform.Find("Sprites")->Find("Sitting")->Find("Belly")->object.IsActiveSelf(), isRound);
    return isRound;
  }
  static bool IsHomeButtonOn() { return Get<Core::TYInterfaceButton>("HomeButton").IsEnabled(); }
  // Gives an empty reference when nobody lies in the basket, so check it before use.
  static Ref<TYDraggableObject> Newborn() { return Get<TYSocket>("NewbornBasket").FirstToy(); }
  // The curtain and the clock must tell the same story, whichever the answer.
  bool IsBirthGoingOn() {
    bool isDrawn = Shows("BirthCurtain/Drawn");
    EXPECT_EQ(Get<StateMachine>("BirthClock").State() == "Whirls", isDrawn);
    return isDrawn;
  }
  // Long enough for the whole birth: the first test finds the baby after 4 seconds and the
  // controls working again after 7.
  void GiveBirth() {
    Tap("BirthCurtain");
    Wait(7);
  }
  // They wait in the pool, as after a spawner has taken them back.
  static void LeaveBabies(int count) {
    for (auto& baby : TYCGetRandomCharacter::GetAllSceneObjects(CharacterBodyType::Baby, 0, true)) {
      // Keeps the first ones up to the count. With 1, the first baby brings it to 0 and stays, and
      // the rest are switched off; with 0, all are.
      if (--count < 0) baby->SetActive(false);
    }
  }
};

TEST_F(Maternity, ABabyIsBornBehindTheCurtain) {
  Tap("BirthCurtain");
  Wait(1);
  EXPECT_TRUE(IsBirthGoingOn());
  EXPECT_FALSE(CanTouch("CH_HospitalIris"));
  Tap("HomeButton");
  EXPECT_EQ(Room(), "Maternity");
  // After one second the birth has begun but the baby is not there yet.
  EXPECT_FALSE(Newborn());
  Wait(3);
  ASSERT_TRUE(Newborn());
  EXPECT_EQ(Newborn()->GetComponent<Extensions::TYECharacterController>()->bodyType, CharacterBodyType::Baby);
  EXPECT_TRUE(Heard("newborn"));
  EXPECT_FALSE(HasBelly("CH_HospitalIris/Sprites/Outfit/maternity-dress"));
  EXPECT_FALSE(IsBirthGoingOn());
  Wait(3);
  EXPECT_TRUE(IsHomeButtonOn());
  EXPECT_TRUE(CanTouch("CH_HospitalIris"));
  Restart();
  Wait(1);
  EXPECT_TRUE(Newborn());
  EXPECT_FALSE(HasBelly("CH_HospitalIris/Sprites/Outfit/maternity-dress"));
  Tap("ToLobby");
  Wait(1);
  EXPECT_EQ(Room(), "Lobby");
}

TEST_F(Maternity, WhoIsBornWasNotThereBefore) {
  std::set<std::string> born;
  for (bool isSecond : {false, true}) {
    // Without both steps the curtain would stay open: the basket would be full and the first dress
    // without its belly.
    if (isSecond) Carry(Newborn(), At(-9, 0.6f)), Carry("MaternitySmock", "CH_HospitalIris");
    GiveBirth();
    ASSERT_TRUE(Newborn());
    born.insert(Newborn()->object.name);
  }
  // A set keeps equal names once, so two entries mean two different babies.
  EXPECT_EQ(born.size(), 2u);
  Go("Cot1");
  Wait(0.5f);
  EXPECT_TRUE(IsIn("CH_HospitalLulu", "Cot1")) << "she sleeps beside the bed";
}

TEST_F(Maternity, NothingIsLockedAfterARestartInTheMiddleOfABirth) {
  // Three moments within a birth, the last one late enough for the baby to stay.
  for (float seconds : {0.3f, 2.f, 3.2f}) {
    SCOPED_TRACE(seconds);
    Tap("BirthCurtain");
    Wait(seconds);
    Restart();
    Wait(1);
    EXPECT_FALSE(IsBirthGoingOn());
    EXPECT_TRUE(IsHomeButtonOn());
    // The mother cannot be touched during a birth, so a restart must not save her in that state.
    for (auto* thing : {"CH_HospitalIris", "ToLobby", "BirthCurtain"}) EXPECT_TRUE(CanTouch(thing)) << thing;
  }
  EXPECT_TRUE(Newborn()) << "the last one was over";
}

TEST_F(Maternity, TheCurtainStaysOpenWhenNobodyCanBeBorn) {
  // Each entry spoils one condition of a birth and leaves the others as they are in a new game.
  struct {
    const char* why;
    std::function<void()> prepare;
  } cases[] = {{"a baby lies there already", [&] { Carry("CH_HospitalLulu", "NewbornBasket"); }},
               {"the bed is empty", [&] { Carry("CH_HospitalIris", At(-9, 0.6f)); }},
               {"he wears a jumper",
                [&] {
                  Carry("CH_HospitalIris", At(-9, 0.6f));
                  Carry("CH_HospitalJonas", "MaternityBed/Place");
                }},
               {"there is no baby", [&] { LeaveBabies(0); }},
               {"the only baby is in a finger", [&] {
                  LeaveBabies(1);
                  // This baby exists and is active, but a finger holds it, so it must not be taken
                  // for the birth.
                  Keep(TYCGetRandomCharacter::GetAllSceneObject(CharacterBodyType::Baby, 0, false), At(-9, 0.6f));
                }}};
  for (auto& [why, prepare] : cases) {
    SCOPED_TRACE(why);
    // Starts each case from a new game, or the changes of the one before would keep the curtain
    // open too.
    Reinstall();
    Go("Maternity");
    prepare();
    Tap("BirthCurtain");
    Wait(0.5f);
    EXPECT_FALSE(IsBirthGoingOn());
    EXPECT_TRUE(IsHomeButtonOn());
  }
}

TEST_F(Maternity, NobodyIsBornIntoABasketWhoseBabyIsOutOfSight) {
  GiveBirth();
  std::string baby = Newborn()->object.name;
  Carry("MaternitySmock", "CH_HospitalIris");
  Screen::SetSize(1024, 768, 160);  // a tablet shows the curtain and the bed without the basket
  // Leaves the ward and comes back at the lift, where the basket is out of view and its baby stays
  // parked.
  Go("Ward"), Go("Maternity"), Go("Lift");
  Wait(2);
  // Makes sure that the basket looks empty although it still belongs to this baby.
  ASSERT_TRUE(Person(baby).IsInMenu());
  // Made just before the tap, so that it covers the attempt at a birth.
  Reports reports;
  Tap("BirthCurtain");
  Wait(1);
  EXPECT_FALSE(IsBirthGoingOn());
  EXPECT_EQ(reports.Of("room"), "");
  Wait(3);
  Go("NewbornBasket");
  EXPECT_TRUE(IsIn(baby, "NewbornBasket"));
}

TEST_F(Maternity, ADressHasItsBellyAgainOnAMannequinAndOnlyWomenWearIt) {
  GiveBirth();
  // The new gown pushes the maternity dress off its wearer, so it can be carried about.
  Carry("Nightgown", "CH_HospitalIris");
  Wait(0.5f);
  SceneObject& dress = Thing("maternity-dress");
  EXPECT_FALSE(HasBelly(dress));
  Carry(dress, "CH_HospitalJonas");
  Wait(0.5f);
  // A man does not get the dress on, and the attempt must not bring the belly back.
  EXPECT_FALSE(IsIn(dress, "CH_HospitalJonas"));
  EXPECT_FALSE(HasBelly(dress));
  Carry(dress, "Mannequin2");
  Wait(0.5f);
  ASSERT_TRUE(IsIn(dress, "Mannequin2"));
  // The mannequin restores the belly, and the next woman then receives the dress with it.
  EXPECT_TRUE(HasBelly(dress));
  Carry(dress, "CH_HospitalHope");
  Wait(0.5f);
  EXPECT_TRUE(HasBelly(dress));
}

TEST_F(Maternity, ADressKnowsHowItWasWhenItsWearerGetsUpAndInAnotherApp) {
  GiveBirth();
  Put("hospital-bed", At(1, 1.5f), "Bed");
  // Lying down and getting up changes how she is drawn, which must not reset the dress.
  Carry("CH_HospitalIris", "Bed");
  Wait(0.5f);
  ASSERT_EQ(Person("CH_HospitalIris").charState(), CharState::Sleeping);
  Carry("CH_HospitalIris", At(1, 0.6f));
  Carry("MaternitySmock", "CH_HospitalHope");
  for (bool isAway : {false, true}) {
    // The second pass looks at the same two women from the other app, so the state of their
    // dresses has to travel with them.
    if (isAway) Open("home");
    Wait(1);
    EXPECT_FALSE(HasBelly(Person("CH_HospitalIris").socketData.outfit->FirstToy()));
    EXPECT_TRUE(HasBelly(Person("CH_HospitalHope").socketData.outfit->FirstToy()));
  }
}

TEST_F(Maternity, CotsTakeBabiesAloneAndCoverThem) {
  EXPECT_TRUE(Shows("Cot1/Place/Blanket"));
  Carry("CH_HospitalHope", "Cot2/Place");
  Wait(0.5f);
  // A grown-up is refused, and the refusal must not leave a blanket behind.
  EXPECT_FALSE(IsIn("CH_HospitalHope", "Cot2"));
  EXPECT_FALSE(Shows("Cot2/Place/Blanket"));
  Carry("CH_HospitalLulu", "Cot2/Place");
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(IsIn("CH_HospitalLulu", "Cot2"));
  EXPECT_TRUE(Shows("Cot2/Place/Blanket"));
  // The blanket goes with the baby, so the cot she left has none.
  EXPECT_FALSE(Shows("Cot1/Place/Blanket"));
}

TEST_F(Maternity, ABabyAlwaysWeighsTheSame) {
  auto& scale = Get<Custom::TYCBabyWeight>("BabyScale");
  auto shown = [] { return Get<WorldText>("BabyScale").text; };
  auto baby = Person("CH_HospitalLulu").DraggableObject();
  // A reference to the baby's real number: writing to it below changes the baby itself, so its own
  // number is kept aside.
  auto& number = baby->Identifier()->ID;
  int own = number;
  // The weight is 2.30 plus the last two digits as hundredths, without regard to the sign: 1234
  // gives 2.30 + 0.34 = 2.64. INT32_MIN ends in 48 and gives 2.78; it has no positive counterpart
  // in 32 bits, so the sign cannot be dropped before the remainder is taken.
  for (auto [id, weight] : {std::pair{1234, "002.64"},
                            {-1234, "002.64"},
                            {70, "003.00"},
                            {0, "002.30"},
                            {99, "003.29"},
                            {INT32_MIN, "002.78"}}) {
    number = id;
    scale.CalculateWeight(*baby);
    EXPECT_EQ(shown(), weight) << id;
  }
  // Put back before the baby is carried and saved.
  number = own;
  Carry("CH_HospitalLulu", "BabyScale");
  Wait(0.5f);
  std::string weight = shown();
  EXPECT_NE(weight, "000.00");
  Restart();
  Wait(1);
  EXPECT_EQ(shown(), weight);
  Carry("CH_HospitalLulu", At(5, 0.6f));
  EXPECT_EQ(shown(), "000.00");
}

TEST_F(Maternity, TheIncubatorsLampIsOnUntilTheNextTapAlsoAfterARestart) {
  Carry("CH_HospitalLulu", "Incubator/Seat");
  for (bool isOn : {true, false}) {
    Tap("Incubator/Button");
    Wait(1);
    EXPECT_EQ(Shows("Incubator/Glow"), isOn);
    // The state machine has to point at the lamp itself. The second pass checks this after a
    // restart.
    EXPECT_EQ(Get<StateMachine>("Incubator/Button").GetSceneObject("R_on"), Thing("Incubator/Glow"));
    Restart();
    Wait(1);
    EXPECT_EQ(Shows("Incubator/Glow"), isOn);
  }
}

TEST_F(Maternity, PeopleAreFoundBySizeAndGender) {
  auto count = [](CharacterBodyType type, int gender) {
    return TYCGetRandomCharacter::GetAllCharacters(type, gender, false).size();
  };
  using enum CharacterBodyType;
  // Gender 0 stands for both, so the two groups together must make up the whole.
  EXPECT_EQ(count(Baby, 1) + count(Baby, 2), count(Baby, 0));
  EXPECT_EQ(count(Baby, 1), 1u);
  // No one has gender 3: the list is empty, and the functions that pick one person give an empty
  // reference.
  EXPECT_EQ(count(Baby, 3), 0u);
  EXPECT_FALSE(TYCGetRandomCharacter::GetAllCharacter(Baby, 3, true));
  EXPECT_FALSE(TYCGetRandomCharacter::GetRandomDraggable(Baby, 3, true));
  // With a single baby of this gender, the random choice has one possible result.
  EXPECT_EQ(TYCGetRandomCharacter::GetAllSceneObject(Baby, 1, false), Thing("CH_HospitalTom"));
  // Called for its effect and not for its result: it takes the babies out of their sockets, which
  // the empty cot shows.
  TYCGetRandomCharacter::GetAllDraggables(Baby, 0, true);
  EXPECT_FALSE(Get<TYSocket>("Cot1").FirstToy());
}

}
