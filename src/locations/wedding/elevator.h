#pragma once
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory {
class Animator;
class BoxCollider;
}
namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

// One end of the lift between the shop and the party. A tap on its doors opens and shuts them. The button of an open
// one sends all who stand in it to the other end, and the child goes along. Whoever opens it finds the cabin there.
class TYCWeddingElevator : public TYBehaviour {
 public:
  RSceneObject elevatorColliders;  // the cabin, which both ends share
  [[needed]] Ref<TYClickableObject> door, button;
  [[needed]] Ref<Transform> leftDoor, rightDoor;
  [[needed]] Ref<Animator> arrow;
  std::string animStart, animEnd;  // it points to the party, and to the other end
  Vector2 tweenMoveLimits;         // how far the leaves are from the middle: shut, and open
  float tweenTime = 0;             // seconds
  float tweenOpenLimit = 0, tweenCloseLimit = 0, lightsWait = 0;  // only stored
  TYGeneralGameManager::RoomInformations RoomTag;
  float roomStartPos = 0;                 // of the camera in this room, 0 to 1
  [[needed]] Ref<SceneObject> parentObj;  // holds the cabin while it is here
  bool isUp = false;                      // where the arrow points
  Ref<BoxCollider> dummyClick;            // lies before the doors until they open for who arrives
  Ref<AudioClip> doorsOpened;
  RComponent twin;

  void OpenDoors();
  void CloseDoors();
  void SetRoomArrow();
  void OpenDoorsOnAnimFinish();
  void AnimPlay();

 private:
  Routine OnStarted();
  void OnAfterLoad();
  void HandleDoor();
  void HandleButton();
  void MoveDoors(bool toOpen);
  void ReenableBoxcolliders();
  void TakeCabin();
  void PointArrows();
  void EndRide();
  bool HasCabin() const;
  Ref<TYCWeddingElevator> Twin() const { return twin.GetTarget<TYCWeddingElevator>(); }

  bool isOpen = false;
  Extensions::SlidingParts leaves;
  Ref<SceneObject> giftBox;  // while it is hidden
  OwnSound _audioController{*this, doorsOpened};
};

}
