#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/routine.h"

namespace Tillory {
class BoxCollider;
}

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Street {

// A pane that breaks at the sixth of quick taps. For a minute, what lies in the sockets behind it is within reach.
class TYCStreetRestaurantGlass : public TYBehaviour {
 public:
  [[needed]] Ref<SpriteRenderer> window;  // its object is also what is touched
  Ref<BoxCollider> socket1, socket2;
  Ref<Extensions::TYEInstantiateParticleSystem> breakInst, poofInst;
  Ref<AudioClip> breakSound;

 private:
  void OnStarted();
  void Clicked();
  Routine WaitTap();
  void BreakGlass();
  Routine Reset(float seconds);
  void Show(bool isWhole);

  RoutineHandle tapTimer;
  int tapCount = 0;
};

// Sticks that dip into a bowl of noodles, from one tap to the next. They lie at the place of the object above them.
class TYCStreetNoodleSoupSign : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> sticks;
  Vector3 posToGo;          // a place in the world
  float eulerRotation = 0;  // degrees, at that place
  float time = 0;           // seconds of a swing

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  Ref<Transform> stickParent;
  Vector3 origPos;
  float origRot = 0;
  bool isOn = false;
};

// A gong that takes the mallet out of the finger that holds it here, strikes twice with it, and gives it back.
class TYCStreetGong : public TYResponse {
 public:
  Vector2 malletPosition;     // in the world, from where it strikes
  float initialRotation = 0;  // of the mallet meanwhile, in degrees
  float hitScale = 1;         // its height at each stroke
  Ref<AudioClip> gongSound;

 protected:
  void OnDraggableEnterOverMe(TYSocket& socket, TYDraggableObject& toy, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave() { StopStuff(); }
  void OnDisabled() { StopStuff(); }
  Routine PlayAnimation(Ref<TYDraggableObject> mallet);
  void DraggableDrag(Sender mallet, Vector2 finger);
  void StopStuff();
  void EndShow();

  Ref<TYDraggableObject> draggable;  // the mallet, while it strikes
  float oScale = 1, oRotation = 0;
};

// A lamp on a drinks machine, lit while that pours. It stands beside the machine's filler.
class TYCStreetCoffeeLight : public TYBehaviour {
 public:
  RSceneObject rOnState, rOffState;
  Ref<TYSocket> socket;  // of the cup; only stored

 private:
  void OnStarted();
  void TurnOn() { Show(true); }
  void TurnOff() { Show(false); }
  void Show(bool isLit);
};

}
