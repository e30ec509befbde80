// Opens a full-screen interface: a grid of 50 buttons with a text each, 100 elements in all.
// Prints in milliseconds how long it takes to make it, its first frame with its picture, and the median of the frames
// after: the first should take little longer than those. The first time of all, rendering in software fetches its
// memory and compiles itself, which no graphics card does; then come letters that were never drawn, then nothing new.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>

#include "engine/content/resources.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/draw.h"
#include "engine/drawing/screen.h"
#include "engine/frame.h"
#include "engine/interface/canvas.h"
#include "engine/interface/layout.h"
#include "engine/interface/text.h"
#include "engine/objects/scene.h"

using namespace Tillory;

static double Measure(auto action) {
  auto start = std::chrono::steady_clock::now();
  action();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

int main() {
  Screen::SetSize(1600, 900, 300);
  if (!Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked")) return 1;
  SceneObject::Create("Camera").AddComponent<Camera>().transform.SetPosition({0, 0, -100});
  auto& button = *Resources::Load<SceneObject>("interface/text-button");
  auto frame = [] {
    RunFrame(1 / 30.0);
    Screen::Read(0, 0, 1, 1);
  };
  // The game is under way, with a button to be seen.
  SceneObject& start = SceneObject::Create("Start");
  start.AddComponent<Canvas>();
  Copy(button, &start.transform);
  for (int i = 0; i < 10; ++i) frame();

  for (auto [what, letters] :
       {std::pair{"all-new", "Start "}, {"new-letters", "Big Duck "}, {"nothing-new", "Big Duck "}}) {
    SceneObject* window = nullptr;
    double making = Measure([&] {
      window = &SceneObject::CreateInactive("Window");
      auto& grid = window->AddComponent<GridLayout>();
      window->AddComponent<Canvas>();
      window->AddComponent<GraphicRaycaster>();
      grid.cellSize = {120, 60};
      for (int i = 0; i < 50; ++i) {
        SceneObject& made = Copy(button, &window->transform);
        made.GetComponentBelow<InterfaceText>(true)->text = Text(letters, i);
      }
      window->SetActive(true);
    });
    double opening = Measure(frame);
    std::vector<double> times;
    for (int i = 0; i < 30; ++i) times.push_back(Measure(frame));
    std::ranges::sort(times);
    std::printf("%s %.2f %.2f %.2f\n", what, making, opening, times[times.size() / 2]);
    DestroyNow(window);
  }
}
