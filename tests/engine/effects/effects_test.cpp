/*
 * Draws small scenes into an offscreen picture and compares single pixels with the colours that
 * lines, trails, meshes, materials, masks and lights should give. The Effects fixture gives each
 * test an empty scene and a camera at a fixed scale; tests add objects, call DrawFrame and check
 * places in world units with ExpectAt. A test often changes one thing and draws again, so it
 * covers the redrawing of parts as well as the first picture. The last test looks at that alone,
 * by asking the painter how much it drew anew.
 */
#include <gtest/gtest.h>

#include "core/utilities.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/draw.h"
#include "engine/drawing/draw_list.h"
#include "engine/drawing/material.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/light.h"
#include "engine/effects/mesh_renderer.h"
#include "engine/effects/sprite_mask.h"
#include "engine/effects/trail_renderer.h"
#include "engine/frame.h"
#include "engine/objects/scene.h"
#include "tests/fixtures/proven_pictures.h"

namespace Tillory::Test {

namespace {

const Color effectRed{1, 0, 0}, effectGreen{0, 1, 0}, effectBlue{0, 0, 1}, effectBlack{0, 0, 0};

// A scene of its own, seen by a camera that shows 8 by 4 units at 20 pixels each; the middle is (0, 0).
struct Effects : testing::Test {
  // As the first member it is constructed before the scene and destroyed after it.
  ProvenPictures proven;
  Scene* before = &Scene::Current();
  Scene scene{"Effects"};
  Ref<Camera> camera;

  // The camera's size is half the height it shows, so 2 gives 4 units over 80 pixels. The scene
  // has to be current before the camera is created, as new objects go into the current scene.
  Effects() {
    Scene::SetCurrent(&scene);
    Screen::SetSize(160, 80, 160);
    camera = SceneObject::Create("Camera").AddComponent<Camera>();
    camera->size = 2;
    camera->transform.SetPosition({0, 0, -10});
  }
  // Destroys one root at a time until none is left, while this scene is still the current one. The
  // list shrinks with each call, so the first root is looked up anew instead of being iterated
  // over.
  ~Effects() override {
    while (!scene.Roots().empty()) DestroyNow(&scene.Roots()[0]->object);
    Scene::SetCurrent(before);
  }

