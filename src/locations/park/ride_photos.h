#pragma once
#include "extensions/behaviours/pictures/photo.h"

namespace Tillory {
class SpriteRenderer;
}
namespace Tillory::Core {
class TYSpawnerBase;
}

// Photographs of those who ride, and the booths that print them.
namespace Tillory::Custom {

// The base of the cameras beside rides: their pictures are as large as a template.
class RideCamera : public TYCMallPhoto {
 public:
  Ref<Sprite> templateSprite;
  float widthMultiplier = 1, heightMultiplier = 1;
  int32_t quality = 3;  // pixels for each hundredth of a unit

 protected:
  RideCamera() = default;
  Ref<Sprite> TakePicture();
};

// The boat's camera. Its animator calls Capture where the riders scream loudest, and the booth shows them.
class TYCFrosk1SurfUpCapture : public RideCamera {
 public:
  RComponent photoBooth;

  using TYCMallPhoto::Capture;
  virtual void Capture();
};

// Shows the latest picture, and prints it once. It stands beside what is saved, and its spawner within that.
class TYCFrosk1SurfUpPhotoBooth : public TYBehaviour {
 public:
  [[not_saved]] Ref<SpriteRenderer> screen;
  [[not_saved]] Ref<TYClickableObject> trigger;  // prints
  [[not_saved]] RComponent rSpawner;             // of the prints

  void PrintPhoto();
  void SetScreen(const Ref<Sprite>& sprite);

 protected:
  virtual void SetListeners(bool value);
  virtual void Spawner_OnDraggableSpawned(Sender sender, TYDraggableObject& draggable);

  template <class Happening, class Booth, class Method>
  void Listen(bool value, Happening& event, Booth& booth, Method method) {
    event.Remove(booth, method);
    if (value) event.Add(booth, method);
  }

 private:
  void OnStarted();
  void OnAfterLoad() { SetListeners(true); }
};

// Fetches the pictures that the big wheel's cabins keep. Two arrows turn them over.
class TYCFrosk1WheelRoomPhotoBooth : public TYCFrosk1SurfUpPhotoBooth {
 public:
  [[not_saved]] Ref<TYClickableObject> getCapturesTrigger, buttonToLeft, buttonToRight;

  bool TryIncreaseIndex();
  bool TryDecreaseIndex();

 protected:
  void SetListeners(bool value) override;
  void Spawner_OnDraggableSpawned(Sender sender, TYDraggableObject& draggable) override;

 private:
  void GetCapturesTrigger_OnPointerDown();
  void ButtonToLeft_OnPointerDown();
  void ButtonToRight_OnPointerDown();
  void ShowCurrent();

  std::vector<KeptPhotograph> captures;
  size_t i = 0;  // the one on the screen
};

// Beside a spawner of prints: each one carries its picture along as text.
class TYCFrosk1SpawnerSpriteSaver : public TYBehaviour {
 public:
  [[not_saved]] Ref<TYSpawnerBase> spawner;  // or else the one beside it

 private:
  void OnStarted();
  void Spawner_OnDraggableSpawned(Sender sender, TYDraggableObject& draggable);
  Routine SaveTexture(Ref<TYDraggableObject> draggable);
};

}
