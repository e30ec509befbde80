#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// Washes the region that it is rubbed over, and turns grey. In a socket with "BucketInside" in its tag it is white
// again.
class TYESponge : public TYBehaviour {
 private:
  void OnStarted();
  void Rub(Sender toy, Vector2 position);
  void HandleReceived(Sender toy, TYSocket& socket);
  Routine YFadeIn();

  Ref<SpriteRenderer> sr;
};

// Tilts over a bare head and foams it.
class TYEShampoo : public TYInteractive {
 public:
  Ref<SceneObject> bubbles;
  Ref<Sprite> closed, opened;
  Ref<AudioClip> bubbleSound;
  float resetAfter = 30;  // seconds that the foam stays, at most

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { SetLocalRotation(0); }  // it may have been saved on its way back
  bool Lather(TYSocket& head);
  void Tilt(float degrees);
  void Show(const Ref<Sprite>& picture);

  RoutineHandle tilting;
};

}
