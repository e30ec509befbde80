/*
 * Tests the X-ray room: the bed with its screen, the plaster corner, the scanner with its dreams,
 * and the light boxes for films. The helpers read what is shown by walking through the children of
 * a scene object and collecting the names of the active ones. The tests work the machines through
 * their buttons and compare these names, or positions and colours, with fixed values. Several
 * restart halfway to see that a patient, a mix or a light is restored as it was.
 */
#include "core/pool/identifier.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/characters/character_controller.h"
#include "locations/hospital/light_box.h"
#include "locations/hospital/xray.h"
#include "tests/fixtures/hospital.h"

namespace Tillory::Test {

using namespace Custom::Hospital;

class XRayRoom : public Hospital {
 protected:
  XRayRoom() { Go("XRay"); }

  // What the X-ray screen shows: who lies there, and what is broken.
  static std::string Bones() {
    // Joins the name of the kind and its bones with spaces, as in "Man LeftArm". Inactive kinds
    // are skipped together with their bones, and an empty string means that the screen is blank.
    std::string shown;
    for (Transform* kind : Thing("Window/Pictures").transform.Children()) {
      if (!kind->object.IsActive()) continue;
      shown += kind->object.name;
      for (Transform* bone : kind->Children()) {
        if (bone->object.IsActive()) shown += " " + bone->object.name;
      }
    }
    return shown;
  }
  // Presses it for so many frames.
  void HoldButton(const Which& button, int frames) { Press(button, static_cast<float>(frames) / 30); }
  static float Scrolled() { return Thing("Window/Pictures").transform.LocalPosition().y; }
  static std::string Dream() {
    for (Transform* dream : Thing("DreamCloud/Dreams").transform.Children()) {
      if (dream->object.IsActive()) return dream->object.name;
    }
    return "";
  }
  // Pours water first and then powder, and leaves a bowl that is enough for three casts.
  void MixPlaster() {
    Tap("Jug");
    Wait(1.5f);
    Tap("Sack");
    Wait(3);
  }
};

TEST_F(XRayRoom, TheScreenShowsWhatIsBrokenOfWhoeverLiesThere) {
  // Only the kind is checked for Finn, whatever is broken; the patients below get a fixed ID and
  // with it exact bones.
  EXPECT_TRUE(Bones().starts_with("Teenager ")) << "Finn: " << Bones();
  Carry("CH_HospitalFinn", At(-3, 0.8f));
  EXPECT_EQ(Bones(), "");
  EXPECT_FALSE(Thing("XrayBed/Place/Blanket").IsActive());
  struct Case {
    CharacterBodyType type;
    CharacterGender gender;
    int number;
    const char* bones;
    bool needsArm;
  };
  using enum CharacterBodyType;
  using enum CharacterGender;
  for (auto& [type, gender, number, bones, needsArm] : {Case{Adult, Male, 10, "Man LeftArm", true},
                                                        {Adult, Female, -21, "Woman RightArm", true},
                                                        {Teenager, Female, 32, "Teenager LeftLeg", false},
                                                        {Baby, Male, -47, "Child RightLeg", false}}) {
    SCOPED_TRACE(bones);
    auto& patient = PutPerson(type, gender, At(5, 0.8f), "CH_Patient");
    // Has to be set before the patient lies down, since the bones expected below belong to this
    // number. Two of the rows use negative ones.
    patient.GetComponent<TYIdentifier>()->ID = number;
    Wait(0.1f);
    Carry("CH_Patient", "XrayBed/Place");
    Wait(0.2f);
    EXPECT_EQ(Bones(), bones);
    EXPECT_TRUE(Thing("XrayBed/Place/Blanket").IsActive());
    EXPECT_EQ(Thing("SignArm").IsActive(), needsArm);
    EXPECT_EQ(Thing("SignLeg").IsActive(), !needsArm);
    Restart();
    Wait(0.5f);
    EXPECT_EQ(Bones(), bones);
    EXPECT_EQ(Thing("SignArm").IsActive(), needsArm);
    Carry("CH_Patient", At(-5, 0.8f));
    // Frees the name, so that the next round's "CH_Patient" finds the new person and not this one.
    Thing("CH_Patient").name = "CH_Treated";
  }
}

TEST_F(XRayRoom, TheHeadFollowsFingerAndArrowsAndThePictureGoesWithIt) {
  // The aims are 8 apart across and 6 in height, but the head's places only 2.6 and 0.65, so it
  // stops at its limits. The picture scrolls between 0 and 1.2 with it.
  for (auto [aim, place, scrolled] :
       {std::tuple{Vector2{4, 9}, Vector2{148.8f, 4.95f}, 1.2f}, {{-4, 3}, {146.2f, 4.3f}, 0.f}}) {
    Carry("XrayMachine/Carriage/Head", At(aim.x, aim.y));
    EXPECT_NEAR(Distance(Position("Carriage/Head"), place), 0, 0.01f);
    EXPECT_NEAR(Scrolled(), scrolled, 0.01f);
  }
  HoldButton("Arrows/Right", 100);
  EXPECT_NEAR(Position("Carriage/Head").x, 148.8f, 0.051f);
  // Together with the line above: the head may stop up to 0.051 short of its limit but must not
  // pass it.
  EXPECT_LE(Position("Carriage/Head").x, 148.8f);
  EXPECT_FALSE(Thing("Head/Beam").IsActive());
  EXPECT_TRUE(CanTouch("Carriage/Head"));

  Carry("CH_HospitalFinn", At(-3, 0.8f));
  EXPECT_FALSE(CanTouch("Arrows/Left")) << "nobody lies there";
}

TEST_F(XRayRoom, WaterAndPowderMakeThreeCasts) {
  // Each call presses the form and so may use up plaster; it isn't a mere query.
  auto takes = [&](const char* form, const char* cast) {
    Press(form, 0.1f);
    Wait(0.5f);
    return Thing(cast).IsActive();
  };
  EXPECT_FALSE(takes("ArmForm", "ArmCast1"));
  Tap("Sack");
  Wait(1.5f);
  EXPECT_FALSE(takes("ArmForm", "ArmCast1")) << "the water is missing";
  // The powder is in the bowl and the water isn't, so this restart has to keep a half-finished
  // mix; the next one has to keep a finished one.
  Restart();
  Tap("Jug");
  Wait(3);
  Restart();
  EXPECT_TRUE(takes("ArmForm", "ArmCast1"));
  EXPECT_TRUE(takes("LegForm", "LegCast1"));
  EXPECT_TRUE(takes("LegForm", "LegCast2"));
  Wait(1.5f);
  EXPECT_FALSE(takes("ArmForm", "ArmCast2")) << "the bowl is empty";

  // One tap takes away one cast of each kind, so the second leg cast needs another tap.
  Tap("Plaster/Bin");
  EXPECT_FALSE(Thing("ArmCast1").IsActive());
  EXPECT_FALSE(Thing("LegCast1").IsActive());
  EXPECT_TRUE(Thing("LegCast2").IsActive());
  Restart();
  Tap("Plaster/Bin");
  EXPECT_FALSE(Thing("LegCast2").IsActive());
}

TEST_F(XRayRoom, TheSignShowsTheOtherCastWhenOneKindIsOut) {
  ASSERT_TRUE(Thing("SignArm").IsActive());
  for (int i = 1; i <= 3; ++i) {
    // Mixed only once, since one bowl is enough for all three rounds.
    if (i == 1) MixPlaster();
    Press("ArmForm", 0.1f);
    Wait(0.5f);
  }
  EXPECT_TRUE(Thing("SignLeg").IsActive());
  Tap("Plaster/Bin");
  EXPECT_TRUE(Thing("SignArm").IsActive());
}

TEST_F(XRayRoom, OneDreamsInTheScannerUntilItGoesOff) {
  Put("clothes/bobble-hat", At(14, 0.8f), "SunHat");
  Put("clothes/hair-clip", At(15, 0.8f), "Bow");
  PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(16, 0.8f), "CH_Patient");
  Wait(0.5f);
  Carry("Bow", "CH_Patient");
  Carry("SunHat", "CH_Patient");
  Wait(0.5f);
  ASSERT_TRUE(IsIn("Bow", "CH_Patient"));
  ASSERT_TRUE(IsIn("SunHat", "CH_Patient"));

