#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory {
class SpriteRenderer;
}
namespace Tillory::Core {
class TYClickableObject;
class TYSocket;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
class TYEInstantiateParticleSystem;
class TYEObjectAnimation;
}

// The ways out of the basement.
namespace Tillory::Custom::Police {

// On a lever: it opens a manhole, and lowers a ladder on which people climb out. Bricks hide it. As long as one of them
// can be seen, the lever is stuck.
class TYCPoliceManHole : public TYBehaviour {
 public:
  [[needed]] Ref<SpriteRenderer> left, right;  // the halves of its cover, as seen from below
  Ref<SceneObject> bricksGo;                   // only stored
  [[needed]] Ref<TYSocket> ledderSocket;
  [[needed]] Ref<SceneObject> brickSocket, brickSocket1;
  [[needed]] Ref<Extensions::TYEObjectAnimation> ledder;
  [[needed]] Ref<Transform> charUp, charRoomPos;  // how high they climb, and where they come out
  TYGeneralGameManager::RoomInformations room;    // there
  RSceneObject arrow;                             // shows that the ladder is down
  [[needed]] Ref<SceneObject> holeOutside;        // the cover as seen from above: two halves
  RSceneObject goToBasement;                      // leads down while it is open
  Ref<AudioClip> closeSound, openSound, ledderSound;

  Event<> OnLadderActivated;

 private:
  void OnStarted();
  void Stand(bool isOpen);
  void OnFrame();
  void LeverAnim_onEndAnimReached() { StartRoutine(Open()); }
  void LeverAnim_onStartAnimReached() { StartRoutine(Close()); }
  void Ledder_onEndAnimReached();
  void LedderSocket_OnReceivedObject(TYSocket& ladder, TYDraggableObject& climber);
  Routine Open();
  Routine Close();
  void MoveLadder(bool isDown);

  Ref<TYClickableObject> leverClick;
  Ref<Extensions::TYEClickObjectAnimation> leverAnim;
  Extensions::SlidingParts cover, coverOutside;
  bool isMoving = false;
  OwnSound ac{*this, closeSound}, ac2{*this, openSound}, ac3{*this, ledderSound};
};

// A rope on which people climb into another room.
class TYCPoliceRope : public TYBehaviour {
 public:
  RSceneObject ropeSocket [[needed]];
  [[needed]] Ref<Transform> charUp, charRoomPos;
  TYGeneralGameManager::RoomInformations room;

 private:
  void OnStarted();
  void OnReceive(TYSocket& rope, TYDraggableObject& climber);
};

// A crack beside a brick: while something is stuck in it, the brick is gone.
class TYCPoliceInsideBrickSockets : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socketBrick;
  Ref<Extensions::TYEInstantiateParticleSystem> particle;

 private:
  void OnStarted();
  void Stand();
  void SocketReceive(TYSocket& crack, TYDraggableObject&);

  Ref<TYSocket> socket;
};

}
