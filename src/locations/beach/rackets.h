#pragma once
#include "core/behaviour.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// One of two rackets. In somebody's hand a ball hops on it; with both of them in hands it flies to and fro.
class TYCBeachRacket : public Behaviour {
 public:
  Ref<SceneObject> ball;  // is copied, and moves by itself
  bool inHand = false;
  int32_t so = 0;  // only stored: in front of who holds it
  std::vector<Ref<TYCBeachRacket>> rackets;

 private:
  void OnStarted();
  void SetRackets();
  void HandleOnPointerDown();
  void HandleOnPointerUp();
  void Play();
  void DestroyBall();
  void NullifyCharacter();
  Ref<SceneObject> SpawnBall(TYCBeachRacket& racket);

  Ref<TYDraggableObject> draggable;
  Ref<SceneObject> spawnedBall;
  Ref<Extensions::TYECharacterController> character;
  Ref<TYCBeachRacket> otherRacket;
};

// Such a ball. It begins in the hand that it was made in, flies to the one that it was given to, and back.
class TYCBeachRacketBall : public TYBehaviour {
 public:
  float height = 3;  // it rises half as high
  float seconds = 0.9f;
  Ref<AudioClip> hit;

 private:
  void OnCreated() { server = transform.Parent(); }
  Routine OnStarted();

  Ref<Transform> server;
};

}
