#pragma once
#include "extensions/behaviours/motion/sliding_print.h"
#include "extensions/behaviours/pictures/photo.h"

namespace Tillory::Custom::BeautyContest {

// Somebody stands before the backdrop, and the toy camera is held up to them: it flashes, and the printer beside this
// hands out a poster of them in the frame that belongs to the backdrop.
class TYCBeautyContestPhotoCapture : public TYCMallPhoto {
 public:
  RComponent charStandArea, spawner;
  Vector3 movePosterBy;                                  // how far a poster slides out
  std::vector<Ref<Sprite>> posterOverlays, posterFolds;  // its frame, and how it looks rolled up: one for each backdrop
  RComponent computerScreen;                             // which backdrop there is
  float duration = 1;                                    // seconds of the slide
  float photoDelay = 1;                                  // from the shot to the slide
  float psDelay = 1;                                     // only stored
  RComponent rHoverArea;                                 // where the camera takes its picture
  Ref<AudioClip> printerSound;

 protected:
  void OnStarted() override;

 private:
  void HandleDraggableHover(Sender sender, TYDraggableObject& draggable, Vector2 position);
  void CharStandArea_OnReceivedObject() { canShoot = true; }
  void CharStandArea_OnRemovedObject() { canShoot = false; }
  void Spawner_OnDraggableSpawned(Sender sender, TYDraggableObject& poster);
  void OnBeforeSave();
  void Flash();
  void TakePhoto();
  Routine Move(Ref<TYDraggableObject> poster);
  void ShowScene(TYDraggableObject& poster);

  int counter = 0;
  bool canShoot = false;
  Extensions::SlidingPrint inProgressPhoto;
  Ref<TYDraggableObject> generatedPoster, photoCamera;  // the latest ones
};

// On a wall for posters: while one is held, each free place shows how it would look there. The places are its children;
// the second and the third child of each show the photograph and its frame.
class TYCBeautycontestPostersPreview : public TYBehaviour {
 private:
  void OnStarted();
  void HandlePointerDown() { StartRoutine(DelayedDown()); }
  void HandlePointerUp() { StartRoutine(DelayedUp()); }
  Routine DelayedDown();
  Routine DelayedUp();
  Routine UpdateVis();

  std::vector<Ref<TYDraggableObject>> set;  // the posters that fingers hold
};

}
