#pragma once
#include "core/interactive.h"

namespace Tillory::Custom::Airport {

// The base of signs that move when they are tapped. Another tap begins anew.
class [[not_saved]] MovingSign : public TYInteractive {
 protected:
  MovingSign() = default;
  virtual std::vector<Ref<SceneObject>> Parts() const = 0;  // that move
  virtual Routine Move() = 0;
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
};

// Scales: the bag sinks, and the needle turns.
class TYCAirportWeighingMachineIcon : public MovingSign {
 public:
  float time = 0;        // seconds for each half
  float arrowRot = 0;    // turns
  float bagPosDown = 0;  // the bag's local height
  [[needed]] Ref<SceneObject> bag, arrow;

 private:
  std::vector<Ref<SceneObject>> Parts() const override { return {bag, arrow}; }
  Routine Move() override;
};

// A phone that rings in a ring.
class TYCAirportMoneyExchangeSign : public MovingSign {
 public:
  float phoneRotation = 0;  // degrees
  float coinPos = 0;        // only stored
  float time = 0;
  [[needed]] Ref<SceneObject> phone, circle;

 private:
  std::vector<Ref<SceneObject>> Parts() const override { return {phone, circle}; }
  Routine Move() override;
};

// A shopping bag that sways.
class TYCAirportSouvenirShopIcon : public MovingSign {
 public:
  float time = 0;               // seconds for each of eight steps
  float rotate = 0;             // degrees
  Vector3 moveLeft, moveRight;  // the bag's local places
  [[needed]] Ref<SceneObject> bag;

 private:
  std::vector<Ref<SceneObject>> Parts() const override { return {bag}; }
  Routine Move() override;
};

}
