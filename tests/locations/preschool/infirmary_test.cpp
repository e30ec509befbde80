/*
 * Plays through the preschool's infirmary by moving things about and reading pictures, positions
 * and the patient register. The helpers work on one patient: Give uses drops and puts them back,
 * Scan holds the scanner over the patient until a result is up, and Known asks the register what
 * it holds. Scan returns with the scanner still in hand, so a test can read the screens before it
 * calls LetGo. Several tests restart the app midway to see what is kept and what begins afresh.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/food/food_item.h"
#include "locations/preschool/patients.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using Custom::TYCPreschoolPatients;

class Infirmary : public PlayedApp {
 protected:
  Infirmary() : PlayedApp("preschool") {}
  void SetUp() override { Go("Infirmary"); }

  static constexpr const char* patient = "CH_PreschoolPatient";
  static int32_t PatientId() { return Thing(patient).GetComponent<TYDraggableObject>()->IdentifierID(); }
  // The register answers -1 for a patient without a condition on record, which the tests expect
  // after a cure and after a scan that was broken off.
  static int32_t Known() { return TYCPreschoolPatients::Instance->CheckForPatient(PatientId()); }
  // The countdown takes 2.1 seconds, and the screens show what was found for 5 more.
  void Scan() {
    // 2.5 seconds are 0.4 more than the countdown needs and far less than the 7.1 at which the
    // result would be gone again.
    Keep("HandScanner", patient);
    Wait(2.5f);
  }
  void Give(const std::string& sign) {
    Hold(sign + "Drops", patient, 0.5f);
    // The bottle goes back to its own place, so that nothing is left lying on the patient when the
    // scanner comes.
    Carry(sign + "Drops", sign + "Place");
  }
  static bool IsSmallScreenOn() { return Get<SpriteRenderer>("SmallScreen").IsEnabled(); }
  static bool ShowsAdverts() { return Picture("LargeScreen").starts_with("advert-"); }
  static Ref<TYDraggableObject> Sheet() { return Get<TYSocket>("Frog/Slot").FirstToy(); }
  static float RulerAbove(const Which& soles) { return Position("Ruler").y - Position(soles).y; }
};

// The wrong drops come first and must leave the condition as it was; the right ones must turn the
// next result into the sun. With condition 1, Moon drops still give found-star, and Star drops
// then give found-sun.
TEST_F(Infirmary, WhoIsIllIsWellAfterTheRightMedicineAlone) {
  struct Case {
    int32_t condition;
    const char *sign, *wrong, *right;
  };
  for (auto [condition, sign, wrong, right] : {Case{1, "star", "Moon", "Star"},
                                               {2, "moon", "Heart", "Moon"},
                                               {3, "heart", "Leaf", "Heart"},
                                               {4, "leaf", "Sun", "Leaf"}}) {
    SCOPED_TRACE(sign);
    TYCPreschoolPatients::Instance->AddPatient(PatientId(), condition);
    Give(wrong);
    Scan();
    EXPECT_EQ(Picture("LargeScreen"), Text("found-", sign));
    EXPECT_EQ(Picture("SmallScreen"), Text("found-", sign));
    // An assertion, because the next line reads the picture of this very sheet.
    ASSERT_TRUE(Sheet());
    EXPECT_EQ(Picture(Sheet()), sign);
    LetGo();
    EXPECT_FALSE(IsSmallScreenOn());
    EXPECT_TRUE(ShowsAdverts());
    Give(right);
    Scan();
    EXPECT_EQ(Picture("LargeScreen"), "found-sun");
    LetGo();
    Wait(20);
    // With no condition left on record, the next round starts from a clean register, although the
    // patient stays the same.
    EXPECT_EQ(Known(), -1);
  }
}

// No condition is set here, so the test can't know the picture, merely its beginning. The second
// scan must repeat the first result, which shows that it was recorded.
TEST_F(Infirmary, WhoIsExaminedForTheFirstTimeHasTheSameTheNextTime) {
  Scan();
  auto found = Picture("LargeScreen");
  EXPECT_TRUE(found.starts_with("found-")) << found;
  LetGo();
  Scan();
  EXPECT_EQ(Picture("LargeScreen"), found);
  LetGo();
}

TEST_F(Infirmary, AScannerThatLeavesInMidCountStopsItAndOneThatIsLetGoDoesNot) {
  Keep("HandScanner", patient);
  Wait(1);
  EXPECT_TRUE(IsSmallScreenOn());
  // The patient is moved, not the scanner, one second into the count. Two more seconds make three,
  // past the 2.1 at which a result would have been recorded.
  Get<TYDraggableObject>(patient).SetWorldPosition(At(4, 0.6f));
  Wait(2);
  EXPECT_FALSE(IsSmallScreenOn());
  EXPECT_EQ(Known(), -1);
  LetGo();

  Keep("HandScanner", patient);
  Wait(1);
  LetGo();
  EXPECT_FALSE(IsSmallScreenOn());
  // 1 + 1.5 = 2.5 seconds have passed since the start, so the count has ended without the scanner.
  // Five more make 7.5, past the 7.1 at which the adverts return.
  Wait(1.5f);
  EXPECT_NE(Known(), -1);
  EXPECT_FALSE(ShowsAdverts());
  EXPECT_FALSE(IsSmallScreenOn());
  Wait(5);
  EXPECT_TRUE(ShowsAdverts());
}

TEST_F(Infirmary, LeftInTheMiddleTheScannerIsBackAndAllGoesOn) {
  Vector2 place = Position("HandScanner");
  // The three times leave the scan at its very start, in the middle of the count and while the
  // result is showing.
  for (float seconds : {0.f, 1.f, 3.f}) {
    SCOPED_TRACE(seconds);
    Keep("HandScanner", patient);
    Wait(seconds);
    Restart();
    Go("Infirmary");
    EXPECT_NEAR(Distance(Position("HandScanner"), place), 0, 0.01f);
    EXPECT_FALSE(IsSmallScreenOn());
    EXPECT_TRUE(ShowsAdverts());
    ASSERT_TRUE(TYCPreschoolPatients::Instance);
    Keep("HandScanner", patient);
    Wait(1);
    // One second before the pause and eight after it make nine, so the old count and its result
    // are both over when Scan begins anew.
    Pause();
    Wait(8);  // the countdown has gone on
    EXPECT_NEAR(Distance(Position("HandScanner"), place), 0, 0.01f);
    Scan();
    EXPECT_TRUE(IsSmallScreenOn());
    EXPECT_TRUE(Picture("LargeScreen").starts_with("found-"));
    LetGo();
    Wait(1);
  }
}

TEST_F(Infirmary, AFrogLeftWhileItPrintsLooksStraightAheadAgain) {
  Scan();
  EXPECT_NE(Picture("Face/Eyes"), "frog-eyes-1");
  Restart();
  Go("Infirmary");
  EXPECT_EQ(Picture("Face/Eyes"), "frog-eyes-1");
}

TEST_F(Infirmary, ASheetThatStillHangsThereFallsDownAndThereIsAlwaysANextOne) {
  TYCPreschoolPatients::Instance->AddPatient(PatientId(), 3);
  Ref<TYDraggableObject> last;
  for (int print = 1; print <= 5; ++print) {
    SCOPED_TRACE(print);
    Scan();
    LetGo();
    Wait(1);
    ASSERT_TRUE(Sheet());
    EXPECT_NE(Sheet(), last);
    EXPECT_EQ(Get<TYSocket>("Frog/Slot").Toys().size(), 1u);
    // There is no earlier sheet in the first round. From the second on, the new sheet must have
    // pushed the old one out of the slot.
    if (last) EXPECT_LT(last->WorldPositionY(), 2.4f) << "it lies on the floor";
    last = Sheet();
  }
  Carry(last, At(2, 0.6f));
  EXPECT_FALSE(Sheet());
  Carry(last, "Frog/Slot");
  EXPECT_EQ(Sheet(), last);
}

TEST_F(Infirmary, TheRulerSlidesToTheTopOfWhoeverStandsThereAndBack) {
  // 1.5 is the ruler's height with nobody below it. The baby's range starts there too, so even the
  // smallest person has to raise it.
  EXPECT_NEAR(RulerAbove("Pencil/Place"), 1.5f, 0.01f);
  struct Case {
    CharacterBodyType type;
    float least, most;
  };
  for (auto [type, least, most] : {Case{CharacterBodyType::Baby, 1.5f, 1.7f},
                                   {CharacterBodyType::Child, 2.2f, 2.6f},
                                   {CharacterBodyType::Teenager, 2.7f, 3.2f},
                                   {CharacterBodyType::Adult, 3, 3.39f}}) {
    SCOPED_TRACE(static_cast<int>(type));
    auto& measured = PutPerson(type, CharacterGender::Female, At(1, 0.6f));
    Wait(0.5f);
    Carry(measured, "Pencil/Place");
    Wait(1.5f);
    float height = RulerAbove("Pencil/Place");
    EXPECT_GT(height, least);
    EXPECT_LT(height, most);
    Restart();
    Go("Infirmary");
    Wait(2);
    EXPECT_NEAR(RulerAbove("Pencil/Place"), height, 0.01f) << "who still stands there is measured again";
    // The person is fetched from the socket again, since the reference in measured dates from
    // before the restart.
    Carry(*Get<TYSocket>("Pencil/Place").FirstToy(), At(1, 0.6f));
    Wait(1.5f);
    EXPECT_NEAR(RulerAbove("Pencil/Place"), 1.5f, 0.01f);
  }
}

TEST_F(Infirmary, WhoeverComesNextIsMeasuredAndTheOneBeforeStepsDown) {
  Carry(patient, "Pencil/Place");
  Wait(1.5f);
  float height = RulerAbove("Pencil/Place");
  Carry("CH_PreschoolNurse", "Pencil/Place");
  Wait(1.5f);
  EXPECT_GT(RulerAbove("Pencil/Place"), height + 0.5f);
  EXPECT_FALSE(IsIn(patient, "Pencil/Place"));
}

// Waits of 0.2 and 0.3 seconds restart the app soon after the tap, and those of 2 seconds long
// after it. The chart may come back up or down, but its height and its two parts must agree, and
// the next tap must take it to the other end.
TEST_F(Infirmary, EachTapRollsTheEyeChartUpOrDownAlsoAfterARestart) {
  auto height = [] { return Thing("EyeChart/Chart").transform.LocalScale().y; };
  bool isUp = false;
  for (float left : {0.2f, 2.f, 0.3f, 2.f}) {
    SCOPED_TRACE(left);
    Tap("EyeChart");
    Tap("EyeChart");  // isn't heard
    Wait(left);
    Restart();
    Go("Infirmary");
    isUp = height() < 0.5f;
    EXPECT_NEAR(height(), isUp ? 0.04f : 1, 0.001f);
    EXPECT_EQ(Thing("EyeChart/Up").IsActive(), isUp);
    EXPECT_EQ(Thing("EyeChart/Down").IsActive(), !isUp);
    Tap("EyeChart");
    Wait(1);
    EXPECT_NEAR(height(), isUp ? 1 : 0.04f, 0.001f);
  }
}

}
