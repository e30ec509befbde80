#pragma once
#include "core/response.h"

// How toys sit once they have come into the socket beside it.
namespace Tillory::Custom::BeautyContest {

// A finger finds it where its pictures are when it has grown to its full size.
class TYCBeautyContestFixSocketEnterDragCollider : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket&, TYDraggableObject& toy) override { StartRoutine(YFixCollider(toy)); }

 private:
  Routine YFixCollider(Ref<TYDraggableObject> toy);
};

// Nothing sticks out. What is too large lies at the left and at the bottom.
class TYCBeautyContestMakeSureIsInsideCollider : public TYResponse {
 public:
  bool horizontal = false, vertical = false;

 protected:
  void OnReceivedObject(TYSocket&, TYDraggableObject& toy) override { StartRoutine(YGoInsideCollider(toy)); }

 private:
  void OnStarted();
  Routine YGoInsideCollider(Ref<TYDraggableObject> toy);
};

// It lies at one depth.
class TYCBeautyContestSetZOnReceive : public TYResponse {
 public:
  float zToSet = 0;

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& toy) override;

 private:
  void OnStarted();
};

// It hangs at one angle.
class TYCBeautyContestSocketRotation : public TYResponse {
 public:
  bool toSetSpriteRotationAsWell = false;
  float rotationInSocket = 0;

 protected:
  void OnReceivedObject(TYSocket&, TYDraggableObject& toy) override { StartRoutine(YSetRotation(toy)); }

 private:
  Routine YSetRotation(Ref<TYDraggableObject> toy);
};

}
