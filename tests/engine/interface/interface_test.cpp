/*
 * Drives interface elements through running frames and finger input, then checks their rectangles,
 * pixels, events and chosen values. InterfaceTest gives each of its tests a scene with a camera
 * and a canvas; the tests fill it with MakeBox and Make, act through Tap or Touches, and let Wait
 * run the frames in which input, layout and drawing take effect. Rectangles are the exception:
 * they follow their parents within the call. ElementDiary writes down the pointer events it hears
 * as text, and tests compare that text whole, so a surplus event fails too. Two fixtures built on
 * PlayedRoom check the interface together with toys and with ready-made content.
 */
#include <gtest/gtest.h>

#include <functional>

#include "core/interface/user_interface.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/frame.h"
#include "engine/input/touches.h"
#include "engine/input/typing.h"
#include "engine/interface/canvas.h"
#include "engine/interface/dropdown.h"
#include "engine/interface/image.h"
#include "engine/interface/input_field.h"
#include "engine/interface/layout.h"
#include "engine/interface/scroll_view.h"
#include "engine/interface/slider.h"
#include "engine/interface/text.h"
#include "engine/objects/scene.h"
#include "tests/fixtures/played_room.h"
#include "tests/props/gallery_guide.h"
#include "tests/props/interface_props.h"

namespace Tillory::Test {

namespace {

// Compares x and y only: a Vector3 passed in loses its z on the way.
void ExpectNear(Vector2 a, Vector2 b, const char* what = "") {
  EXPECT_NEAR(a.x, b.x, 0.01f) << what;
  EXPECT_NEAR(a.y, b.y, 0.01f) << what;
}

// A screen of 160 by 90 pixels shows 16 by 9 units of the world and a canvas of 1600 by 900 units.
struct InterfaceTest : testing::Test {
  // Members are initialised in the order of their declaration, so this is read before the test's
  // own scene exists. The destructor puts it back because that scene dies with the fixture.
  Scene* before = &Scene::Current();
  Scene scene{"Interface"};
  Ref<Camera> camera;
  Ref<Canvas> canvas;

  InterfaceTest() {
    // Create is told no scene, so the test's own must be current before the first object is made;
    // the destructor looks for the objects among its roots.
    Scene::SetCurrent(&scene);
    Screen::SetSize(160, 90, 16);
    camera = SceneObject::Create("Camera").AddComponent<Camera>();
    // Half of the height that is shown: 2 * 4.5 = 9 units, and 9 * 160 / 90 = 16 across.
    camera->size = 4.5f;
    camera->transform.SetPosition({3, 2, -100});
    // Put together while inactive, so that its height and its raycaster are there when the canvas
    // first becomes active.
    SceneObject& sheet = SceneObject::CreateInactive("Canvas");
    canvas = sheet.AddComponent<Canvas>();
    canvas->height = 900;
    sheet.AddComponent<GraphicRaycaster>();
    sheet.SetActive(true);
  }
  ~InterfaceTest() override {
    // Touches are shared by all tests in the process. They are cancelled while the elements still
    // exist, and the frames after it let those elements hear of it before they are destroyed.
    Touches::CancelAll();
    Wait(2);
    while (!scene.Roots().empty()) DestroyNow(&scene.Roots()[0]->object);
    Scene::SetCurrent(before);
  }

