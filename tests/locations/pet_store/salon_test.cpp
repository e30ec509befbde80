/*
 * Tests the pet store's salon, machine by machine: the coat machine, the changing room, the bath
 * and the vet's table. Each test brings its own pet, puts it into a place and reads back what the
 * machine shows and what the pet wears or does. Changes take a moment, so many checks interrupt
 * them by taking the pet out, leaving the room or restarting, and expect a finished state
 * afterwards. A pet is named after its kind, so it has to be destroyed before another of that kind
 * is brought.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/pets/pet_controller.h"
#include "extensions/pets/pet_wearable.h"
#include "locations/pet_store/coat_machine.h"
#include "locations/pet_store/curtains.h"
#include "locations/pet_store/pet_places.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
using namespace Core;
using namespace Extensions;
using namespace Custom::Petstore;

// The pet store's salon. Its pets are the test's own, on the floor before the machines.
class Salon : public PlayedApp {
 protected:
  Salon() : PlayedApp("pet-store") { Go("Salon"); }

  // The wait lets the pet settle on the floor before it is carried anywhere.
  void Bring(const std::string& kind, float x) {
    Put("pets/" + kind, At(x, 0.5f), kind);
    Wait(0.4f);
  }
  static TYEPetController& Pet(const Which& who) { return Get<TYEPetController>(who); }
  // The second body renderer carries the coat. It has no sprite when the pet is plain.
  static SpriteRenderer& Coat(const Which& who) { return *Pet(who).visualData.bodyRenderers[1]; }
  static std::string CoatOf(const Which& who) { return Coat(who).sprite ? Picture(Coat(who)) : "plain"; }
  // A layer that is switched off means there is no pet in the arch; one that is on without a
  // sprite shows a plain pet.
  static std::string OnScreen() {
    auto& layer = *Get<TYCPetstorePatternChanger>("CoatMachine").pattern;
    return !layer.IsEnabled() ? "nothing" : layer.sprite ? Picture(layer) : "plain";
  }
  static float Width(const Which& curtain) { return Thing(curtain).transform.LocalScale().x; }
};

// ---- Coats

TEST_F(Salon, ADogAndACatGetTheCoatThatTheScreenShows) {
  for (std::string kind : {"dog", "cat"}) {
    SCOPED_TRACE(kind);
    Bring(kind, -15);
    EXPECT_EQ(OnScreen(), "nothing");
    Carry(kind, "Arch");
    Wait(0.5f);
    EXPECT_EQ(OnScreen(), kind + "-coat1-stand");
    // Six coats and plain form a ring. From coat 1 the left button leads to plain and then to coat
    // 6, and from there the right one leads back to plain.
    Tap("CoatMachine/Left");
    EXPECT_EQ(OnScreen(), "plain") << "the last one";
    Tap("CoatMachine/Left");
    EXPECT_EQ(OnScreen(), kind + "-coat6-stand");
    EXPECT_EQ(CoatOf(kind), kind + "-coat1-sit") << "it has only been looked at";
    Tap("CoatMachine/PutOn");
    Wait(0.5f);
    EXPECT_EQ(CoatOf(kind), kind + "-coat6-stand") << "it gets up to show it";

    Restart();
    Wait(0.5f);
    EXPECT_EQ(CoatOf(kind), kind + "-coat6-sit");
    // The screen begins with the coat the pet wears, not with the first of the list.
    EXPECT_EQ(OnScreen(), kind + "-coat6-stand");
    Tap("CoatMachine/Right");
    Tap("CoatMachine/PutOn");
    Wait(0.5f);
    EXPECT_EQ(CoatOf(kind), "plain");
    Carry(kind, At(-15, 0.5f));
    Wait(0.5f);
    EXPECT_EQ(OnScreen(), "nothing");
    // With the arch empty the button must not reach the pet that was there last.
    Tap("CoatMachine/PutOn");
    EXPECT_EQ(CoatOf(kind), "plain");
    DestroyNow(&Thing(kind));
  }
}

TEST_F(Salon, ACoatIsWholeWhateverHappensWhileItFadesIn) {
  Bring("dog", -15);
  for (std::string happening : {"it is taken out", "the game is left", "the room is left"}) {
    SCOPED_TRACE(happening);
    Carry("dog", "Arch");
    Wait(0.5f);
    Tap("CoatMachine/Right");
    Tap("CoatMachine/PutOn");
    // Checked right after the tap, to be sure that the interruption below really falls into the
    // fading.
    EXPECT_LT(Coat("dog").color.a, 0.9f);
    if (happening == "it is taken out") Carry("dog", At(-15, 0.5f));
    if (happening == "the game is left") Restart();
    if (happening == "the room is left") LookAway();
    // Full at once, without waiting: a fade that was cut short must not leave a half transparent
    // coat on the pet or in the save.
    EXPECT_EQ(Coat("dog").color.a, 1);
    Go("CoatMachine");
    Wait(0.5f);
    // Coming back must not start the fade again.
    EXPECT_EQ(Coat("dog").color.a, 1);
    Carry("dog", At(-15, 0.5f));
    Wait(0.5f);
  }
}

TEST_F(Salon, ANewCoatIsWornInOtherAppsToo) {
  Bring("dog", -15);
  Carry("dog", "Arch");
  Wait(0.5f);
  // Three steps from coat 1 lead to coat 4.
  for (int i = 0; i < 3; ++i) Tap("CoatMachine/Right");
  Tap("CoatMachine/PutOn");
  Wait(0.5f);
  // In the groomer's hand the dog goes along to the other app, where there is no coat machine to
  // put its coat on.
  Carry("dog", "CH_PetGroomer/Sprites/LeftHand");
  ASSERT_TRUE(IsIn("dog", "CH_PetGroomer"));
  Open("home");
  Wait(1);
  EXPECT_TRUE(IsIn("dog", "CH_PetGroomer"));
  EXPECT_EQ(CoatOf("dog"), "dog-coat4-sit");
}

TEST_F(Salon, TheScreenFollowsADye) {
  Bring("cat", -15);
  Carry("cat", "Arch");
  Wait(0.5f);
  // Each layer gets a different colour, so a screen that mixed up two layers would fail.
  for (int layer = 0; layer < 3; ++layer) Pet("cat").Dye(layer, layer);
  auto& machine = Get<TYCPetstorePatternChanger>("CoatMachine");
  auto& layers = Pet("cat").visualData.bodyRenderers;
  EXPECT_EQ(machine.body->color, layers[0]->color);
  EXPECT_EQ(machine.pattern->color, layers[1]->color);
  EXPECT_EQ(machine.catBodyPattern->color, layers[2]->color);
}

// ---- The changing room

TEST_F(Salon, AMannequinOfItsKindWaitsForWhoeverSitsDown) {
  // Names every mannequin at the front, those with a height of 0. Two at once would give a joined
  // name and fail the comparison.
  auto front = [] {
    std::string kinds;
    for (auto& each : Thing("Booth/Mannequins").GetComponentsBelow<TYEPetMannequin>()) {
      if (each->LocalPosition().y == 0) kinds += TYEPetController::GetGroupString(each->bodyType);
    }
    return kinds;
  };
  EXPECT_EQ(front(), "Bunny");
  // The curtains are only drawn when the mannequin has to change. The first bunny finds its own
  // already waiting, while the last one comes after the cat and needs a change.
  for (auto [kind, name, draws] :
       {std::tuple{"bunny", "Bunny", false}, {"dog", "Dog", true}, {"cat", "Cat", true}, {"bunny", "Bunny", true}}) {
    SCOPED_TRACE(name);
    Bring(kind, -9);
    Carry(kind, "Stool/Seat");
    Wait(0.75f);
    // Halfway through, the curtains are almost fully wide. The right one is mirrored, so its width
    // is negative.
    EXPECT_EQ(Width("Booth/Curtains/LeftCurtain") > 0.95f, draws);
    EXPECT_EQ(Width("Booth/Curtains/RightCurtain") < -0.95f, draws);
    Wait(1);
    EXPECT_EQ(front(), name);
    EXPECT_NEAR(Width("Booth/Curtains/LeftCurtain"), 0.1f, 0.001f);
    EXPECT_NEAR(Width("Booth/Curtains/RightCurtain"), -0.1f, 0.001f);
    Carry(kind, At(-9, 0.5f));
    DestroyNow(&Thing(kind));
  }
}

TEST_F(Salon, TheCurtainsOfTheChangingRoomOpenAfterARestart) {
  Bring("cat", -9);
  Carry("cat", "Stool/Seat");
  // Short enough to leave while the curtains are still moving. After loading, the change has to be
  // finished and the curtains opened all the same.
  Wait(0.4f);
  Restart();
  Wait(2);
  EXPECT_NEAR(Width("Booth/Curtains/LeftCurtain"), 0.1f, 0.001f);
  EXPECT_NEAR(Width("Booth/Curtains/RightCurtain"), -0.1f, 0.001f);
  EXPECT_EQ(Thing("Booth/Mannequins/Cat").transform.LocalPosition().y, 0);
}

// ---- The bath

TEST_F(Salon, NobodyGetsIntoTheBathWhileItsCurtainsAreShut) {
  Bring("dog", -1);
  Tap("Bath/LeftCurtain");
  Wait(1);
  EXPECT_TRUE(Thing("PetPlace").IsActive()) << "the other one is open";
  Tap("Bath/RightCurtain");
  Wait(1);
  EXPECT_FALSE(Thing("PetPlace").IsActive());
  // Dropped on the bath itself, since the place inside is switched off while both curtains are
  // shut.
  Carry("dog", Position("Bath") + Vector2{0, 0.6f});
  Wait(1);
  EXPECT_FALSE(IsIn("dog", "Bath"));
  Tap("Bath/RightCurtain");
  Wait(1);
  Carry("dog", "PetPlace");
  for (const char* curtain : {"Bath/LeftCurtain", "Bath/RightCurtain"}) {
    // Shuts only a curtain that is open. A tap on the left one, still shut from before, would open
    // it.
    if (std::abs(Width(curtain)) < 0.5f) Tap(curtain);
    Wait(1);
  }
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    if (isRestarted) Restart();
    Wait(0.5f);
    // The place is switched off with the dog inside, and the dog must neither fall out nor be lost
    // in a save.
    EXPECT_FALSE(Thing("PetPlace").IsActive());
    EXPECT_TRUE(IsIn("dog", "PetPlace"));
  }
  Tap("Bath/RightCurtain");
  Wait(1);
  EXPECT_EQ(Pet("dog").charState(), CharState::Sitting);
  // With one curtain open the dog can be taken out again.
  Carry("dog", At(-1, 0.5f));
  EXPECT_FALSE(IsIn("dog", "Bath"));
}

TEST_F(Salon, TheSmallSitHigherInTheBathAndStayThere) {
  for (auto [kind, height] : {std::pair{"dog", 0.f}, {"hamster", 0.4f}, {"bird", 0.4f}}) {
    SCOPED_TRACE(kind);
    Bring(kind, -1);
    Carry(kind, "PetPlace");
    // The height is measured from the place the pet sits in. Both names are copied because not
    // every compiler lets a lambda capture structured bindings by reference.
    auto isInPlace = [&, height = height, kind = kind] {
      Wait(0.5f);
      return std::abs(Thing(kind).transform.LocalPosition().y - height) < 0.01f;
    };
    EXPECT_TRUE(isInPlace());
    // Hiding and showing a pet must not set it back to the height of a big one.
    Pet(kind).HideCharacter();
    Pet(kind).ShowCharacter();
    EXPECT_TRUE(isInPlace());
    Restart();
    EXPECT_TRUE(isInPlace());
    Carry(kind, At(-1, 0.5f));
    Wait(0.5f);
    DestroyNow(&Thing(kind));
  }
}

// ---- The vet's table

TEST_F(Salon, AHeartBeatsOnTheMonitorWhileAPetLiesOnTheTable) {
  auto isLively = [] { return Picture("Monitor/Line") != "pulse-flat"; };
  EXPECT_TRUE(isLively()) << "a sloth lies there from the beginning";
  // The table has to be emptied first, so that the later pulse can only come from the cat.
  Carry("Dozer", At(4, 0.5f));
  Wait(0.5f);
  EXPECT_FALSE(isLively());
  PutPerson(CharacterBodyType::Child, CharacterGender::Female, At(7, 0.5f), "Ann");
  Wait(0.5f);
  Carry("Ann", Position("VetTable/Place"));
  Wait(1);
  EXPECT_FALSE(IsIn("Ann", "VetTable")) << "it is a table for pets";
  Carry("Ann", At(10, 0.5f));
  Bring("cat", 6);
  // The second visit shows that the monitor comes alive again after it has gone flat.
  for (int visit = 0; visit < 2; ++visit) {
    Carry("cat", "VetTable/Place");
    for (bool isRestarted : {false, true}) {
      if (isRestarted) Restart();
      Wait(0.5f);
      EXPECT_EQ(Pet("cat").charState(), CharState::Sleeping);
      EXPECT_TRUE(isLively()) << isRestarted;
    }
    // Leaving the room and coming back must not stop the pulse while the cat still lies there.
    LookAway();
    Go("VetTable");
    Wait(0.5f);
    EXPECT_TRUE(isLively());
    Carry("cat", At(6, 0.5f));
    Wait(0.5f);
    EXPECT_FALSE(isLively());
  }
}

}
