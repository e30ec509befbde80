#pragma once
#include "extensions/characters/rolling.h"
#include "extensions/characters/wearables/shoes.h"

namespace Tillory::Extensions {

// Roller skates: their wearer stands a little higher, and rolls on wherever they are put down.
class TYERollerblades : public TYEShoes {
 public:
  float rollDistance = 3, speed = 2;    // their product is the way in a second
  float supportColliderOffset = 0.15f;  // the height of the wheels
  Ref<AudioClip> rollSound;
  float stoppingOffset = 0.2f;
  float cameraLimitOffset = 0.1f;

 protected:
  void OnPointerDown(Sender, Vector2) override { StopRolling(); }
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void ToggleEvents(bool add);
  void Lift(float height, float footOffset);
  void WearerDragged();
  void WearerDropped(Sender sender, const Contact& contact);
  void WearerPlaced(Sender sender, Collider& floor);
  void StopRolling() { rolling.Stop(); }

  Ref<TYDraggableObject> wearer;
  float originalFootOffset = 0;
  Rolling rolling{*this, rollSound, false};
};

}
