/*
 * Tests small helpers that have little to do with one another: random draws, number ranges, a
 * picker, breakable waits, tilting houses, a sprite atlas, picture capture, sorting and moving.
 * They share a fixture with a clock that Run moves on by frames. Where a test needs the world's
 * state, it builds its own objects and, for the resource manager, puts the usual one back at the
 * end.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "core/interface/values_enumerator.h"
#include "core/random_numbers.h"
#include "core/reports/capture_image.h"
#include "core/rooms/look_at_camera.h"
#include "core/rooms/runtime_resources.h"
#include "core/shapes/dynamic_atlass.h"
#include "core/touch/clickable.h"
#include "core/wait.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/interface/pointers.h"
#include "engine/physics/collider.h"
#include "engine/services/device.h"
#include "tests/fixtures/time_fixture.h"
#include "tests/props/reference_props.h"

namespace Tillory::Test {

class SmallParts : public TimeTest {};

TEST_F(SmallParts, RandomNumbersComeOnceEach) {
  // Both bounds can be drawn, so 0 to 2 makes three numbers. Plain draws and draws with false take
  // from the same store and throw once it is empty, while true still gets a number. Calling reset
  // fills the store again.
  Randomizer source(0, 2);
  for (int round = 0; round < 2; ++round) {
    std::set<int> drawn{source.getRandom(), source.getRandom(), source.getRandom(false)};
    EXPECT_EQ(drawn, (std::set{0, 1, 2}));
    EXPECT_THROW(source.getRandom(), std::exception);
    EXPECT_THROW(source.getRandom(false), std::exception);
    EXPECT_LE(source.getRandom(true), 2);
    source.reset();
  }
  // getSemi avoids only the number before and uses none up: after all these calls three are still
  // left.
  for (int i = 0, last = source.getSemi(); i < 50; ++i) {
    int next = source.getSemi();
    EXPECT_NE(next, last);
    last = next;
  }
  EXPECT_EQ(source.NrLeft(), 3);

  Randomizer single(5, 5);
  EXPECT_EQ(single.getSemi(), 5);
  EXPECT_EQ(single.getSemi(), 5) << "there is no other";
  EXPECT_EQ(single.getRandom(), 5);
  EXPECT_THROW(single.getRandom(), std::exception);

  // -0.25 with one decimal would be -2.5 and becomes -2, not -3.
  for (auto [value, decimals, number] :
       {std::tuple{1.5f, 2, 150}, {2.f, 1, 20}, {-0.25f, 1, -2}, {0.125f, 3, 125}, {1e6f, 0, 1000000}}) {
    EXPECT_EQ(Randomizer::normalizeFloat(value, decimals), number);
  }
}

TEST_F(SmallParts, RangesHaveTheirBoundsOrNot) {
  using Method = NumberRange::ComparisonMethod;
  NumberRange range(3, 7);
  // The method decides about the bounds alone: 5 is inside and 8 outside whichever is used.
  for (auto [method, hasMin, hasMax] : {std::tuple{Method::EQ, true, true},
                                        {Method::EQ_MIN_ONLY, true, false},
                                        {Method::EQ_MAX_ONLY, false, true},
                                        {Method::EQ_NONE, false, false}}) {
    EXPECT_EQ(range.verify(3, method), hasMin);
    EXPECT_EQ(range.verify(7, method), hasMax);
    EXPECT_TRUE(range.verify(5, method));
    EXPECT_FALSE(range.verify(8, method));
  }
  // Bounds given the wrong way round are swapped, but two equal ones are refused.
  EXPECT_EQ(NumberRange(7, 3).getArray(), (std::vector{3, 4, 5, 6, 7}));
  EXPECT_EQ(range.ToString(), "[3-7]");
  EXPECT_THROW(NumberRange(2, 2), std::exception);
}

TEST_F(SmallParts, PickersStepRound) {
  auto& picker = Make<TYValuesEnumerator>();
  picker.SetLenght(3);
  EXPECT_EQ(picker.SetCurrentIndex(9), 2) << "also with nobody listening";
  // The picker starts at 2, the last of three. A tap on the right steps forward and wraps to 0,
  // one on the left steps back and wraps to 2, and one in the very middle does nothing.
  struct {
    float share;
    int index;
  } taps[] = {{0.9f, 0}, {0.1f, 2}, {0.5f, 2}, {0.1f, 1}, {0.9f, 2}};
  for (auto [share, index] : taps) {
    picker.OnPointerClick({.world = {share * 100 - 50, 0}});  // it is 100 wide
    EXPECT_EQ(picker.GetCurrentIndex(), index);
  }
  // A shorter length pulls the index back to the last place, 2 to 1. With no values it is -1, and
  // when there are some again it starts at 0.
  for (auto [lenght, index] : {std::pair{2u, 1}, {0u, -1}, {4u, 0}}) {
    picker.SetLenght(lenght);
    EXPECT_EQ(picker.GetCurrentIndex(), index);
  }
}

// The routine and its test talk through these two, so the test has to reset them before it starts
// the routine.
static bool isWaitBroken = false;
static int waitsEnded = 0;
static Routine WaitUnlessBroken(Component&) {
  co_await TYWaitForSeconds(2);
  ++waitsEnded;
  co_await TYWaitForSeconds(2, [] { return isWaitBroken; });
  ++waitsEnded;
}

TEST_F(SmallParts, WaitsEndOnTimeOrEarlier) {
  auto& prop = Make<TYOffset>();
  isWaitBroken = false;
  waitsEnded = 0;
  prop.StartRoutine(WaitUnlessBroken(prop));
  // The first wait isn't over after 59 frames but is after 61. The second is as long, so the 10
  // frames below can't end it and only the broken condition can.
  Run(59);
  EXPECT_EQ(waitsEnded, 0);
  Run(2);
  EXPECT_EQ(waitsEnded, 1);
  Run(10);
  EXPECT_EQ(waitsEnded, 1);
  isWaitBroken = true;
  Run(1);
  EXPECT_EQ(waitsEnded, 2);
}

TEST_F(SmallParts, HousesTiltTowardsTheCamera) {
  auto& camera = SceneObject::Create("Camera").AddComponent<Camera>();
  camera.transform.SetPosition({5, 10, -10});
  auto& house = Make<LookAtCamera>();
  auto& roof = SceneObject::Create("Roof", &house.transform).transform;
  auto expectForward = [](const Transform& seen, Vector3 direction) {
    EXPECT_LT(Distance(seen.Forward(), direction.Normalized()), 1e-3f);
    EXPECT_LT(std::abs(seen.Right().x - 1), 1e-3f) << "it doesn't turn aside";
  };
  Run(2);
  // From the camera the house lies at (-5, -10, 10). The sideways part is left out, which gives
  // (0, -1, 1), a tilt of 45 degrees.
  expectForward(house.transform, {0, -1, 1});
  house.directionInfluence = 0.5f;
  Run(1);
  // Half the influence gives half the angle: 22.5 degrees, or pi / 8.
  expectForward(house.transform, {0, -std::tan(pi / 8), 1});
  house.lookAtCamera = false;
  Run(1);
  expectForward(house.transform, {0, 0, 1});
  // With hasChildren set the house stays upright and its children tilt instead.
  house.lookAtCamera = house.hasChildren = true;
  house.directionInfluence = 1;
  Run(1);
  expectForward(house.transform, {0, 0, 1});
  expectForward(roof, {0, -1, 1});
}

TEST_F(SmallParts, RoomsGetTheirSpritesBack) {
  auto sprites = std::array{New<Sprite>(), New<Sprite>(), New<Sprite>()};
  auto manager = New<Custom::TYRuntimeResources>();
  manager->transparentSprite = *sprites[2];
  // The manager made here takes over for the test, so the one before it is kept to be awakened
  // again at the end.
  auto usual = Custom::TYRuntimeResources::Instance();
  manager->HandleAwake();
  std::vector<Ref<SpriteRenderer>> renderers;
  for (int i = 0; i < 3; ++i) {
    renderers.push_back(Make<SpriteRenderer>());
    // The third renderer has no sprite. It must stay empty and not be given the transparent one.
    if (i < 2) renderers[i]->sprite = *sprites[i];
  }
  DynamicAtlass atlas(renderers);
  atlas.Load();
  for (int round = 0; round < 2; ++round) {
    atlas.Unload();
    // A second Unload must not take the transparent sprite for the one to bring back.
    atlas.Unload();
    EXPECT_EQ(renderers[1]->sprite, *sprites[2]);
    EXPECT_FALSE(renderers[2]->sprite);
    // A renderer may be gone by the time the atlas loads again, and the others still get their
    // sprites.
    if (round == 1) DestroyNow(&renderers[0]->object);
    atlas.Load();
    EXPECT_EQ(renderers[1]->sprite, *sprites[1]);
    EXPECT_FALSE(renderers[2]->sprite);
  }
  if (usual) usual->HandleAwake();
}

TEST_F(SmallParts, CapturedPicturesStayInTheirFolder) {
  std::string folder = testing::TempDir() + "tillory-capture";
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder);
  auto& booth = Make<CaptureImage>();
  // As a path this name would lead out of the folder. Dots, slashes and the space each become an
  // underscore.
  auto& doll = SceneObject::Create("../../Doll 1.exe").AddComponent<SpriteRenderer>();
  auto texture = Texture::Create(20, 10);
  texture->SetPixels(std::vector<Color32>(200, Color32(255, 0, 0)));
  doll.sprite = Sprite::Create(texture, {0, 0, 20, 10}, {0, 0}, 10);
  booth.target = doll.object;
  booth.width = booth.height = 40;
  Run(1);
  booth.savePath = folder;
  EXPECT_TRUE(Call(booth, "Capture"));
  EXPECT_TRUE(std::filesystem::exists(folder + "/______Doll_1_exe.png"));
  ASSERT_TRUE(booth.capture);
  // The doll is twice as wide as it is high. In a picture of 40 x 40 it covers 40 x 20, rows 10 to
  // 30, so row 5 is transparent.
  EXPECT_EQ(booth.capture->Pixel(1, 20), Color32(255, 0, 0)) << "it fills the picture from side to side";
  EXPECT_EQ(booth.capture->Pixel(20, 5).a, 0);
  std::filesystem::remove_all(folder);
}

TEST_F(SmallParts, WhatIsTouchedIsSortedAsOne) {
  auto& lamp = Make<TYClickableObject>();
  EXPECT_EQ(lamp.SortingOrder(), 0);
  // The first call adds the sorting group that the lamp needs, and there must be just one.
  lamp.UpdateSorting(5, SpriteLayer::S_DRAGGABLE);
  auto group = lamp.GetComponent<SortingGroup>();
  EXPECT_EQ(group->sortingOrder, 5);
  EXPECT_EQ(group->SortingLayerName(), "S_DRAGGABLE");
  EXPECT_EQ(lamp.GetComponents<SortingGroup>().size(), 1u);
}

TEST_F(SmallParts, BehavioursMoveTheirObject) {
  auto& prop = Make<Signpost>();
  prop.SetWorldPosition({1, 2});
  // One bad number spoils the whole position: y stays 2 as well.
  prop.SetWorldPosition({NAN, 5});
  prop.SetWorldPositionZ(3);
  EXPECT_EQ(prop.WorldPosition3(), Vector3(1, 2, 3));

  // Mirroring and local rotation don't disturb each other, but a world rotation of 0 clears the
  // mirroring too.
  prop.SetMirrorAngle(180);
  prop.SetLocalRotation(30);
  EXPECT_NEAR(prop.MirrorAngle(), 180, 0.01f);
  prop.SetWorldRotation(0);
  EXPECT_NEAR(prop.MirrorAngle(), 0, 0.01f);
  for (int i = 0; i < 2; ++i) {  // once is enough
    // The angle is where to end, not how far to go on. {1, 2} turned by 90 degrees about {0, 2} is
    // {0, 3}, and the second call changes nothing.
    prop.RotateAround({0, 2}, 90);
    EXPECT_LT(Distance(prop.WorldPosition3(), Vector3(0, 3, 3)), 1e-4f);
    EXPECT_NEAR(prop.LocalRotation(), 90, 0.01f);
  }

  auto& collider = prop.object.AddComponent<BoxCollider>();
  auto& below = SceneObject::Create("Below", &prop.transform).AddComponent<BoxCollider>();
  // This reaches the colliders of the object itself and not those of its children.
  prop.SetColliders(false);
  EXPECT_FALSE(collider.IsEnabled());
  EXPECT_TRUE(below.IsEnabled());
  Ref<TYIdentifier> identifier = SceneObject::Create("Other").AddComponent<TYIdentifier>();
  // The reference is set beforehand to show that a failed Fill empties it.
  EXPECT_FALSE(prop.Fill(identifier));
  EXPECT_FALSE(identifier);
  EXPECT_EQ(prop.IdentifierID(), 0);
}

}
