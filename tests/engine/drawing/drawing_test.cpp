/*
 * Draws small scenes on a screen of 80 by 40 pixels and compares single pixels with expected
 * colours. Most tests put coloured squares and cameras into the fixture's own scene, call
 * DrawFrame, then ask ExpectAt about a place of the world. Reading the screen is what makes a
 * picture appear, so the order of changes, DrawFrame and looks is part of what is tested. Other
 * tests count draw calls or the bytes of loaded pages, or take pictures through files and back,
 * damaged ones included.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/content/resources.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/draw.h"
#include "engine/drawing/drawn_place.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/picture.h"
#include "engine/drawing/pictures.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/scene.h"
#include "tests/fixtures/proven_pictures.h"
#include "tests/props/drawing_props.h"
#include "tools/bake/content.h"

namespace Tillory::Test {

namespace {

const Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1}, white{}, black{0, 0, 0};

// Blending rounds: half of 255 may become 127 or 128. Two steps are let pass in each channel,
// alpha included.
bool IsNear(Color32 a, Color32 b) {
  return std::abs(a.r - b.r) <= 2 && std::abs(a.g - b.g) <= 2 && std::abs(a.b - b.b) <= 2 && std::abs(a.a - b.a) <= 2;
}
std::string Say(Color32 c) { return Text(int{c.r}, " ", int{c.g}, " ", int{c.b}, " ", int{c.a}); }

// A scene of its own, seen by a camera that shows 8 by 4 units at 10 pixels each; the middle is (0, 0).
struct DrawingTest : testing::Test {
  ProvenPictures proven;
  // Read before the constructor puts the fixture's scene in its place; the destructor sets it
  // back, as that scene ends with the test.
  Scene* before = &Scene::Current();
  Scene scene{"Drawing"};
  Ref<Camera> camera;

  DrawingTest() {
    Scene::SetCurrent(&scene);
    Screen::SetSize(80, 40, 160);
    camera = SceneObject::Create("Camera").AddComponent<Camera>();
    // Size is half the height: 4 units on 40 pixels make 10 pixels a unit.
    camera->size = 2;
    // The camera looks towards greater z, so what has a smaller z is nearer to it.
    camera->transform.SetPosition({0, 0, -10});
  }
  ~DrawingTest() override { Scene::SetCurrent(before); }

  // A sprite of so many squares, one colour each, lowest row first.
  static Ref<Sprite> Picture(int width, int height, const std::vector<Color32>& colors, float squaresPerUnit,
                             Vector2 pivot = {0.5f, 0.5f}) {
    // Each square becomes 8 by 8 pixels, so a place that is looked at can lie well inside its
    // colour. A picture of 2 by 2 squares at 1 a unit has 16 by 16 pixels at 8 a unit, which is 2
    // by 2 units.
    constexpr int side = 8;
    auto texture = Texture::Create(width * side, height * side);
    for (int i = 0; i < width * height; ++i)
      texture->SetPixels(i % width * side, i / width * side, side, side, std::vector<Color32>(side * side, colors[i]));
    Rect all{0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    return Sprite::Create(texture, all, pivot, squaresPerUnit * side);
  }
  // A square of 2 by 2 units.
  static SpriteRenderer& Square(const Color& color, Vector3 position = {}, Transform* parent = nullptr) {
    auto& object = SceneObject::Create("Square", parent);
    auto& renderer = object.AddComponent<SpriteRenderer>();
    // Default pixels, which the renderer's colour multiplies: they have to count as white.
    renderer.sprite = Picture(2, 2, std::vector<Color32>(4), 1);
    renderer.color = color;
    object.transform.SetPosition(position);
    return renderer;
  }
  // What the screen shows at a place of the world.
  Color32 At(Vector2 place) const {
    // Goes through the fixture's camera, so a place keeps the meaning it has for that one even
    // where another camera has drawn.
    Vector2 pixel = camera->WorldToScreen(place);
    return Screen::Read(static_cast<int>(pixel.x), static_cast<int>(pixel.y), 1, 1)[0];
  }
  void ExpectAt(Vector2 place, const Color& color) const {
    Color32 seen = At(place);
    EXPECT_TRUE(IsNear(seen, color)) << Say(seen) << " in place of " << Say(color) << " at " << place.x << ", "
                                     << place.y;
  }
};

}

TEST_F(DrawingTest, NothingIsDrawnUntilSomebodyLooks) {
  // Graphics stay once they are there, so this can be checked only while no earlier test in the
  // process has read the screen.
  if (Screen::HasGraphics()) GTEST_SKIP() << "another test has looked";
  Square(red);
  DrawFrame();
  EXPECT_FALSE(Screen::HasGraphics());
  ExpectAt({}, red);
}

TEST_F(DrawingTest, WhatIsInFrontHidesTheRest) {
  struct Side {
    const char* layer = "Default";
    int order = 0;
    float z = 0;
  };
  // Layer counts before order, order before z, and z before the place among siblings. 32768 would
  // turn negative in 16 bits, and 2147483647 - INT32_MIN doesn't fit into an int, so a comparison
  // by subtraction would fail the case of the whole range.
  struct Case {
    const char* name;
    Side first, second;
    bool isFirstInFront;
  } cases[] = {
      {"the later sibling", {}, {}, false},
      {"the nearer one", {.z = -1}, {}, true},
      {"order before z", {.order = 1, .z = 5}, {}, true},
      {"layer before order", {"S_DRAGGABLE", -30000}, {"S_INTERACTIVE", 2147483647}, true},
      {"the whole range of orders", {.order = 2147483647}, {.order = INT32_MIN}, true},
      {"beyond 16 bits", {.order = 32768}, {.order = 32767}, true},
  };
  auto &first = Square(red), &second = Square(green);
  for (auto& each : cases) {
    SCOPED_TRACE(each.name);
    for (auto [renderer, side] : {std::pair{&first, &each.first}, {&second, &each.second}}) {
      renderer->SetSortingLayerName(side->layer);
      renderer->sortingOrder = side->order;
      renderer->transform.SetPosition({0, 0, side->z});
    }
    DrawFrame();
    ExpectAt({}, each.isFirstInFront ? red : green);
    // The order told without drawing must agree with the pixels: 1 means that the first is in
    // front.
    EXPECT_EQ(DrawnPlace(first.object).Compare(DrawnPlace(second.object)), each.isFirstInFront ? 1 : -1);
  }
}

TEST_F(DrawingTest, GroupsKeepTheirPartsTogether) {
  auto& box = SceneObject::Create("Box").AddComponent<SortingGroup>();
  auto& inner = SceneObject::Create("Inner", &box.transform).AddComponent<SortingGroup>();
  // Its order of 100 counts within inner, inner's within the box, and only the box's own 0 stands
  // against the green square.
  auto& part = Square(red, {}, &inner.transform);
  part.sortingOrder = 100;
  auto& other = Square(green);
  other.sortingOrder = 5;
  DrawFrame();
  ExpectAt({}, green);  // 0 against 5

  inner.sortingOrder = 50;
  DrawFrame();
  ExpectAt({}, green);  // sorts within the box only

  // Without the box, inner is the outermost group, and its 50 counts outside.
  box.SetEnabled(false);
  DrawFrame();
  ExpectAt({}, red);  // 50 against 5
  EXPECT_GT(DrawnPlace(part.object).Compare(DrawnPlace(other.object)), 0);

  // With no group left the part stands for itself, 4 against 5.
  inner.SetEnabled(false);
  part.sortingOrder = 4;
  DrawFrame();
  ExpectAt({}, green);

  // The box counts again, with 6, though the part's own 4 would lie behind.
  box.SetEnabled(true);
  box.sortingOrder = 6;
  DrawFrame();
  ExpectAt({}, red);
}

TEST_F(DrawingTest, ReorderedSiblingsAreDrawnInTheirNewOrder) {
  auto &first = Square(red), &second = Square(green);
  DrawFrame();
  ExpectAt({}, green);
  first.transform.SetLastSibling();
  DrawFrame();
  ExpectAt({}, red);
  // A child comes after its parent, and with it before the parent's later siblings.
  first.transform.SetParent(&second.transform);
  Square(blue);
  DrawFrame();
  ExpectAt({}, blue);
}

TEST_F(DrawingTest, ColoursMultiplyAndCover) {
  Square(white);
  // Half of the glass and half of the white below it: green is 0.5 * 0.5 + 0.5 = 0.75, blue is 0 +
  // 0.5.
  auto& glass = Square({1, 0.5f, 0, 0.5f});
  DrawFrame();
  ExpectAt({}, {1, 0.75f, 0.5f});
  glass.color.a = 7;  // kept as it is, drawn as 1
  DrawFrame();
  ExpectAt({}, {1, 0.5f, 0});
  EXPECT_EQ(glass.color.a, 7);
}

TEST_F(DrawingTest, SpritesLieAroundTheirPivot) {
  // Four colours, two units wide and high, its pivot at the lower left.
  auto picture = Picture(2, 2, {red, green, blue, white}, 1, {0, 0});
  auto& renderer = SceneObject::Create("Picture").AddComponent<SpriteRenderer>();
  renderer.sprite = picture;
  Transform& place = renderer.transform;
  // The picture reaches 2 units right and up from its pivot, red at the pivot and white in the far
  // corner; both places lie 0.2 inside. Turned by 90 degrees (x, y) becomes (-y, x), so (1.8, 1.8)
  // moves to (-1.8, 1.8). In the last case flipX and the scale of -1 cancel each other, and the
  // height is halved.
  struct Case {
    const char* name;
    bool flipX, flipY;
    Vector3 angles, scale;
    Vector2 redCorner, whiteCorner;
  } cases[] = {
      {"as it is", false, false, {}, {1, 1, 1}, {0.2f, 0.2f}, {1.8f, 1.8f}},
      {"mirrored", true, false, {}, {1, 1, 1}, {-0.2f, 0.2f}, {-1.8f, 1.8f}},
      {"upside down", false, true, {}, {1, 1, 1}, {0.2f, -0.2f}, {1.8f, -1.8f}},
      {"turned left", false, false, {0, 0, 90}, {1, 1, 1}, {-0.2f, 0.2f}, {-1.8f, 1.8f}},
      {"seen from behind", false, false, {0, 180, 0}, {1, 1, 1}, {-0.2f, 0.2f}, {-1.8f, 1.8f}},
      {"mirrored twice", true, false, {}, {-1, 0.5f, 1}, {0.2f, 0.1f}, {1.8f, 0.9f}},
  };
  for (auto& each : cases) {
    SCOPED_TRACE(each.name);
    renderer.flipX = each.flipX;
    renderer.flipY = each.flipY;
    place.SetEulerAngles(each.angles);
    place.SetLocalScale(each.scale);
    DrawFrame();
    ExpectAt(each.redCorner, red);
    ExpectAt(each.whiteCorner, white);
    // Bounds must be right for a renderer that is off, too.
    renderer.SetEnabled(false);
    // Brings the place out to the corner itself: -1.8 / 1.8 * 2 is -2. The center lies halfway
    // between that and the pivot at 0.
    Vector2 far = each.whiteCorner / 1.8f * 2, center = renderer.Bounds().center;
    if (each.scale.y != 1) far.y = 1;
    EXPECT_NEAR(center.x, far.x / 2, 1e-4f);
    EXPECT_NEAR(center.y, far.y / 2, 1e-4f);
    renderer.SetEnabled(true);
  }
}

TEST_F(DrawingTest, SlicedAndTiledSpritesFillTheirSize) {
  // Columns: red, green, green, blue, a quarter of a unit each; the outer ones are borders.
  std::vector<Color32> row{red, green, green, blue};
  auto picture = Picture(4, 1, row, 4);
  // In pixels, not units: 8 is one square, a quarter of a unit, at the left and at the right.
  picture->border = {8, 0, 8, 0};
  auto& renderer = SceneObject::Create("Bar").AddComponent<SpriteRenderer>();
  renderer.sprite = picture;
  EXPECT_EQ(renderer.Size(), (Vector2{1, 0.25f}));

  renderer.drawMode = SpriteDrawMode::Sliced;
  // The borders keep their quarter unit and the middle is stretched: red from -3 to -2.75, blue
  // from 2.75 to 3, green between.
  renderer.SetSize({6, 2});
  EXPECT_EQ(renderer.Bounds().size, (Vector3{6, 2, 0}));
  DrawFrame();
  ExpectAt({-2.95f, 0.9f}, red);
  ExpectAt({-1.5f, 0}, green);
  ExpectAt({1.5f, 0}, green);
  ExpectAt({2.95f, -0.9f}, blue);
  ExpectAt({3.2f, 0}, black);

  // A unit, over and over.
  picture->border = {};
  renderer.drawMode = SpriteDrawMode::Tiled;
  // Tiles begin at the left edge, -2.75, and follow one unit apart, the last at 2.25. That one has
  // room for half a unit, so its second green square and its blue one don't appear.
  renderer.SetSize({5.5f, 1});
  DrawFrame();
  for (float left : {-2.75f, -1.75f, 1.25f}) {
    SCOPED_TRACE(left);
    ExpectAt({left + 0.1f, 0}, red);
    ExpectAt({left + 0.6f, 0}, green);
  }
  ExpectAt({1.1f, 0}, blue);
  ExpectAt({2.6f, 0}, green);  // the last tile is cut
  renderer.drawMode = SpriteDrawMode::Simple;
  EXPECT_EQ(renderer.Size(), (Vector2{1, 0.25f}));
}

TEST_F(DrawingTest, CamerasShareTheScreen) {
  Square(red, {-1, 0, 0});
  Square(green, {1, 0, 0}).object.SetLayer(1);
  // The middle half of the screen, 40 by 40 pixels, which shows 4 by 4 units, x from -2 to 2.
  camera->viewport = {0.25f, 0, 0.5f, 1};
  // One bit a layer: 1 shows layer 0, and 2 shows layer 1, where the green square is.
  camera->cullingMask = {1};
  camera->backgroundColor = blue;
  EXPECT_FLOAT_EQ(camera->Aspect(), 1);
  DrawFrame();
  ExpectAt({-1, 0}, red);
  ExpectAt({1, 0}, blue);
  ExpectAt({-3, 0}, black);  // beside its strip

  auto& above = SceneObject::Create("Above").AddComponent<Camera>();
  above.size = 2;
  above.depth = 1;
  // What the first camera has drawn stays where this one draws nothing.
  above.clear = CameraClear::Nothing;
  above.cullingMask = {2};
  above.transform.SetPosition({1, 0, -10});  // its middle is 1 unit to the right
  DrawFrame();
  // The new camera's middle, x = 1, falls on the pixel where the first has 0. Green therefore
  // covers -1 to 1 in the first one's units, and the right half of the red square with it.
  ExpectAt({0, 0}, green);
  ExpectAt({-1.5f, 0}, red);
  EXPECT_EQ(Camera::Main(), camera);

  // Pixel 20 is the left edge of the strip. Pixel 0 lies outside, and the same scale goes on
  // there, to -4.
  Vector3 corner = camera->ScreenToWorld({20, 0});
  EXPECT_EQ(Vector2(corner), (Vector2{-2, -2}));
  EXPECT_EQ(camera->WorldToScreen({2, 2}), (Vector2{60, 40}));
  EXPECT_EQ(Vector2(camera->ScreenToWorld({0, 20})), (Vector2{-4, 0}));
  EXPECT_EQ(camera->WorldToViewport({-2, 0}), (Vector2{0, 0.5f}));
}

TEST_F(DrawingTest, WhatComesIntoViewIsTold) {
  auto& renderer = Square(red, {10, 0, 0});
  auto& onlooker = renderer.object.AddComponent<Onlooker>();
  // The steps build on each other: place, colour and counts carry over from one to the next, so
  // their order matters.
  struct Step {
    const char* name;
    void (*act)(SpriteRenderer&);
    bool isVisible;
    int seen, unseen;
  } steps[] = {
      {"far away", [](auto&) {}, false, 0, 0},
      {"an edge shows",
       [](auto& r) {
         // The left edge lies at 3.9, just within the 4 units seen to the right of the middle.
         r.transform.SetPosition({4.9f, 0, 0});
       },
       true, 1, 0},
      {"still there", [](auto&) {}, true, 1, 0},
      {"without a colour", [](auto& r) { r.color.a = 0; }, true, 1, 0},
      {"switched off", [](auto& r) { r.SetEnabled(false); }, false, 1, 1},
      {"on again", [](auto& r) { r.SetEnabled(true); }, true, 2, 1},
      {"off and on", [](auto& r) { r.SetEnabled(false), r.SetEnabled(true); }, true, 2, 1},
      {"behind the camera",
       [](auto& r) {
         r.transform.SetPosition({0, 0, -11});
       },
       false, 2, 2},
      {"on a layer that no camera shows", [](auto& r) { r.transform.SetPosition({}), r.object.SetLayer(3); }, false, 2,
       2},
      {"a larger picture",
       [](auto& r) {
         r.object.SetLayer(0);
         r.transform.SetPosition({6, 0, 0});
         // Six units around 6 begin at 3, in view; the old two units would begin at 5.
         r.sprite = Picture(6, 6, std::vector<Color32>(36), 1);
       },
       true, 3, 2},
  };
  // All layers but 3, whose bit is 8.
  camera->cullingMask = {~8};
  for (auto& step : steps) {
    SCOPED_TRACE(step.name);
    step.act(renderer);
    // Visibility is judged once a frame: going off and on between two frames tells nothing, while
    // a colour without alpha still counts as seen.
    DrawFrame();
    EXPECT_EQ(renderer.IsVisible(), step.isVisible);
    EXPECT_EQ(onlooker.seen, step.seen);
    EXPECT_EQ(onlooker.unseen, step.unseen);
  }
  renderer.transform.SetPosition({20, 0, 0});
  // The square is out of view now, but a picture taken by hand tells nobody; that is left to
  // DrawFrame.
  camera->Render();
  EXPECT_TRUE(renderer.IsVisible());
  EXPECT_EQ(onlooker.unseen, 2);
}

TEST_F(DrawingTest, PhotographsAreTakenWithinTheCall) {
  auto& doll = Square({1, 0.5f, 0, 0.5f});
  Square(green, {3, 0, 0});  // in the room, not in the photograph
  auto& studio = SceneObject::Create("Studio").AddComponent<Camera>();
  studio.SetEnabled(false);
  studio.transform.SetPosition({1000, 0, -10});
  studio.size = 2;
  studio.backgroundColor = {0, 0, 0, 0};
  studio.targetTexture = Texture::Create(40, 40);

  // The doll is back at its place before a frame is drawn, so the picture has to be made inside
  // Render, not later.
  doll.transform.SetPosition({1000, 0, 0});
  studio.Render();
  doll.transform.SetPosition({});

  // 40 pixels show 4 units, so the doll covers 10 to 30: pixel 20 lies inside, pixel 2 on the
  // clear background. The colour must not come back multiplied by its alpha, which would make it
  // 0.5, 0.25, 0.
  Color32 middle = studio.targetTexture->Pixel(20, 20);
  EXPECT_TRUE(IsNear(middle, Color{1, 0.5f, 0, 0.5f})) << Say(middle);  // straight, no dark rim
  EXPECT_EQ(studio.targetTexture->Pixel(2, 20).a, 0);

  // Others that are parked there stay out of the picture.
  Square(blue, {1000, 0, -1});
  doll.transform.SetPosition({1000, 0, 0});
  // With an object given, the blue square in front of the doll is left out.
  studio.Render(doll.object);
  doll.transform.SetPosition({});
  EXPECT_TRUE(IsNear(studio.targetTexture->Pixel(20, 20), middle));

  // Shown again it looks as it did.
  auto& shown = SceneObject::Create("Photograph").AddComponent<SpriteRenderer>();
  shown.sprite = Sprite::Create(studio.targetTexture, {0, 0, 40, 40}, {0.5f, 0.5f}, 10);
  doll.SetEnabled(false);
  DrawFrame();
  ExpectAt({}, {0.5f, 0.25f, 0});
}

TEST_F(DrawingTest, ABoothsPictureIsShownInTheRoom) {
  auto& doll = Square(red, {100, 0, 0});
  auto& booth = SceneObject::Create("Booth").AddComponent<Camera>();
  booth.transform.SetPosition({100, 0, -10});
  booth.size = 1;
  // By its depth it comes after the room's camera, yet the room must show the booth's picture of
  // this very frame: the doll turns blue and is seen so at once.
  booth.depth = 1;
  auto texture = Texture::Create(20, 20);
  booth.targetTexture = texture;
  auto& screen = SceneObject::Create("Screen").AddComponent<SpriteRenderer>();
  screen.sprite = Sprite::Create(texture, {0, 0, 20, 20}, {0.5f, 0.5f}, 10);
  Square(green, {3, 0, 0});
  // Nobody has looked before.
  DrawFrame(false);
  ExpectAt({}, red);
  ExpectAt({3, 0}, green);
  doll.color = blue;
  DrawFrame(false);
  ExpectAt({}, blue);
  // It draws elsewhere by the time somebody looks.
  doll.color = white;
  DrawFrame(false);
  booth.targetTexture = nullptr;
  booth.SetEnabled(false);
  // Reading a pixel is a look as well. The texture must hold what the booth drew in the last
  // frame, though the booth no longer points to it.
  EXPECT_EQ(texture->Pixel(10, 10), Color32(white));
}

TEST_F(DrawingTest, LookingChangesNothing) {
  auto& curtain = SceneObject::Create("Curtain").AddComponent<Curtain>();
  curtain.texture = Texture::Create(4, 4);
  curtain.texture->SetPixels(std::vector<Color32>(16, red));
  Square(green);
  camera->OnRenderBegins.Add(curtain, &Curtain::Fail);
  camera->OnRenderEnds.Add(curtain, &Curtain::Fall);
  for (bool isWanted : {false, true}) {
    SCOPED_TRACE(isWanted);
    DrawFrame(isWanted);
    ExpectAt({0, 0.9f}, red);
    ExpectAt({0, -0.9f}, green);
    // Two looks were taken at this frame. Had they run the callbacks again, there would be more
    // than one fall and the curtain would hang lower.
    EXPECT_EQ(std::exchange(curtain.falls, 0), 1);
    DrawFrame(isWanted);
    ExpectAt({0, -0.9f}, red);
    EXPECT_EQ(std::exchange(curtain.falls, 0), 1);
    // Raised again, so the second pass begins as the first did.
    curtain.height = 0;
  }
  EXPECT_TRUE(Screen::Read(0, 0, -3, 5).empty());
}

TEST_F(DrawingTest, TexturesAreReadAndWritten) {
  auto texture = Texture::Create(40, 40, "Board");
  EXPECT_EQ(texture->Pixel(0, 0).a, 0);
  // Reaches from x -10 to 20 and from y 30 to 50; the part within the texture is 0 to 19 and 30 to
  // 39.
  texture->SetPixels(-10, 30, 30, 20, std::vector<Color32>(600, red));  // partly outside
  EXPECT_EQ(texture->Pixel(19, 39), Color32(red));
  EXPECT_EQ(texture->Pixel(20, 39).a, 0);
  EXPECT_EQ(texture->Pixel(90, 90).a, 0);

  auto& board = SceneObject::Create("Board").AddComponent<SpriteRenderer>();
  board.sprite = Sprite::Create(texture, {0, 0, 40, 40}, {0.5f, 0.5f}, 10);
  DrawFrame();
  ExpectAt({-1.5f, 1.5f}, red);
  // This changes the texture's own pixels; the screen goes on showing the old ones until Upload.
  texture->SetPixels(0, 30, 10, 10, std::vector<Color32>(100, green));
  DrawFrame();
  ExpectAt({-1.5f, 1.5f}, red);
  texture->Upload();
  DrawFrame();
  ExpectAt({-1.5f, 1.5f}, green);
  ExpectAt({-0.5f, 1.5f}, red);

  // Chalk and sponge: laid over what is there, and read back.
  texture->Paint({{0, 0}, {0.5f, 0}, {0.5f, 0.5f}, {0, 0.5f}}, blue);
  // Corners are fractions of the texture: 0.25 is 10 pixels, so the pixel at 10, 10 is the first
  // that stays plain blue. Half white over blue gives 0.5, 0.5, 1.
  texture->Paint({{0, 0}, {0.25f, 0}, {0.25f, 0.25f}, {0, 0.25f}}, {1, 1, 1, 0.5f});
  EXPECT_TRUE(IsNear(texture->Pixel(0, 0), Color{0.5f, 0.5f, 1})) << Say(texture->Pixel(0, 0));
  EXPECT_EQ(texture->Pixel(10, 10), Color32(blue));
  EXPECT_EQ(texture->Pixel(0, 39), Color32(green));

  auto copy = Texture::Create(20, 20);
  // Takes 20 by 20 pixels from 10, 10 and lays them at 0, 0. Blue ends at 20 in the texture, so it
  // ends at 10 in the copy.
  copy->Copy(*texture, 10, 10, 20, 20, 0, 0);
  EXPECT_EQ(copy->Pixel(9, 9), Color32(blue));
  EXPECT_EQ(copy->Pixel(10, 10).a, 0);
  Texture::Release(copy);
  EXPECT_FALSE(copy);
}

TEST_F(DrawingTest, TexturesAreStoredAsFiles) {
  auto texture = Texture::Create(16, 8);
  texture->SetPixels(0, 0, 16, 4, std::vector<Color32>(64, Color32(200, 100, 50, 128)));
  texture->SetPixels(0, 4, 16, 4, std::vector<Color32>(64, blue));
  auto other = Texture::Create(1, 1);
  ASSERT_TRUE(other->Decode(texture->EncodePng()));
  EXPECT_EQ(other->Width(), 16);
  // PNG loses nothing, so even the half clear pixels must be equal.
  EXPECT_EQ(other->Pixels(), texture->Pixels());
  ASSERT_TRUE(other->Decode(texture->EncodeJpg(95)));
  EXPECT_EQ(other->Height(), 8);
  EXPECT_NEAR(other->Pixel(8, 7).b, 255, 8);
  // JPG has no alpha, so the colour is laid over black: 200 * 128 / 255 is about 100.
  EXPECT_NEAR(other->Pixel(8, 0).r, 100, 8);  // over black

  for (std::string file : {texture->EncodePng(), texture->EncodeJpg()}) {
    // Files cut short must be refused: at each length below 40, then in steps of 7. Cuts within
    // the last 16 bytes are not tried; the end of a PNG holds no pixels.
    for (size_t length = 0; length < file.size() - 16; length += length < 40 ? 1 : 7) {
      EXPECT_FALSE(other->Decode(file.substr(0, length))) << length;
    }
  }
  EXPECT_FALSE(other->Decode("no picture"));
  // What was refused has left the texture as it was.
  EXPECT_EQ(other->Width(), 16);
}

TEST_F(DrawingTest, APictureOfAnotherSizeTakesThePlaceOfTheOldOne) {
  auto texture = Texture::Create(20, 10);
  auto& photograph = SceneObject::Create("Photograph").AddComponent<SpriteRenderer>();
  photograph.sprite = Sprite::Create(texture, {0, 0, 20, 10}, {0.5f, 0.5f}, 10);
  auto picture = Texture::Create(64, 64);
  picture->SetPixels(0, 0, 32, 64, std::vector<Color32>(32 * 64, red));
  picture->SetPixels(32, 0, 32, 64, std::vector<Color32>(32 * 64, blue));
  DrawFrame();
  // The sprite was made for 20 by 10 pixels, and its texture now has 64 by 64. It still takes 2 by
  // 1 units and shows the whole picture in them, so 0.8 above the middle there is nothing.
  ASSERT_TRUE(texture->Decode(picture->EncodePng()));
  DrawFrame();
  ExpectAt({-0.8f, 0.4f}, red);
  ExpectAt({0.8f, -0.4f}, blue);
  ExpectAt({0, 0.8f}, black);
}

TEST_F(DrawingTest, BakedPicturesLoadWhenTheyAreSeen) {
  std::string folder = testing::TempDir() + "tillory-drawing";
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder + "/content/pictures");
  std::ofstream(folder + "/content/pictures/sign.svg")
      << R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="-110 -60 220 120">)"
      << R"(<path fill="#FF0000" d="M-100 -50H0V50H-100Z"/><path fill="#0000FF" d="M0 -50H100V50H0Z"/></svg>)";
  ASSERT_TRUE(BakeContent(folder + "/baked", {folder + "/content"}).empty());
  ASSERT_TRUE(Resources::Open(folder + "/baked"));

  auto& sign = SceneObject::Create("Sign").AddComponent<SpriteRenderer>();
  sign.sprite = Resources::Load<Sprite>("sign");
  ASSERT_TRUE(sign.sprite);
  EXPECT_EQ(sign.sprite->name, "sign");
  EXPECT_EQ(sign.sprite->outlines.size(), 1u);
  // The shape takes 200 by 100 of the 220 by 120 in the viewBox, at 100 a unit; the empty rim
  // doesn't count.
  Bounds box = sign.Bounds();
  EXPECT_NEAR(box.size.x, 2, 0.05f);
  EXPECT_NEAR(box.size.y, 1, 0.05f);
  DrawFrame();
  ExpectAt({-0.5f, 0}, red);
  ExpectAt({0.5f, 0}, blue);
  ExpectAt({0, 0.8f}, black);
  auto texture = sign.sprite->texture;
  EXPECT_EQ(texture->Pixel(texture->Width() / 4, texture->Height() / 2), Color32(red));
  std::filesystem::remove_all(folder);
}

TEST_F(DrawingTest, NothingIsDrawnBehindAWallThatFillsTheView) {
  std::string folder = testing::TempDir() + "tillory-wall";
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder + "/content/pictures");
  auto write = [&](std::string name, std::string_view shape) {
    std::ofstream(folder + "/content/pictures/" + name + ".svg")
        << R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="-450 -250 900 500" overflow="hidden"><path fill="#0000FF" )"
        << shape << R"(/></svg>)";
  };
  // All three reach over the view, 9 by 5 units against 8 by 4, but the veil is half transparent
  // and the fence has a hole of one unit in its middle.
  write("wall", R"(d="M-450 -250H450V250H-450Z")");
  write("veil", R"(d="M-450 -250H450V250H-450Z" opacity=".5")");
  write("fence", R"(d="M-450 -250H450V250H-450ZM-50 -50V50H50V-50Z")");
  ASSERT_TRUE(BakeContent(folder + "/baked", {folder + "/content"}).empty());
  ASSERT_TRUE(Resources::Open(folder + "/baked"));
  Square(red);
  auto& wall = SceneObject::Create("Wall").AddComponent<SpriteRenderer>();
  wall.sortingOrder = 1;
  Painter::provesPictures = false;  // that draws all once more
  int calls = 0;
  Painter::Shared().onDrawCall = [&](auto&) { ++calls; };
  // The count begins at zero after DrawFrame, because the drawing happens in the look that
  // follows. ForgetPicture comes first, so that an unchanged scene is drawn anew.
  auto countCalls = [&] {
    Painter::Shared().ForgetPicture();
    DrawFrame();
    calls = 0;
    At({0, 0});
    return calls;
  };
  for (const char* name : {"veil", "fence", "wall"}) {
    wall.sprite = Resources::Load<Sprite>(name);
    countCalls();  // its page is read now
    // The red square and the wall make 2 calls; behind a wall without gaps the red one is spared.
    EXPECT_EQ(countCalls(), name == std::string("wall") ? 1 : 2) << name;
  }
  Square(green).sortingOrder = 2;
  EXPECT_EQ(countCalls(), 2);
  ExpectAt({0, 0}, green);
  // A little transparency is enough for the red square to be needed again.
  wall.color.a = 0.9f;
  EXPECT_EQ(countCalls(), 3);
  wall.color.a = 1;
  // Moved by 1, the wall covers -3.5 to 5.5 and leaves a strip open at the left, from -4.
  wall.transform.SetPosition({1, 0, 0});
  EXPECT_EQ(countCalls(), 3);
  // The callback refers to a local variable of this test, while the painter lives on.
  Painter::Shared().onDrawCall = nullptr;
  std::filesystem::remove_all(folder);
}

TEST_F(DrawingTest, PagesAreGivenBackByTheirBytes) {
  std::string folder = testing::TempDir() + "tillory-pages";
  std::filesystem::remove_all(folder);
  constexpr int count = 12;
  for (int i = 0; i < count; ++i) {
    // Twelve pictures with the same name in folders of their own, told apart by their path, such
    // as 3/sign.
    std::filesystem::create_directories(Text(folder, "/content/pictures/", i));
    std::ofstream(Text(folder, "/content/pictures/", i, "/sign.svg"))
        << R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -50 100 100">)"
        << R"(<path fill="#FF0000" d="M-48 -48H48V48H-48Z"/></svg>)";
  }
  ASSERT_TRUE(BakeContent(folder + "/baked", {folder + "/content"}).empty());
  ASSERT_TRUE(Resources::Open(folder + "/baked"));
  auto& sign = SceneObject::Create("Sign").AddComponent<SpriteRenderer>();
  auto showAll = [&] {
    for (int i = 0; i < count; ++i) {
      Clock::Advance(1 / 30.0);
      sign.sprite = Resources::Load<Sprite>(Text(i, "/sign"));
      DrawFrame();
      ExpectAt({0, 0}, red);
    }
    return Pictures::LoadedBytes();
  };
  // 100 by 100 pixels, the size of the viewBox, at 4 bytes: 40000 for one page.
  constexpr size_t page = 100 * 100 * 4;
  EXPECT_EQ(showAll(), count * page) << "small pages stay, however many they are";
  // Room for three pages: of the twelve shown in turn, nine must be given back.
  const size_t usual = std::exchange(Pictures::bytesToKeep, 3 * page);
  EXPECT_EQ(showAll(), 3 * page);
  Pictures::bytesToKeep = 0;
  EXPECT_EQ(showAll(), page) << "what is seen stays";
  // The limit is static and would count for later tests too.
  Pictures::bytesToKeep = usual;
  std::filesystem::remove_all(folder);
}

TEST(BakedPictures, ComeBackAsTheyWere) {
  std::string folder = testing::TempDir() + "/baked_pictures";
  std::filesystem::create_directories(folder);
  BakedPage page{64, 48, {}};
  // Plain paint, a pattern that repeats from row to row, noise, and clear pixels.
  for (int i = 0; i < 64 * 48; ++i) {
    int x = i % 64, y = i / 64;
    page.pixels.push_back(y < 10   ? Color32(red)
                          : y < 30 ? Color32(static_cast<uint8_t>(x * 4), 0, 9)
                          : y < 40 ? Color32(static_cast<uint8_t>(i * 37), static_cast<uint8_t>(i / 3), 0)
                                   : Color32(0, 0, 0, 0));
  }
  WritePage(folder, 3, page);
  EXPECT_EQ(ReadPage(folder, 3).pixels, page.pixels);
  // The noise has 640 pixels of 4 bytes and can hardly shrink. The other 2432 pixels must fit into
  // 1000 bytes in place of 9728.
  EXPECT_LT(std::filesystem::file_size(folder + "/page3"), 640 * 4 + 1000);

  BakedPicture picture{.path = "toys/ball", .number = -7, .name = "ball", .size = {20, 10}, .width = 20, .height = 10};
  picture.points = {{0, 0}, {20, 0}, {20, 10}};
  picture.triangles = {0, 1, 2};
  // An outline without points must come back as well.
  picture.outlines = {picture.points, {}};
  // Written twice, and the second is compared: it is found only if the first was read to its exact
  // end.
  WritePictures(folder, {picture, picture});
  auto read = ReadPictures(folder);
  ASSERT_EQ(read.size(), 2u);
  EXPECT_EQ(read[1].path, picture.path);
  EXPECT_EQ(read[1].outlines, picture.outlines);

  // Damaged files are no pictures, wherever they end, or when a single byte differs.
  auto isRefused = [&](const std::string& name) {
    // A refusal shows as an empty result, not as an exception.
    return name == "/page3" ? ReadPage(folder, 3).pixels.empty() : ReadPictures(folder).empty();
  };
  for (std::string name : {"/page3", "/pictures"}) {
    for (int place : {8, 50, -9, -1}) {
      std::fstream file(folder + name, std::ios::binary | std::ios::in | std::ios::out);
      file.seekg(place, place < 0 ? std::ios::end : std::ios::beg);
      const auto at = file.tellg();
      const int byte = file.get();
      file.seekp(at);
      // Flipping the lowest bit makes the byte differ, whatever it was. The flush is needed,
      // because the file is read while this stream is still open.
      file.put(static_cast<char>(byte ^ 1)).flush();
      EXPECT_TRUE(isRefused(name)) << name << place;
      file.seekp(at);
      file.put(static_cast<char>(byte)).flush();
      // Whole again, which proves that the refusal came from that one byte.
      EXPECT_FALSE(isRefused(name));
    }
    // First 5 bytes less, then half as long each time. The file isn't mended after this, so the
    // cuts must come after the changed bytes.
    for (auto size = std::filesystem::file_size(folder + name) - 5; size > 4; size /= 2) {
      std::filesystem::resize_file(folder + name, size);
      EXPECT_TRUE(isRefused(name)) << name << size;
    }
  }
  std::filesystem::remove_all(folder);
}

}
