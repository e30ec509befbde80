#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Custom::Hospital {

// A fish tank. Each fish swims to and fro in a lane of its own, and faster for a while after a tap. The pictures look
// to the right. Below the tank lie the lanes, in the order of the fish, and in each of them its left and its right end.
class TYCHospitalFish : public TYInteractive {
 public:
  [[needed]] std::vector<RSceneObject> fish;
  float speed = 0.03f;  // units a second, shared by all: one fish moves in each frame

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  struct FishPosition {
    Vector2 pos1, pos2;  // the ends
    bool dir = false;    // to the left
  };

  void OnStarted();
  void OnBeforeSave() { ReturnSpeed(); }
  void RandomizeDir();
  Routine YMoveFish();
  void Swim(Transform& fish, FishPosition& lane) const;
  void ReturnSpeed();

  std::vector<FishPosition> fishPos;
  float baseSpeed = 0;  // 0 until it has started
};

// A vase, beside its socket: it takes the flowers that carry its number in their TYEDataHolder.
class TYCHospitalFlower : public Extensions::TYESocketVeto {
 public:
  RSceneObject full, empty;  // one of them shows
  int32_t id = 0;

 private:
  void OnStarted();
  bool IgnoreThis(TYDraggableObject& flower, Vector2 position) override;
  void Show();
};

}
