#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class BoxCollider;
}
namespace Tillory::Core {
class TYClickableObject;
}

// What the crew lifts.
namespace Tillory::Custom {

// The bar's socket for plates, which go on from large to small. A plate's size stands in its name. On the bar the toy
// itself is invisible: a pair of pictures stands for it, and a finger can take it at either end.
class TYCFireStationBarWeights : public TYResponse {
 public:
  bool hasAcceptedSmall = false, hasAcceptedMedium = false, hasAcceptedLarge = false;
  Ref<SpriteRenderer> leftSmallLeft, leftSmallRight;  // at the bar's two ends
  Ref<SpriteRenderer> leftMediumLeft, leftMediumRight;
  Ref<SpriteRenderer> leftLargeLeft, leftLargeRight;

 protected:
  void OnCreated() override;
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& plate) override;
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& plate) override;

 private:
  bool HandleIgnoreInterogation(TYDraggableObject& plate, Vector2 position);
  void ShowPlates();
};

namespace FireStation {

// A bar that a finger drags from one hook of its rack to the next.
class TYCFireStationGymBarMoving : public TYInteractive {
 public:
  std::vector<Ref<Transform>> barPositions;  // from the top; it lies below one of them
  Ref<SpriteRenderer> leftLock, rightLock;   // in front of it
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;

 private:
  OwnSound aud{*this, sound, {.is3D = false}};
  float tapMousePositionY = 0;  // where the finger was at the last step
};

// A rack of two places, one above the other: who takes the lower weight must take the upper one first.
class TYCFireStationGymWeight : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket1, socket2;  // below, above
  Ref<SpriteRenderer> sprite1, sprite2;       // shown while there is a weight

 private:
  void OnStarted();
  void SetSockets();
};

// A weight that lies aslant on the floor, and hangs straight in a hand.
class TYCFireStationRotateBarbellWeight : public TYBehaviour {
 public:
  float angleOnGround = 0;
  float adjustHeight = 0;  // of its picture, on the floor
  [[needed]] Ref<Transform> toAdjust;
  [[needed]] Ref<BoxCollider> onFloor;  // where it is touched there

 private:
  void OnStarted();
  void LieDown() { Pose(true); }
  void PickUp() { Pose(false); }
  void Pose(bool lies);
  void FitCollider(bool lies);
  void OnBeforeSave() { FitCollider(false); }
  void GoOn() { FitCollider(isLying); }

  bool isLying = false;
  Vector2 bxcdSize, bxcdOffset;  // in the hand
};

}
}