  // White, tinted.
  static SpriteRenderer& Square(const Color& color, Vector3 position = {}, Transform* parent = nullptr,
                                float side = 2) {
    auto& object = SceneObject::Create("Square", parent);
    auto& renderer = object.AddComponent<SpriteRenderer>();
    auto texture = Texture::Create(8, 8);
    // Default pixels are opaque white, so the tint alone decides the colour. An empty Color is
    // white as well, which is what {} means in the checks below.
    texture->SetPixels(std::vector<Color32>(64));
    // The last argument is pixels per unit: a side of 2 gives 8 / 2 = 4, and 8 pixels then cover 2
    // units.
    renderer.sprite = Sprite::Create(texture, {0, 0, 8, 8}, {0.5f, 0.5f}, 8 / side);
    renderer.color = color;
    object.transform.SetPosition(position);
    return renderer;
  }
  // Reads the one pixel under a world position and compares the largest difference of the three
  // colour channels, out of 255. Alpha isn't compared.
  void ExpectAt(Vector2 place, const Color& color, int tolerance = 2) const {
    Vector2 pixel = camera->WorldToScreen(place);
    Color32 seen = Screen::Read(static_cast<int>(pixel.x), static_cast<int>(pixel.y), 1, 1)[0], wanted = color;
    int difference = std::max({std::abs(seen.r - wanted.r), std::abs(seen.g - wanted.g), std::abs(seen.b - wanted.b)});
    EXPECT_LE(difference, tolerance) << int{seen.r} << " " << int{seen.g} << " " << int{seen.b} << " in place of "
                                     << int{wanted.r} << " " << int{wanted.g} << " " << int{wanted.b} << " at "
                                     << place.x << ", " << place.y;
  }
};

}

// ---- Lines and trails

TEST_F(Effects, LinesRunThroughTheirPoints) {
  auto& line = SceneObject::Create("Line").AddComponent<LineRenderer>();
  line.positions = {{-3, -1}, {0, -1}, {0, 1}};
  line.SetWidths(0.4f, 0.4f);
  line.SetColors(effectRed, effectRed);
  DrawFrame();
  // A width of 0.4 reaches 0.2 to each side. The point (0.1, -1.1) lies in the outer corner of the
  // bend, which has to be filled, and (0, 1.4) lies beyond the open end.
  for (Vector2 on : {Vector2{-2, -1}, {-0.1f, -1}, {0, 0}, {0.1f, -1.1f}}) ExpectAt(on, effectRed);
  for (Vector2 off : {Vector2{-2, 0}, {1, 1}, {0, 1.4f}, {-2, -1.4f}}) ExpectAt(off, effectBlack);

  // The line is now straight along y -1. With positions relative to the object, which stands at y
  // 2, it shows at y 1.
  line.SetPosition(2, {3, -1});
  line.useWorldSpace = false;
  line.transform.SetPosition({0, 2, 0});
  DrawFrame();
  ExpectAt({2, 1}, effectRed);
  ExpectAt({0, 0}, effectBlack);
  line.SetPosition(7, {});  // no such point: nothing happens
  // A single point makes no line, so nothing may be drawn.
  line.SetPositionCount(1);
  DrawFrame();
  ExpectAt({2, 1}, effectBlack);
}

TEST_F(Effects, LinesChangeTheirWidthAndColourOnTheWay) {
  auto& line = SceneObject::Create("Line").AddComponent<LineRenderer>();
  line.positions = {{-3, 0}, {3, 0}};
  line.SetStartWidth(0.2f);
  line.SetEndWidth(2);
  EXPECT_NEAR(line.StartWidth(), 0.2f, 1e-5f);
  line.SetStartColor(effectRed);
  line.SetEndColor(effectBlue);
  DrawFrame();
  // Colour and width run evenly from end to end. At x -2.9 a sixtieth of the 6 units is behind,
  // hence 0.98 red. At x 2.8 the width is about 1.94, so y 0.8 is still inside; at x -2.8 it is
  // 0.26 and y 0.8 is far outside.
  ExpectAt({-2.9f, 0}, {0.98f, 0, 0.02f}, 8);
  ExpectAt({0, 0}, {0.5f, 0, 0.5f}, 8);
  ExpectAt({2.8f, 0.8f}, {0.03f, 0, 0.97f}, 10);
  ExpectAt({-2.8f, 0.8f}, effectBlack);

  // Four corners make three sides. The left side, from the last point back to the first, appears
  // with loop.
  line.positions = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}};
  line.SetWidths(0.3f, 0.3f);
  line.SetColors({}, {});
  DrawFrame();
  ExpectAt({-1, 0}, effectBlack);
  line.loop = true;
  DrawFrame();
  ExpectAt({-1, 0}, {});
  line.loop = false;
  line.positions = {{-1, 0}, {1, 0}};
  line.SetWidths(1, 1);
  DrawFrame();
  ExpectAt({1.3f, 0}, effectBlack);
  // Caps round off the ends with a radius of half the width, 0.5. The point (1.3, 0) is 0.3 from
  // the end and inside; (1.4, 0.4) is 0.57 away and outside, which a square cap would have
  // covered.
  line.numCapVertices = 6;
  DrawFrame();
  ExpectAt({1.3f, 0}, {});
  ExpectAt({1.4f, 0.4f}, effectBlack);
}

TEST_F(Effects, LongLinesWithSmallPicturesAreCutOff) {
  auto& line = SceneObject::Create("Line").AddComponent<LineRenderer>();
  // A zigzag of 199 stretches, each 6 units long, at a width of 0.02: a tiled picture has to
  // repeat a great many times along it.
  for (int i = 0; i < 200; ++i) line.positions.push_back({i % 2 ? 3.f : -3.f, static_cast<float>(i) / 100});
  line.SetWidths(0.02f, 0.02f);
  line.textureMode = LineTextureMode::Tile;
  line.OwnMaterial().Set("_MainTex", Texture::Create(4, 4));
  // The square lies below the zigzag and is drawn after it, so it shows that the rest of the
  // picture survives such a line.
  auto& square = Square(effectRed, {0, -1, 0}, nullptr, 1);
  square.sortingOrder = 1;
  DrawFrame();
  ExpectAt({0, -1}, effectRed);
}