  // A frame is a thirtieth of a second: Wait(60) lasts two seconds.
  void Wait(int frames) {
    while (frames-- > 0) RunFrame(1 / 30.0);
  }
  // Pixels of a place on the canvas, from its middle.
  static Vector2 At(float x, float y) { return {80 + x / 10, 45 + y / 10}; }
  // Down and up each get a frame of their own, so the elements see a finger that was pressed and
  // then one that was lifted.
  void Tap(Vector2 pixel) {
    Touches::Down(0, pixel), Wait(1);
    Touches::Up(0), Wait(1);
  }
  // Without a parent the box lies directly on the canvas, behind none of the boxes made before it.
  // Its place counts from the parent's middle until a test changes the anchors. The Image on it is
  // what gets painted and what pointers hit.
  RectTransform& MakeBox(Vector2 place, Vector2 size, Transform* parent = nullptr) {
    SceneObject& made = SceneObject::Create("Box", parent ? parent : &canvas->transform);
    RectTransform& box = made.AddComponent<Image>().Rectangle();
    box.SetSize(size);
    box.SetAnchoredPosition(place);
    return box;
  }
  // The new component shares its object with the Image of the box, so what the Image catches
  // reaches it.
  template <class T>
  T& Make(Vector2 place, Vector2 size) {
    return MakeBox(place, size).object.AddComponent<T>();
  }
};

}

// A rectangle can be told by its local position and pivot, by anchors and offsets, or by anchors
// and size. Whichever of them is set, the others must still describe the same corners.
TEST_F(InterfaceTest, AllViewsOfARectangleAgree) {
  RectTransform& parent = MakeBox({0, 0}, {400, 200});
  RectTransform& box = MakeBox({0, 0}, {50, 50}, &parent.transform);
  auto agree = [&] {
    Rect mine = box.Rect(), whole = parent.Rect();
    // The local position is where the pivot lies, and mine is measured from there; their sum is
    // the corner in the parent's own measure, which the anchors and offsets must reach by their
    // separate way.
    Vector2 low = Vector2(box.transform.LocalPosition()) + mine.Min(), size = {mine.width, mine.height};
    ExpectNear(low, whole.Min() + parent.Size() * box.AnchorMin() + box.OffsetMin(), "lower left corner");
    ExpectNear(low + size, whole.Min() + parent.Size() * box.AnchorMax() + box.OffsetMax(), "upper right corner");
    ExpectNear(size, parent.Size() * (box.AnchorMax() - box.AnchorMin()) + box.SizeDelta(), "size");
  };
  agree();
  // The changes pile up: each starts from what the ones before it left, so the order of this table
  // is part of the test.
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"anchors",
       [&] {
         // In a parent of 400 by 200 around its middle the anchors now stand at (-200, -50) and
         // (200, 0). They span 400 by 50, and the size is that span plus SizeDelta.
         box.SetAnchorMin({0, 0.25f}), box.SetAnchorMax({1, 0.5f});
       }},
      {"pivot",
       [&] {
         box.SetPivot({1, 0});
       }},
      {"place",
       [&] {
         box.SetAnchoredPosition({-5, 7});
       }},
      {"size",
       [&] {
         box.SetSizeDelta({-20, 30});
       }},
      {"lower left offset",
       [&] {
         box.SetOffsetMin({12, -3});
       }},
      {"upper right offset",
       [&] {
         box.SetOffsetMax({-8, 4});
       }},
      {"the transform",
       [&] {
         box.transform.SetPosition({1, 2, 0});
       }},
      {"the parent's size",
       [&] {
         parent.SetSize({100, 700});
       }},
      {"the parent's pivot",
       [&] {
         parent.SetPivot({0, 1});
       }},
      {"a corner", [&] { box.PinTo(PinnedTo::LowerRight); }},
  };
  for (auto& [name, change] : changes) {
    SCOPED_TRACE(name);
    change();
    agree();
  }
  box.SetOffsetMin({12, -3});
  ExpectNear(box.OffsetMin(), {12, -3});
  // EXPECT_NEAR fails on a NaN, so agree can only pass here if the NaN was kept out of the
  // rectangle.
  box.SetSizeDelta({NAN, 1});
  agree();
}

TEST_F(InterfaceTest, ElementsFollowTheirParentsWithinTheCall) {
  RectTransform& panel = MakeBox({0, 0}, {400, 200});
  RectTransform& corner = MakeBox({0, 0}, {40, 40}, &panel.transform);
  corner.PinTo(PinnedTo::UpperRight);
  corner.SetAnchoredPosition({-10, -10});
  RectTransform& filling = MakeBox({0, 0}, {0, 0}, &corner.transform);
  filling.PinTo(PinnedTo::Fill);
  // The parent's corner is at (200, 100), and 10 less each way gives (190, 90). At 600 by 300 the
  // corner is at (300, 150), which gives (290, 140) below. No frame runs in between.
  ExpectNear(corner.transform.LocalPosition(), {190, 90});
  panel.SetSize({600, 300});
  ExpectNear(corner.transform.LocalPosition(), {290, 140});
  corner.SetSize({60, 20});
  ExpectNear(filling.Size(), {60, 20});

  // Another parent: with the place in the world, or with its distance from the corner.
  RectTransform& other = MakeBox({100, 0}, {200, 100});
  // By default SetParent keeps the place in the world and leaves the anchored position to change.
  Vector3 world = corner.transform.Position();
  corner.transform.SetParent(&other.transform);
  ExpectNear(corner.transform.Position(), world);
  corner.transform.SetParent(&panel.transform, false);
  // The move before has left an anchored position that depends on the world, so a known one is set
  // before the next move is to carry it along.
  corner.SetAnchoredPosition({-10, -10});
  corner.transform.SetParent(&other.transform, false);
  ExpectNear(corner.AnchoredPosition(), {-10, -10});
  // The new parent is 200 by 100, so its corner is at (100, 50), less 10 each way.
  ExpectNear(corner.transform.LocalPosition(), {90, 40});
  auto& copy = Copy(corner, &panel.transform);
  // The copy takes its anchored position along into the panel of 600 by 300, and its child comes
  // with it, still filling it.
  ExpectNear(copy.transform.LocalPosition(), {290, 140});
  ExpectNear(copy.transform.Child(0).object.GetComponent<RectTransform>()->Size(), {60, 20});
}

