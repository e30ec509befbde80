#pragma once
#include "core/pool/references.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "locations/mall/machine_sounds.h"

namespace Tillory::Custom {

// A basketball machine. Balls fly at its net and roll down its ledges: into the tray while a timed game runs, in which
// baskets count, and behind a gate otherwise. A ball's pivot is its middle, and its first collider says how large it
// is.
class TYCMallBasketHoop : public TYBehaviour {
 public:
  struct Edge {
    Ref<Collider> collider;
    Vector2 push;  // how far a ball bounces off the rim
    float duration = 0;
  };
  struct Net {
    Ref<Transform> transform;
    Ref<Collider> collider;                // a throw that ends with the ball's bottom in here is a basket
    Ref<Transform> leftLimit, rightLimit;  // only stored
  };
  struct Cover {
    Ref<Extensions::TYESpriteAnimation> stateAnimation;     // the gate, from closed to open
    Ref<Extensions::TYESpriteAnimation> keepBallAnimation;  // its flap, from empty to full
    Ref<SortingGroup> sortingGroup;                         // kept balls are its children
    int32_t closedOrder = 0, openOrder = 0;
    int32_t index = 0;         // the ledge on which they wait; not the last one
    float dropBallsDelay = 0;  // seconds from a press to the start or the end of a game
  };
  struct Target {
    Ref<Transform> transform;   // a ball takes its height and its scale
    float horizontalForce = 0;  // and goes so far away from it
    float duration = 0;         // seconds a unit
  };
  struct Sounds : MachineSounds {
    Ref<AudioClip> button, background, backboard, ballInNet;
    std::vector<Ref<AudioClip>> score;
    Ref<AudioClip> start, end;
    Ref<TYAudioController> backgroundController;
  };

  bool isActive = false;  // a game runs
  [[needed]] Ref<TYSocket>
      throwArea;  // around the net: a ball comes down as high as it was let go, 5/9 of the way there
  [[needed]] Ref<TYSocket> ballArea;  // the tray
  [[needed]] Ref<TYClickableObject> button;
  float upForce = 0;
  float horizontalForce = 0;  // only stored
  float throwDuration = 0;
  Vector3 throwRotation;
  Vector2 scaleTo;
  int32_t gameDuration = 60;
  RComponent rscore, rtime;  // texts
  Edge edge;
  Net net;
  Cover cover;
  std::vector<Target> targets;  // the ledges, from the top
  Sounds sounds;

  void ReceiveBall(Transform& ball);
  bool IsMoving(const Transform& ball) const;

 private:
  // A ball's way is a row of straight legs, each chosen when the last one ends.
  struct Flight {
    enum class Stage { Rising, Falling, Bouncing, Rolling };

    Ref<Transform> ball;
    Stage stage = Stage::Rolling;
    int level = 0, count = INT32_MAX;  // the next ledge, and how many follow it
    int handovers = 0;                 // of a ball that is a toy, when the leg began
    Vector2 from, to, fromScale, toScale;
    float seconds = 0, elapsed = 0, spin = 0;
  };
  static constexpr float fallRotateDirectionMultiplier = 2;

  void OnCreated();
  void OnStarted();
  void OnFrame();
  void OnBeforeSave();
  void Reset();

  // ---- The game: basket_hoop.cpp

  void PressButton();
  Routine Activate();
  void StartGame();
  void StopGame();
  Routine CountDown();
  void Score();

  // ---- The balls: basket_hoop_balls.cpp

  void ThrowToy(Sender socket, TYDraggableObject& toy);
  void Watch(Transform& ball);
  void TakenOut(TYDraggableObject& toy, Vector2 position);
  void Launch(const Flight& flight);
  void Advance(float seconds);
  bool Advance(Flight& flight, float seconds);  // false when it is over
  void BeginLeg(Flight& flight, Vector2 to, Vector2 scale, float seconds) const;
  void BeginArc(Flight& flight, float direction) const;
  bool Land(Flight& flight);
  bool RollOn(Flight& flight);
  void ReleaseBalls();
  float RollingSpin(Vector2 end) const { return -fallRotateDirectionMultiplier * WorldToLocal(end).x; }
  Ref<Transform> Gate() const;

  RoutineHandle activate, timer;
  int currentScore = 0;
  std::vector<Flight> flights;
};

}