TEST_F(Effects, TrailsFollowAndFade) {
  auto& trail = SceneObject::Create("Trail").AddComponent<TrailRenderer>();
  trail.SetWidths(0.4f, 0.4f);
  trail.time = 0.5f;
  // Eleven frames of a thirtieth make about 0.37 seconds. After the first move x -2 was passed
  // some 0.22 seconds ago and still shows; after the second it is about 0.59 seconds, more than
  // the trail's 0.5, and it is gone.
  auto move = [&](float from, float to) {
    for (int frame = 0; frame <= 10; ++frame) {
      trail.transform.SetPosition({from + (to - from) * static_cast<float>(frame) / 10, 0, 0});
      RunFrame(1 / 30.0);
    }
  };
  move(-3, 0);
  DrawFrame();
  ExpectAt({-2, 0}, {});
  move(0, 3);
  DrawFrame();
  ExpectAt({-2, 0}, effectBlack);
  ExpectAt({2, 0}, {});
  trail.Clear();
  DrawFrame();
  ExpectAt({2, 0}, effectBlack);
}

// ---- Meshes

TEST_F(Effects, MeshesShowTheirTriangles) {
  auto& object = SceneObject::Create("Mesh");
  auto mesh = Mesh::Create("square");
  mesh->vertices = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}};
  mesh->triangles = {0, 1, 2, 0, 2, 3};
  // The parts are counts of indices, one for each material in order: the first triangle, lower
  // right, is red and the second, upper left, is blue. The checks are shifted by the object's x of
  // 1.
  mesh->parts = {3, 3};
  object.AddComponent<MeshFilter>().mesh = mesh;
  auto& renderer = object.AddComponent<MeshRenderer>();
  auto red = Material::Create(), blue = Material::Create();
  red->SetMainColor(effectRed);
  blue->SetMainColor(effectBlue);
  renderer.sharedMaterials = {red, blue};
  object.transform.SetPosition({1, 0, 0});
  DrawFrame();
  ExpectAt({1.5f, -0.5f}, effectRed);
  ExpectAt({0.5f, 0.5f}, effectBlue);
  EXPECT_EQ(renderer.Bounds().size, Vector3(2, 2));
  EXPECT_EQ(renderer.Bounds().center, Vector3(1, 0));

  // Without materials the mesh is still drawn, in the colours of its vertices.
  mesh->colors.assign(4, Color32(0, 255, 0));
  renderer.sharedMaterials.clear();
  DrawFrame();
  ExpectAt({1.5f, -0.5f}, effectGreen);

  // Each entry spoils a good mesh in one way: an index past the four vertices, a negative one, an
  // incomplete triangle, parts that split a triangle although they add up to 6, and one uv for
  // four vertices. Such a mesh must not be drawn at all, not even its intact half. The plus signs
  // turn the lambdas into function pointers, so that the list has a single type.
  for (auto damage : {+[](Mesh& all) { all.triangles[4] = 4; }, +[](Mesh& all) { all.triangles[4] = -1; },
                      +[](Mesh& all) { all.triangles.pop_back(); },
                      +[](Mesh& all) {
                        all.parts = {4, 2};
                      },
                      +[](Mesh& all) {
                        all.uv = {{0, 0}};
                      }}) {
    auto broken = Mesh::Create("broken");
    broken->vertices = mesh->vertices;
    broken->triangles = mesh->triangles;
    damage(*broken);
    object.GetComponent<MeshFilter>()->SetSharedMesh(broken);
    DrawFrame();
    ExpectAt({1.5f, -0.5f}, effectBlack);
    ExpectAt({0.5f, 0.5f}, effectBlack);
  }
}

TEST_F(Effects, SpritesBecomeMeshes) {
  auto& square = Square(effectGreen, {-2, 0, 0});
  // The mesh is relative to the object: the square stands at x -2, yet its random places lie
  // within 1 of zero.
  auto mesh = TYUtilities::SpriteToMesh(*square.sprite);
  EXPECT_EQ(mesh->Bounds().size, Vector3(2, 2));
  for (int i = 0; i < 50; ++i) {
    Vector3 place = mesh->RandomPlace();
    EXPECT_TRUE(std::abs(place.x) <= 1 && std::abs(place.y) <= 1);
  }
}

