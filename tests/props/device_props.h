#pragma once
#include "engine/engine.h"

namespace Tillory::Test {

// Writes on the text beside it what the device says of itself, and what it was asked for.
class DeviceReport : public Behaviour {
 public:
  bool showsRequests = false;

 private:
  void OnFrame();
};

// Asks the device for something when it is pressed.
class DeviceButton : public Behaviour {
 public:
  enum class Kind { StorePage, Link, App, Video };
  Kind kind = Kind::StorePage;
  std::string what;
  Ref<SceneObject> reward;  // comes for a video that was seen to its end

 private:
  void OnStarted();
  void OnPointerPressed();
  void HandleReward();
};

}
