#pragma once
#include "core/interactive.h"
#include "extensions/characters/rolling.h"

namespace Tillory::Extensions {

class TYECharacterController;

// A board for one rider, who stands in its first socket. Put down with them, it rolls on the way that it was dragged.
class TYESkateboard : public TYInteractive {
 public:
  // What the data holder of a button over the rider's legs says: a touch there stops the board, and leaves them on it.
  static constexpr std::string_view clickBlockerName = "char_click_blocker";

  float rollDistance = 3, speed = 2;  // their product is the way in a second
  Ref<AudioClip> rollSound;
  float stoppingOffset = 0.2f;
  float cameraLimitOffset = 0.5f;

 protected:
  void OnCreated() override;
  virtual void OnStarted();
  void OnPointerDown(Sender, Vector2) override { StopRolling(); }
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnGroundDroped(TYDraggableObject& sender, const Contact& contact) override;
  void OnGroundPlaced(TYDraggableObject& sender, Collider& ground) override;
  void TurnWheel(const Ref<SceneObject>& wheel);  // each frame: only while it rolls

  Ref<TYSocket> charSocket;
  Ref<TYECharacterController> character;  // the rider
  Rolling rolling{*this, rollSound, true};

 private:
  bool HandleSocketIgnore(TYSocket& socket);
  bool HandleDraggableIgnore(TYDraggableObject& toy, Vector2 position);
  void RiderCame(TYSocket& socket, TYDraggableObject& toy);
  void RiderLeft();
  void StopRolling() { rolling.Stop(); }

  Ref<TYClickableObject> clickBlocker;
};

}