// ---- Materials

TEST_F(Effects, AMaterialOfItsOwnLeavesOthersAlone) {
  auto shared = Material::Create();
  auto &first = Square({}, {-2, 0, 0}), &second = Square({}, {2, 0, 0});
  EXPECT_FALSE(first.SharedMaterial());
  first.sharedMaterial = second.sharedMaterial = shared;
  shared->SetMainColor(effectRed);
  DrawFrame();
  ExpectAt({-2, 0}, effectRed);
  ExpectAt({2, 0}, effectRed);

  // OwnMaterial replaces the shared material of this renderer by a copy that keeps the shader, so
  // the other square stays red. Further calls return the same copy.
  first.OwnMaterial().Set("_Color", effectGreen);
  EXPECT_EQ(&first.OwnMaterial(), first.SharedMaterial().Get());
  EXPECT_EQ(first.SharedMaterial()->shader, shared->shader);
  DrawFrame();
  ExpectAt({-2, 0}, effectGreen);
  ExpectAt({2, 0}, effectRed);

  // Values override the material for one renderer and leave the material itself as it was, which
  // the check of MainColor shows.
  second.Values().Set("_Color", effectBlue);
  DrawFrame();
  ExpectAt({2, 0}, effectBlue);
  EXPECT_EQ(shared->MainColor(), effectRed);

  first.SetSharedMaterial(shared);
  DrawFrame();
  ExpectAt({-2, 0}, effectRed);
}

TEST_F(Effects, ShadersDoWhatTheirNamesSay) {
  auto& square = Square({1, 1, 0});
  // The camera stands at z -10, so z 5 is further away. This dark blue square shows through
  // wherever the yellow one is cut off or blended.
  Square({0, 0, 0.5f}, {0, 0, 5}, nullptr, 4);
  auto material = Material::Create();
  square.sharedMaterial = material;
  // The seen colours tell how each shader blends. Shaded moves yellow halfway to blue by the alpha
  // of 0.5, which gives grey. Glow adds: yellow times 0.5 is (0.5, 0.5, 0), and the blue behind
  // makes it grey, too. CutOff at 1 hides even opaque pixels. An unknown name draws like the
  // default shader, yellow times (1, 0, 1), which is red.
  struct Case {
    const char* shader;
    const char* name;
    Vector4 value;
    Color seen;
  } cases[] = {
      {"Sprites/Default", "_Color", {0.5f, 1, 1, 1}, {0.5f, 1, 0}},
      {"Shaded", "_Color", {0, 0, 1, 0.5f}, {0.5f, 0.5f, 0.5f}},
      {"CutOff", "_Cutoff", {0}, {1, 1, 0}},
      {"CutOff", "_Cutoff", {0.9f}, {1, 1, 0}},
      {"CutOff", "_Cutoff", {1}, {0, 0, 0.5f}},
      {"Glow", "_Color", {0.5f, 0.5f, 0.5f, 1}, {0.5f, 0.5f, 0.5f}},
      {"no such shader", "_Color", {1, 0, 1, 1}, {1, 0, 0}},
  };
  for (auto& each : cases) {
    SCOPED_TRACE(each.shader);
    // Clears the values of the case before, as a _Cutoff or _Color left over would reach the next
    // shader.
    square.Values() = {};
    square.Values().Set(each.name, each.value);
    material->shader = each.shader;
    DrawFrame();
    ExpectAt({}, each.seen, 3);
  }
}

TEST_F(Effects, WhatIsThinnestIsCutOffFirst) {
  auto& square = Square({});
  std::vector<Color32> pixels;
  // Columns 0 to 3 get an alpha of 100, about 0.39, and the others 255. A cutoff of 0.6 lies
  // between them, so just the right half remains.
  for (int i = 0; i < 64; ++i) pixels.push_back({255, 255, 255, static_cast<uint8_t>(i % 8 < 4 ? 100 : 255)});
  square.sprite->texture->SetPixels(pixels);
  square.sprite->texture->Upload();
  square.sharedMaterial = Material::Create("CutOff");
  square.OwnMaterial().Set("_Cutoff", 0.6f);
  DrawFrame();
  ExpectAt({-0.6f, 0}, effectBlack);
  ExpectAt({0.6f, 0}, {});
}

