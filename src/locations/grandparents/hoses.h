#pragma once
#include "core/response.h"
#include "extensions/household/hose.h"

namespace Tillory::Extensions {
class TYESeedHole;
}

namespace Tillory::Custom::Grandparents {

// Hangs from its reel to the spray gun.
class TYCGrandparentsHose : public Extensions::TYEHose {};

// ---- Rolled up and laid out

// The coil on the reel: a press takes the hose off, rolled up, right into the finger.
class TYCGrandparentsAddHoseToPointer : public TYInteractive {
 public:
  RSceneObject hoseCircle;         // the roll
  RSceneObject hoseFull, hoseEnd;  // what is laid out, and goes

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// The hook for the roll: there it is laid out again.
class TYCGrandparentsHoseReceiver : public TYResponse {
 public:
  [[needed]] Ref<SceneObject> hose, hoseEnd;
  [[needed]] Ref<SceneObject> clickable;  // the coil

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& draggable) override;
};

// ---- Spray guns

// The base of guns that can be held within a box, and go back into their holder. As long as the tap is open, plants
// grow before one that is held.
class SprayGun : public TYInteractive {
 public:
  bool hasWater = false;
  [[needed]] Ref<Transform> maxPoints, minPoints;  // the upper right and the lower left corner
  [[needed]] Ref<TYSocket> hoseSocket;
  [[needed]] Ref<TYClickableObject> hoseSwitch;
  [[needed]] Ref<Transform> targetPoint;  // in the middle of what it waters
  float targetRadius = 0;
  Ref<AudioClip> waterSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnEnabled();
  void BeReady();
  void HandleSwitchOnPointerUp();
  void ShowJet();
  virtual bool TurnsRound() const { return false; }  // to the right of its holder

  std::vector<Ref<Extensions::TYESeedHole>> seedHoles;  // of its room
  OwnSound water{*this, waterSound, {.loop = true}};
};

// In the garden.
class TYCGrandparentsFullHose : public SprayGun {
 private:
  bool TurnsRound() const override { return true; }
};

// At the toy fuel pump, whose cover and post come to the front while it is held.
class TYCGarageGasGun : public SprayGun {
 public:
  RComponent gasMask [[needed]], gasMaskPillar [[needed]];

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void SortPump(SpriteLayer layer);
};

}
