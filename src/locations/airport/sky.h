#pragma once
#include <array>

#include "core/pool/references.h"
#include "core/rooms/full_view.h"
#include "extensions/characters/carried.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEFire;
class TYEInstantiateParticleSystem;
class TYEObjectAnimation;
}
namespace Tillory::Custom::Airport {

class TYCAirportBirdTriggerer;
class TYCAirportSpawnRandom;

// Two of its birds cross the sky at a time.
class TYCAirportBirdSpawner : public TYBehaviour {
 public:
  std::vector<Ref<SceneObject>> birds;
  std::vector<Ref<SceneObject>> positions;  // where each flies
  Vector2 randomTime;                       // only stored
  float flySpeed = 1;                       // units a second

  void StartStartSpawn();
  void StopSpawn();    // silent; who flies goes on
  void StopFlights();  // all are back at once
  int SafeIndex(int i) const { return i + 1 < static_cast<int>(birds.size()) ? i + 1 : 0; }

 private:
  void OnStarted();
  Routine Flights(int slot);

  std::vector<Vector3> startpositions;
  std::array<int, 2> flying{-1, -1};
  bool goesOn = false;
};

// One of these birds. Whoever meets it makes it angry: it flies elsewhere.
class TYCAirportBirdTriggerer : public TYBehaviour {
 public:
  [[needed]] Ref<TYCAirportBirdSpawner> spawnerScript;
  [[needed]] Ref<SceneObject> normalBird, angryBird;  // each with its pictures
  float resetTime = 0;                                // only stored
  Ref<Extensions::TYEInstantiateParticleSystem> inst;
  [[needed]] Ref<Transform> moveToPos;
  Ref<AudioClip> birdFlappingSound, birdCollisionSound;
  bool secondBird = false;

  void StartFlapping() { flappingSound.KeepPlaying(); }
  void StopFlapping() { flappingSound.Stop(); }
  void CollidedWithCharacter(TYDraggableObject& character);
  void ResetAnimation();
  bool IsAngry() const { return isAngry; }

 private:
  void Show(bool angry);
  Routine CalmDown(Ref<TYDraggableObject> character);

  bool isAngry = false;
  OwnSound flappingSound{*this, birdFlappingSound, {.loop = true}}, collisionSound{*this, birdCollisionSound};
};

// Does nothing, and stands in the sky.
class TYCAirportParachuteBirdSpawner : public TYBehaviour {};

// While the plane flies, whoever is held over the place below it jumps: ten seconds at a parachute, among clouds and
// birds, and down to the ground. Who has no parachute borrows one. It stays on, whatever the door does with the place.
class TYCAirportParachuteSky : public TYBehaviour {
 public:
  RComponent cloudSpawner;
  RComponent birdCollider1, birdCollider2;  // only stored: whoever flies can be met
  RSceneObject topOfEntrance;               // where they come down, above the ground
  RSceneObject camPos;                      // the middle of the sky
  RComponent roomArrow;                     // leads to where they land
  RComponent leverScript;
  RComponent birdSpawner;
  RSceneObject parachutePool;  // a socket with spare ones
  Ref<AudioClip> oldBgMusic;   // only stored: the view gives it back
  Ref<AudioClip> newBgMusic, landingSound;
  RComponent shortCircuitClickable, fireScript;

  static constexpr float seconds = 10;

 private:
  void OnStarted();
  void DraggableEntered(Sender, TYDraggableObject& draggable, Vector2);
  bool TakeParachute(TYDraggableObject& who);
  Routine Jump(Ref<TYDraggableObject> who);
  Routine Land(Ref<TYDraggableObject> who);
  void Interrupted(bool isInterrupted);
  void ResetAll();
  void GiveBack();  // what was borrowed
  void OnBeforeSave() { GiveBack(); }
  void MeetBirds(TYDraggableObject& who);
  Ref<TYCAirportBirdSpawner> Birds() const { return birdSpawner.GetTarget<TYCAirportBirdSpawner>(); }

  Ref<TYDraggableObject> parachuteist, parachute;
  Vector2 onShelf;  // where the borrowed one lay
  bool hasNoParachute = false, isLanding = false;
  std::optional<Extensions::Carried> ride;
  FullView view{*this, &TYCAirportParachuteSky::Interrupted};
};

// The lamps of that place: red while somebody is held over it.
class TYCAirportParachuteLights : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> parachuteSocket;
  int32_t index = 0;

  void Green();
  void Red();

 private:
  void OnStarted();
  void DraggableEntered(Sender, TYDraggableObject& draggable, Vector2);
  void DraggableExited();
  Routine BlinkGreen();
  Routine BlinkRed();

  Ref<SceneObject> redLight, greenLight;
  RoutineHandle blinkGreenRoutine;
};

}
