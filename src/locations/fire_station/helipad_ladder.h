#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
class TYRoomNavigator;
}

namespace Tillory::Custom {

// The ladder from the control room up to the helipad. Its cord lowers three sections through a hatch, and pulls them up
// again. Whoever is put on it climbs up, and the camera with them. While it is down, nobody can use the pole.
class TYCFireStationOpenLadder : public TYBehaviour {
 public:
  RSceneObject ladder1 [[needed]], ladder2 [[needed]], ladder3 [[needed]];  // from the top
  RComponent Lace1 [[needed]];                                              // the cord
  bool isanim = false;
  bool isgoingdown = false;                         // it is down, or on the way there
  float offset = 0;                                 // only stored
  RSceneObject openstate, closestate;               // how it looks below the hatch
  RSceneObject opendoor, closedoor;                 // and above
  RSceneObject hideButton;                          // leads up while the ladder doesn't
  Vector3 beforeClickPosition, afterClickPosition;  // of ladderParent in the world: when it is up, and when it isn't
  RSceneObject ladderParent;
  Ref<AudioClip> sound;
  RComponent PoleSocket, LadderSocket [[needed]];
  Ref<Transform> minYControlRoom;             // only stored
  [[needed]] Ref<Transform> maxYControlRoom;  // as high as one climbs
  [[needed]] Ref<Transform> minYHelipadRoom;  // beside the hatch
  RComponent UpButton [[needed]];             // says where the camera goes

  void Lace();  // pulls the cord

  Ref<TYClickableObject> lace() const;
  Ref<TYSocket> poleSocket() const, ladderSocket() const;
  Ref<TYRoomNavigator> upButton() const;

 private:
  void OnStarted();
  void lace_OnPointerDown();
  void SocketOnReceivedObject(TYSocket& ladder, TYDraggableObject& climber);
  Routine GoToYControlRoom(Ref<TYDraggableObject> character);

  void QuickSet(bool isUp);
  Routine GoingDownAnimation(bool isUp);
  void ShowHatch(bool isOpen);
  void LetHatchBePressed(bool canBe);
  void SetSections(bool isUp);

  RoutineHandle moving;
};

}
