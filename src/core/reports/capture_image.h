#pragma once
#include "engine/engine.h"

namespace Tillory {

class Texture;

// For developers: photographs an object into a file when it is called by name.
class CaptureImage : public Behaviour {
 public:
  Ref<SceneObject> target;
  Ref<Texture> capture;
  int width = 512, height = 512;
  std::string savePath;  // the app's own folder

 private:
  void OnStarted();
  void Capture();
};

}
