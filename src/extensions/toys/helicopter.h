#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"

namespace Tillory::Extensions {

class TYEObjectAnimation;

// Shows a remote control at its place on the screen, in front of everything else; and puts it back below its owner.
// Whoever shows one puts it away for each save, or it would be lost with the camera.
void BringUpRemote(TYBehaviour& remote);
void PutRemoteAway(TYBehaviour& remote, Transform& owner);

// The remote of a helicopter. Its own object has the picture of its body, which lies under all four buttons.
class TYEToyController : public TYBehaviour {
 public:
  Ref<TYClickableObject> up, down, left, right;
};

// A toy helicopter. When it is put down its remote comes up on the screen and lets it fly; a press anywhere else
// switches it off. It is drawn facing left, has its pivot in its middle, and its rotor in a TYEObjectAnimation.
class TYEHelicopter : public TYInteractive {
 public:
  enum class HorizontalControl { Direction = 0, Rotation = 1 };  // left and right move it, or tilt it
  enum class UpwardsControl { Absolute = 0, Relative = 1 };      // up is straight up, or as it is tilted
  enum class DownwardsControl { Direction = 0, Land = 1 };
  enum class Side { Left = 0, Right = 1 };

  RComponent toy;
  RComponent controller;
  Ref<SpriteRenderer> myMainSrite;  // at rest; a sibling of the rotor's frames
  Ref<SceneObject> trailSceneObject, landSceneObject;
  float roomLimitIncrement = 0.1f;  // margin to the room's ends, and to the top and bottom of the view
  float cameraLimitIncrement = 1;   // to the sides of the view
  Ref<AudioClip> loopSound, startSound, endSound;
  Side mySide = Side::Left;
  float movingSpeed = 0.05f;  // units a frame
  float rotationSpeed = 100;  // degrees a second
  float landingLimiter = -1;  // its vertical speed while it lands
  HorizontalControl horizontalControl = HorizontalControl::Direction;
  UpwardsControl upwardsControl = UpwardsControl::Absolute;
  DownwardsControl downwardsControl = DownwardsControl::Direction;
  Ref<ParticleSystem> trailPS, landPS;

  Event<> OnHelicopterTurnOn;

  void TurnOn();
  void Fly();
  void TurnOff();  // in the air, it falls
  void StopLanding(bool withFX);
  bool IsFlying() const { return flying; }

 protected:
  void OnPointerDown(Sender, Vector2) override { HandleTaken(); }
  void OnPointerUp(Sender, Vector2) override { TurnOn(); }
  void OnBeforeSocketReceive(TYDraggableObject&, TYSocket&) override { HandleTaken(); }

 private:
  Routine OnStarted();
  void OnPhysicsStep();
  void OnContactBegan(const Contact& contact);
  void SetSprites();

  void HandleButtonUpClick();
  void HandleButtonDownClick();
  void HandleButtonLeftClick() { Face(Side::Left); }
  void HandleButtonRightClick() { Face(Side::Right); }
  void Face(Side side);
  void HandleButtonUp();
  void HandleButtonDown();
  void HandleButtonLeft() { GoSideways(-1); }
  void HandleButtonRight() { GoSideways(1); }
  void GoSideways(float direction);
  void KeepInView();

  void HandlePointerDown(Vector2 position);
  void HandleRoomChanged(TYGeneralGameManager::RoomInformations& room);
  void HandleTaken();
  void OnBeforeSave();
  void PutRemoteAway();
  void Drop();
  Routine ResetOnFall();
  Vector2 HalfSize() const;

  Ref<TYDraggableObject> myToy;
  Ref<TYEToyController> myController;
  Ref<TYEObjectAnimation> anim;
  bool isOn = false;  // its remote is out
  bool flying = false, landing = false;
  RoutineHandle levelling;
  OwnSound soundController{*this, loopSound, {.loop = true}};
};

}