TEST_F(InterfaceTest, ARectangleIsSavedInTheOrderOfItsRecord) {
  std::string names;
  // Collects the names of the saved fields in the order in which the class lists them. A field
  // added, dropped or moved changes the text, and with it the form in which rectangles are saved.
  for (const FieldInfo* field : ClassInfo::Of<RectTransform>().allFields) {
    if (field->saved) names += std::string(field->name) + " ";
  }
  EXPECT_EQ(names,
            "anchorMin anchorMax anchoredPosition3D anchoredPosition sizeDelta pivot offsetMin offsetMax localPosition "
            "localRotation localScale ");
  EXPECT_TRUE(ClassInfo::Of<RectTransform>().saved);
  EXPECT_FALSE(ClassInfo::Of<Button>().saved);
}

TEST_F(InterfaceTest, ACanvasFillsWhatItsCameraShows) {
  RectTransform& box = MakeBox({0, 0}, {100, 100});
  box.PinTo(PinnedTo::UpperRight);
  Wait(1);
  // The camera stands at (3, 2) and shows 8 units to the right and 4.5 upwards, hence (11, 6.5).
  // With size 9 around (0, 0) it becomes (16, 9).
  ExpectNear(box.WorldBounds().Max(), {11, 6.5f});
  camera->size = 9;
  camera->transform.SetPosition({0, 0, -100});
  Wait(1);
  ExpectNear(box.WorldBounds().Max(), {16, 9});
  Screen::SetSize(90, 90, 16);
  Wait(1);
  ExpectNear(box.WorldBounds().Max(), {9, 9});
  // A canvas 900 high would be only 900 wide on a square screen. It grows to 900 * 4 / 3 = 1200
  // instead, so 18 units of the world hold 1200 of the canvas, and 100 of those measure 1.5.
  ExpectNear(box.WorldBounds().size, {1.5f, 1.5f}, "all is smaller, so that as much fits in as at 4:3");
}

