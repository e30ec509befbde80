#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"

namespace Tillory::Custom::Bakery {

class TYCRoamingHelicopterRemote;

// A toy helicopter that flies to and fro between two places in the room "Playground", as long as one looks. A tap
// brings up its remote, and the next one lets it fly by itself again. It is drawn facing left.
class TYCRoamingHelicopter : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<SceneObject>> states;  // the frames of its rotor
  float time = 5;                                   // seconds from one place to the other
  bool randomStartInterval = true;                  // it rests for 15 to 29 seconds before each flight
  Ref<AudioClip> sound;
  Vector2 roamFrom, roamTo;  // local, the second one to the left
  Vector3 rotation;          // degrees, as it flies to the left
  RComponent remote;
  float moveBy = 5;                                                                 // on the remote, in 3 seconds
  float roomLeftLimit = 0, roomRightLimit = 0, roomUpLimit = 0, roomDownLimit = 0;  // local, on the remote

  Delegate OnPointerTap;

  bool Roaming() const { return _roaming; }
  void StartRoaming();
  void StopRoaming();
  void StartEngine();
  void StopEngine();

  void HideRemote();
  void GoLeft() { Go({-1, 0}); }
  void GoRight() { Go({1, 0}); }
  void GoUp() { Go({0, 1}); }
  void GoDown() { Go({0, -1}); }
  void StopMoving();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnFrame();
  void OnBeforeSave() { HideRemote(); }
  void Camera_OnRoomChanged();
  void CheckIfShouldRoam();
  void SwitchRoamingDirection();
  void SwitchStates();
  void Show(size_t frame);
  void Face(bool right, const Vector3& tilt);
  void Go(Vector2 direction);
  Ref<TYCRoamingHelicopterRemote> Remote() const;

  bool _roaming = true;
  bool _start = true;  // the next flight leads to roamTo
  bool _engineStarted = false;
  size_t _currentState = 0;
  Vector2 going;  // on the remote: one step, or none
  OwnSound _audio{*this, sound, {.loop = true}};
};

// Its four buttons, which move it while they are held.
class TYCRoamingHelicopterRemote : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> left, right, up, down;
  RComponent rHelicopter;

  void Connect();  // its helicopter calls it at each start: a remote that is hidden starts only when it is shown
  void Toggle(bool enable);  // onto the screen, or back
  bool IsShown() const { return Active(); }

 private:
  Ref<Transform> home;
};

}
