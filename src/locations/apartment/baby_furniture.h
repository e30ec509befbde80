#pragma once
#include "core/response.h"

namespace Tillory::Custom {

// A seat for babies alone: the socket beside it takes no other person, and no thing.
class TYCApartmentToddlerSittingPosition : public TYResponse {
 protected:
  void OnCreated() override;

 private:
  bool IgnoreDraggable(TYDraggableObject& toy, Vector2 position);
};

}

namespace Tillory::Custom::Apartment {

// A baby walker that a finger pushes to and fro. Its limits and its height are the world's.
class TYCApartmentBabyWalker : public TYBehaviour {
 public:
  float maxX = 0, minX = 0;
  float clampY = 0;
  Ref<AudioClip> sound;  // while it rolls

 private:
  void OnStarted();
  void ClickablePointerDown(Sender sender, Vector2 position);
  void ClickablePointerHold(Sender sender, Vector2 position);
  void Clickable_OnPointerDrag(Sender sender, Vector2 position);
  void ClickablePointerUp();

  OwnSound aud{*this, sound, {.loop = true}};
  Vector2 dragPos;     // of the finger, a frame ago
  float distance = 0;  // from the finger to its pivot
};

}