TEST_F(InterfaceTest, LaterElementsLieOnTopAndTheWorldsOwnOverTheCanvas) {
  // Reads the one pixel under a place on the canvas, as red, green and blue; alpha is left out.
  auto colorAt = [&](float x, float y) {
    Vector2 pixel = At(x, y);
    Color32 c = Screen::Read(static_cast<int>(pixel.x), static_cast<int>(pixel.y), 1, 1)[0];
    return Text(int{c.r}, " ", int{c.g}, " ", int{c.b});
  };
  auto paint = [](RectTransform& box, const Color& color) { box.GetComponent<Image>()->color = color; };
  RectTransform& low = MakeBox({0, 0}, {400, 400});
  paint(low, {1, 0, 0});
  paint(MakeBox({100, 0}, {200, 100}, &low.transform), {0, 1, 0});
  RectTransform& high = MakeBox({200, 0}, {200, 50});
  paint(high, {0, 0, 1});
  // A heart that flies to the low one's place is drawn over it.
  auto& heart = SceneObject::Create("Heart").AddComponent<SpriteRenderer>();
  auto texture = Texture::Create(8, 8);
  texture->SetPixels(std::vector<Color32>(64));
  // Eight pixels at 8 to the unit make a heart one world unit wide, which is 100 units of the
  // canvas. Moved by -1 it covers x from -150 to -50, clear of the green box.
  heart.sprite = Sprite::Create(texture, {0, 0, 8, 8}, {0.5f, 0.5f}, 8);
  heart.SetSortingLayerName("S_DRAGGABLE");
  Wait(1);
  heart.transform.SetPosition(low.transform.Position() + Vector3{-1, 0, 0});
  Wait(1);
  // Red fills 200 units each way, green covers x from 0 to 200 and blue x from 100 to 300. At 150
  // all three overlap, and blue, the last sibling, wins.
  EXPECT_EQ(colorAt(0, 150), "255 0 0");
  EXPECT_EQ(colorAt(50, 0), "0 255 0");
  EXPECT_EQ(colorAt(150, 0), "0 0 255");
  EXPECT_EQ(colorAt(-100, 0), "255 255 255");
  // As the first sibling the blue box is drawn before the red one, so green shows at 150 from now
  // on.
  high.transform.SetFirstSibling();
  auto& part = *low.GetComponent<Image>();
  // Three quarters of 400 are 300, counted from the lower edge at -200: the red ends at 100,
  // between the two places read below.
  part.fillAmount = 0.75f, part.fillFrom = FillFrom::Below;
  Wait(1);
  EXPECT_EQ(colorAt(150, 0), "0 255 0");
  EXPECT_EQ(colorAt(0, 95), "255 0 0");
  EXPECT_EQ(colorAt(0, 110), "0 0 0");

  // What a scroll view doesn't show can't be touched either.
  auto& view = Make<ScrollView>({-500, 0}, {200, 200});
  RectTransform& content = MakeBox({0, 0}, {600, 600}, &view.transform);
  paint(content, {0, 0, 1});
  view.content = content;
  Wait(1);
  // The content is 600 high but the view only 200, so it is cut off at 100. The fingers below test
  // the same edge as the colours.
  EXPECT_EQ(colorAt(-500, 90), "0 0 255");
  EXPECT_EQ(colorAt(-500, 110), "0 0 0");
  Touches::Down(0, At(-500, 110));
  Touches::Down(1, At(-500, 90));
  Wait(1);
  EXPECT_FALSE(Touches::IsOverInterface(0));
  EXPECT_TRUE(Touches::IsOverInterface(1));
}

TEST_F(InterfaceTest, OnlyWhatIsThereTakesPointers) {
  RectTransform& box = MakeBox({0, 0}, {400, 400});
  auto& diary = box.object.AddComponent<ElementDiary>();
  Image& image = *box.GetComponent<Image>();
  // Each change is called with true to make the state and with false to undo it, so every case
  // starts from the same working box. Only a clear colour still takes pointers.
  const std::tuple<const char*, bool, std::function<void(bool)>> cases[] = {
      {"clear", true, [&](bool on) { image.color.a = on ? 0 : 1.f; }},
      {"inactive", false, [&](bool on) { box.object.SetActive(!on); }},
      {"switched off", false, [&](bool on) { image.SetEnabled(!on); }},
      {"no target", false, [&](bool on) { image.takesPointers = !on; }},
      {"canvas off", false, [&](bool on) { canvas->SetEnabled(!on); }},
      {"caster off", false, [&](bool on) { canvas->GetComponent<GraphicRaycaster>()->SetEnabled(!on); }},
      {"without size", false,
       [&](bool on) {
         // One side of no length is enough, even though the other keeps its 400.
         box.SetSize(on ? Vector2{0, 400} : Vector2{400, 400});
       }},
      {"shrunk to nothing", false,
       [&](bool on) {
         box.transform.SetLocalScale(on ? Vector3{} : Vector3{1, 1, 1});
       }},
  };
  for (auto& [name, takes, change] : cases) {
    SCOPED_TRACE(name);
    change(true);
    Touches::Down(0, At(50, 50)), Wait(1);
    EXPECT_EQ(Touches::IsOverInterface(0), takes);
    Touches::Up(0), Wait(2);
    // Emptying the diary while reading it keeps the events of one case out of the next.
    EXPECT_EQ(std::exchange(diary.text, ""), takes ? "down 0; up 0; click 0; " : "");
    change(false);
  }
}