TEST_F(Effects, ALiquidStaysLevel) {
  auto& glass = Square(effectRed);
  glass.sharedMaterial = Material::Create("Liquid");
  // The level is a share of the height. In a glass 2 units high, 0.25 puts the surface at y -0.5,
  // with -0.6 wet and -0.4 dry, whichever side is down. At 45 degrees the corners reach out to
  // 1.41, and half full means a surface at y 0, so the points at x 1 are still inside the glass.
  struct Case {
    float angle, level;
    std::vector<Vector2> wet, dry;
  } cases[] = {
      {0, 0, {}, {{0, -0.9f}, {0, 0}}},
      {0, 0.25f, {{0, -0.8f}, {0.8f, -0.6f}}, {{0, -0.4f}}},
      {0, 1, {{0, 0.9f}}, {}},
      {90, 0.25f, {{0, -0.8f}, {0.8f, -0.6f}, {-0.8f, -0.6f}}, {{0, -0.4f}, {0.8f, 0}}},
      {180, 0.25f, {{0, -0.8f}}, {{0, -0.4f}, {0, 0.8f}}},
      {45, 0.5f, {{0, -0.3f}, {1, -0.2f}}, {{0, 0.3f}, {1, 0.2f}}},
  };
  for (auto& each : cases) {
    SCOPED_TRACE(Text(each.angle, " degrees, ", each.level));
    glass.transform.SetAngle(each.angle);
    // The shader gets the angle in radians and has to be told again with each turn of the object;
    // here both are set together.
    glass.Values().Set("_Angle", each.angle * degreesToRadians);
    glass.Values().Set("_Cutoff", each.level);
    glass.Values().Set("_Color", glass.color);
    DrawFrame();
    for (Vector2 place : each.wet) ExpectAt(place, effectRed);
    for (Vector2 place : each.dry) ExpectAt(place, effectBlack);
  }
}

TEST_F(Effects, AMaterialsPictureTakesThePlaceOfTheSprites) {
  auto& screen = Square({});
  auto film = Texture::Create(4, 4);
  // Rows count from the bottom: rows 0 and 1 are red and appear in the lower half.
  film->SetPixels(0, 0, 4, 2, std::vector<Color32>(8, effectRed));
  film->SetPixels(0, 2, 4, 2, std::vector<Color32>(8, effectBlue));
  screen.OwnMaterial().Set("_MainTex", film);
  DrawFrame();
  ExpectAt({0.8f, -0.7f}, effectRed);
  ExpectAt({-0.8f, 0.7f}, effectBlue);
}

// ---- Masks

