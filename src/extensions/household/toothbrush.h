#pragma once
#include "core/interactive.h"
#include "core/toys/tags.h"

namespace Tillory::Extensions {

// Held to a mouth it lays its bristles on it, and after a moment it scrubs and foams.
class TYEToothbrush : public TYInteractive {
 public:
  // How it lies at the mouth, from the left and from the right, and which of the two it does.
  float leftSideRotate = 0;
  bool leftMirror = false;
  bool left = true;
  float rightSideRotate = 0;
  bool rightMirror = false;
  float brushDelay = 1.2f;   // seconds
  float brushLength = 0.5f;  // only stored
  float brushSpeed = 10;     // radians a second
  Vector2 brushLocation;     // of the bristles in its picture
  Ref<SceneObject> toothpasteParticle;
  Ref<AudioClip> brushSound;
  TYTagsDefinitions::SensitiveType mouthSocket;

  Vector2 BrushPoint();  // the bristles in the world
  void HandleResize();

 protected:
  void OnOverHoverEnter(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverHold(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverExit(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnPointerUp(Sender, Vector2) override { StopBrushing(); }

 private:
  void OnDisabled() { StopBrushing(); }
  void StopBrushing();

  bool canBrush = true;
  Ref<SceneObject> tempPart;  // the foam
  OwnSound aud{*this, brushSound, {.loop = true}};
};

}
