/*
 * Checks the way of input from window events to touches, and from touches to the colliders beneath
 * them. The tests report what fingers do under the system's own finger numbers, let BeginFrame
 * take it up, and compare what is then listed or noted with short texts. The touch state is static
 * and shared, so each test clears it before its first touch, and an interface test or a scene set
 * by a test is taken back at its end. Places are in pixels from the lower left corner.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <sstream>

#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/input/pointer_notices.h"
#include "engine/input/touches.h"
#include "engine/input/window_events.h"
#include "engine/objects/scene.h"
#include "engine/physics/collider.h"
#include "tests/props/pointer_props.h"

namespace Tillory {

// "0 began (10,20); 1 moved (5,5) by (1,0)"
static std::string ShowTouches() {
  // Indexed by the number of the phase, so the order has to match that of the enum.
  static const char* phases[] = {"began", "moved", "still", "ended", "cancelled"};
  std::string text;
  for (const Touch& touch : Touches::All()) {
    char line[100];
    std::snprintf(line, sizeof line, "%s%d %s (%g,%g)", text.empty() ? "" : "; ", touch.fingerId,
                  phases[static_cast<int>(touch.phase)], touch.position.x, touch.position.y);
    text += line;
    if (touch.delta == Vector2()) continue;
    std::snprintf(line, sizeof line, " by (%g,%g)", touch.delta.x, touch.delta.y);
    text += line;
  }
  return text;
}

static void StartAfresh() {
  Touches::SetMultiTouch(true);
  Touches::SetInterfaceTest(nullptr);
  Touches::CancelAll();
  // A cancelled touch is listed for one frame and gone in the next, so a single frame would leave
  // it in the list.
  for (int i = 0; i < 3; ++i) Touches::BeginFrame();
}

// "down FINGER X Y", "move FINGER X Y", "up FINGER", "pause", "single", "multi", one after the other.
static void Happen(const std::string& text) {
  // All that stands in one text happens before the next BeginFrame, and so within one frame.
  std::istringstream words(text);
  for (std::string word; words >> word;) {
    int finger = 0;
    Vector2 position;
    if (word == "down" || word == "move" || word == "up") words >> finger;
    if (word == "down" || word == "move") words >> position.x >> position.y;
    if (word == "down") Touches::Down(finger, position);
    if (word == "move") Touches::Move(finger, position);
    if (word == "up") Touches::Up(finger);
    if (word == "pause") Touches::CancelAll();
    if (word == "single" || word == "multi") Touches::SetMultiTouch(word == "multi");
  }
}

TEST(Touches, ShowWhatHappenedFrameByFrame) {
  struct Frame {
    const char* happens;
    const char* list;
  };
  // A touch shows one phase a frame: a finger that goes down and up at once begins in one frame
  // and ends in the next, and its second tap waits behind that. Moves within a frame are added up:
  // from (10,20) to (13,24) is by (3,4). A finger that was refused or cancelled stays ignored, its
  // moves and its up too, until it goes down again. Numbers are reused from 0, yet the list goes
  // by age, so a later 0 stands behind 1.
  const std::pair<const char*, std::vector<Frame>> cases[] = {
      {"A drag",
       {{"down 70 10 20", "0 began (10,20)"},
        {"move 70 12 20 move 70 13 24", "0 moved (13,24) by (3,4)"},
        {"", "0 still (13,24)"},
        {"move 70 14 24 up 70", "0 ended (14,24) by (1,0)"},
        {"", ""}}},
      {"Two taps between two frames",
       {{"down 5 1 1 up 5 down 5 2 2 up 5", "0 began (1,1)"},
        {"", "0 ended (1,1)"},
        {"", "0 began (2,2)"},
        {"", "0 ended (2,2)"},
        {"", ""}}},
      {"The smallest free number, in order of beginning",
       {{"down 8 8 0 down 9 9 0", "0 began (8,0); 1 began (9,0)"},
        {"up 8", "0 ended (8,0); 1 still (9,0)"},
        {"down 7 7 0", "1 still (9,0); 0 began (7,0)"}}},
      {"Without multi-touch the first finger is the only one",
       {{"down 1 1 0 down 2 2 0", "0 began (1,0); 1 began (2,0)"},
        {"single", "0 still (1,0); 1 cancelled (2,0)"},
        {"down 3 3 0 move 2 5 0", "0 still (1,0)"},
        {"up 1 down 4 4 0", "0 ended (1,0)"},
        {"multi move 3 6 0 up 3", "0 began (4,0)"},
        {"down 3 3 0", "0 still (4,0); 1 began (3,0)"}}},
      {"A pause cancels all, and what is down then is gone",
       {{"down 1 1 0", "0 began (1,0)"},
        {"down 2 2 0 pause move 1 9 9 up 2", "0 cancelled (1,0)"},
        {"move 1 9 9 up 1", ""},
        {"down 1 3 0", "0 began (3,0)"}}},
  };
  for (const auto& [name, frames] : cases) {
    SCOPED_TRACE(name);
    StartAfresh();
    for (const Frame& frame : frames) {
      Happen(frame.happens);
      Touches::BeginFrame();
      EXPECT_EQ(ShowTouches(), frame.list);
    }
  }
}

TEST(Touches, ThePointerIsTheMouseOrTheFirstFinger) {
  StartAfresh();
  Touches::Move(Touches::mouse, {100, 50});
  Touches::BeginFrame();
  Touches::Move(Touches::mouse, {140, 50});
  Touches::BeginFrame();
  EXPECT_EQ(Touches::Pointer(), Vector2(140, 50));
  // 40 pixels give 2, so 20 pixels count as 1. The first move only set the place to start from.
  EXPECT_FLOAT_EQ(Touches::PointerAxis(), 2);

  Touches::Down(3, {400, 60});
  Touches::BeginFrame();
  EXPECT_EQ(Touches::Pointer(), Vector2(400, 60));
  // The pointer jumps from the mouse to the finger, but the jump does not count as movement.
  EXPECT_EQ(Touches::PointerAxis(), 0);
  Touches::Move(3, {380, 60});
  Touches::Up(3);
  Touches::BeginFrame();
  EXPECT_FLOAT_EQ(Touches::PointerAxis(), -1);
  Touches::BeginFrame();
  EXPECT_EQ(Touches::Pointer(), Vector2(380, 60));
  EXPECT_EQ(Touches::PointerAxis(), 0);
}

TEST(Touches, TheInterfaceIsAskedInTheFrameOfTheTouch) {
  StartAfresh();
  EXPECT_FALSE(Touches::IsOverInterface(0));
  // The test is asked with the touch's number, here 0, and not with Touches::mouse.
  Touches::SetInterfaceTest([](int finger, Vector2 position) { return finger == 0 && position.x > 100; });
  Touches::Down(Touches::mouse, {150, 0});
  Touches::BeginFrame();
  EXPECT_TRUE(Touches::IsOverInterface(0));
  EXPECT_TRUE(Touches::IsOverInterface(-1));
  EXPECT_FALSE(Touches::IsOverInterface(1));
  Touches::SetInterfaceTest(nullptr);
}

TEST(Touches, PressTheFrontMostColliderThatListens) {
  Scene scene{"Test"}, *before = &Scene::Current();
  Scene::SetCurrent(&scene);
  Screen::SetSize(800, 400, 160);
  // A size of 2 shows 4 units over 400 pixels, so 100 pixels are one unit and (400, 200) is the
  // middle: x = 700 is 3, and x = 100 is -3.
  SceneObject::Create("Camera").AddComponent<Camera>().size = 2;
  auto make = [](const char* name, Vector3 place) -> SceneObject& {
    SceneObject& made = SceneObject::Create(name);
    made.transform.SetPosition(place);
    made.AddComponent<BoxCollider>();
    return made;
  };
  auto& back = make("Back", {0, 0, 2}).AddComponent<Tillory::Test::PointerDiary>();
  auto& front = make("Front", {0, 0, 1}).AddComponent<Tillory::Test::PointerDiary>();
  // It lies in front of the others but has no diary, so presses have to go through it to Front.
  make("Glass", {0, 0, 0});
  auto& aside = make("Aside", {-3, 0, 0}).AddComponent<Tillory::Test::PointerDiary>();

  struct Case {
    const char* what;
    std::vector<const char*> happens;
    const char *front, *aside;
  };
  // A release goes to the thing that its own finger pressed, wherever that finger is by then, and
  // carries the place of the finger.
  for (const Case& test : {Case{"it is let go elsewhere",
                                {"down 5 400 200", "move 5 700 200", "up 5"},
                                "pressed at 0; released at 3; ",
                                ""},
                           {"one finger after the other",
                            {"down 5 400 200", "up 5 down 6 400 200", "up 6"},
                            "pressed at 0; released at 0; pressed at 0; released at 0; ",
                            ""},
                           {"a thumb rests on the glass",
                            {"down 5 700 10", "down 6 400 200", "up 6"},
                            "pressed at 0; released at 0; ",
                            ""},
                           {"two hands",
                            {"down 5 400 200", "down 6 100 200", "move 5 500 200 move 6 200 200", "up 5", "up 6"},
                            "pressed at 0; released at 1; ",
                            "pressed at -3; released at -2; "},
                           {"two fingers on one thing",
                            {"down 5 400 200", "down 6 400 200 move 5 700 200", "up 5", "up 6"},
                            "pressed at 0; pressed at 0; released at 3; released at 0; ",
                            ""}}) {
    StartAfresh();
    // Comes after StartAfresh, so that nothing written while old touches are cancelled is counted.
    front.text = aside.text = "";
    for (const char* happens : test.happens) {
      Happen(happens);
      Touches::BeginFrame();
    }
    EXPECT_EQ(front.text, test.front) << test.what;
    EXPECT_EQ(aside.text, test.aside) << test.what;
  }
  StartAfresh();
  Happen("down 5 100 200 down 6 400 200");
  Touches::BeginFrame();
  ASSERT_TRUE(FindPressing(front.object) && FindPressing(aside.object));
  EXPECT_EQ(FindPressing(front.object)->position, Vector2(400, 200));
  EXPECT_EQ(FindPressing(aside.object)->position, Vector2(100, 200));
  StartAfresh();
  EXPECT_FALSE(FindPressing(front.object));
  front.text.clear();
  Touches::SetInterfaceTest([](int, Vector2) { return true; });
  Happen("down 5 400 200 up 5");
  // Down and up in one go need two frames, one for each phase.
  Touches::BeginFrame();
  Touches::BeginFrame();
  EXPECT_EQ(front.text, "");
  // This text has not been cleared since the start, so the check covers all the cases above too.
  EXPECT_EQ(back.text, "");
  Touches::SetInterfaceTest(nullptr);
  // scene ends with this function and must not stay the current one.
  Scene::SetCurrent(before);
}

TEST(WindowEvents, ReachTheTouches) {
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0) << SDL_GetError();
  SDL_Window* window = SDL_CreateWindow("", 0, 0, 800, 400, 0);
  ASSERT_TRUE(window) << SDL_GetError();
  StartAfresh();
  // Takes out what making the window may have queued, so that the list of notices below holds just
  // the pushed ones.
  ReadWindowEvents();

  auto push = [&](SDL_Event event) { SDL_PushEvent(&event); };
  uint32_t id = SDL_GetWindowID(window);
  // SDL gives finger places as fractions of the window, from the top: 0.5 * 800 = 400, and 400 -
  // 0.25 * 400 = 300 from the bottom.
  push({.tfinger = {.type = SDL_FINGERDOWN, .fingerId = 77, .x = 0.5f, .y = 0.25f, .windowID = id}});
  // What the system makes of the same finger.
  push({.button = {.type = SDL_MOUSEBUTTONDOWN, .windowID = id, .which = SDL_TOUCH_MOUSEID, .button = 1}});
  push({.button = {.type = SDL_MOUSEBUTTONDOWN, .windowID = id, .button = SDL_BUTTON_RIGHT}});
  push({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_ESCAPE}}});
  push({.window = {.type = SDL_WINDOWEVENT, .windowID = id, .event = SDL_WINDOWEVENT_MINIMIZED}});
  push({.quit = {.type = SDL_QUIT}});
  // Only these two come back as notices, in the order they were pushed; the finger and the Escape
  // key go to Touches.
  EXPECT_EQ(ReadWindowEvents(), (std::vector{WindowNotice::Minimised, WindowNotice::Quit}));
  Touches::BeginFrame();
  EXPECT_EQ(ShowTouches(), "0 began (400,300)");
  EXPECT_TRUE(Touches::BackPressed());

  push({.button = {.type = SDL_MOUSEBUTTONDOWN, .windowID = id, .button = SDL_BUTTON_LEFT, .x = 10, .y = 399}});
  ReadWindowEvents();
  Touches::BeginFrame();
  // The lowest row of the window, 399 from the top, becomes 0. The mouse gets the next free
  // number, just as a finger would.
  EXPECT_EQ(ShowTouches(), "0 still (400,300); 1 began (10,0)");
  // Escape counts as pressed for one frame only.
  EXPECT_FALSE(Touches::BackPressed());
  SDL_DestroyWindow(window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

}
