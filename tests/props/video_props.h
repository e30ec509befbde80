#pragma once
#include "tests/props/picture_props.h"

namespace Tillory {
class VideoPlayer;
}

namespace Tillory::Test {

// Each press does the next thing with the film beside it: play it, fill the screen with it, end it.
class RemoteControl : public Behaviour {
 private:
  void OnPointerPressed();
};

// Shows a texture into which the player beside it plays.
class FilmTexture : public MadePicture {
 private:
  void OnStarted();
};

// Writes down what players tell.
class FilmEar : public Component {
 public:
  int ends = 0;
  std::string error;
  void Listen(VideoPlayer& player);

 private:
  void HearEnd() { ++ends; }
  void HearError(VideoPlayer&, const std::string& what) { error = what; }
};

}
