#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory {
class ParticleSystem;
class StateMachine;
}

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

// A balloon: it bursts after some taps, and is whole again a while later.
class TYCMallBreak : public TYInteractive {
 public:
  [[needed]] Ref<SpriteRenderer> breakThis;  // with the boxes beside it and the pictures below it
  int32_t clickCount = 0;
  bool isActive = true;  // whole
  int32_t requiredClicks = 3;
  Ref<AudioClip> clickSound, psSound;
  Ref<ParticleSystem> ps;  // or else the first effect below it: no save holds one
  Ref<StateMachine> fsm;   // only stored

  void Repair() { SetWhole(true); }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void SetWhole(bool whole);
};

// A pinwheel: a tap turns it to one angle after the other.
class TYCMallClickRotate : public TYBehaviour {
 public:
  struct State {
    Vector3 angle;  // in the world
    float time = 0;
  };

  [[needed]] Ref<TYClickableObject> clickable;
  [[needed]] Ref<SceneObject> target;
  std::vector<State> state;

 private:
  void OnStarted();
  void StartRotate();
  Routine Rotate();

  RoutineHandle rotating;
};

// A gong: beside a surface and a TYCMallSoundManager, it sounds when something falls on it.
class TYCMallCollision : public TYBehaviour {
 public:
  std::string Notes = "Attach the script to a TYPLacementCollider\nAttach TYCMallSoundManager for sound effect.";

 private:
  void OnStarted();
  void OnCollision();
};

// A hole of a puzzle: its socket takes only the toys that lay below a parent at a start.
class TYCMallDraggableFilter : public Extensions::TYESocketVeto {
 public:
  Ref<TYSocket> socket;
  Ref<Transform> objectsParent;
  std::vector<int32_t> id;

 private:
  void OnStarted();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

// A hint where a toy belongs: while one of them is held, a stand-in shows its picture.
class TYCMallDummy : public TYBehaviour {
 public:
  Ref<SceneObject> dummy;
  std::vector<RComponent> items;

 private:
  void OnStarted();
  void Initialise();
  void Draggable_OnPointerDown(Sender sender, Vector2 position);
  void Draggable_OnPointerUp();

  int pointerDownCount = 0;
};

}