TEST_F(InterfaceTest, FingersPressLeaveAndClick) {
  auto& diary = Make<ElementDiary>({0, 0}, {400, 400});
  MakeBox({0, 0}, {100, 100}, &diary.transform);  // a picture on it
  RectTransform& beside = MakeBox({500, 0}, {400, 400});
  // A click needs both press and release on the element. Coming back writes nothing, leaving does;
  // and a finger that was pressed elsewhere stays unheard even when it is lifted here. The press
  // at (0, 0) lands on the small picture and is passed up to its parent.
  const std::tuple<const char*, std::vector<Vector2>, const char*> cases[] = {
      {"tap", {At(0, 0)}, "down 0; up 0; click 0; "},
      {"away and back", {At(0, 0), At(500, 0), At(150, 0)}, "down 0; exit 0; up 0; click 0; "},
      {"away", {At(0, 0), At(500, 0)}, "down 0; exit 0; up 0; "},
      {"from elsewhere", {At(500, 0), At(0, 0)}, ""},
  };
  for (auto& [name, way, heard] : cases) {
    SCOPED_TRACE(name);
    Touches::Down(0, way[0]), Wait(1);
    for (Vector2 place : way) Touches::Move(0, place), Wait(1);
    Touches::Up(0), Wait(2);
    EXPECT_EQ(std::exchange(diary.text, ""), heard);
  }
  // Two fingers, the mouse, and a pause that takes the finger away.
  Touches::Down(5, At(500, 0)), Touches::Down(6, At(0, 0)), Wait(1);
  // Cancelling ends the press with an up but without a click. The finger with id 6 is heard as 1,
  // being the second one down, while the mouse keeps its -1.
  Touches::CancelAll(), Wait(2);
  Touches::Down(Touches::mouse, At(0, 0)), Wait(1), Touches::Up(Touches::mouse), Wait(2);
  EXPECT_EQ(diary.text, "down 1; up 1; down -1; up -1; click -1; ");
  beside.object.SetActive(false);
}

TEST_F(InterfaceTest, TheTapThatClosesAWindowEndsThere) {
  auto& diary = Make<ElementDiary>({0, 0}, {400, 400});
  // The press destroys the canvas and diary with it, so diary may not be used after the first
  // frame.
  diary.closesAtPress = true;
  Touches::Down(0, At(0, 0)), Wait(1);
  EXPECT_FALSE(canvas);
  // The touch still counts as over the interface in the frame that destroyed its target, so that
  // whatever asks later in that frame doesn't take the same tap for its own.
  EXPECT_TRUE(Touches::IsOverInterface(0));
  Wait(1);
  EXPECT_FALSE(Touches::IsOverInterface(0));
}

TEST_F(InterfaceTest, WhatOpensUnderAFingerCountsFromTheNextFrameOn) {
  MakeBox({0, 0}, {400, 400});
  canvas->SetEnabled(false);
  Touches::Down(0, At(0, 0)), Wait(1);
  canvas->SetEnabled(true);
  // Enabling the canvas doesn't change the answer for a finger at once; it is worked out anew when
  // a frame runs.
  EXPECT_FALSE(Touches::IsOverInterface(0));
  Wait(1);
  EXPECT_TRUE(Touches::IsOverInterface(0));
}

TEST_F(InterfaceTest, SmallButtonsAreAsLargeAsAFinger) {
  // 9 millimetres are 5.7 pixels here, or 57 units.
  MakeBox({0, 0}, {400, 400});
  auto& small = Make<ElementDiary>({0, 0}, {10, 10});
  auto& next = Make<ElementDiary>({40, 0}, {10, 10});
  // A button of 10 units reaches 57 / 2 = 28.5 from its middle, so 25 hits and 35 misses. At 24
  // both buttons are in reach; it is 24 from the first and 16 from the second, and the nearer one
  // gets the tap.
  Tap(At(0, 25));
  Tap(At(24, 0));
  Tap(At(0, 35));
  EXPECT_EQ(small.text, "down 0; up 0; click 0; ");
  EXPECT_EQ(next.text, "down 0; up 0; click 0; ");
  // Not through what covers them.
  MakeBox({0, 0}, {400, 400}).object.AddComponent<ElementDiary>();
  Tap(At(0, 0));
  EXPECT_EQ(small.text, "down 0; up 0; click 0; ");
}

