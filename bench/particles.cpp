// What live particles add to a frame: they fall, swing, turn, grow and fade.
// Prints their number, then the median and the 95th percentile of a frame in milliseconds, first without any.
#include <algorithm>
#include <chrono>
#include <cstdio>

#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/effects/particle_renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/frame.h"

using namespace Tillory;

int main() {
  constexpr int systems = 20, particles = 100;
  Screen::SetSize(1600, 900, 300);
  SceneObject::Create("Camera").AddComponent<Camera>();
  std::vector<Ref<ParticleSystem>> all;
  for (int i = 0; i < systems; ++i) {
    SceneObject& object = SceneObject::Create("Effect");
    object.AddComponent<ParticleRenderer>();
    auto& system = object.AddComponent<ParticleSystem>();
    system.main.startLifetime = 1000;
    system.main.simulationSpace = ParticleSpace::World;
    system.main.gravityModifier = 0.001f;
    system.velocityOverLifetime.x = AnimationCurve::Through({{0, -0.01f}, {0.5f, 0.01f}, {1, -0.01f}});
    system.rotationOverLifetime.z = 1;
    system.sizeOverLifetime = AnimationCurve::Through({{0, 0}, {0.5f, 1}, {1, 0}});
    all.push_back(system);
  }
  for (bool isOn : {false, true}) {
    if (isOn) {
      for (auto& system : all) system->Emit(particles);
    }
    std::vector<double> times;
    for (int frame = 0; frame < 300; ++frame) {
      auto start = std::chrono::steady_clock::now();
      RunFrame(1 / 30.0);
      times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::ranges::sort(times);
    std::printf("%d %.3f %.3f\n", isOn ? systems * particles : 0, times[times.size() / 2],
                times[times.size() * 95 / 100]);
  }
}
