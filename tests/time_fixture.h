/*
 * Runs time tests in a scene of their own with frames of a thirtieth of a second, and puts the
 * clock's scale and the earlier scene back afterwards.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/objects/scene.h"
#include "tests/testroom/time_props.h"

namespace Tillory::Test {

// A scene of its own and a stepped clock.
class TimeTest : public testing::Test {
 protected:
  TimeTest() { Scene::SetCurrent(&scene); }
  ~TimeTest() override {
    Clock::SetScale(1);
    Scene::SetCurrent(before);
  }

  template <class T>
  T& Make() {
    return SceneObject::Create("Prop").AddComponent<T>();
  }
  void Run(int frames) {
    for (int i = 0; i < frames; ++i) {
      Watchman::hour = "start";
      RunFrame(1 / 30.0);
    }
  }

 private:
  // Read before the constructor's body changes the current scene.
  Scene* before = &Scene::Current();
  Scene scene{"Test"};
};

}
