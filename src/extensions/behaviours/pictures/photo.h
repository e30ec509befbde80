#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite.h"

namespace Tillory {
class Camera;
}

namespace Tillory::Custom {

// A private member that keeps a photograph though nothing shows it, as do lists and copies of it. No save holds it.
class KeptPhotograph : Listed<KeptPhotograph> {
 public:
  KeptPhotograph(Ref<Sprite> photograph = nullptr) : photograph(std::move(photograph)) {}
  operator Ref<Sprite>() const { return photograph; }
  explicit operator bool() const { return static_cast<bool>(photograph); }

  static bool IsKept(const Ref<Sprite>& photograph);

 private:
  friend Listed;
  Ref<Sprite> photograph;
};

// Turns what a camera sees into a picture: the base of all that takes photographs. Saves keep no pixels: after a
// restart a photograph shows one of the templates. One that no SpriteRenderer shows and no KeptPhotograph holds is
// released at the next shot, but for each one's latest.
class TYCMallPhoto : public TYBehaviour {
 public:
  static constexpr float defaultPixelsPerUnit = 100;

  RSceneObject rCamera;                           // it stands outside SaveHierarchy, since cameras aren't saved
  bool handleCameraEnabled = true;                // switches it off afterwards
  bool readableTexture = true;                    // only stored: all can be read
  float noSpriteWidth = 42, noSpriteHeight = 42;  // for a print that shows nothing
  [[not_saved]] std::vector<Ref<Sprite>> templates;
  std::vector<uint32_t> ids;  // of the templates
  int32_t currentIdIndex = 0;

  // In place of the toy's main picture, as large as that and with its pivot in the middle.
  virtual void Capture(Ref<TYDraggableObject> draggable, float quality);
  // Hundredths of a unit, each of so many pixels. None without a camera.
  virtual Ref<Sprite> Capture(int width, int height, float quality);
  static void GetSpriteSizes(const Sprite& sprite, int& width, int& height);

 protected:
  // Whoever overrides it calls this one first.
  virtual void OnStarted();

  Ref<Camera> cam;
};

// Photographs pixel for pixel, with any camera, and moves a ball.
class TYCMallTavik : public TYInteractive {
 public:
  void Capture(Camera& camera, TYDraggableObject& draggable);
  Ref<Sprite> Capture(Camera& camera, int width, int height);
  RoutineHandle StartMove(Transform& ball, Vector2 moveFrom, Vector2 moveTo, float duration);
};

}