TEST_F(Effects, MasksShowWhatLiesInTheirShape) {
  auto& window = SceneObject::Create("Window").AddComponent<SpriteMask>();
  window.size = {2, 2};
  // Behind all, in front of all, and one that isn't masked.
  auto& inside = Square(effectRed, {0, 0, 1}, &window.transform, 6);
  Square(effectGreen, {3, 0, 2}, nullptr, 1);
  auto mesh = Mesh::Create("triangle");
  mesh->vertices = {{-1, -1}, {1, -1}, {-1, 1}};
  mesh->triangles = {0, 1, 2};
  window.object.AddComponent<MeshFilter>().mesh = mesh;
  // The square that lends its sprite stands at y 9, out of the camera's view.
  window.sprite = Square({}, {0, 9, 0}).sprite;
  window.texture = window.sprite->texture;
  struct Case {
    SpriteMaskType type;
    bool inverted;
    std::vector<Vector2> shown, hidden;
  } cases[] = {
      {SpriteMaskType::Rectangle, false, {{0, 0}, {0.9f, 0.9f}}, {{1.2f, 0}, {0, 1.2f}}},
      {SpriteMaskType::Rectangle, true, {{1.2f, 0}, {-2.5f, 1.2f}}, {{0, 0}, {0.9f, 0.9f}}},
      {SpriteMaskType::Sprite, false, {{0, 0}, {0.9f, 0.9f}}, {{1.2f, 0}}},
      {SpriteMaskType::Texture, false, {{0, 0}}, {{1.2f, 0}}},
      {SpriteMaskType::CustomMesh, false, {{-0.5f, -0.5f}}, {{0.5f, 0.5f}, {1.2f, 0}}},
      {SpriteMaskType::None, false, {{0, 0}, {2, 0}}, {}},
  };
  for (auto& each : cases) {
    SCOPED_TRACE(Text("type ", static_cast<int>(each.type), each.inverted ? " inverted" : ""));
    window.type = each.type;
    window.inverted = each.inverted;
    // The order puts the red square before or after the green one, and the mask must cut it the
    // same way both times.
    for (int order : {-5, 5}) {
      inside.sortingOrder = order;
      DrawFrame();
      for (Vector2 place : each.shown) ExpectAt(place, effectRed);
      for (Vector2 place : each.hidden) ExpectAt(place, effectBlack);
    }
    inside.sortingOrder = -5;
    DrawFrame();
    ExpectAt({3.2f, 0.2f}, effectGreen);
  }
  window.type = SpriteMaskType::Rectangle;
  window.inverted = false;
  // A disabled mask cuts nothing. Neither does an enabled one once the square is no longer its
  // child.
  window.SetEnabled(false);
  DrawFrame();
  ExpectAt({2, 0}, effectRed);
  window.SetEnabled(true);
  inside.transform.SetParent(nullptr);
  DrawFrame();
  ExpectAt({2, 0}, effectRed);
}

TEST_F(Effects, MasksNestAndMove) {
  Transform* parent = nullptr;
  std::vector<SpriteMask*> masks;
  for (Vector2 size : {Vector2{6, 1}, {2, 3}, {1, 1}}) {
    masks.push_back(&SceneObject::Create("Mask", parent).AddComponent<SpriteMask>());
    masks.back()->size = size;
    parent = &masks.back()->transform;
  }
  // What shows lies inside the first two masks and outside the third: x between 0.5 and 1 to
  // either side, y within 0.5. The three hidden points each fall to a different mask: (0, 0) to
  // the third, (1.5, 0) to the second, (0.75, 1) to the first.
  masks[2]->inverted = true;
  Square(effectRed, {}, parent, 8);
  DrawFrame();
  ExpectAt({0.75f, 0}, effectRed);
  for (Vector2 hidden : {Vector2{0, 0}, {1.5f, 0}, {0.75f, 1}}) ExpectAt(hidden, effectBlack);
  // The third mask and the square are descendants of the second and move along, while the first
  // stays. The visible strips now run from x 1 to 1.5 and from 2.5 to 3.
  masks[1]->transform.SetPosition({2, 0, 0});  // with the last one
  DrawFrame();
  ExpectAt({0.75f, 0}, effectBlack);
  ExpectAt({2.75f, 0}, effectRed);
  ExpectAt({2, 0}, effectBlack);
}

TEST_F(Effects, WhatAMaskDoesNotCutIsDrawnWithAllElse) {
  auto& mask = SceneObject::Create("Mask").AddComponent<SpriteMask>();
  mask.size = {3, 3};
  auto& outside = Square(effectRed, {-3, 0, 0});
  auto& masked = Square(effectGreen, {}, &mask.transform);
  // With the same sprite both squares can go into one draw call, which the counts below rely on.
  masked.sprite = outside.sprite;
  Painter::provesPictures = false;  // that draws all once more
  int calls = 0;
  // The callback refers to a local variable while the painter is shared, so it has to be taken off
  // again before the test ends.
  Painter::Shared().onDrawCall = [&](auto&) { ++calls; };
  struct Case {
    Vector3 place;
    SpriteMaskType type;
    int calls;
  };
  // The mask ends at x 1.5. At 0 the square reaches to 1 and needs no cutting, so it shares a call
  // with the other square. At 1 it reaches to 2, is cut, and costs a second call. At 2.6 it begins
  // at 1.6 and isn't drawn.
  for (auto& test : {Case{{0, 0, 0}, SpriteMaskType::Rectangle, 1},     // wholly inside
                     Case{{1, 0, 0}, SpriteMaskType::Rectangle, 2},     // cut
                     Case{{2.6f, 0, 0}, SpriteMaskType::Rectangle, 1},  // wholly outside
                     Case{{0, 0, 0}, SpriteMaskType::Texture, 3}}) {    // any shape: the mask is drawn, too
    SCOPED_TRACE(Text(test.place.x, " ", static_cast<int>(test.type)));
    mask.type = test.type;
    mask.texture = outside.sprite->texture;
    masked.transform.SetPosition(test.place);
    // Makes the painter draw the whole picture, so that the count isn't that of a patch.
    Painter::Shared().ForgetPicture();
    calls = 0;
    DrawFrame();
    ExpectAt({1.2f, 0.5f}, test.place.x == 1 ? effectGreen : effectBlack);
    EXPECT_EQ(calls, test.calls);
    ExpectAt({1.7f, 0.5f}, effectBlack);
  }
  Painter::Shared().onDrawCall = nullptr;
}

