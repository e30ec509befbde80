#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// A tap blows it up until it bursts, and the next balloon has another colour.
class TYCBakeryBalloonsChangeColor : public TYInteractive {
 public:
  [[needed]] std::vector<Color> colorPool;
  bool randomColors = true;  // or else one after the other
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnDisabled() { SetScale({1, 1}); }
  Routine Inflate();
  void SetColor();

  OwnSound _audio{*this, sound};
  RoutineHandle inflating;
  size_t _colorNum = 0;
};

// Beside a constant spawner of flat balloons, which are drawn lying: they hang with their knot down.
class TYCBakeryBallonsRotationRespawn : public TYBehaviour {
 private:
  void OnStarted();
  void Spawner_OnDraggableSpawned(Sender, TYDraggableObject& balloon);
};

// A balloon that sways for ever.
class TYCBakeryMoveMonkeyBalloon : public TYInteractive {
 public:
  void MoveBalloon();  // from its rest to one side

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Repeat();
};

}

namespace Tillory::Custom::Bakery {

// A balloon that pops at a tap, and grows back after a while. Whoever comes into a room finds it whole.
class TYCBakeryEntranceBallons : public TYInteractive {
 public:
  Ref<Extensions::TYEInstantiateParticleSystem> psInt;
  Ref<AudioClip> popSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine BallonPop();
  void Respawn() { StartRoutine(BallonRespawn()); }
  Routine BallonRespawn();
  void HandleRoomChanged();
  void MakeWhole();

  RoutineHandle popping;
  bool hasPopped = false;  // until it has grown back
};

}
