/*
 * Washes people and pets with sponge, shampoo, wipes, toothbrush and shower, and checks the
 * effects shown, the dirt and make-up removed and the state of the tools afterwards. Most cases
 * put a person or pet into the bathroom, hold a tool at a socket or at the face, and wait for the
 * effect. Sponge cases go through Rub, which counts as washing while its place lies in the region
 * of the one who is washed. Tools are put aside between rounds, so that a round does not start
 * with the last one's contact.
 */
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/emotions.h"
#include "extensions/household/toothbrush.h"
#include "extensions/household/washable.h"
#include "extensions/pets/pet_controller.h"
#include "tests/fixtures/bare_room.h"

namespace Tillory::Test {

class Washing : public Home {
 protected:
  Washing() { Go("Bath"); }

  // Puts an adult, or the given type, at x, brings them into view and lets two frames pass before
  // the caller reads sockets or regions.
  TYECharacterController& Bather(CharacterBodyType type = CharacterBodyType::Adult, float x = 6) {
    auto& who = PutPerson(type, CharacterGender::Female, At(x, 1));
    Go(who);
    WaitFrames(2);
    return who;
  }
  // The sponge is held there already.
  void Rub(Vector2 place, float seconds) {
    auto& sponge = Get<TYDraggableObject>("Sponge1");
    // One drag a frame, with 30 frames to the second: 0.6 s makes 18 drags and 1.6 s makes 48. The
    // place stays the same while the drag reports a small movement, as in rubbing on the spot.
    for (int frame = 0; frame < std::lround(seconds * 30); ++frame) {
      sponge.PointerDrag(place, {0.1f, 0});
      WaitFrames(1);
    }
  }
  static bool Sparkles(const Ref<TYEInstantiateParticleSystem>& effect) {
    return effect->ParticleSystem()->IsPlaying();
  }
};

TEST_F(Washing, TubAndBasinHoldWhatIsPutIntoThem) {
  for (auto hollow : {"Bath", "Washstand"}) {
    SCOPED_TRACE(hollow);
    for (float height : {2.f, 2.8f}) {
      Carry("Sponge1", Position(hollow) + Vector2{0, height});
      Wait(1);
      EXPECT_TRUE(IsIn("Sponge1", hollow));
      EXPECT_TRUE(CanTouch("Sponge1"));
    }
  }
}

TEST_F(Washing, PeopleOfEverySizeAreWashedStandingAndInTheTub) {
  using enum CharacterBodyType;
  for (auto type : {Adult, Teenager, Child, Baby}) {
    SCOPED_TRACE(static_cast<int>(type));
    auto& who = Bather(type);
    auto& region = Get<TYEPolygonCharacter>(who);
    for (bool sits : {false, true}) {
      SCOPED_TRACE(sits);
      if (sits) Carry(who, "Bath/Seats");
      // Longer than the 3.6 s after which a region can be washed again, so the sitting round does
      // not meet the sparkle of the standing one.
      Wait(4);
      Bounds head = who.visualData.headRenderer->Bounds();
      Vector2 face = head.center;
      EXPECT_TRUE(region.IsInArea({face.x, head.Max().y - 0.1f}));
      // The region ends close above the head: 0.1 below its top is inside, 0.6 above it is not.
      EXPECT_FALSE(region.IsInArea({face.x, head.Max().y + 0.6f}));
      auto clean = sits ? region.cleanSitParticle : region.cleanParticle;
      Keep("Sponge1", face - Vector2{0, 0.28f});
      Rub(face + Vector2{3, 0}, 2);  // the finger is beside them
      // If the two seconds beside the body counted, these 0.6 s would bring the sum to 2.6 and the
      // sparkle would show too early. Rubbing on the face for 1.6 s in all is what brings it.
      Rub(face, 0.6f);
      EXPECT_FALSE(Sparkles(clean));
      Rub(face, 1);
      EXPECT_TRUE(Sparkles(clean));
      // While the clean effect plays, the region takes no more washing.
      EXPECT_FALSE(region.MoveWashParticle(face));
      LetGo();
      Wait(1);
      Carry("Sponge1", At(-6, 0.6f));
    }
    // People are set down in a row to free the tub, and types whose values differ by one end up 2
    // apart.
    Carry(who, At(-4.5f + 2 * static_cast<float>(type), 0.4f));
  }
  // Washing has darkened the sponge, and the bucket gives it back its full colour.
  EXPECT_FLOAT_EQ(Get<SpriteRenderer>("Sponge1").color.r, 0.6f);
  Carry("Sponge1", "PetShower/Bucket");
  Wait(0.5f);
  EXPECT_FLOAT_EQ(Get<SpriteRenderer>("Sponge1").color.r, 1);
}

TEST_F(Washing, ARegionOwnsItsLeftAndLowerEdgesAndIsReadyAgainAlsoWhenSwitchedOffMeanwhile) {
  auto& region = Get<TYEPolygonCharacter>(Bather());
  Vector2 origin = At(6, 1);
  region.transform.SetPosition({origin, 0});
  // A unit square relative to the region's own position. Points with x = 0 or y = 0 belong to it
  // and points with x = 1 or y = 1 do not, so two squares side by side would not both claim their
  // common edge.
  region.polyDefault = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
  for (auto [point, isInside] :
       {std::pair<Vector2, bool>{{0, 0.5f}, true}, {{0.5f, 0}, true}, {{1, 0.5f}, false}, {{0.5f, 1}, false}})
    EXPECT_EQ(region.IsInArea(origin + point), isInside) << point.x << " " << point.y;

  region.ShowCleanParticle();
  // Switching the object off breaks into the effect that has just begun. The region must still be
  // ready 3.6 s later and not stay blocked.
  region.object.SetActive(false);
  region.object.SetActive(true);
  Wait(3.6f);
  EXPECT_TRUE(region.MoveWashParticle(origin + Vector2{0.5f, 0.5f}));
  // Without corners there is no inside, not even at the region's own position.
  region.polyDefault.clear();
  EXPECT_FALSE(region.IsInArea(origin));
}

TEST_F(Washing, ShampooFoamsOnlyABareHeadAndIsSavedUpright) {
  auto& who = Bather();
  Put("clothes/crown", At(4, 1), "Tiara");
  WaitFrames(2);
  Carry("Tiara", who);
  Wait(1);
  Hold("Shampoo1", *who.socketData.hat, 0.5f);
  EXPECT_FALSE(who.hasShampooPS());
  Carry("Tiara", At(3, 0.6f));
  Wait(2);
  // The same half second as with the tiara on, so the bare head makes the difference. The bottle
  // is still held, tilted and open when the restart comes, which must not save it that way.
  Keep("Shampoo1", *who.socketData.hat);
  Wait(0.5f);
  EXPECT_TRUE(who.hasShampooPS());
  EXPECT_NEAR(Thing("Shampoo1").transform.Angle(), 80, 0.1f);
  EXPECT_EQ(Picture("Shampoo1"), "shampoo-plum-open");
  Restart();
  EXPECT_NEAR(std::remainder(Thing("Shampoo1").transform.Angle(), 360), 0, 0.1f);
  EXPECT_EQ(Picture("Shampoo1"), "shampoo-plum");
}

TEST_F(Washing, AWipeCleansAWholeFaceOnceAndIsFreshWhenItHasLeftPlay) {
  auto& who = Bather(CharacterBodyType::Adult, 11);
  CharacterVisualData& face = who.visualData;
  Hold("Wipes", *who.socketData.mask, 0.2f);
  Wait(2);
  auto wipes = Thing("Bathroom").GetComponentsBelow<TYDraggableObject>();
  auto wipe = *std::ranges::find_if(wipes, [](auto& toy) { return toy->object.name.starts_with("Wipe"); });
  EXPECT_EQ(Picture(wipe), "wipe");

  Put("makeup/lipstick", At(6, 1), "Rouge");
  Put("makeup/sticker", At(7, 1), "Decal");
  WaitFrames(2);
  Hold("Rouge", *who.socketData.mouth, 0.2f);
  Carry("Decal", who);
  Wait(2);
  // Without this the checks after the wipe would pass on a face that had nothing on it.
  ASSERT_TRUE(face.isLipsColorChanged && IsIn("Decal", who));
  face.isMakeupChanged = true;
  face.makeupRenderer->color = {1, 0, 1, 1};
  Ref<SceneObject> pack = SceneObject::Create("Pack", &face.headRenderer->transform);
  // A holder with this text below the head stands for a facial that the wipe has to take away as
  // well.
  pack->AddComponent<TYEDataHolder>().strings = "Facial";
  Hold(wipe, *who.socketData.mask, 1);
  // The wipe clears the alpha and keeps the colour, so {1, 0, 1, 1} becomes {1, 0, 1, 0}.
  EXPECT_EQ(face.makeupRenderer->color, (Color{1, 0, 1, 0}));
  EXPECT_EQ(who.Emotions()->exterior->color, face.originalLipsColor);
  EXPECT_FALSE(pack || IsIn("Decal", who));
  EXPECT_EQ(Picture(wipe), "wipe-used");

  // The flag is raised again to show that a used wipe leaves make-up alone.
  face.isMakeupChanged = true;
  Wait(2);
  Hold(wipe, *who.socketData.mask, 0.2f);
  EXPECT_TRUE(face.isMakeupChanged);
  Wait(2);
  Carry(wipe, "BathBin");
  Wait(2);
  EXPECT_TRUE(Get<SpriteRenderer>(wipe).IsEnabled());
}

TEST_F(Washing, AToothbrushMeetsTheMouthFromEitherSideAndScrubsAfterAMoment) {
  auto& who = Bather(CharacterBodyType::Child, 8.5f);
  TYHovering& mouth = *who.socketData.mouth;
  auto foams = [&] { return static_cast<bool>(mouth.transform.Parent()->GetComponentBelow<ParticleSystem>()); };
  for (auto [name, side] : {std::pair{"Toothbrush1", -1.f}, {"Toothbrush4", 1.f}}) {
    SCOPED_TRACE(name);
    auto& brush = Get<TYEToothbrush>(name);
    brush.brushDelay = 2;
    Keep(name, mouth);
    EXPECT_NEAR(Distance(brush.BrushPoint(), mouth.WorldPosition()), 0, 0.01f);
    // The sign turns both cases into one: a brush 1 to the left gives -1 * -1 = 1, which is above
    // 0.8, while one on the wrong side gives a negative number.
    EXPECT_GT((brush.WorldPositionX() - mouth.WorldPositionX()) * side, 0.8f);
    EXPECT_FALSE(foams());
    Wait(2.2f);
    EXPECT_TRUE(foams());
    LetGo();
    Wait(2);
    EXPECT_FALSE(foams());
    EXPECT_EQ(brush.Scale(), (Vector2{1, 1}));
  }
}

TEST_F(Washing, PetsOfEveryKindAreWashedStandingAndSitting) {
  for (std::string kind : {"dog", "cat", "hamster", "bird", "lizard", "sloth", "bunny"}) {
    SCOPED_TRACE(kind);
    auto& pet = Get<TYEPetController>(Put("pets/" + kind, At(-5, 0.8f)));
    auto& region = Get<TYEPolygonPet>(pet);
    WaitFrames(2);
    for (bool sits : {false, true}) {
      if (sits) Carry(pet, "PetPlace");
      Wait(4);
      ASSERT_EQ(pet.charState(), sits ? CharState::Sitting : CharState::Standing);
      Vector2 face = pet.visualData.eyesOpenRenderer->transform.Position();
      Keep("Sponge1", face - Vector2{0, 0.28f});
      Rub(face, 1.6f);
      EXPECT_TRUE(Sparkles(region.cleanParticle));
      LetGo();
      Wait(1);
      Carry("Sponge1", At(-7, 0.5f));
    }
    // Clears PetPlace for the next kind.
    Carry(pet, At(6, 0.8f));
  }
}

TEST_F(Washing, AWipeAShampooOrALongShowerTakeTheDirtOffAPet) {
  auto& dog = Get<TYEPetController>(Put("pets/dog", At(8, 0.8f)));
  WaitFrames(2);
  dog.SetDirtPatterns();
  Hold("Wipes", dog.socketData.outfit->WorldPosition() - Vector2{0, 0.3f}, 0.3f);
  EXPECT_FALSE(dog._dirtPatterns);

  Carry(dog, "PetPlace");
  dog.SetDirtPatterns();
  Hold("Shampoo1", *dog.socketData.hat, 0.5f);
  EXPECT_TRUE(dog.hasShampooPS());
  // A tenth of a second under the shower leaves dirt and foam in place, two seconds remove both.
  // The wait lets the last drops vanish before they are counted.
  for (auto [seconds, isClean] : {std::pair{0.1f, false}, {2.f, true}}) {
    Hold("ShowerHead", At(-10.2f, 4.2f), seconds);
    Wait(3);
    EXPECT_EQ(!dog._dirtPatterns, isClean);
    EXPECT_EQ(!dog.hasShampooPS(), isClean);
    EXPECT_EQ(Get<ParticleSystem>("ShowerHead").ParticleCount(), 0);
  }
}

}
