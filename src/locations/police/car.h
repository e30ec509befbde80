#pragma once
#include "core/motions.h"
#include "core/pool/references.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_clip.h"
#include "extensions/characters/carried.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
class TYEInstantiateParticleSystem;
}

// The patrol car, which drives out through its gate and comes back.
namespace Tillory::Custom::Police {

class TYCCarJack;

// With both tyres on, somebody at the wheel and no jack below it, it leaves as soon as its gate is open. Its place
// counts from what holds it.
class TYCPoliceCarController : public TYBehaviour {
 public:
  RSceneObject door;  // the gate, whose pictures a tap plays to and fro
  [[needed]] Ref<TYSocket> leftTireSocket, rightTireSocket;
  [[needed]] Ref<TYSocket> frontSitSocket;          // the driver's seat
  [[needed]] Ref<Transform> leftPivot, rightPivot;  // where it rests on the ground
  Ref<AudioClip> driveAwaySound, driveBackSound, engineStartSound;
  [[needed]] Ref<TYCCarJack> carJack;

  void Tilt(const Transform& pivot, float degrees);  // from its level place, about one of the two
  void EnableButton();                               // it can be sent off again, and the gate shuts

 private:
  using Frames = Extensions::TYEClickObjectAnimation;

  Routine OnStarted();
  void TireSocket_OnReceivedObject(TYSocket& socket, TYDraggableObject&);
  void TireSocket_OnRemovedObject(TYSocket& socket, TYDraggableObject&);
  void DoorAnim_onEndAnimReached();
  void DoorAnim_onStartAnimReached();
  bool IsReady() const;
  Routine Drive();
  Routine Puff();
  Core::Motion DriveTo(float place, Ease ease);
  void Roll();
  void SetLocked(bool isLocked);
  static void Shut(const Ref<Frames>& frames);

  Ref<Frames> doorAnim;
  Ref<Extensions::TYEInstantiateParticleSystem> particle;
  Extensions::CarryingFloor passengers;
  OwnSound ac{*this, engineStartSound}, ac2{*this, driveAwaySound}, ac3{*this, driveBackSound, {.loop = true}};
};

// On the car's body. Two people fit behind each open door; the first seat is taken first, also again.
class TYCPoliceCarDoors : public TYBehaviour {
 public:
  [[needed]] Ref<BoxCollider> sitLeft, sitRight;  // of the first seat at the back, and at the front
  [[needed]] Ref<SceneObject> sitSockets;         // below it two seats at the front, then two at the back
  [[needed]] Ref<PolygonCollider> clickableLeft, clickableRight;  // the shut doors
  std::vector<Ref<Extensions::TYEClickObjectAnimation>> doors;    // only stored

 private:
  void OnStarted();
  void DoorOpened(Sender door) { SetOpen(door, true); }
  void DoorClosed(Sender door) { SetOpen(door, false); }
  void SetOpen(Component& door, bool isOpen);
  bool IsTaken(int seat) const;
  bool IgnoreFrontSockets() { return !IsTaken(0); }
  bool IgnoreFrontSockets2() { return IsTaken(0); }
  bool IgnoreBackSockets() { return !IsTaken(2); }
  bool IgnoreBackSockets2() { return IsTaken(2); }
};

// One of its doors. The one called "Police_backDoor" leads to the seats at the back. Open, its window is down.
class TYCPoliceCarDoor : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> window_up, window_down;

 private:
  void OnStarted();
  void Anim_onEndAnimReached() { SetOpen(true); }
  void Anim_onStartAnimReached() { SetOpen(false); }
  void SetOpen(bool isOpen);
};

}
