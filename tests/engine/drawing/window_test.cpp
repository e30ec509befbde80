/*
 * Opens a real window in a child process and checks that its framebuffer holds the same pixels as
 * Screen::Read() after different kinds of frame. PlayInAWindow moves the light before each
 * compared DrawFrame, so that there is something new to draw, and mixes in background changes, a
 * render out of turn and a reported loss. Mismatches are gathered as text instead of being
 * asserted, because the exit code is what the parent process judges.
 */
#include <GLES3/gl3.h>
#include <gtest/gtest.h>

#include "engine/drawing/camera.h"
#include "engine/drawing/draw.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/screen.h"
#include "engine/effects/light.h"
#include "engine/objects/scene.h"

namespace Tillory::Test {

// What the window shows, whatever the game believes.
static std::vector<Color32> Shown() {
  std::vector<Color32> pixels(static_cast<size_t>(Screen::Width()) * Screen::Height());
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glReadPixels(0, 0, Screen::Width(), Screen::Height(), GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  // The window's alpha is overwritten with 255, so just the colours are compared, and
  // Screen::Read() has to give opaque pixels for a match.
  for (auto& pixel : pixels) pixel.a = 255;
  return pixels;
}

static void Spoil() {
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  // A scissor box left on would limit glClear to a part of the window.
  glDisable(GL_SCISSOR_TEST);
  glClearColor(1, 0, 1, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

// Returns what is wrong.
static std::string PlayInAWindow() {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  setenv("LIBGL_ALWAYS_SOFTWARE", "1", 0);
  Screen::SetSize(400, 200, 160);
  if (!Screen::OpenWindow("Test")) return "there is no window";
  Scene scene{"Window"};
  Scene::SetCurrent(&scene);
  Camera& camera = SceneObject::Create("Camera").AddComponent<Camera>();
  camera.size = 2;
  camera.backgroundColor = {0, 0.5f, 0};
  camera.transform.SetPosition({0, 0, -10});
  Light& light = SceneObject::Create("Light").AddComponent<Light>();
  light.range = 0.5f;

  std::string faults;
  auto expect = [&](bool isSo, const char* fault) {
    if (!isSo) faults += Text(fault, "; ");
  };
  auto frame = [&](float x, const char* name) {
    light.transform.SetPosition({x, 1, 0});
    DrawFrame();
    expect(Shown() == Screen::Read(), name);
  };
  frame(0, "the first picture");
  frame(0.1f, "the first patch");
  frame(0.2f, "the second patch");
  camera.backgroundColor = {0, 0, 0.5f};
  frame(0.3f, "a whole picture");
  frame(0.4f, "a patch after a whole picture");
  camera.Render();
  frame(0.5f, "a patch after a picture out of turn");
  frame(0.6f, "and another one");

  // The window is magenta from here, so a DrawFrame that wrote to it would change what Shown()
  // reads.
  Spoil();
  const auto spoilt = Shown();
  DrawFrame();
  expect(Shown() == spoilt, "a still picture touches the window");
  Screen::NoteLoss();
  Screen::Present();
  expect(Shown() == Screen::Read(), "what was lost isn't shown again");
  Spoil();
  Screen::NoteLoss();
  frame(0.7f, "a patch of what was lost");
  Scene::SetCurrent(nullptr);
  return faults;
}

// In a process of its own: the other tests draw without a window.
TEST(WindowTest, ShowsWhatWasDrawnAndIsLeftAloneWhileNothingChanges) {
  // Threadsafe style starts the test program anew for the child instead of going on from a bare
  // fork.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  auto play = [] {
    std::string faults = PlayInAWindow();
    std::cerr << faults << std::endl;
    _exit(faults.empty() ? 0 : 1);
  };
  EXPECT_EXIT(play(), testing::ExitedWithCode(0), "");
}

}