TEST_F(InterfaceTest, LayoutsPutTheirElementsInOrder) {
  // Layouts take effect in a frame, so one runs before the places are read. Inactive children are
  // listed too.
  auto places = [&](LayoutGroup& group) {
    Wait(1);
    std::string text;
    for (Transform* child : group.transform.Children()) {
      Vector2 at = child->LocalPosition();
      text += Text(std::lround(at.x), ",", std::lround(at.y), " ");
    }
    return text;
  };
  auto fill = [&](LayoutGroup& group) {
    for (float size : {20.f, 40.f, 20.f}) MakeBox({0, 0}, {size, size}, &group.transform);
    // An inactive child must take no room and stay where it is: it is the \"0,0\" that ends each
    // expected text.
    MakeBox({0, 0}, {500, 500}, &group.transform).object.SetActive(false);
  };
  auto& row = Make<HorizontalLayout>({0, 0}, {200, 100});
  fill(row);
  row.spacing = 10;
  row.padding = {.left = 5, .top = 5};
  // From the left edge at -100: 5 of padding and half of 20 give -85, then 10 of spacing and half
  // of 40 lead to -45. The tops line up at 50 - 5 = 45, so the middles are at 35, 25 and 35.
  EXPECT_EQ(places(row), "-85,35 -45,25 -5,35 0,0 ");
  row.alignment = TextAnchor::MiddleCenter;
  row.padding = {};
  // The row is 20 + 40 + 20 + 2 * 10 = 100 long and begins at -50. With the wish for 60 it is 120
  // long and begins at -60.
  EXPECT_EQ(places(row), "-40,0 0,0 40,0 0,0 ");
  auto& wish = row.transform.Child(1).object.AddComponent<LayoutElement>();
  wish.preferredWidth = 60;
  EXPECT_EQ(places(row), "-50,0 0,0 50,0 0,0 ");

  auto& column = Make<VerticalLayout>({0, 0}, {100, 10});
  fill(column);
  column.fitsContent = true;
  column.alignment = TextAnchor::UpperCenter;
  // Fitted to its content the column is 20 + 40 + 20 = 80 high instead of 10, and the places count
  // from that new height.
  EXPECT_EQ(places(column), "0,30 0,0 0,-30 0,0 ");
  EXPECT_EQ(column.Rectangle().Size(), (Vector2{100, 80}));

  auto& grid = Make<GridLayout>({0, 0}, {100, 100});
  fill(grid);
  grid.cellSize = {30, 30};
  grid.columns = 2;
  // Cells are 30 by 30 whatever the size of the elements: the first middle is at -50 + 15 = -35,
  // the next 30 further.
  EXPECT_EQ(places(grid), "-35,35 -5,35 -35,5 0,0 ");
  grid.columns = 0;  // three have room
  EXPECT_EQ(places(grid), "-35,35 -5,35 25,35 0,0 ");
}

TEST_F(InterfaceTest, AListIsScrolledNotPressed) {
  auto& view = Make<ScrollView>({0, 0}, {400, 400});
  view.horizontal = false;
  RectTransform& content = MakeBox({0, 0}, {400, 1000}, &view.transform);
  view.content = content;
  auto& diary = MakeBox({0, 0}, {400, 1000}, &content.transform).object.AddComponent<ElementDiary>();
  view.SetNormalizedPosition({0, 1});
  // At 1 the upper ends meet: 200 for the view less 500 for half the content is -300.
  ExpectNear(content.transform.LocalPosition(), {0, -300});
  ExpectNear(view.NormalizedPosition(), {0, 1});

  Touches::Down(0, At(0, -100)), Wait(1);
  Touches::Move(0, At(0, -98)), Wait(1);
  EXPECT_EQ(content.transform.LocalPosition().y, -300) << "still a tap";
  // Once the finger has moved far enough the list takes it over: the press ends without a click.
  // Its 90 units sideways do nothing because horizontal is off.
  for (float y : {-50.f, 0.f, 50.f}) Touches::Move(0, At(90, y)), Wait(1);
  EXPECT_EQ(diary.text, "down 0; up 0; ");
  // The list follows from -98, the last place that still counted as a tap: -300 + (50 + 98) =
  // -152.
  EXPECT_NEAR(content.transform.LocalPosition().y, -152, 1);
  EXPECT_NEAR(content.transform.LocalPosition().x, 0, 0.01f);
  Touches::Up(0), Wait(2);
  float gliding = content.transform.LocalPosition().y;
  // The list keeps moving after the finger has gone, so it is already past where it was let go.
  EXPECT_GT(gliding, -151);
  Wait(60);
  EXPECT_GT(content.transform.LocalPosition().y, gliding);
  EXPECT_EQ(diary.text, "down 0; up 0; ");

  // Pulled beyond its end it comes back; one that is clamped never goes there.
  for (auto movement : {ScrollMovement::Elastic, ScrollMovement::Clamped}) {
    view.movementType = movement;
    view.SetNormalizedPosition({0, 1});
    Touches::Down(0, At(0, 100)), Wait(1);
    for (float y : {50.f, 0.f, -50.f, -50.f}) Touches::Move(0, At(0, y)), Wait(1);
    // Pulled down from its upper end, the content passes -300 only if the movement is elastic. The
    // single unit beyond leaves room for rounding.
    EXPECT_EQ(content.transform.LocalPosition().y < -301, movement == ScrollMovement::Elastic);
    Touches::Up(0), Wait(60);
    EXPECT_NEAR(content.transform.LocalPosition().y, -300, 0.1f);
  }
}

