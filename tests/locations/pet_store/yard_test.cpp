/*
 * Plays the playroom and the yard of the pet-store app: see-saws, hydrant, fountain and the heaps
 * that pets leave. Each test walks to its own place first, since the fixture only opens the app.
 * The helpers turn the state of the scene into plain values, such as a board's angle, whether a
 * spout emits and how opaque a puddle is. Several tests restart in between and then expect either
 * the same state or a defined state of rest.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/pets/pet_controller.h"
#include "locations/pet_store/droppings.h"
#include "locations/pet_store/hydrants.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;
using Core::TYSocket;

class Yard : public PlayedApp {
 protected:
  Yard() : PlayedApp("pet-store") {}

  // Of a see-saw's board, in degrees.
  static float Tilt() { return std::remainder(Thing("SeeSaw/Board").transform.LocalAngle(), 360.f); }
  static bool Sprays(const Which& spout) {
    return Get<Extensions::TYEInstantiateParticleSystem>(spout).ParticleSystem()->IsEmitting();
  }
  // A puddle dries by fading, so its alpha is the measure: 1 is fully wet and 0 is gone.
  static float Wetness(const Which& puddle) { return Get<SpriteRenderer>(puddle).color.a; }
};

TEST_F(Yard, TheSeeSawFollowsWhoSitsOnIt) {
  Go("SeeSaw");
  Carry("CH_PetFather", "SeeSaw/Board/Left");
  Wait(1.2f);
  // Tilt() folds the angle into -180 to 180, so 350 reads as -10. A rider on the left alone gives
  // 10, one on the right alone -10.
  EXPECT_NEAR(Tilt(), 10, 0.01f);
  EXPECT_NEAR(Thing("CH_PetFather").transform.EulerAngles().z, 0, 0.01f) << "he sits upright";
  EXPECT_TRUE(Heard("seat"));
  EXPECT_FALSE(Heard("rock"));
  Carry("CH_PetBaby", "SeeSaw/Board/Right");
  // With both sides taken the board rocks by itself. It has to reach one end and then the other,
  // each within 1.2 seconds.
  EXPECT_TRUE(WaitUntil([] { return Tilt() < -9.9f; }, 1.2f));
  EXPECT_TRUE(WaitUntil([] { return Tilt() > 9.9f; }, 1.2f));
  EXPECT_TRUE(Heard("rock"));
  Carry("CH_PetFather", At(19, 0.5f));
  Wait(1.2f);
  EXPECT_NEAR(Tilt(), -10, 0.01f);
  EXPECT_NEAR(Thing("CH_PetFather").transform.EulerAngles().z, 0, 0.01f);
  Carry("CH_PetBaby", At(24.6f, 0.5f));
  Wait(1.2f);
  EXPECT_NEAR(Tilt(), 0, 0.01f);
  Carry("Domino", "SeeSaw/Board");
  Wait(1);
  EXPECT_FALSE(IsIn("Domino", "SeeSaw")) << "it is for people";
}

// Each side has two sockets, one for people and one for pets, and whoever sits in one closes the
// other by switching off its collider. Otherwise two riders could share a side.
TEST_F(Yard, EachSideSeatsAPersonOrAPetAlsoAfterARestart) {
  Go("Playroom");
  Put("pets/cat", At(-2, 0.5f), "Tom");
  Put("pets/dog", At(0, 0.5f), "Rex");
  Carry("CH_PetGirl", "SeeSaw/Board/Left");
  Carry("Tom", "SeeSaw/Board/RightPet");
  for (const char* when : {"at first", "after a restart"}) {
    SCOPED_TRACE(when);
    // Allows a second more than the next line, because the swing may start from rest or towards
    // the other end.
    EXPECT_TRUE(WaitUntil([] { return Tilt() > 9.9f; }, 2.2f));
    EXPECT_TRUE(WaitUntil([] { return Tilt() < -9.9f; }, 1.2f));
    EXPECT_FALSE(Get<TYSocket>("SeeSaw/Board/LeftPet").Collider()->IsEnabled());
    EXPECT_FALSE(Get<TYSocket>("SeeSaw/Board/Right").Collider()->IsEnabled());
    // Empties the list of sounds before the restart, so a "seat" heard afterwards can only come
    // from loading the riders.
    Sounds();
    Restart();
    Wait(0.5f);
    EXPECT_FALSE(Heard("seat")) << "nobody has sat down";
  }
  // When the girl leaves, the pet socket on her side opens again, and Rex can take it.
  Carry("CH_PetGirl", At(-10, 0.5f));
  Carry("Rex", "SeeSaw/Board/LeftPet");
  Wait(0.5f);
  EXPECT_TRUE(IsIn("Rex", "SeeSaw/Board/LeftPet"));
}

TEST_F(Yard, ASeatIsFreeWhenItsRiderLeftForAnotherApp) {
  Go("Playroom");
  Carry("CH_PetGirl", "SeeSaw/Board/Left");
  Wait(1.2f);
  Open("home");
  Wait(1);
  Go("Playroom");
  // The rider is fetched out of the list of characters in the other app while the see-saw's app is
  // closed. The seat has to notice this when it is loaded again.
  Tap("CharactersButton"), Wait(1.5f), Tap("Girls"), Wait(1.5f);
  Carry("CH_PetGirl", At(0, 0.6f)), Wait(1.5f);
  Open("pet-store");
  Wait(1);
  Go("Playroom");
  EXPECT_TRUE(Get<TYSocket>("SeeSaw/Board/Left").Toys().empty());
  EXPECT_TRUE(Get<TYSocket>("SeeSaw/Board/LeftPet").Collider()->IsEnabled());
  EXPECT_NEAR(Tilt(), 0, 0.01f);
}

TEST_F(Yard, TheSmallSeeSawIsForHamstersAndBirds) {
  Go("Playroom");
  for (auto [kind, stays] : {std::pair{"hamster", true}, {"dog", false}, {"bird", true}, {"cat", false}}) {
    SCOPED_TRACE(kind);
    Put(Text("pets/", kind), At(0, 0.5f), kind);
    WaitFrames(2);
    // The hamster goes to the right, since it sits nowhere yet, and the bird then to the left. Dog
    // and cat are both tried on the right and must not stay.
    Carry(kind, stays && IsIn("hamster", "SmallSeeSaw") ? "SmallSeeSaw/Board/Left" : "SmallSeeSaw/Board/Right");
    Wait(1.5f);
    EXPECT_EQ(IsIn(kind, "SmallSeeSaw"), stays);
  }
}

TEST_F(Yard, TheHydrantSpraysAndItsPuddleDries) {
  Go("YardHydrant");
  Tap("YardHydrant/Cap");
  // This tap must be ignored. If it counted, it would close the hydrant again and nothing would
  // spray below.
  Tap("YardHydrant/Cap");  // while it turns
  Wait(1);
  EXPECT_TRUE(Sprays("YardHydrant/Spout"));
  Wait(2);
  EXPECT_NEAR(Wetness("YardHydrant/Puddle"), 1, 0.01f);
  Tap("YardHydrant/Cap");
  // The water stops with the tap itself, without waiting for the cap to turn back.
  EXPECT_FALSE(Sprays("YardHydrant/Spout"));
  Wait(1);
  Tap("YardHydrant/Cap");
  Wait(4);
  EXPECT_NEAR(Wetness("YardHydrant/Puddle"), 1, 0.01f) << "it has had no time to dry";
  Tap("YardHydrant/Cap");
  Wait(6);
  EXPECT_NEAR(Wetness("YardHydrant/Puddle"), 0, 0.01f);
  Tap("YardHydrant/Cap");
  Wait(3);
  // Unlike the fountain, a hydrant left running is found closed and its puddle dry, and it can be
  // opened as usual.
  Restart();
  Wait(1);
  EXPECT_NEAR(Thing("YardHydrant/Cap").transform.LocalAngle(), 0, 0.01f);
  EXPECT_FALSE(Sprays("YardHydrant/Spout"));
  EXPECT_EQ(Wetness("YardHydrant/Puddle"), 0);
  Tap("YardHydrant/Cap");
  Wait(1);
  EXPECT_TRUE(Sprays("YardHydrant/Spout"));
}

TEST_F(Yard, TheFountainDrawsOneSpoutAndRunsAsItWasLeft) {
  Go("Fountain");
  constexpr const char* spouts[] = {"Fountain/LeftSpout", "Fountain/TopSpout", "Fountain/RightSpout"};
  // Gives the place of the first spout that runs, or the end of the array if none does. That makes
  // four possible values. A second running spout would not show here, so the loop counts them too.
  auto running = [&] { return std::ranges::find_if(spouts, [](auto* spout) { return Sprays(spout); }); };
  std::set<const char* const*> seen;
  for (int i = 0; i < 20; ++i) {
    Tap("Fountain");
    Wait(1.5f);
    EXPECT_LE(std::ranges::count_if(spouts, [](auto* spout) { return Sprays(spout); }), 1);
    seen.insert(running());
  }
  EXPECT_EQ(seen.size(), 4u) << "each of them, and none";
  while (running() == std::end(spouts)) Tap("Fountain"), Wait(1.5f);
  // The loop above has tapped until some spout runs, so this is never the end of the array.
  auto before = running();
  for (float seconds : {0.f, 0.3f}) {  // also in the middle of a turn
    if (seconds > 0) Tap("Fountain"), Wait(seconds);
    Restart();
    Wait(2);
    Go("Fountain");
    // Only the round without a tap can expect the same spout, because a tap draws a new one.
    if (seconds == 0) EXPECT_EQ(running(), before);
    int open = 0;
    for (auto& part : Get<Petstore::TYCPetstoreHydrantPuddles>("Fountain").parts) {
      open += part.isOpened;
      EXPECT_EQ(part.isOpened, part.particleParent->ParticleSystem()->IsEmitting());
      // A cap may turn either way: 216 degrees folds to -144, and its size of 144 means open.
      EXPECT_NEAR(std::abs(std::remainder(part.cap->LocalAngle(), 360.f)), part.isOpened ? 144 : 0, 0.01f);
    }
    EXPECT_LE(open, 1);
  }
}

TEST_F(Yard, PetsLeaveHeapsOfWhichFiveLieAbout) {
  Go("LampPost");
  auto heaps = [] {
    std::set<std::string> shown;
    for (int i = 1; i <= 6; ++i) {
      if (std::string name = Text("Heap", i); Thing(name).IsActive()) shown.insert(name);
    }
    return shown;
  };
  // Being put on the spot is not enough. Domino is carried off after one second, and four seconds
  // later there is still no heap.
  Carry("Domino", "Grass/Spot");
  Wait(1);
  EXPECT_FALSE(Get<Core::TYDraggableObject>("Domino").HaveASocketParent());
  Carry("Domino", At(-11, 0.5f));
  Wait(4);
  EXPECT_TRUE(heaps().empty()) << "it has been taken away";
  for (int i = 0; i < 7; ++i) {
    // Seven places from -17.5 to -15.7, each 0.3 further on, so that the heaps do not lie on one
    // point.
    Carry("Domino", At(-17.5f + 0.3f * static_cast<float>(i), 0.7f));
    Wait(3.5f);
    EXPECT_EQ(heaps().size(), std::min(i + 1, 5)) << i;
    EXPECT_EQ(Get<Extensions::TYEPetController>("Domino").charState(), CharState::Standing);
    // The seventh heap comes after a restart, so the order of the heaps has to be saved as well.
    if (i == 5) Restart(), Wait(1), Go("LampPost");
  }
  // The sixth heap removes Heap1, leaving 2 to 6. The seventh uses Heap1 again and removes Heap2.
  EXPECT_EQ(heaps(), (std::set<std::string>{"Heap1", "Heap3", "Heap4", "Heap5", "Heap6"})) << "the oldest one goes";
  // A heap can't be dragged, though its picture can be touched.
  EXPECT_FALSE(Get<Core::TYDraggableObject>("Heap3").Physics()->DraggableCollider()->IsEnabled());
  Carry("Domino", At(-11, 0.5f));
  EXPECT_TRUE(CanTouch("Heap1/Sprites/Heap")) << "it answers a tap";
}

}
