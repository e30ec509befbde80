#pragma once
#include "core/interactive.h"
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
class TYCApartmentBabyWalker : public TYInteractive {
 public:
  float maxX = 0, minX = 0;
  float clampY = 0;
  Ref<AudioClip> sound;  // while it rolls

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  OwnSound aud{*this, sound, {.loop = true}};
  Vector2 dragPos;     // of the finger, a frame ago
  float distance = 0;  // from the finger to its pivot
};

}