TEST_F(InterfaceTest, ControlsTellWhatWasChosen) {
  std::string heard;
  // The listeners below capture nothing, and a lambda may use a static without capturing it. The
  // pointer is set on each run because heard lives only as long as the test.
  static std::string* all;
  all = &heard;
  auto& target = SceneObject::Create("Target").AddComponent<ElementDiary>();

  auto& button = Make<Button>({-600, 0}, {200, 200});
  button.OnPressed.Add([](Button&) { *all += "pressed "; });
  button.OnClicked.Add([](Button&) { *all += "clicked "; });
  button.calls = {{target.object, "SetEnabled", "false"}};
  Tap(At(-600, 0));
  button.SetInteractable(false);
  Tap(At(-600, 0));
  // One pair only: the second tap met a button that was no longer interactable.
  EXPECT_EQ(std::exchange(heard, ""), "pressed clicked ");

  auto& toggle = Make<Toggle>({-300, 0}, {200, 200});
  toggle.OnChanged.Add([](Toggle& toggle) { *all += toggle.IsOn() ? "on " : "off "; });
  Tap(At(-300, 0));
  Tap(At(-300, 0));
  // The second tap has switched it off already, and setting the same value again tells nobody.
  toggle.SetOn(false);
  EXPECT_EQ(std::exchange(heard, ""), "on off ");

  auto& slider = Make<Slider>({100, 0}, {400, 100});
  slider.maxValue = 10;
  slider.wholeNumbers = true;
  slider.OnChanged.Add([](Slider& slider) { *all += Text(slider.Value(), " "); });
  Touches::Down(0, At(20, 0)), Wait(1);
  for (float x : {22.f, 140.f, 900.f}) Touches::Move(0, At(x, 300)), Wait(1);
  Touches::Up(0), Wait(1);
  slider.SetValue(-4);
  // The slider runs from -100 to 300, so 20 is 120 / 400 of the way, or 3. At 22 it rounds to 3
  // again and stays silent; 900 is held at 10 and -4 at 0. The finger keeps its hold though it is
  // far above the slider.
  EXPECT_EQ(std::exchange(heard, ""), "3 6 10 0 ");

  auto& choice = Make<Dropdown>({500, 300}, {200, 60});
  choice.options = {"one", "two", "three"};
  choice.OnChanged.Add([](Dropdown& choice) { *all += choice.options[static_cast<size_t>(choice.Value())] + " "; });
  Tap(At(500, 300));
  Tap(At(500, 180));  // the second in the list below it
  Tap(At(500, 300));
  // Closes the list without choosing, so nothing is added to what was heard.
  Tap(At(-500, -300));  // beside it
  Wait(1);
  EXPECT_FALSE(SceneObject::Find("Options"));
  EXPECT_EQ(std::exchange(heard, ""), "two ");

  auto& line = Make<InputField>({500, -300}, {200, 60});
  line.OnEndEdit.Add([](InputField& line) { *all += line.Content() + "! "; });
  Typing::Add("nobody listens");
  Tap(At(500, -300));
  line.characterLimit = 4;
  // The fourth character is taken away again by \\b, as a whole although it is several bytes long,
  // which leaves room for the x. The limit counts characters: the result has four of them in five
  // bytes.
  Typing::Add("Zoë犬\bx");
  Wait(1);
  EXPECT_EQ(line.Content(), "Zoëx");
  // A tap elsewhere ends the editing and tells the listeners once; what is typed afterwards
  // reaches no field, just like the text before the first tap.
  Tap(At(-500, -300));
  Typing::Add("more");
  Wait(1);
  EXPECT_EQ(std::exchange(heard, ""), "Zoëx! ");
}

