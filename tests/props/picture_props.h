#pragma once
#include "engine/drawing/sprite.h"
#include "engine/engine.h"

namespace Tillory {
class Camera;
}

namespace Tillory::Test {

// Shows a picture that is made while the game runs.
class MadePicture : public Behaviour {
 public:
  int width = 300, height = 200;

 protected:
  MadePicture() = default;
  void Show(Ref<Texture> texture);
  Ref<Texture> picture;

 private:
  void OnDestroyed();
  Ref<Sprite> sprite;
};

// A finger draws on it.
class Blackboard : public MadePicture {
 public:
  Color chalk;

 private:
  void OnStarted();
  void OnPointerPressed(Vector2 place) { last = place; }
  void OnFrame();
  void OnPointerReleased() { last.reset(); }
  Vector2 Share(Vector2 place) const;

  std::optional<Vector2> last;
};

// Shows a thing alone, as a photograph that was stored in a file. A tap takes a new one.
class PhotographOf : public MadePicture {
 public:
  Ref<SceneObject> subject;
  bool isJpg = false;

 private:
  Routine OnStarted();
  void OnPointerPressed() { Take(); }
  void Take();
};

// What a camera sees at this moment.
class LiveScreen : public MadePicture {
 public:
  Ref<Camera> camera;

 private:
  void OnStarted();
};

// Squares that are cut out of pictures and laid side by side.
class Patchwork : public MadePicture {
 public:
  std::vector<Ref<Sprite>> pictures;

 private:
  void OnStarted();
};

}
