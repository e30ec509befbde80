#pragma once
#include <map>

#include "core/boards/carts_comparer.h"
#include "locations/park/ride_photos.h"

namespace Tillory::Custom {

class TYCMallAnim;

// A cabin of the big wheel. Whoever is at the bottom as it begins to turn is photographed, and the cabin keeps the
// picture until it is the next one to come down.
class TYCFrosk1WheelCart : public TYBehaviour {
 public:
  RComponent rCamera;  // a TYCFrosk1WheelRoomCapture
  int32_t number = 0;  // from 0 on, without gaps. They come down in falling order, or only the latest picture is kept

  static inline std::map<int32_t, Ref<TYCFrosk1WheelCart>, CartsComparer<int32_t>> carts;

  static void TriggerMakeCapture();
  static int32_t GetLowerCartIndex();
  static int32_t GetPreviousIndexOf(int32_t index);
  static std::vector<Ref<Sprite>> Captures();  // by number, without those that have none

  Ref<TYSocket> Socket();
  Ref<Sprite> Capture() const { return capture; }
  bool HasCharacter();
  bool HasCapture() const { return static_cast<bool>(capture); }
  void MakeCapture();
  void TakeCamera();
  void RemoveCapture() { capture = {}; }

 private:
  void OnStarted();
  void Init() { carts[number] = *this; }
  void OnDestroyed();

  Ref<TYSocket> socket;
  KeptPhotograph capture;
};

// Beside what is saved: has a photograph taken each time the wheel begins to turn.
class TYCFrosk1WheelRoomCameraHandler : public TYBehaviour {
 public:
  [[not_saved]] RComponent rWheel;

 private:
  void OnStarted();
  void OnAfterLoad();
  void Wheel_OnPlayAnimation() { TYCFrosk1WheelCart::TriggerMakeCapture(); }

  Ref<TYCMallAnim> wheel;
};

// Its lens lies below it, as high as the riders' faces. Cabins take it along.
class TYCFrosk1WheelRoomCapture : public RideCamera {
 public:
  using TYCMallPhoto::Capture;
  Ref<Sprite> Capture() { return TakePicture(); }
};

}