TEST_F(InterfaceTest, AllInterfacesHideAtOnceAndComeBackAsTheyWere) {
  auto& sheet = canvas->object.AddComponent<TYUserInterface>();
  auto& dark = SceneObject::Create("Dark").AddComponent<TYUserInterface>();
  auto& darkCanvas = dark.object.AddComponent<Canvas>();
  darkCanvas.SetEnabled(false);
  auto& plain = SceneObject::Create("Plain").AddComponent<TYUserInterface>();
  auto& mine = SceneObject::Create("Mine").AddComponent<TYUserInterface>();
  // With a canvas only the canvas and its raycaster are switched off and the object stays active;
  // without one the object itself is made inactive. The one passed in is spared.
  auto hidden = TYUserInterface::HideAll(&mine);
  EXPECT_FALSE(canvas->IsEnabled() || canvas->GetComponent<GraphicRaycaster>()->IsEnabled());
  EXPECT_TRUE(sheet.Active() && dark.Active() && mine.Active());
  EXPECT_FALSE(plain.Active());
  // Brings back only what HideAll put on its list. The dark canvas was off before, so it isn't
  // there and stays off.
  TYUserInterface::Show(hidden);
  EXPECT_TRUE(canvas->IsEnabled() && canvas->GetComponent<GraphicRaycaster>()->IsEnabled() && plain.Active());
  EXPECT_FALSE(darkCanvas.IsEnabled());
}

struct InterfaceInPlay : PlayedRoom {
  using PlayedRoom::PlayedRoom;
};

TEST_F(InterfaceInPlay, TheTapThatClosesAWindowDoesNotReachTheToyBehind) {
  // The window comes first: its pass must leave the ball lying where the second pass can pick it
  // up.
  for (bool hasWindow : {true, false}) {
    if (hasWindow) {
      SceneObject& sheet = SceneObject::Create("Window");
      sheet.AddComponent<Canvas>();
      sheet.AddComponent<GraphicRaycaster>();
      sheet.AddComponent<Image>();
      sheet.AddComponent<ElementDiary>().closesAtPress = true;
    }
    Down(0, At(0, 1.5f));
    EXPECT_FALSE(SceneObject::Find("Window"));
    Move(0, At(0, 3)), Wait(10);
    // Without a window the ball follows the finger up to 3; with one, the rest of that touch must
    // not move it, even though the window is gone.
    EXPECT_EQ(SceneObject::Find("Ball")->transform.Position().y > 2.5f, !hasWindow);
    Up(0), Wait(30);
  }
}

struct InterfaceOfGallery : PlayedRoom {
  InterfaceOfGallery() : PlayedRoom(1600, 900, "gallery") {}
};

TEST_F(InterfaceOfGallery, ContentWiresButtonsAndControls) {
  Call(*SceneObject::FindPath("Guide")->GetComponent<GalleryGuide>(), "Show", *SceneObject::FindPath("Interface"));
  Wait(3);
  SceneObject& window = *SceneObject::FindPath("Interface/Window");
  // Goes from the element's middle in the world to the pixel the camera shows it at, so the taps
  // hold wherever the content places its elements.
  auto tap = [&](std::string_view path) {
    auto& element = *SceneObject::FindPath(Text("Interface/", path))->GetComponent<RectTransform>();
    Tap(Camera::Main()->WorldToScreen(element.WorldCenter()));
  };
  tap("Board/Open");
  EXPECT_TRUE(window.IsActive());
  tap("Board/Switch");  // behind the window
  tap("Window/Board/Close");
  EXPECT_FALSE(window.IsActive());
  auto& control = *SceneObject::FindPath("Interface/Board/Switch")->GetComponent<Toggle>();
  // Still on, because the window took the tap that was aimed at the switch behind it.
  EXPECT_TRUE(control.IsOn());
  tap("Board/Switch");
  EXPECT_FALSE(control.IsOn() || control.mark->IsEnabled());
}

}
