#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// A toy car that a tap sends along the floor, as far as that goes and can be seen. It drives on lines and polygons, not
// on boxes, and has its pivot in its middle. A TYESpriteAnimation below it is shown meanwhile.
class TYECar : public TYInteractive {
 public:
  float speed = 3;
  float damp = 0;                // speed lost in a second
  bool randomDirection = false;  // or else the way that it faces
  float stoppingOffset = 0.2f;   // before the end of a line
  Ref<AudioClip> sound;
  bool loop = false;
  bool isMoving = false;
  std::vector<Ref<SpriteRenderer>> wheels;

  Delegate OnDriveStarted;
  Delegate OnStopped;  // it can go no further; not when it has run down or was picked up

  void Tap();
  void Stop();
  void PlayAnimation();
  void StopAnimation();
  float GetCameraLeft() const;
  float GetCameraRight() const;

 protected:
  void OnPointerDown(Sender, Vector2) override { Stop(); }
  void OnTapped(TYDraggableObject&) override { Tap(); }

 private:
  void OnStarted();
  void OnDisabled();
  Routine YMoveCar(Ref<Collider> surface);
  bool CanGoOn(const Ref<Collider>& surface, float direction);

  Vector2 extents;  // of its main picture
  OwnSound _audio{*this, sound};
};

}