  Carry("CH_Patient", "Scanner/Bed");
  Wait(2);
  EXPECT_FALSE(IsIn("Bow", "CH_Patient"));
  // The hat is kept far above the scene and returns to her at the end, whereas the bow simply
  // comes off.
  EXPECT_GT(Position("SunHat").y, 50);
  EXPECT_FALSE(CanTouch("Front/Right")) << "without power";
  Tap("Front/Power");
  HoldButton("Front/Right", 70);
  EXPECT_EQ(Dream(), "Ice");
  EXPECT_FALSE(CanTouch("CH_Patient"));

  Restart();
  Wait(0.5f);
  EXPECT_EQ(Dream(), "Ice");
  EXPECT_GT(Position("SunHat").y, 50);
  EXPECT_FALSE(CanTouch("CH_Patient"));
  // Moving out a little ends the dream, and going in again brings the next one, "Rocket", instead
  // of "Ice".
  HoldButton("Front/Left", 5);
  EXPECT_EQ(Dream(), "");
  HoldButton("Front/Right", 10);
  EXPECT_EQ(Dream(), "Rocket");
  EXPECT_TRUE(WaitUntil([] { return Dream().empty(); }, 30)) << "it goes off by itself";
  Wait(0.1f);
  Carry("CH_Patient", At(14, 0.8f));
  EXPECT_TRUE(IsIn("SunHat", "CH_Patient"));
  EXPECT_LT(Position("SunHat").y, 5);
}

