#pragma once
#include "core/interactive.h"
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// A wheel of a car. Flat, it looks so, also in the hand, until the pump has been held over it for five strokes.
class TYCGarageCarWheel : public TYInteractive {
 public:
  bool isDeflated = false;
  [[needed]] Ref<Sprite> normal;
  [[needed]] Ref<Sprite> deflated, deflatedDrag;  // these show at 0.7 of their size
  [[needed]] Ref<SpriteRenderer> renderer;
  Ref<TYSocket> socket;  // on the wheel itself: notices the pump, and nothing else
  Ref<AudioClip> Sound;  // of the pump
  Ref<AudioClip> bursting;

  void Deflate();
  void Inflate();
  Ref<Transform> Rim() const;  // turns as the car drives

 protected:
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnBeforeSocketReceive(TYDraggableObject& sender, TYSocket& socket) override;
  void OnGroundDroped(TYDraggableObject& sender, const Contact& contact) override;
  void OnGroundPlaced(TYDraggableObject& sender, Collider& ground) override;

 private:
  void OnStarted();
  void OnDisabled() { EndPumping(); }
  void Socket_OnDraggableEnterOverMe(Sender sender, TYDraggableObject& pump, Vector2 finger);
  void Socket_OnDraggableExitOverMe() { EndPumping(); }
  Routine Pump(Ref<TYDraggableObject> pump);
  void EndPumping();
  void Show(const Ref<Sprite>& look);

  Ref<TYDraggableObject> pump;  // that is held over it, while it is flat
  OwnSound SoundCtrl{*this, Sound, {.loop = true}};
};

// Beside a socket: what lies in it can't be taken out. Only what comes next pushes it out.
class TYCGarageRimSocket : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& toy) override;
};

// Beside a socket: what lies in it has that size.
class TYCGarageScaleInSocket : public TYResponse {
 public:
  Vector3 scale{1, 1, 1};

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& toy) override;
};

}
