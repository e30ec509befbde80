#pragma once
#include "core/interactive.h"
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/motion/sliding_parts.h"

// The van that brings the models.
namespace Tillory::Custom {

// The window in its door, above whose pictures it lies: a tap winds the glass down or up. While the door is open, it
// stands aside with it, and the driver's seat can be reached.
class TYCFashionShowCarWindow : public TYInteractive {
 public:
  Ref<Sprite> closedDoor, openedDoor;  // the glass
  Ref<AudioClip> windowSound;
  [[needed]] Ref<BoxCollider> driverSocket;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void DoorState_onEndAnimReached();
  void DoorState_onStartAnimReached();
  void FollowDoor(const Ref<Sprite>& picture, float x, float width, float seatHeight);

  Ref<SpriteRenderer> sp;
  bool isDown = false;
  Extensions::SlidingParts glass;
};

// Beside the socket of a seat: whoever gets in drops what they hold. There they may be given something new.
class TYCFashionShowDiscardWhenInVan : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket& seat, TYDraggableObject& passenger) override;
};

}