TEST_F(XRayRoom, ATapOnAnArrowIsSeen) {
  Tap("Front/Power");
  // The bed goes in before it comes out, so the second row has room to move.
  for (auto [thing, arrow, way] : {std::tuple{"Scanner/Bed", "Front/Right", 1},
                                   {"Scanner/Bed", "Front/Left", -1},
                                   {"Carriage", "Arrows/Right", 1}}) {
    SCOPED_TRACE(arrow);
    float before = Position(thing).x;
    Tap(arrow);
    Wait(0.5f);
    // Multiplying by the direction makes a move the right way positive: -0.5 to the left becomes
    // 0.5 and passes.
    EXPECT_GT((Position(thing).x - before) * way, 0.4f);
    EXPECT_FALSE(IsSounding("Scanner", "purr"));
  }
}

TEST_F(XRayRoom, ALightBoxLightsItsOwnFilms) {
  // Takes a film as lit when the red of its sprite is above 0.9, so it needs no knowledge of the
  // box it hangs in.
  auto isLit = [](const char* film) { return Get<SpriteRenderer>(Text(film, "/Sprites")).color.r > 0.9f; };
  EXPECT_FALSE(isLit("HandFilm"));
  Tap("LightBox/Switch/Button");
  EXPECT_FALSE(Get<TYCHospitalDisplay>("LightBox").isOn) << "until the button is up again";
  Wait(0.6f);
  EXPECT_TRUE(isLit("HandFilm"));
  EXPECT_FALSE(isLit("PuppyFilm"));
  EXPECT_FALSE(isLit("TummyFilm")) << "it lies on the trolley";
  Carry("TummyFilm", "LightBox/Films");
  Wait(0.5f);
  EXPECT_TRUE(isLit("TummyFilm"));
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(isLit("HandFilm"));
  EXPECT_FALSE(Thing("LightBox/Dark").IsActive());
  Carry("HandFilm", At(8, 0.8f));
  EXPECT_FALSE(isLit("HandFilm"));

  // This film is hung before its box is switched on, whereas the one from the trolley came to a
  // box that was already lit; both orders have to work.
  Carry("PuppyFilm", "SmallLightBox/Films");
  Tap("SmallLightBox/Switch/Button");
  Wait(0.6f);
  EXPECT_TRUE(isLit("PuppyFilm"));
}

}
