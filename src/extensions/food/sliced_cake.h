#pragma once
#include "core/pool/click_spawner.h"

// Cakes that are cut. A cake's slicer, the first click spawner below it, hands out its slices, and its content display
// shows what is left of it.
namespace Tillory::Extensions {

Ref<TYClickSpawner> SlicerOf(const Component& cake);  // or none; also of a cake that is switched off
bool IsWhole(const TYClickSpawner& slicer);           // nobody has cut it since it came

// The cake is whole again: its slices come back from wherever they are, also from a hand or a shut cupboard.
void CallSlicesBack(TYClickSpawner& slicer);

// Hands out a whole cake. One whose slices are still about comes only when there is no other, and nobody has any of
// them. False when there is none.
bool HandOutWholeCake(TYClickSpawner& dispenser);

// The base of what stands beside a click spawner of cakes, whose itemsLeft is their number: there is always a whole one
// in the socket that it fills.
class CakeDispenser : public TYBehaviour {
 protected:
  CakeDispenser() = default;
  virtual float SecondsToNextCake() const = 0;

 private:
  Routine OnStarted();
  void TakeBack();
  void SpawnLater();
  void SpawnNew();

  Ref<TYClickSpawner> spawner;
};

// The base of what is cut by a finger: one that rests on it gets a slice, one that moves on carries it away. After its
// last slice it goes home.
class HoldToCut : public TYBehaviour {
 protected:
  HoldToCut() = default;
  virtual void OnCreated();
  void OnStarted();

  Ref<TYDraggableObject> Cake() const;
  Ref<TYClickSpawner> Slicer() const { return SlicerOf(*this); }
  void SetCuttable(bool isCuttable);

  virtual Ref<TYDraggableObject> Carried() { return Cake(); }  // what a finger that moves on takes along
  virtual void OnSlice(TYDraggableObject&) {}                  // it is in the finger
  virtual void OnEaten();                                      // that was the last one
  virtual void OnWentHome();

 private:
  void Press(Sender sender, Vector2 finger);
  void Hold(Sender sender, Vector2 finger);
  void TakeSlice(Sender sender, TYDraggableObject& slice);
  void TakeAlong(Vector2 finger);
  Ref<Transform> Pictures() const;
  Routine Wobble();
  void OnDisabled();

  Ref<TYClickableObject> button;
  Vector2 pressedAt;
  double pressTime = 0;
  bool isDone = true;  // with this press
};

// A slice that lies about when the game begins tells its cake so, which may be switched off: it will be taken back.
class SliceOfCake : public TYBehaviour {
 protected:
  SliceOfCake() = default;
  virtual void OnStarted();
};

}

namespace Tillory::Custom {

// A cake that is only cut.
class TYCCakePreventRespawn : public Extensions::HoldToCut {};

}
