#pragma once
#include "core/pool/constant_spawner.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "locations/mall/machine_sounds.h"

namespace Tillory::Custom {

// A claw that never misses: a press sends it for the highest capsule, and it drops that into the tray.
class TYCMallClawMachine : public TYBehaviour {
 public:
  // Its places are in the world.
  struct Claw {
    Ref<Transform> body;  // the carriage
    Vector2 bodyDefaultPosition;
    Ref<Transform> head;  // its pivot goes to that of the capsule
    float headDefaultY = 0;
    Ref<Transform> leftHook, rightHook;
    float hookDefaultRotation = 0, hookBiteRotation = 0;  // of the left one
    Ref<Transform> rod;                                   // a unit long
    Vector3 rodDefaultScale;
    float scaleMultiplier = 0;  // by which share the rod reaches beyond the capsule's pivot
    Vector2 dropBallPosition;

    void Reset() const;
  };
  // Seconds before each step.
  struct Delays {
    float bodyToBall = 0.5f, headToBall = 1, catchBall = 0.5f, headToBody = 1;
    float bodyToGate = 1, throwBall = 0.5f, bodyToDefault = 1, finish = 1;
  };
  struct Sounds : MachineSounds {
    Ref<AudioClip> button, drop, movehorizontal, movevertical, pickup;
  };

  [[needed]] Ref<TYConstantSpawner> spawner;
  [[needed]] Ref<TYClickableObject> clickable;
  Claw claw;
  [[needed]] Ref<Transform> output;
  std::vector<Ref<TYDraggableObject>> items;  // in the case
  // A capsule that is won draws its toy from these, and gives it back when it leaves play. Content lists one for each
  // capsule, or the first toy to come back soon is in all of them.
  std::vector<Ref<Sprite>> gifts;
  Delays delays;
  Sounds sounds;
  bool isPlaying = false;              // only stored
  Ref<TYDraggableObject> currentItem;  // none while it is idle

 private:
  void OnStarted();
  void Spawner_OnDraggableSpawned(Sender sender, TYDraggableObject& capsule);
  void Spawner_OnDraggableAdded(Sender sender, TYBehaviour& returned);
  Routine Method();
  void TurnHooks(float degrees);
  void Deliver();
  void OnBeforeSave();
  void CleanOutput();
  Ref<TYDraggableObject> ClosestBall() const;
  static Ref<SpriteRenderer> GetToy(const TYDraggableObject& capsule);
};

}