TEST_F(Effects, APhotographLeavesTheMaskAboveBehind) {
  auto& mask = SceneObject::Create("Mask").AddComponent<SpriteMask>();
  mask.size = {0.1f, 0.1f};
  auto& square = Square(effectRed, {0, 0, 0}, &mask.transform);
  camera->targetTexture = Texture::Create(16, 16);
  camera->size = 1;
  camera->Render(square.object);
  // With 2 units on 16 pixels, pixel (3, 3) lies near (-0.56, -0.56): inside the square, but far
  // outside the tiny mask. It is red because a photograph of one object heeds no mask above it.
  EXPECT_EQ(camera->targetTexture->Pixel(3, 3), Color32(255, 0, 0));
}

// ---- Lights

TEST_F(Effects, LightsBrightenWhatIsBehindThem) {
  Square({0.2f, 0.2f, 0.2f}, {0, 0, 5}, nullptr, 8);
  auto& light = SceneObject::Create("Light").AddComponent<Light>();
  light.color = {1, 0.5f, 0};
  light.range = 1.5f;
  DrawFrame();
  // The values fit a blend that keeps 1 - a of the background and adds 2a of the light's colour.
  // At 1.4, near the edge, a is 0.1: red is 0.18 + 0.2, and blue falls to 0.18 because the light
  // has none. In the middle a is about 0.27. Beyond the range of 1.5 nothing changes.
  ExpectAt({1.4f, 0}, {0.38f, 0.28f, 0.18f}, 3);
  ExpectAt({}, {0.69f, 0.42f, 0.146f}, 5);
  ExpectAt({2, 0}, {0.2f, 0.2f, 0.2f});
  light.SetEnabled(false);
  DrawFrame();
  ExpectAt({}, {0.2f, 0.2f, 0.2f});
}

// ---- Pictures that are patched

