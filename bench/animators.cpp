// What running animators add to a frame, each with four objects that move, turn, grow and change colour.
// Prints their number, then the median and the 95th percentile of a frame in milliseconds, first with all switched off.
#include <algorithm>
#include <chrono>
#include <cstdio>

#include "engine/animation/animator.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/frame.h"
#include "engine/objects/scene.h"

using namespace Tillory;

// Builds one controller with a single looping state, gives it to every prop, and times 300 frames
// with the animators off and 300 with them on. The state has 16 tracks, one for each of four
// properties of four parts. Objects and renderers exist in both rounds, so the difference between
// the two printed rows is what the animators add.
int main() {
  constexpr int animators = 200, parts = 4;
  Screen::SetSize(1600, 900, 300);
  SceneObject::Create("Camera").AddComponent<Camera>();

  auto controller = New<AnimatorController>();
  AnimatorState& state = controller->states.emplace_back();
  state.loop = true;
  state.length = 1;
  for (int part = 0; part < parts; ++part) {
    for (auto property :
         {AnimatedProperty::Position, AnimatedProperty::Angle, AnimatedProperty::Scale, AnimatedProperty::Color}) {
      AnimationTrack& track = state.tracks.emplace_back();
      // Must be the same name as that of a child made below, since the track names its object by
      // this text.
      track.object = "Part" + std::to_string(part);
      track.property = property;
      // Six keys from 0 to 1. The remainder gives the last key the value of the first, so the loop
      // closes without a jump. Key 3 stands at 0.6 and holds 30, {1.6, 1} and {1, 0.6, 1}.
      for (int key = 0; key <= 5; ++key) {
        auto value = static_cast<float>(key % 5);
        track.keys.push_back({static_cast<float>(key) / 5, value * 10, {1 + value / 5, 1}, {1, value / 5, 1}, {}});
      }
    }
  }
  for (int i = 0; i < animators; ++i) {
    SceneObject& prop = SceneObject::Create("Prop");
    // Twenty in a row, ten rows: the division is one of whole numbers, so prop 199 stands at 9, 4.
    prop.transform.SetPosition({static_cast<float>(i % 20) - 10, static_cast<float>(i / 20) - 5});
    for (int part = 0; part < parts; ++part) {
      SceneObject::Create("Part" + std::to_string(part), &prop.transform).AddComponent<SpriteRenderer>();
    }
    prop.AddComponent<Animator>().runtimeAnimatorController = *controller;
  }

  for (bool isOn : {false, true}) {
    for (auto& animator : Scene::Current().FindAll<Animator>()) animator->SetEnabled(isOn);
    std::vector<double> times;
    for (int frame = 0; frame < 300; ++frame) {
      auto start = std::chrono::steady_clock::now();
      RunFrame(1 / 30.0);
      times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::ranges::sort(times);
    std::printf("%d %.3f %.3f\n", isOn ? animators : 0, times[times.size() / 2], times[times.size() * 95 / 100]);
  }
}
