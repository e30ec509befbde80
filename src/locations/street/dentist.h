#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Street {

// A lamp on an arm, which follows the finger. A tap switches it. Its arm is drawn to the left of its joint.
class TYCStreetDentistLamp : public TYInteractive {
 public:
  [[needed]] Ref<Transform> lampRod, lamp;  // the arm, and the lamp at its end
  [[needed]] Ref<SceneObject> lights;
  Vector2 angleLimits;  // of the arm
  Ref<AudioClip> lampClickSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  Vector2 pressed;
  bool isMoving = false;
};

// A scanner on two rods, which trails the finger. The rods are drawn to the right of their joints.
class TYCStreetDentistScanner : public TYInteractive {
 public:
  [[needed]] Ref<Transform> mainRod, shortRod, scanner;
  float mainRodSpeed = 0.2f, shortRodSpeed = 0.2f;  // how much of the way it turns with each move

 protected:
  void OnPointerDown(Sender, Vector2 position) override { lastPos = position; }
  void OnPointerHold(Sender, Vector2 position) override { lastPos = position; }
  void OnPointerDrag(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  float length1 = 0, length2 = 0;
  Vector2 lastPos;
};

// Two teeth that meet for as long as they are pressed.
class TYCStreetTeethSign : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> leftTooth, rightTooth;
  [[needed]] std::vector<Color> colours;  // only their number counts: the more, the faster
  float enumerateTime = 0;                // with one colour they take half of it
  Vector3 leftPos, rightPos;              // in the world

 protected:
  void OnPointerDown(Sender, Vector2) override { Move(leftPos, rightPos); }
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Move(Vector2 left, Vector2 right);

  Vector2 leftOrig, rightOrig;
};

// A screen that one button leafs through, and another one switches off. It shows its last picture as soon as somebody
// sits in the chair, and only then.
class TYCStreetXRayMachine : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> onBtn, offBtn;
  [[needed]] Ref<SceneObject> playBtn;  // there with the last picture
  RComponent rSitSocket;
  [[needed]] Ref<SpriteRenderer> screen;
  [[needed]] std::vector<Ref<Sprite>> sprites;

 private:
  void OnStarted();
  void OnPatientSitDown(TYSocket& chair, TYDraggableObject& patient);
  void OnPatientStandUp();
  void TurnOn();
  void TurnOff();
  void Show(size_t index);
};

}