TEST_F(Effects, WhatHappensBetweenTwoPicturesIsSeenInTheNext) {
  Screen::SetSize(640, 320, 160);
  Square({0.2f, 0.4f, 0.2f}, {0, 0, 9}, nullptr, 8);
  auto& mask = SceneObject::Create("Mask").AddComponent<SpriteMask>();
  mask.transform.SetPosition({-3, 1, 0});
  mask.size = {1, 1};
  auto& masked = Square(effectRed, {-3, 1, 0}, &mask.transform);
  auto& glass = Square(effectBlue, {3, 1, 0}, nullptr, 1);
  glass.sharedMaterial = Material::Create("Liquid");
  glass.Values().Set("_Cutoff", 0.5f);
  auto& light = SceneObject::Create("Light").AddComponent<Light>();
  light.transform.SetPosition({3, -1, 0});
  light.range = 0.5f;
  auto& wanderer = Square(effectGreen, {0, -1, 0}, nullptr, 0.5f);
  auto& studio = SceneObject::Create("Studio").AddComponent<Camera>();
  // A disabled camera takes no part in DrawFrame; it draws into its texture when a case calls
  // Render. The photograph shows that same texture, so each such call changes the picture on the
  // screen.
  studio.SetEnabled(false);
  studio.transform.SetPosition({-3, 1, -10});
  studio.size = 1;
  studio.targetTexture = Texture::Create(32, 32);
  auto& photograph = SceneObject::Create("Photograph").AddComponent<SpriteRenderer>();
  photograph.transform.SetPosition({0, 1, 0});
  photograph.sprite = Sprite::Create(studio.targetTexture, {0, 0, 32, 32}, {0.5f, 0.5f}, 32);
  photograph.sprite->texture->SetPixels(std::vector<Color32>(32 * 32));
  photograph.sprite->texture->Upload();

  // How much of the screen was drawn anew: nothing, a part of it or all.
  auto draw = [] {
    // The painter's state after its last patch tells whether anything was drawn: the same value
    // means nothing was. Otherwise a first box as large as the screen means all.
    const uint64_t before = Painter::Shared().LastPatch().stateAfter;
    DrawFrame();
    Screen::Read();
    const Painter::Patch& patch = Painter::Shared().LastPatch();
    if (patch.stateAfter == before) return "nothing";
    return patch.boxes[0] == PixelBox{0, 0, Screen::Width(), Screen::Height()} ? "all" : "a part";
  };
  struct Case {
    const char* name;
    std::function<void()> happens;
    const char* drawn;
  };
  // Gets the first whole picture out of the way, so that the first case can expect nothing.
  draw();
  // The cases build on each other, so their order matters: the light stays out, the wanderer is
  // moved twice before it is destroyed, and the last move happens under the tilted camera.
  for (auto& test : std::vector<Case>{
           {"nothing", [] {}, "nothing"},
           {"the mask grows beyond its surface",
            [&] {
              // Still a little less than the square's side of 2, so the mask goes on cutting it.
              mask.size = {1.9f, 1.9f};
            },
            "a part"},
           {"a photograph of what is masked", [&] { studio.Render(masked.object); }, "a part"},
           {"a photograph of all that is there", [&] { studio.Render(); }, "a part"},
           {"the mask turns around", [&] { mask.inverted = true; }, "a part"},
           {"and back, within one frame", [&] { mask.inverted = false, mask.inverted = true; }, "nothing"},
           {"somebody paints on the photograph",
            [&] {
              studio.targetTexture->Paint({{0, 0}, {0.5f, 0}, {0.5f, 0.5f}, {0, 0.5f}}, effectRed);
            },
            "a part"},
           {"another picture takes its place", [&] { photograph.sprite->texture->Mirror(wanderer.sprite->texture); },
            "a part"},
           {"the glass is filled", [&] { glass.Values().Set("_Cutoff", 0.8f); }, "a part"},
           {"the light goes out", [&] { light.SetEnabled(false); }, "a part"},
           {"somebody leaves the view",
            [&] {
              // The view ends 4 units from the middle, so the patch has to wipe the place that was
              // left.
              wanderer.transform.SetPosition({9, -1, 0});
            },
            "a part"},
           {"somebody comes back elsewhere, in front",
            [&] {
              // At z -1 it is nearer to the camera than the glass it now covers.
              wanderer.transform.SetPosition({3, 1, -1});
            },
            "a part"},
           {"somebody is gone for good", [&] { DestroyNow(&wanderer.object); }, "a part"},
           {"the room's camera has drawn by itself", [&] { camera->Render(); }, "all"},
           {"the camera moves",
            [&] {
              camera->transform.SetPosition({0.1f, 0, -10});
            },
            "all"},
           {"the camera tilts",
            [&] {
              // Over the 10 units to z 0 a tilt of 20 degrees lowers the view by about 3.64, so
              // from y 3.6 the camera still aims close to the middle.
              camera->transform.SetPosition({0, 3.6f, -10});
              camera->transform.SetRotation(Quaternion::Euler({20, 0, 0}));
            },
            "all"},
           {"and somebody moves before it",
            [&] {
              glass.transform.SetPosition({2, 1, 0});
            },
            "a part"},
           {"another size", [] { Screen::SetSize(600, 300, 160); }, "all"}}) {
    SCOPED_TRACE(test.name);
    test.happens();
    EXPECT_STREQ(draw(), test.drawn);
    // Drawing again without a change must find nothing to do, which shows that the patch before
    // has left no work behind.
    EXPECT_STREQ(draw(), "nothing");
  }
}

}
